#pragma once

#include "server/call.h"

// The player's way through areas and stages, and the rewards on the map's slots. Whatever a step on this way pays or
// puts on a slot is added to the result.
namespace quintara::server {

const player::AreaDefinition& AreaOf(const Call& call, const Account& account);
const player::StageDefinition& StageOf(const Call& call, const Account& account);
bool IsReadyForBoss(const Call& call, const Account& account);

// Moves the player to the start of the area's first stage.
void EnterArea(Call& call, Account& account, const player::AreaDefinition& area, backend::BackendRewardResult& result);

// Goes on to the next stage, also past a boss; false at the end of the world.
bool EnterNextStage(Call& call, Account& account, backend::BackendRewardResult& result);

// Spare points carry over, but stop in front of a boss. Negative points take away, down to the start of the stage.
void AddStagePoints(Call& call, Account& account, int points, backend::BackendRewardResult& result);

// Puts the reward, or for null the area's next quest, on a free slot of the area. Without a free slot a quest or an ad
// chest is lost, and a plain chest is paid at once.
void PlaceReward(Call& call, Account& account, const player::RewardDefinition* reward,
                 backend::BackendRewardResult& result);
void PlaceAdChest(Call& call, Account& account);  // unless the area has one

std::vector<backend::BackendMapSlot> ToBackendMapSlots(const Call& call, const Account& account);

}
