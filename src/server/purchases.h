#pragma once

#include <string_view>

#include "server/call.h"

namespace quintara::server {

// For a purchase of the caller that the store has refunded: takes its currencies back, once. The rest stays. Throws
// when there is no such purchase.
void RefundPurchase(Call& call, std::string_view transactionId);

}
