/*
 * Keeps a queue of promo offers and has the menu show them in a dialog. AddPromo checks the delay
 * since an offer was last recorded, sorts it into the queue and schedules one menu action for all.
 * Changes of the queue or of a purchase count are announced with PromoPopupsUpdatedSignal, from
 * which the open dialog refreshes itself. The times are kept in the user's storage, and entries of
 * events that no longer exist are cleaned out.
 */
#include "meta/shop/offers/promo_popup_service.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "meta/events/event_service.h"
#include "meta/shop/offers/promo_dialog.h"
#include "meta/shop/packages/shop_pack_vendor.h"
#include "player/game_state.h"
#include "player/user_storage_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

namespace {

constexpr const char* storageKey = "promoPopups";
// This bit is set in each timestamp written and masked out when reading, so tick counts must stay
// below it.
constexpr std::int64_t utcMark = std::int64_t{1} << 62;

player::UserStorageService& Storage() { return *GetService<player::UserStorageService>(); }

// Shows the queued offers once the menu is idle, except those that are no longer on sale.
class PromoPopupMenuAction : public IMenuAction {
public:
    explicit PromoPopupMenuAction(std::vector<PromoContext> promos) : promos(std::move(promos)) {}

    void Execute(engine::Callback<> finishedCallback) override {
        // The check runs on execution, not on scheduling, because offers can sell out or expire
        // while the action waits.
        std::erase_if(promos, [](const PromoContext& promo) {
            return promo.shopPackage->state.GetState() != EPackageState::Purchaseable;
        });
        // The callback must run even when nothing is shown, as it reports the action as finished.
        if (promos.empty()) return finishedCallback();
        popup = OpenDialogMenuAction::Create<ShopPromoDialog>(std::make_shared<ShopPromoContext>(promos));
        popup->Execute(std::move(finishedCallback));
    }

private:
    std::vector<PromoContext> promos;
    std::shared_ptr<OpenDialogMenuAction> popup;
};

}

PromoPopupService::PromoPopupService() {
    // The storage belongs to the user, so the cleanup waits until one is loaded.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(
        Bind(this, [this](const player::User&) { CleanUpStorage(); }));
}

bool PromoPopupService::AddPromo(const PromoContext& promo) {
    // A known offer with a positive delay is turned away here too, since its time was stored when
    // it was queued.
    if (!IsAllowedToPopup(promo.eventUid, promo.minPopupDelay)) return false;
    const bool isNew = !std::ranges::count(promos, promo.eventUid, &PromoContext::eventUid);
    if (isNew) {
        promos.push_back(promo);
        // Higher priorities come first. With 5 and 9 queued, another 5 gives 9, 5, 5, with the
        // older 5 in front.
        std::ranges::stable_sort(promos, std::greater(),
                                 [](const PromoContext& each) { return each.shopPackage->state.priority; });
        promo.shopPackage->state.purchaseCount.Subscribe(Bind<&PromoPopupService::OnPurchaseCountChanged>(this));
        SetLastShownTime(promo.eventUid);
    }
    // The action copies the queue, so the new offer must already be in it.
    ScheduleAction();
    if (isNew) GetSignal<PromoPopupsUpdatedSignal>().Dispatch();
    return true;
}

// One menu action shows the whole queue. While it runs, the open dialog adds new offers itself.
void PromoPopupService::ScheduleAction() {
    const auto actions = GetService<MenuActionService>();
    if (actions->GetActionState(actionHandle) == EMenuActionState::Executing) return;
    // A waiting action holds an outdated copy of the queue and is replaced.
    actions->CancelAction(actionHandle);
    actionHandle = actions->ScheduleAction(std::make_shared<PromoPopupMenuAction>(promos));
}

void PromoPopupService::RemovePromo(const std::string& eventUid) {
    const auto promo = std::ranges::find(promos, eventUid, &PromoContext::eventUid);
    if (promo == promos.end()) return;
    // This must precede the erase, which invalidates the iterator.
    promo->shopPackage->state.purchaseCount.Unsubscribe(Bind<&PromoPopupService::OnPurchaseCountChanged>(this));
    promos.erase(promo);
    CleanUpStorage();
    GetSignal<PromoPopupsUpdatedSignal>().Dispatch();
}

void PromoPopupService::RemovePromos() {
    // The queue is emptied first, so listeners of the signal already find it empty. A second call
    // removes nothing and sends no signal.
    const auto removed = std::exchange(promos, {});
    for (const PromoContext& promo : removed) {
        promo.shopPackage->state.purchaseCount.Unsubscribe(Bind<&PromoPopupService::OnPurchaseCountChanged>(this));
    }
    CleanUpStorage();
    if (!removed.empty()) GetSignal<PromoPopupsUpdatedSignal>().Dispatch();
}

// A sold out offer stays in the queue; the dialog filters it out by its count.
void PromoPopupService::OnPurchaseCountChanged(int, int) { GetSignal<PromoPopupsUpdatedSignal>().Dispatch(); }

void PromoPopupService::PurchasePromo(const std::string& eventUid) {
    const auto promo = std::ranges::find(promos, eventUid, &PromoContext::eventUid);
    if (promo == promos.end()) {
        return core::Logger<PromoPopupService>().LogError("Promo to purchase not found: {0}", eventUid);
    }
    ShopPackVendor{EShopPurchaseLocation::PromoDialog, true}.InitiatePurchase(SharedPackage(promo->shopPackage));
}

bool PromoPopupService::IsAllowedToPopup(const std::string& eventUid, float minPopupDelay) const {
    const auto shown = Storage().GetValueList<SerializedData>(storageKey);
    const auto last = std::ranges::find(shown, eventUid, &SerializedData::uid);
    if (minPopupDelay <= 0 || last == shown.end()) return true;
    const engine::DateTime time(last->timestamp & ~utcMark);
    // With a delay of 3600 seconds, an offer recorded at 12:00:00 is allowed again just after
    // 13:00:00, not at that exact moment.
    return time + engine::TimeSpan::FromSeconds(minPopupDelay) < engine::The<engine::Clock>().UtcNow();
}

void PromoPopupService::SetLastShownTime(const std::string& eventUid) {
    auto shown = Storage().GetValueList<SerializedData>(storageKey);
    auto entry = std::ranges::find(shown, eventUid, &SerializedData::uid);
    // Inserting can invalidate the old iterator, so the returned one is used to write the time.
    if (entry == shown.end()) entry = shown.insert(entry, {eventUid});
    entry->timestamp = engine::The<engine::Clock>().UtcNow().Ticks() | utcMark;
    Storage().SetValueList(storageKey, shown);
}

void PromoPopupService::CleanUpStorage() {
    auto shown = Storage().GetValueList<SerializedData>(storageKey);
    const auto events = GetService<EventService>();
    // Storage is written only if an entry was removed. An event that EventService does not know at
    // this moment loses its time, and with it the delay.
    if (!std::erase_if(shown, [&](const SerializedData& entry) { return !events->GetEventByUid(entry.uid); })) return;
    Storage().SetValueList(storageKey, shown);
    core::Logger<PromoPopupService>().LogInfo("Cleaned promo popup data.");
}

// Forgets all times, so no delay holds an offer back any more. The queue itself is untouched.
void PromoPopupService::ClearStorage() { Storage().DeleteValue(storageKey); }

}
