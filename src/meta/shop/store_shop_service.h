#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/services/timer_service.h"
#include "backend/answers/response_handler.h"
#include "engine/promise.h"
#include "meta/shop/shop_service.h"
#include "sdk/store.h"

namespace quintara::meta {

// Sells packages through the app store. The store keeps a purchase open until the backend has granted it. If the game
// is interrupted before that, the purchase continues with the next tap on the product or after the next login. If only
// the answer was lost, the game soon reports the purchase again.
class StoreShopService : public IShopService {
public:
    StoreShopService();

    std::string StoreAsString() const override { return "GooglePlay"; }
    void Init(const std::vector<const player::InAppPurchaseDefinition*>& products) override;
    void ReInit() override;
    void PurchaseProduct(const ShopPurchaseRequest& request) override;

protected:
    virtual void StartStore(std::vector<sdk::Store::Product> products);
    virtual void Charge(const SharedPackage& package);
    virtual std::string GetPayload(const sdk::Receipt& receipt) const { return engine::ToJson(receipt); }
    void OnStoreOpened(const std::vector<sdk::Store::Product>& products);
    void OnPurchased(const sdk::Receipt& receipt);

private:
    using RewardPromise = engine::Promise<std::shared_ptr<player::Reward>>;

    void OpenStore();
    void ReportOpenPurchases();
    void OnStoreFailed(sdk::Store::EStartFailure reason);
    void OnPurchaseFailed(const std::string& productId, sdk::Store::EPurchaseFailure reason);

    // `isAwaited`: the player has just made the purchase and waits for it. Otherwise it is a restored one, about which
    // he is told when the menu is idle.
    void Collect(const sdk::Receipt& receipt, const ShopPurchaseRequest& request, bool isAwaited);
    RewardPromise Report(const sdk::Receipt& receipt, const ShopPurchaseRequest& request);
    std::shared_ptr<player::Reward> TakeAnswer(const sdk::Receipt& receipt, const ShopPurchaseRequest& request,
                                               const backend::IAPResponse& answer);
    void ShowFailure(const sdk::Receipt& receipt, const ShopPurchaseRequest& request, const std::exception& failure);
    void ReportLater();
    void OfferRestored(const ShopPurchaseRequest& request);

    std::vector<SharedPackage> allPackages;             // the store may not sell all of them
    std::optional<ShopPurchaseRequest> currentRequest;  // the store is asking the player to pay
    std::set<std::string> reported;                     // the transactions that the backend has yet to answer
    app::TimerHandle nextReport;
};

// Formats the price for the current language. If the fonts lack the currency's sign, its code is used.
std::string ReadablePrice(std::string price, std::string_view currencyCode);

// For development without a store. It starts with a delay, has absurd prices and sells without asking. The backend
// accepts such purchases only from developers.
class EditorShopService : public StoreShopService {
public:
    std::string StoreAsString() const override { return "Editor"; }
    void ReInit() override {}  // it never fails to open

protected:
    void StartStore(std::vector<sdk::Store::Product> products) override;
    void Charge(const SharedPackage& package) override;
    std::string GetPayload(const sdk::Receipt& receipt) const override { return receipt.productId; }
};

}
