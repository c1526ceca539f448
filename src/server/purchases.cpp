#include "server/purchases.h"

#include <algorithm>

#include "engine/secrets.h"
#include "player/progress_definitions.h"
#include "sdk/receipt.h"
#include "server/economy.h"
#include "server/events.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::InAppPurchaseDefinition;

namespace {

const InAppPurchaseDefinition* FindProduct(const player::GameDatabase& database, const std::string& productId) {
    const auto products = database.GetInAppPurchases();
    const auto found = std::ranges::find(products, productId, &InAppPurchaseDefinition::ProductId);
    return found == products.end() ? nullptr : *found;
}

sdk::Receipt ReadReceipt(const std::string& payload) try {
    sdk::Receipt receipt;
    engine::FromJson(receipt, payload);
    return receipt;
} catch (const engine::DataError&) {
    Refuse();
}

BackendRewardResult GrantProduct(Call& call, const InAppPurchaseDefinition& product) {
    Account& account = call.Caller();
    CountOffer(call, product);
    if (product.productType == player::EProductType::NonConsumable)
        account.wallet.ownedProducts.push_back(product.Id());
    return Grant(call, account, *product.reward);
}

// For development without a store: the payload is just the product id, and there is no proof of purchase. So this
// requires a developer account.
BackendIAPResponse BuyWithoutStore(Call& call, const std::string& productId) {
    const InAppPurchaseDefinition* const product = FindProduct(call.database, productId);
    Require(product && product->reward && call.Caller().identity.level == "DEVELOPER");
    return {true, {{productId, "Editor", product->TrackingPrice(), GrantProduct(call, *product), true}}};
}

// The store repeats a purchase until the game confirms it, so each transaction is paid only once, and repeated requests
// get the same answer. Price, currency and offer from the game are ignored; after a restart it doesn't know the offer
// yet. The stand-in store takes no money, so all purchases are marked as test payments.
BackendIAPResponse BuyIap(Call& call, const BackendIAPData& body) {
    if (body.store == "Editor") return BuyWithoutStore(call, body.payload);
    const sdk::Receipt receipt = ReadReceipt(body.payload);
    BackendIAPResult result{.productId = receipt.productId, .isTestPayment = true};
    const InAppPurchaseDefinition* const product = FindProduct(call.database, receipt.productId);
    const bool isGenuine = engine::IsSameSecret(receipt.signature, receipt.Signature(call.keys.store));
    if (!isGenuine || !product || !product->reward) {
        result.error = true;
        return {true, {result}};
    }

    const std::string& account = call.Caller().id;
    const auto known = call.store.Run("SELECT account, reward FROM purchases WHERE id = ?", {receipt.transactionId});
    if (known.empty()) {
        result.reward = GrantProduct(call, *product);
        auto user = std::exchange(result.reward.user, {});
        call.store.Run("INSERT INTO purchases VALUES (?, ?, ?)",
                       {receipt.transactionId, account, engine::ToJson(result.reward)});
        result.reward.user = std::move(user);
    } else if (known[0].Text(0) == account) {
        engine::FromJson(result.reward, known[0].Text(1));
        result.reward.user = ToBackendUser(call, call.Caller());
    } else {
        // Without a transaction id, the game finishes the purchase and shows no reward.
        result.reward.user = ToBackendUser(call, call.Caller());
        return {true, {result}};
    }
    result.transactionId = receipt.transactionId;
    result.trackingPrice = product->TrackingPrice();
    return {true, {result}};
}

}

static std::string RefundablePurchases(Call& call, const Account& account) {
    std::string lines;
    for (const Store::Row& row :
         call.store.Run("SELECT id, reward ->> '$.softCurrency', reward ->> '$.hardCurrency' FROM purchases"
                        " WHERE account = ? AND reward != '{}'",
                        {account.id})) {
        lines += engine::Format("\nPurchase {0} brought {1} gold and {2} gems.", row.Text(0), row.Text(1), row.Text(2));
    }
    return lines;
}

// Keeps the row with an empty reward, so that neither the purchase nor the refund can be repeated.
void RefundPurchase(Call& call, std::string_view transactionId) {
    Account& account = call.Caller();
    const auto purchase = call.store.Run("SELECT reward FROM purchases WHERE id = ? AND account = ? AND reward != '{}'",
                                         {transactionId, account.id});
    if (purchase.empty()) {
        throw engine::Error("The player has no such purchase, or it was refunded already." +
                            RefundablePurchases(call, account));
    }
    BackendRewardResult reward;
    engine::FromJson(reward, purchase[0].Text(0));
    TakeBack(account, reward);
    account.wallet.hasUntoldRefund = true;
    call.store.Run("UPDATE purchases SET reward = '{}' WHERE id = ?", {transactionId});
}

void BindPurchases(Handlers& handlers) { handlers.Bind(routes.buyIap, BuyIap); }

}
