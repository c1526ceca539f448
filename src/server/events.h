#pragma once

#include "backend/shared/event_records.h"
#include "server/call.h"

namespace quintara::player {
class InAppPurchaseDefinition;
}

namespace quintara::server {

// The caller's running live events of these types; an empty list means all types. Offers that the player has used up,
// or can't use, are left out.
std::vector<backend::BackendEvent> RunningEvents(Call& call, const std::vector<std::string>& types = {});

// Counts the purchase of a special offer, if one sells this product. Never refuses the request, because the offer may
// have ended after the payment.
void CountOffer(Call& call, const player::InAppPurchaseDefinition& product);

}
