#pragma once

#include <memory>

#include "engine/promise.h"
#include "meta/events/game_action.h"

// What the screens of game events ask the backend for. A request that it would refuse is rejected here, without a word;
// when the backend itself fails, the player is told.
namespace quintara::meta {

struct Event;
struct Reward;
struct RewardJourneyLevel;

// The level is the one whose price the player has seen. If another one comes next by now, nothing is sent.
engine::Promise<> BuyUpcomingLevel(const Event& event, const RewardJourneyLevel& shownLevel, bool withIndicator);

engine::Promise<std::shared_ptr<Reward>> CollectGameEventReward(const Event& event, RewardId id, bool showIndicator);

}
