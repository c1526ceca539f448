/*
 * Reacts to the start, update and end of special offer events, and keeps their packages in step
 * with purchases and store prices. A start announces the event and queues its popup, if it has
 * one; the end undoes both. Between them, a received package is traced back to its event, which is
 * ended early once no purchase is left.
 */
#include "meta/shop/offers/special_offer_handler.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "meta/shop/offers/promo_popup_service.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"
#include "player/progress_definitions.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

static auto& OfferLog() { return core::Logger<SpecialOfferEventHandler>(); }

static SharedOffer OfferOf(const Event& event) {
    return std::dynamic_pointer_cast<const SpecialOfferEvent>(event.data);
}

// Compares pointers, not ids, so only the very package object that the event holds is found. Each
// event of this type must carry a SpecialOfferEvent, as the result of OfferOf is dereferenced
// unchecked.
std::shared_ptr<Event> FindOfferOf(const SharedPackage& package) {
    const auto events = GetService<EventService>()->GetEvents(EEventTypes::SpecialOffer);
    const auto found = std::ranges::find(events, package, [](const auto& event) { return OfferOf(*event)->package; });
    return found == events.end() ? nullptr : *found;
}

SpecialOfferEventHandler::SpecialOfferEventHandler() {
    GetSignal<ReceivedBoughtShopPackageSignal>().AddListener(Bind<&SpecialOfferEventHandler::OnPackageReceived>(this));
    GetSignal<ShopServiceInitialized>().AddListener(Bind<&SpecialOfferEventHandler::OnStoreInitialized>(this));
}

void SpecialOfferEventHandler::ExecuteStart(const std::shared_ptr<Event>& event) {
    OfferLog().LogInfo("Starting Special Offer {0} - {1}", event->uid, event->eventId);
    GetSignal<EventStartedSignal>().Dispatch(event);
    const SharedOffer offer = OfferOf(*event);
    if (!offer->popup) return;
    const auto& [headerKey, minPopupDelay] = *offer->popup;
    // A refusal only means that the popup was shown too recently. The event has already been
    // announced and keeps running.
    if (!GetService<PromoPopupService>()->AddPromo(
            {event->uid, offer->package, ui::LocalizedText(headerKey), minPopupDelay})) {
        OfferLog().LogDebug("Failed to add promo popup for '{0}'.", event->eventId);
    }
}

void SpecialOfferEventHandler::ExecuteUpdate(const std::shared_ptr<Event>& event) {
    int& priority = OfferOf(*event)->package->state.priority;
    // `priority` refers to the package's state, so this line already stores the new value. If the
    // package has 3 and the event 5, oldPriority is 3 and the packages are sorted again; if both
    // have 5, the costly part is skipped.
    const int oldPriority = std::exchange(priority, event->GetPriority());
    if (priority == oldPriority) return;
    OfferLog().LogInfo("Updated priority of {0} to {1}", event->eventId, priority);
    GetService<ShopPackageService>()->UpdateDynamicPackageOrder();
}

void SpecialOfferEventHandler::ExecuteEnd(const std::shared_ptr<Event>& event) {
    OfferLog().LogInfo("Ending Special offer {0} - {1}", event->uid, event->eventId);
    if (OfferOf(*event)->popup) GetService<PromoPopupService>()->RemovePromo(event->uid);
    GetSignal<EventEndedSignal>().Dispatch(event);
}

void SpecialOfferEventHandler::OnPackageReceived(const SharedPackage& package, EShopPurchaseLocation,
                                                 const std::shared_ptr<player::Reward>&) {
    const auto event = FindOfferOf(package);
    if (!event) return;
    GetSignal<PurchasedPromotionSignal>().Dispatch(OfferOf(*event));
    // BuyShopPackage calls UsePurchase before it dispatches the signal, so the count is up to date
    // here. The purchase is announced first, while the event is still running.
    if (package->state.purchaseCount.Value() == 0) GetService<EventService>()->EndEvent(event);
}

// Replaces the authored prices by those of the store.
void SpecialOfferEventHandler::OnStoreInitialized() {
    // Offers can be parsed before the store knows its products, and then carry authored prices.
    // Packages without a product, or unknown to the store, keep theirs.
    for (const SharedPackage& package : GetService<ShopPackageService>()->GetDynamicPackages()) {
        if (!package->product) continue;
        const SharedPackage atStore = GetService<IShopService>()->GetIAPPackage(package->product->ProductId());
        if (atStore) package->cost = atStore->cost;
    }
    GetSignal<UpdateShopPackagesSignal>().Dispatch();
}

}
