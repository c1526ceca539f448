#pragma once

#include "server/matches.h"

namespace quintara::server {

bool HasRewards(match::EMatchTypes type);

// Pays or charges the player according to his own report, and counts the match. The answer always contains the user.
backend::BackendMatchReward PayMatch(Call& call, Account& account, match::EMatchTypes type, const Seat& own,
                                     const Seat& opponent);

backend::BackendMatchReward NoMatchReward(Call& call, const Account& account);  // contains only the user

}
