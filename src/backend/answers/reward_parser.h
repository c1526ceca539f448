#pragma once

#include "backend/shared/reward_records.h"
#include "player/shared/reward.h"

namespace quintara::backend::NetworkParser {

// Appends one item for each thing that was granted. `user` must already be updated. Spells and emotes are marked as
// received, so that only the first reward with one of them shows it as new.
void ParseBackendRewardResult(const BackendRewardResult& result, const player::User& user, player::RewardItems& items);

}
