#pragma once

#include <string_view>

#include "server/call.h"

namespace quintara::server {

// Takes back the currencies of a purchase that the store has refunded, but only once. Other rewards are kept. Throws if
// the caller has no such purchase.
void RefundPurchase(Call& call, std::string_view transactionId);

}
