/*
 * Carries out a purchase from the player's tap to the granted reward. BuyShopPackageCommand makes
 * the checks, PurchasePack then chooses the way by payment type, and RequestReward chooses the
 * backend request by package type. Purchases paid through the store leave this path and go to
 * IShopService. The rest report their end through FinishPurchase: after the ad, when the reward
 * dialog closes, or as soon as the request is settled. The callbacks capture the request by value,
 * because they can run long after the function that made them has returned.
 */
#include "meta/shop/packages/buy_shop_package.h"

#include <cstdlib>

#include "app/services/error_service.h"
#include "backend/network_service.h"
#include "backend/requests/reward_requests.h"
#include "backend/requests/shop_requests.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "meta/events/event_service.h"
#include "meta/menu/main_dialog.h"
#include "meta/menu/main_dialog_contexts.h"
#include "meta/rewards/reward_helper.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/ads/ad_reward_presenter.h"
#include "meta/shop/ads/rewarded_video.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/packages/shop_package_reward_intro.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"
#include "player/shared/clan_exceptions.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using RewardPromise = engine::Promise<std::shared_ptr<player::Reward>>;

namespace {

auto& PurchaseLog() { return core::LogManager::GetLogger("BuyShopPackageCommand"); }

void ShowPurchasePopup(const std::string& reason, const std::string& headerKey, const std::string& messageKey) {
    ui::ShowNotice("BuyShopPackageCommand-" + reason, ui::LocalizedText(headerKey), ui::LocalizedText(messageKey));
}

bool CheckKeySpace() {
    if (RewardHelper::HasSpaceForFreeKeys()) return true;
    ShowPurchasePopup("NoKeySpace", "label_noFreeKeySlot_popUpHeader", "label_noFreeKeySlot_popUpDesc");
    return false;
}

// Leads the player to the package that covers this amount. Outside of the shop, the shop tab is opened first.
void ShowWhereToGet(player::ERewardType currency, int amount, EShopPurchaseLocation location) {
    if (location != EShopPurchaseLocation::Shop) {
        const auto shop = GetService<ShopContentService>();
        const auto* const definition = GetService<CurrencyService>()->GetCurrencyDefinition(currency);
        ShowMainDialog(std::make_shared<ShowShopMainDialogContext>(
            shop->GetBestFittingPackage(CurrencySelector(*definition, amount)),
            ShopContentService::GetShopCategoryByRewardType(currency)));
    }
    GetSignal<HighlightShopCurrencySignal>().Dispatch(currency, amount);
}

// Refuses the purchase while the player's hard currency is negative. That happens when the store has refunded a
// purchase that was already spent.
bool CheckDebts(const ShopPurchaseRequest& request) {
    const int gems = player::LocalUser().hardCurrency.Amount();
    // Purchases through the store stay possible, since they are the way out of the debt.
    // Everything else is refused, even what is free. With -30 gems, the player is led to a package
    // that covers 30.
    if (gems >= 0 || request.package->cost.paymentType == player::EShopPaymentType::IAP) return true;
    // The popup must come last, because opening the shop closes all dialogs.
    ShowWhereToGet(player::ERewardType::HARD_CURRENCY, -gems, request.location);
    GetService<app::ErrorService>()->ShowError(app::ErrorCodes::NegativeCurrencies, false);
    return false;
}

bool CheckCurrency(const ShopPurchaseRequest& request) {
    const player::ShopPackageCost& cost = request.package->cost;
    // Only these two are paid from a balance that is known here; the other payment types pass. A
    // balance equal to the price is enough.
    if (cost.paymentType != player::EShopPaymentType::SoftCurrency &&
        cost.paymentType != player::EShopPaymentType::HardCurrency)
        return true;
    const auto currencies = GetService<CurrencyService>();
    if (currencies->GetCurrencyAmount(cost.paymentType) >= cost.amount) return true;
    ShowWhereToGet(currencies->GetCurrencyDefinition(cost.paymentType)->rewardType, cost.amount, request.location);
    return false;
}

void FinishPurchase(const ShopPurchaseResult& result) {
    PurchaseLog().LogInfo("Finished purchase: {0}", result.package->identity.id);
    GetSignal<ShopPurchaseFinishedSignal>().Dispatch(result);
}

// The purchase requests are sent with the failure handler None, so the failure has to be reported
// here. Two codes are treated as an expired offer, with a popup and fresh events. All other
// failures go to the general signal, together with the path of the request.
void OnPurchaseRefused(const std::string& path, const std::exception& failure) {
    using enum backend::EBackendErrorCode;
    const auto code = backend::BackendException::GetErrorCode(failure);
    if (code != TimedOut && code != AlreadyFullfilled)
        return GetSignal<backend::BackendRequestFailedSignal>().Dispatch(path, failure);
    ShowPurchasePopup("TimeOut", "label_shopPackageExpired_header", "label_shopPackageExpired_message");
    GetService<EventService>()->RequestEvents();  // a special offer may have changed or been withdrawn
}

RewardPromise BuyShopPackage(const ShopPurchaseRequest& request, bool withIndicator) {
    using enum backend::EFailureHandler;
    const ShopPackage& package = *request.package;
    const auto& [type, id] = package.identity;
    // Dispatched before the request is sent, so it tells that a purchase was begun, not that it
    // succeeded. ReceivedBoughtShopPackageSignal follows only when the reward has arrived.
    GetSignal<BoughtShopPackageSignal>().Dispatch(request.package, request.location);
    const bool isPromotion = type == player::EShopPackageType::Promo;
    const std::string path(isPromotion ? backend::routes.buyPromotion.path : backend::routes.buyPackage.path);
    const std::string price = backend::rules::ShownPrice(package.cost);
    // A promotion is named by its event id and the uid of the offer, an authored package by its
    // number, which the identity holds as text: "42" is sent as 42.
    const RewardPromise sent =
        isPromotion
            ? backend::BuyPromotionBackendRequest::SendRequest(id, package.offerUid, price, withIndicator, None)
            : backend::BuyShopPackageBackendRequest::SendRequest(std::atoi(id.c_str()), price, withIndicator, None);
    // Attached beside the promise that is returned, not as a part of its chain. It only reports
    // the failure; ending the purchase is left to the caller.
    sent.Catch([path](const std::exception& failure) { OnPurchaseRefused(path, failure); });
    return sent.Then([request](const std::shared_ptr<player::Reward>& reward) {
        // Must precede the signal: OnPackageReceived reads the purchase count to decide whether
        // the offer is sold out and its event has to end.
        request.package->state.UsePurchase();
        GetSignal<ReceivedBoughtShopPackageSignal>().Dispatch(request.package, request.location, reward);
        return reward;
    });
}

RewardPromise CollectIdleReward(const ShopPurchaseRequest& request, bool withIndicator) {
    GetSignal<BoughtShopPackageSignal>().Dispatch(request.package, request.location);
    return backend::CollectIdleRewardBackendRequest::SendRequest(withIndicator)
        .Then([request](const std::shared_ptr<player::Reward>& reward) {
            GetSignal<ReceivedBoughtShopPackageSignal>().Dispatch(request.package, request.location, reward);
            GetSignal<IdleRewardCollectedSignal>().Dispatch(request.package, reward);
            return reward;
        });
}

RewardPromise CollectKeys(const ShopPurchaseRequest& request, bool withIndicator) {
    // BuyShopPackageCommand has checked this already, but if an ad is shown first, the request is
    // made later and the space may be gone by then. The player has seen the popup at this point,
    // so the rejection counts as a cancellation.
    if (!CheckKeySpace()) return RewardPromise::Rejected(player::UserCanceledException());
    return backend::CollectHeroKeysBackendRequest::SendRequest(withIndicator)
        .Then([request](const std::shared_ptr<player::Reward>& reward) {
            GetSignal<ReceivedBoughtShopPackageSignal>().Dispatch(request.package, request.location, reward);
            GetSignal<HeroKeysCollectedSignal>().Dispatch("shop_free_items", reward);
            return reward;
        });
}

RewardPromise CollectAdOffer(const ShopPurchaseRequest& request, bool withIndicator) {
    const auto* const offer = request.package->GetContext<AdOfferShopPackageContext>();
    // Rejected before the signal, so that listeners don't hear of a collection that never begins.
    if (!offer || !offer->reward) return RewardPromise::Rejected(engine::NullReferenceError("ad offer"));
    GetSignal<CollectingAdOfferSignal>().Dispatch(request.package);
    return backend::CollectAdOfferBackendRequest::SendRequest(offer->offerIndex, offer->reward->Id(), withIndicator)
        .Then([package = request.package](const std::shared_ptr<player::Reward>& reward) {
            GetSignal<AdOfferCollectedSignal>().Dispatch(package, reward);
            return reward;
        });
}

RewardPromise RequestReward(const ShopPurchaseRequest& request, bool withIndicator) {
    switch (request.package->identity.type) {
        case player::EShopPackageType::Package:
        case player::EShopPackageType::Promo:
            return BuyShopPackage(request, withIndicator);
        case player::EShopPackageType::IdleReward:
            return CollectIdleReward(request, withIndicator);
        case player::EShopPackageType::KeyPack:
            return CollectKeys(request, withIndicator);
        case player::EShopPackageType::AdOffer:
            return CollectAdOffer(request, withIndicator);
        // PurchasePack sends whatever is paid through the store to IShopService. An IAP package
        // only gets here if its cost has another payment type, and is then rejected as an error.
        case player::EShopPackageType::IAP:
            break;
    }
    const std::string name = request.package->description.name.Create().Localize();
    PurchaseLog().LogError("UNKNOWN SHOP PACKAGE {0}", name);
    return RewardPromise::Rejected(engine::Error("Unknown shop package " + name + "!"));
}

void ShowRewardDialog(const ShopPurchaseRequest& request, const RewardPromise& reward) {
    // Shared by both callbacks: the promise puts the reward in, and closing the dialog sends the
    // result out. So the purchase counts as finished when the player closes the dialog, not when
    // the reward arrives.
    const auto handle = std::make_shared<ShopPurchaseHandle>(request);
    reward.Done([handle](const std::shared_ptr<player::Reward>& received) { handle->SetReward(received); });
    const auto context = std::make_shared<RewardsDialogContext>();
    context->introFactory = std::make_shared<ShopPackageRewardIntroFactory>(request.package);
    context->rewardPromise = reward;
    context->dialogClosedCallback = [handle] { handle->Trigger(); };
    ui::OpenDialog(context);
}

void WatchAd(const ShopPurchaseRequest& request) {
    // The presenter gets a function instead of a promise, so the backend isn't asked for the
    // reward before the presenter calls it.
    const auto ad =
        std::make_shared<AdRewardPresenter>(AdPlacementId::shop, [request] { return RequestReward(request, false); });
    // Added before Start, so that no result can be missed. The purchase is finished whatever the
    // ad's result is, because the first argument is ignored.
    ad->OnDone.Add([request](EAdResults, const std::shared_ptr<player::Reward>& reward) {
        FinishPurchase({request.package, request.location, reward});
    });
    ad->Start();
}

void PurchasePack(const ShopPurchaseRequest& request) {
    const player::EShopPaymentType payment = request.package->cost.paymentType;
    if (payment == player::EShopPaymentType::Ad) return WatchAd(request);
    if (payment == player::EShopPaymentType::IAP) return GetService<IShopService>()->PurchaseProduct(request);
    if (!CheckCurrency(request)) return;
    // Plain currency is granted without a dialog, unless the request forces one. Only that way
    // asks for the indicator, as no dialog is there to cover the wait.
    if (request.forceRewardDialog || !request.package->HasContext<CurrencyShopPackageContext>())
        return ShowRewardDialog(request, RequestReward(request, false));

    // Must also run after a failure: screens stop updating the currency bar at BoughtShopPackageSignal, until the
    // purchase has finished.
    const auto finish = [request](const std::shared_ptr<player::Reward>& reward) {
        FinishPurchase({request.package, request.location, reward});
    };
    // After a failure the result carries a null reward, so listeners of the finished signal must
    // expect one.
    RequestReward(request, true).Done(finish, [finish](const std::exception&) { finish(nullptr); });
}

}

void ShopPurchaseHandle::Trigger() const { FinishPurchase(result); }

// Returns true only if the package can be bought and the network is reachable. In every other
// state a toast tells the reason.
bool CheckAvailability(const ShopPackage& package) {
    ui::SharedText reason;
    switch (package.state.GetState()) {
        case EPackageState::Purchaseable:
            return GetService<backend::NetworkService>()->InternetReachable(true, false);
        case EPackageState::Cooldown:
            reason = ui::LocalizedText("label_shop_itemOnCooldown");
            break;
        case EPackageState::OutOfStock:
            // This state covers two cases: a package that is still alive has been sold out, while
            // one whose lifetime is over has expired.
            reason = ui::LocalizedText(package.state.IsAlive() ? "label_shop_outOfStock"
                                                               : "label_shopPackageExpired_header");
            break;
        case EPackageState::Locked:
            reason = GetLockTexts(package).reason;
            break;
    }
    GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(reason));
    return false;
}

// The order decides which obstacle the player is told about. An overdue reward stops everything
// without a message from here, then come key space, debts, and at last the state of the package.
// The balance is only compared with the price in PurchasePack, so nobody is led to the currency
// offers for a package that can't be bought anyway.
void BuyShopPackageCommand(const ShopPurchaseRequest& request) {
    if (GetService<RewardService>()->IsRewardOverdue()) return;
    if (request.package->identity.type == player::EShopPackageType::KeyPack && !CheckKeySpace()) return;
    if (CheckDebts(request) && CheckAvailability(*request.package)) PurchasePack(request);
}

}
