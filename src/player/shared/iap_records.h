#pragma once

#include <memory>
#include <string>

namespace quintara::player {

struct Reward;

// A purchase, as the store's receipt describes it.
struct IAPData {
    std::string store, transactionID, payload;
};

// The backend's answer for one purchased product.
struct IAPResult {
    std::string productId, transactionId;
    float trackingPrice = 0;
    std::shared_ptr<Reward> reward;  // null when nothing was granted
    bool isTestPayment = false;
    bool error = false;  // the backend refused the purchase
};

}
