#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/callback_list.h"
#include "sdk/receipt.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// The app store. The stand-in shows product and price in a sheet, and says that no money is taken. A purchase is saved
// first, and reported after each start until the game confirms it. Only the server whose key has signed a purchase can
// accept it, so there is a file for each key.
class Store : public StandIn {
public:
    static constexpr const char* commonPurchasesFile = "store-purchases.json";  // of earlier versions, for all servers
    static std::string PurchasesFile(std::string_view signingKey);

    struct Product {
        std::string id, price;
    };
    enum class EStartFailure { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };
    enum class EPurchaseFailure {
        PurchasingUnavailable,
        ExistingPurchasePending,
        ProductUnavailable,
        SignatureInvalid,
        UserCancelled,
        PaymentDeclined,
        DuplicateTransaction,
        Unknown
    };

    void Start(std::vector<Product> offered, std::string signingKey);  // can be called again after a failure
    void Buy(const std::string& productId, const std::string& productName);
    const Receipt* FindUnconfirmed(const std::string& productId) const;  // or null
    void Confirm(const std::string& transactionId);

    static void ShowAppPage(std::string_view address);  // opens the page where players rate the game and get updates

    engine::CallbackList<const std::vector<Product>&> OnStarted;
    engine::CallbackList<EStartFailure> OnStartFailed;
    engine::CallbackList<const Receipt&> OnPurchased;
    engine::CallbackList<const std::string&, EPurchaseFailure> OnPurchaseFailed;

    std::optional<EStartFailure> startFailure;
    std::optional<EPurchaseFailure> purchaseFailure;
    bool spoilsSignatures = false;

private:
    void ReadPurchases();
    bool SavePurchases(const std::vector<Receipt>& changed);
    void Charge(const std::string& productId);
    void Fail(const std::string& productId, EPurchaseFailure reason);

    std::vector<Product> products;
    std::vector<Receipt> purchases;  // the unconfirmed ones
    std::string key;
};

}
