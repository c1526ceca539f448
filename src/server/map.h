#pragma once

#include "server/call.h"

// The player's progress through areas and stages, and the rewards on map slots. Everything that a function pays or
// places is added to `result`.
namespace quintara::server {

const player::AreaDefinition& AreaOf(const Call& call, const Account& account);
const player::StageDefinition& StageOf(const Call& call, const Account& account);
bool IsReadyForBoss(const Call& call, const Account& account);
int PointsToBoss(const Call& call, const Account& account);  // the largest int in an area without a boss

// Moves the player to the start of the area's first stage.
void EnterArea(Call& call, Account& account, const player::AreaDefinition& area, backend::BackendRewardResult& result);

// Moves the player to the next stage, or to the next area after a boss. Returns false at the end of the world.
bool EnterNextStage(Call& call, Account& account, backend::BackendRewardResult& result);

// Surplus points count for the next stage, but not beyond a boss. Negative points are subtracted, down to the start of
// the stage.
void AddStagePoints(Call& call, Account& account, int points, backend::BackendRewardResult& result);

// Repairs accounts whose place on the map has been removed from the game database. The player goes on where his score
// belongs, without the rewards of the stages on the way. What lies on a removed slot moves to a free one.
void AdaptProgress(Call& call, Account& account);

// Places a reward on a free slot of the area; null means the area's next quest. If no slot is free, a quest or ad chest
// is lost, and other chests are paid at once.
void PlaceReward(Call& call, Account& account, const player::RewardDefinition* reward,
                 backend::BackendRewardResult& result);
void PlaceAdChest(Call& call, Account& account);  // does nothing if the area already has one

std::vector<backend::BackendMapSlot> ToBackendMapSlots(const Call& call, const Account& account);

}
