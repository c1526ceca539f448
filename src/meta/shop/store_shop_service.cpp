/*
 * Sells packages through the platform's store and has the backend grant what was paid for. Init
 * creates the packages and OpenStore asks for their prices; PurchaseProduct then charges the
 * player, and the store answers through OnPurchased or OnPurchaseFailed. OnPurchased leads to
 * Collect and Report, and TakeAnswer confirms the purchase at the store only after the backend has
 * accepted it. Until then it stays unconfirmed and can be reported again. currentRequest holds the
 * purchase that the player is waiting for, and reported holds the transactions whose report is
 * under way.
 */
#include "meta/shop/store_shop_service.h"

#include <algorithm>
#include <boost/algorithm/string/trim.hpp>

#include "app/scenes/game_scenes.h"
#include "app/services/error_service.h"
#include "app/services/random_generator.h"
#include "app/services/timer_service.h"
#include "backend/activity_indicator_service.h"
#include "backend/requests/shop_requests.h"
#include "backend/shared/rules.h"
#include "backend/transport.h"
#include "core/logging/log_manager.h"
#include "meta/menu/menu_action_service.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/offers/special_offer_handler.h"
#include "meta/shop/packages/buy_shop_package.h"
#include "meta/shop/packages/shop_package_reward_intro.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/shop_signals.h"
#include "platform/game_services_plugin.h"
#include "player/game_state.h"
#include "player/progress_definitions.h"
#include "ui/localization/localization_service.h"

namespace quintara::meta {

using namespace meta;
using app::ErrorCodes::NoBillingaccount;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::The;
using sdk::Receipt;
using sdk::Store;

namespace {

auto& Log() { return core::Logger<StoreShopService>(); }

// The backend has refused the purchase for good, so there is no point in trying again.
class RefusedPurchase : public engine::Error {
public:
    using engine::Error::Error;
};

// Another account on this device has got what was bought.
class PurchaseOfAnotherAccount : public RefusedPurchase {
public:
    using RefusedPurchase::RefusedPurchase;
};

std::shared_ptr<ui::PopUpDialogContext> Message(const std::string& name, const std::string& header,
                                                const std::string& message) {
    auto popup = std::make_shared<ui::PopUpDialogContext>("StoreShopService-" + name);
    popup->headerText = ui::LocalizedText(header);
    popup->messageText = ui::LocalizedText(message);
    return popup;
}

// Ends a purchase that has no reward dialog. A null reward stands for a failure.
void Finish(const ShopPurchaseRequest& request, const std::shared_ptr<player::Reward>& reward) {
    ShopPurchaseHandle purchase(request);
    purchase.SetReward(reward);
    purchase.Trigger();
}

// Two callbacks share one handle: the promise puts the reward into it when the answer arrives, and
// closing the dialog triggers it. If the promise fails, the handle is triggered without a reward,
// so the purchase still ends.
void ShowReward(const ShopPurchaseRequest& request, const engine::Promise<std::shared_ptr<player::Reward>>& reward) {
    const auto purchase = std::make_shared<ShopPurchaseHandle>(request);
    const auto context = std::make_shared<RewardsDialogContext>();
    context->introFactory = std::make_shared<ShopPackageRewardIntroFactory>(request.package);
    context->rewardPromise = reward.Then([purchase](const std::shared_ptr<player::Reward>& granted) {
        purchase->SetReward(granted);
        return granted;
    });
    context->dialogClosedCallback = [purchase] { purchase->Trigger(); };
    GetService<RewardService>()->ShowReward(context);
}

}

StoreShopService::StoreShopService() {
    auto& store = The<Store>();
    // The handlers are attached before Init opens the store, because a store that opens can report
    // purchases that are still unconfirmed.
    store.OnStarted.Add(Bind<&StoreShopService::OnStoreOpened>(this));
    store.OnStartFailed.Add(Bind<&StoreShopService::OnStoreFailed>(this));
    store.OnPurchased.Add(Bind<&StoreShopService::OnPurchased>(this));
    store.OnPurchaseFailed.Add(Bind<&StoreShopService::OnPurchaseFailed>(this));
    // If the store is not open yet, this does nothing, and the store reports the purchases itself
    // when it opens.
    GetSignal<player::UserLoadedSignal>().AddListener(
        Bind(this, [this](const player::User&) { ReportOpenPurchases(); }));
    // A purchase that is paid later is treated as a restored one, because the screen that waited for it is gone.
    GetSignal<app::BeforeLoadingSceneSignal>().AddListener(Bind(this, [this] { currentRequest.reset(); }));
    GetSignal<ui::LanguageChangedSignal>().AddListener(Bind(this, [this] {
        if (isInitialized && !isInitializing) OpenStore();  // for the prices
    }));
}

// Appends to allPackages, so a second call would add each product again. ReInit opens the store
// with the packages that are already there.
void StoreShopService::Init(const std::vector<const player::InAppPurchaseDefinition*>& products) {
    for (const auto* const product : products) {
        const auto package = std::make_shared<ShopPackage>(*product, engine::Format("IAP-{0}", product->Id()));
        package->product = product;
        // A product that can be bought once starts with one purchase left, which TakeAnswer uses
        // up.
        if (product->productType == player::EProductType::NonConsumable) package->state.purchaseCount.SetValue(1);
        allPackages.push_back(package);
        if (product->showPreview) previewPackages.push_back(package);
    }
    OpenStore();
}

void StoreShopService::ReInit() {
    if (isInitializing) return;
    GetService<backend::ActivityIndicatorService>()->StartIndicator(*this);
    const auto gameServices = GetService<platform::IGameServices>();
    // If the store was opened before or the player is logged in, it can be opened right away.
    // Otherwise the login comes first, and OpenStore runs only if it succeeds. The indicator
    // started above is stopped by OnStoreOpened, OnStoreFailed or the failed login.
    if (isInitialized || gameServices->IsLoggedIn()) return OpenStore();
    const auto onFailed = [this](const std::exception& failure) {
        GetService<backend::ActivityIndicatorService>()->StopIndicator(*this);
        GetService<app::ErrorService>()->ShowError(NoBillingaccount, failure, false, false);
    };
    gameServices->LoginToGameServices(true).Done(Bind<&StoreShopService::OpenStore>(this), Bind(this, onFailed));
}

// In languages that do not group digits with commas, the comma is the decimal separator.
std::string ReadablePrice(std::string price, std::string_view currencyCode) {
    const bool hasPoint = GetService<ui::LocalizationService>()->CurrentCulture().groupSeparator == ',';
    // For example, 4.99 becomes 4,99. Each point is replaced, so the price is expected without
    // group separators.
    if (!hasPoint) std::ranges::replace(price, '.', ',');
    // If characters had to be dropped, the currency code makes up for them: without support for
    // the euro sign, "€ 4,99" becomes "4,99 EUR".
    const std::string shown = ui::LocalizationService::RemoveUnsupportedChars(price);
    return shown == price ? price : engine::Format("{0} {1}", boost::trim_copy(shown), currencyCode);
}

void StoreShopService::OpenStore() {
    if (isInitializing) return Log().LogError("Aborted attempt to init shop while already initializing.");
    // Set before the signal and the start of the store, so that a repeated call is turned away.
    // OnStoreOpened and OnStoreFailed reset it, while isInitialized keeps its value when the store
    // is opened again.
    isInitializing = true;
    Log().LogInfo("Initializing Shop Service!");
    GetSignal<ShopInitializationStartedSignal>().Dispatch();
    std::vector<Store::Product> products;
    for (const SharedPackage& package : allPackages) {
        products.push_back({package->product->ProductId(),
                            ReadablePrice(package->product->price, package->product->trackingCurrency)});
    }
    StartStore(std::move(products));
}

void StoreShopService::StartStore(std::vector<Store::Product> products) {
    The<Store>().Start(std::move(products), backend::GetServerKeys().store);
}

void StoreShopService::OnStoreOpened(const std::vector<Store::Product>& products) {
    isInitializing = false;
    GetService<backend::ActivityIndicatorService>()->StopIndicator(*this);
    Log().LogInfo("Finished Shop Initialization! Updating {0} packages ...", products.size());
    // Rebuilt at each opening, in the order of the store's list. A package that the store does not
    // list stays in allPackages, but GetIAPPackage no longer finds it.
    availablePackages.clear();
    std::string addedIds;
    for (const Store::Product& product : products) {
        const auto hasId = [&](const SharedPackage& package) { return package->product->ProductId() == product.id; };
        const auto package = std::ranges::find_if(allPackages, hasId);
        if (package == allPackages.end()) {
            Log().LogWarning("IAP Item {0} does not exist!", product.id);
            continue;
        }
        // The amount is the price in thousandths, rounded and limited to what fits: 4.99 gives
        // 4990. The player sees the text in product.price instead.
        const int amount = backend::rules::Saturated(std::llrint((*package)->product->TrackingPrice() * 1000.0));
        (*package)->cost = {player::EShopPaymentType::IAP, amount, product.price};
        Log().LogDebug("Set cost of IAP {0} to {1}", product.id, product.price);
        availablePackages.push_back(*package);
        addedIds += (addedIds.empty() ? "" : ", ") + product.id;
    }
    Log().LogDebug("Added Packages:\n{0}", addedIds);
    // At the first opening, IsInitialized is still false for the listeners of this signal and true
    // for those of ShopServiceInitialized.
    GetSignal<LoadedIAPPackages>().Dispatch(availablePackages);
    isInitialized = true;
    GetSignal<ShopServiceInitialized>().Dispatch();
}

void StoreShopService::OnStoreFailed(Store::EStartFailure reason) {
    // isInitialized stays as it was, so after a failed first opening the next attempt to buy calls
    // ReInit.
    isInitializing = false;
    GetService<backend::ActivityIndicatorService>()->StopIndicator(*this);
    const bool hasNoAccount = reason == Store::EStartFailure::PurchasingUnavailable;
    Log().LogWarning("ShopInitFailure: {0}!", reason);
    const engine::Error failure(engine::EnumName(reason));
    GetService<app::ErrorService>()->ShowError(hasNoAccount ? NoBillingaccount : app::ErrorCodes::Default, failure,
                                               !hasNoAccount, false);
}

// The store reports open purchases only when it opens, which it does not do again when the game is reloaded.
void StoreShopService::ReportOpenPurchases() {
    if (!isInitialized) return;
    // Collect ignores a purchase whose report is still under way, so the timer and a newly loaded
    // user may both lead here.
    for (const SharedPackage& package : allPackages) {
        if (const Receipt* const open = The<Store>().FindUnconfirmed(package->product->ProductId()))
            OnPurchased(Receipt(*open));
    }
}

void StoreShopService::PurchaseProduct(const ShopPurchaseRequest& request) {
    const std::string& productId = request.package->product->ProductId();
    Log().LogDebug("PurchaseProduct {0}", productId);
    // Tested first, because it is also set while a store that was already open is being opened
    // again for new prices.
    if (isInitializing) {
        Log().LogWarning("Store still initializing. Aborting!");
        return GetService<app::ErrorService>()->ShowError(app::ErrorCodes::ShopNotInitialized, false);
    }
    if (!isInitialized) {
        Log().LogWarning("StoreController not available! Attempting re-initialization ...");
        // The request is not kept: this only opens the store, and the player has to tap again to
        // buy.
        return ReInit();
    }
    Log().LogDebug("TriggerProductPurchase {0}", productId);
    // Stored before the store is called, because OnPurchased may run before Charge returns, as it
    // does in EditorShopService. Without it, OnPurchased would treat the purchase as a restored
    // one.
    currentRequest = request;
    GetService<backend::ActivityIndicatorService>()->StartIndicator(*this);
    // The player has already paid for an unconfirmed purchase.
    if (const Receipt* const open = The<Store>().FindUnconfirmed(productId)) {
        Log().LogInfo("Processing already purchased Product!");
        return OnPurchased(Receipt(*open));
    }
    Log().LogInfo("Initiating native purchase of product: {0}", productId);
    GetSignal<InitiateIAPurchaseSignal>().Dispatch(request.package);
    Charge(request.package);
}

void StoreShopService::Charge(const SharedPackage& package) {
    The<Store>().Buy(package->product->ProductId(), package->description.name.Create().Localize());
}

void StoreShopService::OnPurchaseFailed(const std::string& productId, Store::EPurchaseFailure reason) {
    currentRequest.reset();
    GetService<backend::ActivityIndicatorService>()->StopIndicator(*this);
    Log().LogError("Purchase Failed! Reason: {0} ({1})", reason, productId);
    // The texts for a cancelled purchase are the default. A declined payment has its own, and the
    // unknown error appears only if the player did not cancel and is logged in. Another failure
    // while he is logged out therefore shows the cancelled texts.
    std::pair texts{"label_ex_iap_cancelled_header", "label_ex_iap_cancelled_description"};
    if (reason == Store::EPurchaseFailure::PaymentDeclined)
        texts = {"label_purchase_declined_header", "label_purchase_declined_description"};
    else if (reason != Store::EPurchaseFailure::UserCancelled && GetService<platform::IGameServices>()->IsLoggedIn())
        texts = {"label_ex_iap_unknown_header", "label_ex_iap_unknown_description_google"};
    const auto popup = Message("PurchaseFailed-" + engine::EnumName(reason), texts.first, texts.second);
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
    ui::OpenDialog(popup);
}

void StoreShopService::OnPurchased(const Receipt& receipt) {
    const SharedPackage package = GetIAPPackage(receipt.productId);
    if (!package) return Log().LogWarning("Product {0} is not available any more", receipt.productId);
    const bool isAwaited = currentRequest && currentRequest->package->product->ProductId() == receipt.productId;
    if (isAwaited) return Collect(receipt, *std::exchange(currentRequest, std::nullopt), true);
    const auto& offers = GetService<ShopPackageService>()->GetDynamicPackages();
    // The receipt names only a product. An offer that sells it takes precedence over the plain
    // package, so that Report can find the offer's event and TakeAnswer uses up the offer itself.
    const auto offer = std::ranges::find(offers, package->product, [](const auto& each) { return each->product; });
    Collect(receipt, {offer == offers.end() ? package : *offer}, false);
}

// An awaited purchase that needs a dialog opens it at once; the dialog waits for the answer and
// ends the purchase when it closes. A currency package without a forced dialog is ended as soon as
// the reward arrives. A restored purchase that needs a dialog gets it later, as a menu action. A
// transaction whose report is under way is ignored; Report erases its ID when the request ends, so
// that later attempts get through.
void StoreShopService::Collect(const Receipt& receipt, const ShopPurchaseRequest& request, bool isAwaited) {
    // The answer to the first report will unlock the screen.
    if (!reported.insert(receipt.transactionId).second) return;
    GetSignal<BoughtShopPackageSignal>().Dispatch(request.package, request.location);
    const auto reward = Report(receipt, request);
    const bool needsDialog = request.forceRewardDialog || !request.package->HasContext<CurrencyShopPackageContext>();
    const bool isShown = needsDialog && isAwaited;
    const auto stopIndicator = [this] { GetService<backend::ActivityIndicatorService>()->StopIndicator(*this); };
    if (isShown) {
        // The dialog takes over the waiting, so the indicator is stopped before it opens.
        stopIndicator();
        ShowReward(request, reward);
    }
    const auto onGranted = [=](const std::shared_ptr<player::Reward>& granted) {
        stopIndicator();
        if (!needsDialog) return Finish(request, granted);
        if (isAwaited) return;
        // Captures `granted` instead of `reward`: a promise that one of its own callbacks refers to would never be
        // freed if no answer came.
        GetService<MenuActionService>()->ScheduleAction(std::make_shared<DelegatedMenuAction>(
            [request, granted] { ShowReward(request, RewardPromise::Resolved(granted)); }));
    };
    const auto onFailed = [=, this](const std::exception& failure) {
        stopIndicator();
        // If the dialog was opened, closing it ends the purchase, and calling Finish here as well
        // would end it twice.
        if (!isShown) Finish(request, nullptr);
        if (isAwaited) return ShowFailure(receipt, request, failure);
        // Tested before RefusedPurchase, its base class, which would match as well. Nothing is
        // shown, since the purchase has been confirmed and there is nothing left to collect.
        if (dynamic_cast<const PurchaseOfAnotherAccount*>(&failure)) return;
        // Without an answer there is nothing new to tell, and a popup would return as often as the report.
        dynamic_cast<const RefusedPurchase*>(&failure) ? OfferRestored(request) : ReportLater();
    };
    reward.Done(Bind(this, onGranted), Bind(this, onFailed));
}

StoreShopService::RewardPromise StoreShopService::Report(const Receipt& receipt, const ShopPurchaseRequest& request) {
    const player::IAPData data{StoreAsString(), receipt.transactionId, GetPayload(receipt)};
    const auto offer = FindOfferOf(request.package);
    GetSignal<IAPSignal>().Dispatch(data, request.package);
    const auto onFailed = [this, data, request, id = receipt.transactionId](const std::exception& failure) {
        // Released first, or Collect would ignore a retry of the same transaction.
        reported.erase(id);
        GetSignal<IAPFailedSignal>().Dispatch(failure, data, request.package);
    };
    const auto onAnswered = [=, this](const backend::IAPResponse& answer) {
        // Released before TakeAnswer, because that may throw, and a refused purchase must be able
        // to pass Collect again.
        reported.erase(receipt.transactionId);
        try {
            return TakeAnswer(receipt, request, answer);
        } catch (const RefusedPurchase&) {
            throw;
        } catch (const std::exception& failure) {
            Log().LogException("ShopPurchaseException", failure);
            throw;
        }
    };
    // Catch stands before Then, so it sees only requests that failed. A refusal thrown by
    // TakeAnswer comes after it, dispatches no IAPFailedSignal and goes straight to onFailed in
    // Collect.
    return backend::BuyIAPBackendRequest::SendRequest(
               data, request.package->product->trackingCurrency, request.package->product->TrackingPrice(),
               offer ? offer->eventId : "", false, backend::EFailureHandler::Warn)
        .Catch(Bind(this, onFailed))
        .Then(Bind(this, onAnswered));
}

std::shared_ptr<player::Reward> StoreShopService::TakeAnswer(const Receipt& receipt, const ShopPurchaseRequest& request,
                                                             const backend::IAPResponse& answer) {
    const auto result = std::ranges::find(answer.iapResultList, receipt.productId, &player::IAPResult::productId);
    // Thrown before Confirm, so the store keeps the purchase open and OfferRestored can offer it
    // again.
    if (result == answer.iapResultList.end() || result->error) throw RefusedPurchase("The purchase is not valid");
    Log().LogInfo("Confirming {0} IAP!", receipt.productId);
    // Confirmed before the reward is checked: a purchase that went to another account has no
    // reward here, and if it stayed open it would be reported again and again.
    The<Store>().Confirm(receipt.transactionId);
    if (!result->reward) throw PurchaseOfAnotherAccount("The purchase was paid to another player");
    if (request.package->state.purchaseCount.Value() > 0) request.package->state.UsePurchase();
    GetSignal<ReceivedBoughtShopPackageSignal>().Dispatch(request.package, request.location, result->reward);
    GetSignal<IAPVerifiedSignal>().Dispatch(*result, request.package);
    return result->reward;
}

void StoreShopService::ShowFailure(const Receipt& receipt, const ShopPurchaseRequest& request,
                                   const std::exception& failure) {
    const bool isRefused = dynamic_cast<const RefusedPurchase*>(&failure);
    std::pair texts{"label_ex_iap_failed_header", "label_ex_iap_failed_description"};
    if (dynamic_cast<const PurchaseOfAnotherAccount*>(&failure))
        texts = {"label_ex_iap_otherAccount_header", "label_ex_iap_otherAccount_description"};
    const auto popup = Message(isRefused ? "Verify-Error" : "Request-Failed-" + request.package->identity.id,
                               texts.first, texts.second);
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok);
    const auto retry = [this, receipt, request] {
        if (!The<Store>().FindUnconfirmed(receipt.productId)) return;  // it has arrived while the popup was open
        GetService<backend::ActivityIndicatorService>()->StartIndicator(*this);
        // Passes true for isAwaited, so another failure brings the popup back.
        Collect(receipt, request, true);
    };
    if (!isRefused) {
        popup->AddButton(ui::DefaultPopUpButtonLabels::Retry, Bind(this, retry));
        ReportLater();
    }
    ui::OpenDialog(popup);
}

// The notice of a purchase that has not arrived may be closed without a tap, for example by a duel.
void StoreShopService::ReportLater() {
    const auto timers = GetService<app::TimerService>();
    // Replaces a timer that is still waiting, so several failed reports lead to one new attempt.
    timers->RemoveTimer(nextReport);
    nextReport = timers->AddTimer(Bind<&StoreShopService::ReportOpenPurchases>(this), 20);
}

void StoreShopService::OfferRestored(const ShopPurchaseRequest& request) {
    const auto popup = Message("Retry", "", "label_shop_message_retry_description");
    popup->headerText = request.package->description.name.Create();
    popup->allowBackButton = false;  // only the button reports the purchase again
    // Tested twice, when the menu gets to the popup and when the player taps, since the purchase
    // may have been confirmed in between.
    const auto isOpen = [request] { return The<Store>().FindUnconfirmed(request.package->product->ProductId()); };
    const auto collect = [this, request, isOpen] {
        // The purchase is still open, so PurchaseProduct finds its receipt and reports it again
        // instead of charging the player. It then counts as awaited, and its reward or failure is
        // shown right away.
        if (isOpen()) PurchaseProduct(request);
    };
    popup->AddButton(ui::DefaultPopUpButtonLabels::Collect, Bind(this, collect));
    GetService<MenuActionService>()->ScheduleAction(std::make_shared<DelegatedMenuAction>([popup, isOpen] {
        if (isOpen()) ui::OpenDialog(popup);
    }));
}

// Takes the place of the real store: it makes up prices such as "42 snails" and calls
// OnStoreOpened from a timer, so isInitializing stays true until that fires.
void EditorShopService::StartStore(std::vector<Store::Product> products) {
    constexpr const char* currencies[] = {"acorns",  "buttons",   "cat hairs", "corks",  "crumbs", "marbles",
                                          "pebbles", "seashells", "snails",    "spoons", "yawns"};
    const auto random = GetService<app::RandomGenerator>();
    const std::string currency = currencies[random->Range(0, std::size(currencies))];
    for (Store::Product& product : products) product.price = engine::Format("{0} {1}", random->Range(1, 100), currency);
    const auto open = [this, products] {
        OnStoreOpened(products);
        Log().LogWarning("INITIALIZED!");
    };
    GetService<app::TimerService>()->AddTimer(Bind(this, open), 15);
}

// Reports the purchase as paid before it returns, so currentRequest has to be set by then.
void EditorShopService::Charge(const SharedPackage& package) { OnPurchased({package->product->ProductId()}); }

}
