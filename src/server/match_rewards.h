#pragma once

#include "server/matches.h"

namespace quintara::server {

bool HasRewards(match::EMatchTypes type);

// Pays or charges the player by the own seat's report, and counts the match. The answer always carries the user.
backend::BackendMatchReward PayMatch(Call& call, Account& account, match::EMatchTypes type, const Seat& own,
                                     const Seat& opponent);

backend::BackendMatchReward NoMatchReward(Call& call, const Account& account);  // carries only the user

}
