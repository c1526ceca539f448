#pragma once

#include <memory>

#include "engine/promise.h"
#include "player/shared/game_action.h"

// The backend requests of the game event screens. A request that the backend would refuse is rejected here without a
// popup. If the backend fails or refuses, the player is told.

namespace quintara::player {
struct Reward;
}

namespace quintara::meta {

struct Event;
struct RewardJourneyLevel;

// `shownLevel` is the level whose price the player has seen. If it is no longer the next one, the purchase is rejected.
engine::Promise<> BuyUpcomingLevel(const Event& event, const RewardJourneyLevel& shownLevel, bool withIndicator);

engine::Promise<std::shared_ptr<player::Reward>> CollectGameEventReward(const Event& event, player::RewardId id,
                                                                        bool showIndicator);

// Whether the backend has refused a request because the event is over, or its team's score has changed meanwhile.
bool HasEventChanged(const std::exception& failure);

}
