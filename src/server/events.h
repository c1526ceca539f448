#pragma once

#include "backend/shared/event_records.h"
#include "server/call.h"

namespace quintara::server {

// The live events of these types that run now for the caller; without types, all. An offer that the player has used up
// or has no use for is not among them.
std::vector<backend::BackendEvent> RunningEvents(Call& call, const std::vector<std::string>& types = {});

// The caller has bought a special offer, if it is one that runs. Money that was paid for one that has just ended
// counts, too, so this refuses nothing.
void CountOffer(Call& call, const std::string& eventId);

}
