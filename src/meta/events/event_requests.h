#pragma once

#include <memory>
#include <string>
#include <vector>

#include "backend/shared/event_records.h"
#include "engine/promise.h"
#include "meta/events/live_event.h"
#include "player/shared/game_action.h"
#include "player/shared/reward.h"

// The requests of the live events.
namespace quintara::meta {

// Without types, all events are requested. The caller registers the event update and applies the answer.
namespace GetActiveEventsRequest {
engine::Promise<backend::BackendEventList> SendRequest(bool withIndicator,
                                                       const std::vector<EEventTypes>& eventTypes = {});
}

namespace GetPromotionsBackendRequest {
engine::Promise<backend::BackendEventList> SendRequest();
}

// Returns null for an event that this version of the game cannot read.
namespace GetEventInfoRequest {
engine::Promise<std::shared_ptr<Event>> SendRequest(const std::string& eventUid, EEventTypes type, bool withIndicator);
}

namespace BuyGameEventLevelRequest {
engine::Promise<> SendRequest(const Event& event, int levelIndex, bool withIndicator);
}

namespace CollectGameEventRewardRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(const Event& event, player::RewardId rewardId,
                                                             bool withIndicator);
}

backend::BackendGameActionList ToBackendGameActions(const std::vector<player::GameAction>& gameActions);

// The answer contains all game events. Events that are missing in it have ended.
namespace CaptureGameActionRequest {
engine::Promise<> SendRequest(const std::vector<player::GameAction>& gameActions, bool withIndicator);
}

}
