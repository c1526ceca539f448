/*
 * Decides what happens between a tap on a package and the purchase. InitiatePurchase stops if the
 * package is missing or unavailable; otherwise Buy opens a details dialog, asks for confirmation
 * in a popup, or dispatches BuyShopPackageSignal at once. The dialogs and the popup receive the
 * same ShopPurchaseRequest, so location and reward settings are fixed at the time of the tap.
 */
#include "meta/shop/packages/shop_pack_vendor.h"

#include "app/services/error_service.h"
#include "meta/rewards/reward_helper.h"
#include "meta/shop/packages/buy_shop_package.h"
#include "meta/shop/packages/package_details_dialog.h"
#include "meta/shop/packages/package_details_widgets.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/packages/spellbook_details_dialog.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Currency sold through IAP has no details dialog, while currency with another payment type has
// one. Spellbooks are absent here because Buy handles them first.
static bool HasDetails(const ShopPackage& package) {
    if (package.cost.paymentType != player::EShopPaymentType::IAP && package.HasContext<CurrencyShopPackageContext>()) {
        return true;
    }
    return package.HasContext<SpellpointShopPackageContext>() || package.HasContext<EmotePackShopPackageContext>() ||
           package.HasContext<EmoteShopPackageContext>();
}

// What a pack holds, without what the player has no use for and gets as gold.
static ui::SharedText ListContents(const player::RewardDefinition& reward) {
    using enum player::ERewardType;
    // The order of this table is the order of the parts in the text.
    constexpr std::pair<player::ERewardType, const char*> parts[] = {
        {HARD_CURRENCY, "label_shop_areapack_hc"},
        {SOFT_CURRENCY, "label_shop_areapack_sc"},
        {CREDITS, "label_shop_contents_silk"},
        {UNLOCK_TOKENS, "label_shop_contents_seals"},
        {SPELL_POINTS, "label_shop_area_pack_spellbook"},
    };
    ui::LocalizedTextChain list(", ");
    const auto collection = OwnCollection();
    for (const auto& [type, key] : parts) {
        const int amount = RewardHelper::GetRewardAmount(type, reward);
        // A reward with 100 hard currency, 50 soft currency and no credits gives two entries,
        // provided that both are of use to the player.
        if (amount > 0 && collection.IsOfUse(type, nullptr))
            list.Add(ui::LocalizedText(key, ui::SharedText(ui::LocalizedNumber(amount))));
    }
    return list;
}

static ui::SharedText ListContents(const ShopPackage& package) {
    const auto* const pack = package.GetContext<ComplexShopPackageContext>();
    if (pack && pack->reward) return ListContents(*pack->reward);
    const ui::SharedText contents = GetContentsText(package);
    // The popup needs something to name, so the package's name stands in when there is no contents
    // text.
    return contents ? contents : package.description.name.Create();
}

// Without it, a careless tap on a card of the shop would spend gems.
static void AskBeforePaying(const ShopPurchaseRequest& purchase) {
    const player::ShopPackageCost& cost = purchase.package->cost;
    // Buy sends only packages here that are neither gifts nor IAP, so what is not soft currency is
    // paid with hard currency.
    const bool costsGold = cost.paymentType == player::EShopPaymentType::SoftCurrency;
    const auto popup = std::make_shared<ui::PopUpDialogContext>("ShopPackVendor-ConfirmPurchase");
    popup->headerText = purchase.package->description.name.Create();
    popup->messageText = ui::LocalizedText(costsGold ? "label_shop_confirm_gold" : "label_shop_confirm_gems",
                                           ListContents(*purchase.package), cost.GetCostText());
    // The request is captured by value because the popup outlives this call. Cancel has no
    // callback, so it buys nothing.
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok,
                     [purchase] { GetSignal<BuyShopPackageSignal>().Dispatch(purchase); });
    popup->AddButton(ui::DefaultPopUpButtonLabels::Cancel);
    ui::OpenDialog(popup);
}

void ShopPackVendor::InitiatePurchase(const SharedPackage& package) const {
    if (!package) {  // the store has not reported it yet
        const auto askAgain = [] { GetService<IShopService>()->ReInit(); };
        return GetService<app::ErrorService>()->ShowError(app::ErrorCodes::ShopNotInitialized,
                                                          {{ui::DefaultPopUpButtonLabels::Ok, askAgain}});
    }
    // CheckAvailability tells the player the reason itself, so nothing more is done on false.
    if (CheckAvailability(*package)) Buy(package);
}

void ShopPackVendor::Buy(const SharedPackage& package) const {
    const player::EShopPaymentType payment = package->cost.paymentType;
    const bool isGift = payment == player::EShopPaymentType::Free || payment == player::EShopPaymentType::Ad;
    // A free or ad package never forces the reward dialog, even if forceRewardDialog is set.
    const ShopPurchaseRequest purchase{package, location, !isGift && forceRewardDialog};
    // The order of these checks matters: spellbooks have their own dialog, then come packages with
    // details, and only the remaining packages paid with soft or hard currency get the popup.
    if (!isGift && package->HasContext<SpellbookShopPackageContext>()) {
        return ui::OpenDialog(std::make_shared<ShopSpellbookContext>(purchase));
    }
    if (!isGift && HasDetails(*package)) return ui::OpenDialog(std::make_shared<ShopPackageDetailsContext>(purchase));
    if (!isGift && payment != player::EShopPaymentType::IAP) return AskBeforePaying(purchase);
    // Left over are gifts and IAP packages without details, for example hard currency bought with
    // real money.
    GetSignal<BuyShopPackageSignal>().Dispatch(purchase);
}

}
