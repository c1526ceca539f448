#include "sdk/store.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/secrets.h"
#include "engine/text.h"
#include "engine/world.h"
#include "sdk/files.h"
#include "sdk/sheet.h"

namespace quintara::sdk {

void Store::Start(std::vector<Product> offered, std::string signingKey) {
    products = std::move(offered);
    key = std::move(signingKey);
    Later([this] {
        if (startFailure) return OnStartFailed(*startFailure);
        ReadPurchases();
        OnStarted(products);
        for (const Receipt& purchase : std::vector(purchases)) OnPurchased(purchase);
    });
}

std::string Store::PurchasesFile(std::string_view signingKey) {
    return "store-purchases-" + engine::Sha256Hex(signingKey).substr(0, 16) + ".json";
}

// The common file counts until the first change, and is never written, so that it keeps what other servers have signed.
void Store::ReadPurchases() {
    std::string file = PurchasesFile(key);
    auto text = engine::The<Files>().Read(file);
    const bool isCommon = !text;
    if (isCommon) text = engine::The<Files>().Read(file = commonPurchasesFile);
    if (!text) return;
    try {
        const engine::JsonDocument document(file, *text);
        engine::Codec<std::vector<Receipt>>::Read(purchases, document.Root());
    } catch (const std::exception& error) {
        engine::Log::Warning("{0}", error.what());
    }
    const auto isForeign = [&](const Receipt& purchase) { return purchase.signature != purchase.Signature(key); };
    if (isCommon) std::erase_if(purchases, isForeign);
}

bool Store::SavePurchases(const std::vector<Receipt>& changed) {
    if (!engine::The<Files>().Write(PurchasesFile(key), engine::ToJson(changed))) return false;
    purchases = changed;
    return true;
}

void Store::Buy(const std::string& productId, const std::string& productName) {
    const auto product = std::ranges::find(products, productId, &Product::id);
    if (purchaseFailure) return Fail(productId, *purchaseFailure);
    if (product == products.end()) return Fail(productId, EPurchaseFailure::ProductUnavailable);
    if (FindUnconfirmed(productId)) return Fail(productId, EPurchaseFailure::ExistingPurchasePending);

    const engine::Callback<> cancel =
        engine::Bind(this, [this, productId] { Fail(productId, EPurchaseFailure::UserCancelled); });
    const auto buy = engine::Bind(this, [this, productId](const std::string&) { Charge(productId); });
    Sheet::Show({
        .title = Translate("label_store_sheet"),
        .text = Translate("label_storeText_sheet"),
        .rows = {{productName, product->price}},
        .buttons = {{Translate("button_buy_sheet"), buy},
                    {Translate("button_cancel_popUp"), [cancel](const std::string&) { cancel(); }}},
        .onDismissed = cancel,
    });
}

void Store::Charge(const std::string& productId) {
    Receipt receipt{productId, engine::RandomHex(32)};
    receipt.signature = spoilsSignatures ? engine::RandomHex(64) : receipt.Signature(key);
    auto changed = purchases;
    changed.push_back(receipt);
    if (!SavePurchases(changed)) return Fail(productId, EPurchaseFailure::Unknown);
    Later([this, receipt] { OnPurchased(receipt); });
}

void Store::ShowAppPage(std::string_view address) {
    Sheet::Show({.title = Translate("label_store_sheet"),
                 .text = Translate("label_appPage_sheet"),
                 .rows = {{"Quintara", std::string(address)}},
                 .buttons = {{Translate("button_ok_popUp"), {}}}});
}

void Store::Fail(const std::string& productId, EPurchaseFailure reason) {
    Later([this, productId, reason] { OnPurchaseFailed(productId, reason); });
}

const Receipt* Store::FindUnconfirmed(const std::string& productId) const {
    const auto found = std::ranges::find(purchases, productId, &Receipt::productId);
    return found == purchases.end() ? nullptr : &*found;
}

void Store::Confirm(const std::string& transactionId) {
    auto changed = purchases;
    std::erase_if(changed, [&](const Receipt& purchase) { return purchase.transactionId == transactionId; });
    SavePurchases(changed);
}

}
