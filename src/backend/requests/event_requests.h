#pragma once

#include <memory>
#include <string>
#include <vector>

#include "backend/shared/event_records.h"
#include "engine/promise.h"
#include "meta/events/game_action.h"
#include "meta/events/live_event.h"
#include "meta/rewards/reward.h"

// The requests of the live events.
namespace quintara::backend {

// Without types, all events are requested. The caller registers the event update and applies the answer.
namespace GetActiveEventsRequest {
engine::Promise<BackendEventList> SendRequest(bool withIndicator,
                                              const std::vector<meta::EEventTypes>& eventTypes = {});
}

namespace GetPromotionsBackendRequest {
engine::Promise<BackendEventList> SendRequest();
}

// Returns null for an event that this version of the game cannot read.
namespace GetEventInfoRequest {
engine::Promise<std::shared_ptr<meta::Event>> SendRequest(const std::string& eventUid, meta::EEventTypes type,
                                                          bool withIndicator);
}

namespace BuyGameEventLevelRequest {
engine::Promise<> SendRequest(const meta::Event& event, int levelIndex, bool withIndicator);
}

namespace CollectGameEventRewardRequest {
engine::Promise<std::shared_ptr<meta::Reward>> SendRequest(const meta::Event& event, meta::RewardId rewardId,
                                                           bool withIndicator);
}

BackendGameActionList ToBackendGameActions(const std::vector<meta::GameAction>& gameActions);

// The answer contains all game events. Events that are missing in it have ended.
namespace CaptureGameActionRequest {
engine::Promise<> SendRequest(const std::vector<meta::GameAction>& gameActions, bool withIndicator);
}

}
