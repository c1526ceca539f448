#pragma once

#include "backend/shared/event_records.h"
#include "server/call.h"

namespace quintara::server {

// The caller's running live events of these types; an empty list means all types. Offers that the player has used up,
// or can't use, are left out.
std::vector<backend::BackendEvent> RunningEvents(Call& call, const std::vector<std::string>& types = {});

// Counts a purchase of a special offer, if the event is one. Never refuses the request, because the offer may have
// ended after the payment.
void CountOffer(Call& call, const std::string& eventId);

}
