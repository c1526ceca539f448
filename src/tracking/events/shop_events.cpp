/*
 * Reports what happens in the shop: opening it, purchases, promotions and collected free rewards.
 * BindShopEvents ties the handlers to signals, and a handler builds its records from the signal's
 * arguments and passes them to Send. The steps of a purchase for money share the name
 * shop_purchase and differ in their action, while the verified purchase is a record of its own.
 */
#include <map>

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "core/messaging/global_context.h"
#include "meta/shop/offers/special_offer_handler.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/currency_definition.h"
#include "tracking/bindings.h"
#include "tracking/events/currency_events.h"
#include "tracking/events/required.h"
#include "tracking/tracking_data.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;
using meta::SharedPackage;
using meta::ShopPackage;
using player::ERewardType;
using player::EShopPackageCategory;
using player::EShopPackageType;
using player::IAPData;
using SharedReward = std::shared_ptr<player::Reward>;

// For the first two items, the prefix means the opposite of what it says, but the analytics services expect it like
// this.
TextList FreeItems(const player::AreaDefinition& area, const player::User& user) {
    TextList items;
    const auto add = [&](int id, bool isClaimed) {
        // An id of 12 becomes "claimed_12" or plain "12".
        items.push_back(engine::Format("{0}{1}", isClaimed ? "claimed_" : "", id));
    };
    // An idle reward with a stack count of 2 gets the prefix, an empty one doesn't. The keys get
    // it while their cooldown is not running.
    add(Required(area.idleRewardPackage).Id(), user.idleRewardStorage.currentStackCount.Value() != 0);
    add(Required(area.freeHeroKeysPackage).Id(), !user.heroKeyPackageCooldown.IsRunning());
    // Offers without a reward have no id to list and are skipped. The others get the prefix while
    // timeLeft is at least 1.
    for (const player::AdOffer& offer : user.adOffers.Offers()) {
        if (offer.reward) add(offer.reward->Id(), offer.timeLeft >= 1);
    }
    return items;
}

void OpenShopTrackingEvent() {
    const player::User& user = player::LocalUser();
    const player::AreaDefinition* const area = player::Database().GetAreaDefinition(user.areaDefinitionId.Value());
    if (!area) return;  // null before the first login
    TrackingData record(TrackingTypes::OPEN_SHOP);
    // The map's keys are views of constants, which outlive it. A new kind starts at 0, so the
    // increment before use gives 1 first. Without the number, a second package of a kind would
    // repeat a key and Attribute would throw.
    std::map<std::string_view, int> counts;
    // Numbers the entries of a kind: "shop_gold_1", "shop_gold_2".
    const auto add = [&](std::string_view kind, const engine::FormatArgument& id) {
        record.Attribute(engine::Format("{0}_{1}", kind, ++counts[kind]), id);
    };
    for (const player::ShopPackageDefinition* package : area->shopPackages) {
        // A package has one category, so at most one of the three conditions holds. Packages of
        // other categories are left out.
        const EShopPackageCategory category = package->description.category;
        if (category == EShopPackageCategory::SoftCurrency) add(Attributes::ShopGold, package->Id());
        if (category == EShopPackageCategory::Runes) add(Attributes::ShopRunes, package->Id());
        if (category == EShopPackageCategory::Spellbooks) add(Attributes::ShopSpellbook, package->Id());
    }
    // Packages for money are listed by their product id. An area pack leaves the list once its id
    // is among the bought products, while gems are listed regardless of that.
    for (const player::InAppPurchaseDefinition* package : area->iapPackages) {
        const EShopPackageCategory category = package->description.category;
        const bool isOwned = std::ranges::count(user.boughtNonConsumableProducts, package->Id()) > 0;
        if (category == EShopPackageCategory::AreaPack && !isOwned) add(Attributes::Promo, package->ProductId());
        if (category == EShopPackageCategory::HardCurrency) add(Attributes::ShopGems, package->ProductId());
    }
    // The free items stay a list in one object attribute instead of being numbered like the
    // packages.
    Send(record.Object(Attributes::FreeItems, FreeItems(*area, user)));
}

// A step of a purchase for money. The payload isn't sent, because it contains the receipt that proves the purchase.
TrackingData PurchaseStep(const ShopPackage& package, std::string_view action) {
    // The chain yields a reference to the temporary record, so the function has to return by
    // value: this copies the record before the temporary ends. The item id is that of the product,
    // so the package needs one.
    return TrackingData(TrackingTypes::SHOP_PURCHASE)
        .Attribute(Attributes::ItemId, Required(package.product).ProductId())
        .Attribute(Attributes::Action, action);
}

void InitiateInAppPurchaseTrackingEvent(const SharedPackage& package) {
    if (package) Send(PurchaseStep(*package, "initiate"));
}

// Uses the authored price, which is that of the store.
TrackingData PurchaseRecord(std::string_view trackingName, const ShopPackage& package,
                            const std::string& transactionId) {
    // Both kinds of purchase record get their common fields here. The Firebase tracker for
    // verified purchases reads the product id, currency, transaction id and price with At, so
    // removing one of them would lose its revenue event.
    const player::InAppPurchaseDefinition& product = Required(package.product);
    return TrackingData(trackingName)
        .Attribute(Attributes::ProductId, product.ProductId())
        .Attribute(Attributes::FormattedPrice, package.cost.iapCost)
        .Attribute(Attributes::Currency, product.trackingCurrency)
        .Attribute(Attributes::TransactionId, transactionId)
        .Metric(TrackingMetrics::Price, product.TrackingPrice());
}

void PurchasedInAppTrackingEvent(const IAPData& data, const SharedPackage& package) {
    if (!package) return;
    // A completed purchase gives two records: one with the price, and one that continues the steps
    // begun with "initiate". They share the transaction id and the store.
    Send(PurchaseRecord(TrackingTypes::PURCHASED_IN_APP, *package, data.transactionID)
             .Attribute(Attributes::Store, data.store));
    Send(PurchaseStep(*package, "purchased")
             .Attribute(Attributes::TransactionId, data.transactionID)
             .Attribute(Attributes::Store, data.store));
}

void PurchasedInAppVerifiedTrackingEvent(const player::IAPResult& result, const SharedPackage& package) {
    // The package and its product both pass through Required in this statement, ahead of the plain
    // dereferences below.
    TrackingData record =
        PurchaseRecord(TrackingTypes::PURCHASED_IN_APP_VERIFIED, Required(package), result.transactionId);
    // The store comes from the shop service here, whereas the other purchase records take it from
    // the IAPData. The tracking price has to be a metric in this record, because the Firebase
    // tracker looks for it there.
    record.Attribute(Attributes::Store, core::GlobalContext::GetService<meta::IShopService>()->StoreAsString())
        .Attribute(Attributes::TrackingCurrency, package->product->trackingCurrency)
        .Metric(Attributes::TrackingPrice, result.trackingPrice);
    // The attribute is added for test payments alone, because the Firebase tracker checks whether
    // it exists and not what it says.
    if (result.isTestPayment) {
        core::Logger<"ABaseTrackingEvent">().LogError("Setting Test Payment to true");
        record.Attribute(Attributes::TestPayment, "true");
    }
    Send(record);
}

std::string FailureText(const std::exception& exception) {
    // A backend exception is reported by the name of its error code, other exceptions by their
    // message. An unknown address is tested first, so it takes precedence over the backend's error
    // code.
    const auto* const failure = dynamic_cast<const backend::BackendException*>(&exception);
    if (!failure) return exception.what();
    if (failure->isAddressUnknown) return app::ErrorCodes::InvalidIpAdress.Code();
    return engine::EnumName(failure->backendErrorCode);
}

void FailedIAPTrackingEvent(const std::exception& exception, const IAPData& data, const SharedPackage& package) {
    // Without a package there is no product to name, so the failure isn't reported.
    if (!package) return;
    Send(PurchaseStep(*package, "server_request_failed")
             .Attribute(Attributes::TransactionId, data.transactionID)
             .Attribute(Attributes::Store, data.store)
             .Attribute(Attributes::Error, FailureText(exception)));
}

void SpellbookOpenedTrackingEvent(const SharedPackage& package, meta::EShopPurchaseLocation, const SharedReward&) {
    // The context marks the spellbook packages. Other packages are left to the two other handlers
    // of the same signal.
    if (!Required(package).HasContext<meta::SpellbookShopPackageContext>()) return;
    Send(TrackingData(TrackingTypes::SPELLBOOKS)
             .Attribute(Attributes::Action, "opened")
             .Attribute(Attributes::SOURCE, "shop")
             .Attribute(Attributes::SPELLBOOK_ID, package->identity.id));
}

// The first match wins, so the order is part of the result. A package of type IdleReward is
// "free_spellbook" whatever it contains, a product makes it "IAP" before the contents are looked
// at, and a reward with both spell points and soft currency counts as "spellbook".
std::string_view FetchSourceCategory(const ShopPackage& package, const player::Reward& reward) {
    if (package.identity.type == EShopPackageType::IdleReward) return "free_spellbook";
    if (package.product) return "IAP";
    if (reward.HasReward(ERewardType::SPELL_POINTS)) return "spellbook";
    if (reward.HasReward(ERewardType::CREDITS)) return "runes_package";
    if (reward.HasReward(ERewardType::SOFT_CURRENCY) || reward.HasReward(ERewardType::HARD_CURRENCY)) {
        return "gold_package";
    }
    return "unkown";  // the analytics services expect this spelling
}

// Sorts by the context of the package, while FetchSourceCategory looks at its type, product and
// reward. The two can therefore differ for one purchase: a spellbook package with a product has
// the source category "IAP" but the item category "spellbook".
std::string_view GetItemCategory(const ShopPackage& package) {
    if (package.HasContext<meta::SpellbookShopPackageContext>()) return "spellbook";
    // A currency other than these three doesn't return here. It goes on to the later checks and
    // ends as "shopPackage" if no other context matches.
    if (const auto* const context = package.GetContext<meta::CurrencyShopPackageContext>()) {
        const ERewardType type = Required(context->currency).rewardType;
        if (type == ERewardType::SOFT_CURRENCY) return "gold_package";
        if (type == ERewardType::CREDITS) return "runes_package";
        if (type == ERewardType::UNLOCK_TOKENS) return "unlockToken_package";
    }
    if (package.HasContext<meta::KeyShopPackageContext>()) return "key_package";
    if (package.HasContext<meta::AreaPackShopPackageContext>()) return "area_package";
    if (package.HasContext<meta::AdOfferShopPackageContext>()) return "adOffer_package";
    return "shopPackage";
}

void BoughtShopPackageTrackingEvent(const SharedPackage& package, meta::EShopPurchaseLocation,
                                    const SharedReward& reward) {
    const ShopPackage& bought = Required(package);
    // A missing reward suppresses currency_earned, but the purchase itself is still recorded
    // below.
    if (reward) CurrencyEarnedTrackingEvent(bought.identity.id, FetchSourceCategory(bought, *reward), reward.get());
    // Packages of other types, such as idle rewards and key packs, have no purchase_item record.
    if (bought.identity.type != EShopPackageType::Package) return;
    TrackingData record(TrackingTypes::PURCHASE_ITEM);
    record.Attribute(Attributes::ItemId, bought.identity.id)
        .Attribute(Attributes::ItemCategory, GetItemCategory(bought))
        .Attribute(Attributes::Location, "shop")
        .Metric(Attributes::Quantity, 1);
    // A structured binding has to name each member, so the price in money appears here too. A
    // package for 50 gems gets gems_spent 50 and no gold_spent; other payment types add neither
    // metric.
    const auto& [paymentType, amount, iapCost] = bought.cost;
    if (paymentType == player::EShopPaymentType::HardCurrency) record.Metric(Attributes::GemsSpent, amount);
    if (paymentType == player::EShopPaymentType::SoftCurrency) record.Metric(Attributes::GoldSpent, amount);
    Send(record);
}

// Free keys are excluded, because they have their own event with the location.
void KeysEarnedTrackingEvent(const SharedPackage& package, meta::EShopPurchaseLocation, const SharedReward& reward) {
    // The type is tested first, so a key pack doesn't need a reward here.
    if (Required(package).identity.type != EShopPackageType::KeyPack) SendHeroKeyEarnedEvent("", Required(reward));
}

void PromotionStartedTrackingEvent(const std::shared_ptr<meta::Event>& event) {
    // An event whose data is missing or of another type gives a null pointer and is ignored.
    const auto* const offer = dynamic_cast<const meta::SpecialOfferEvent*>(Required(event).data.get());
    if (!offer) return;
    TrackingData record(TrackingTypes::PROMOTION);
    record.Attribute(Attributes::Action, "display").Attribute(Attributes::Name, event->uid);
    const auto* const product = Required(offer->package).product;
    // An offer without a product is reported without a price.
    if (product) record.Attribute(Attributes::TrackingPrice, product->trackingPrice);
    Send(record);
}

void PurchasedPromotionTrackingEvent(const meta::SharedOffer& offer) {
    const SharedPackage& package = Required(offer).package;
    TrackingData record(TrackingTypes::PROMOTION);
    record.Attribute(Attributes::Action, "purchase")
        .Attribute(Attributes::Name, Required(meta::FindOfferOf(package)).uid);
    // An offer with a product sends its tracking price as an attribute, as at the display. Without
    // one, the amount of the cost is sent as a metric in gems.
    if (package->product) {
        record.Attribute(Attributes::TrackingPrice, package->product->trackingPrice);
    } else {
        record.Metric(Attributes::GemsCost, package->cost.amount);
    }
    Send(record);
}

// The parameters are there to match the signal; the record consists of its name.
void IdleRewardCollectedTrackingEvent(const SharedPackage&, const SharedReward&) {
    Send(TrackingData(TrackingTypes::COLLECTED_IDLE_REWARD));
}

void KeysCollectedTrackingEvent(const std::string& location, const SharedReward& reward) {
    Send(TrackingData(TrackingTypes::COLLECTED_HERO_KEYS)
             .Metric(TrackingMetrics::HeroKeys, Required(reward).GetRewardAmount(ERewardType::HERO_KEYS)));
    // The reward has passed through Required above, hence the plain dereference. The location goes
    // into this second record alone.
    SendHeroKeyEarnedEvent(location, *reward);
}

}

void BindShopEvents(TrackingEventBinder& events) {
    events.Bind<meta::OpenedShopSignal>(OpenShopTrackingEvent);
    events.Bind<meta::InitiateIAPurchaseSignal>(InitiateInAppPurchaseTrackingEvent);
    events.Bind<meta::IAPSignal>(PurchasedInAppTrackingEvent);
    events.Bind<meta::IAPVerifiedSignal>(PurchasedInAppVerifiedTrackingEvent);
    events.Bind<meta::IAPFailedSignal>(FailedIAPTrackingEvent);
    // Three handlers share this signal. The binder guards them separately, so an exception in one
    // is logged and doesn't keep the others from sending. One spellbook purchase can thus give
    // spellbooks, currency_earned and purchase_item.
    events.Bind<meta::ReceivedBoughtShopPackageSignal>(SpellbookOpenedTrackingEvent);
    events.Bind<meta::ReceivedBoughtShopPackageSignal>(BoughtShopPackageTrackingEvent);
    events.Bind<meta::ReceivedBoughtShopPackageSignal>(KeysEarnedTrackingEvent);
    events.Bind<meta::IdleRewardCollectedSignal>(IdleRewardCollectedTrackingEvent);
    events.Bind<meta::HeroKeysCollectedSignal>(KeysCollectedTrackingEvent);
    events.Bind<meta::EventStartedSignal>(PromotionStartedTrackingEvent);
    events.Bind<meta::PurchasedPromotionSignal>(PurchasedPromotionTrackingEvent);
}

}
