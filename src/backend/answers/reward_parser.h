#pragma once

#include "backend/shared/reward_records.h"
#include "meta/rewards/reward.h"

namespace quintara::backend::NetworkParser {

// Appends one item for each thing that was granted. The user must hold the state after the grant. Spells and emotes
// are marked as received, so only the first reward that holds one shows it as new.
void ParseBackendRewardResult(const BackendRewardResult& result, const player::User& user, meta::RewardItems& items);

}
