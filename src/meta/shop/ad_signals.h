#pragma once

#include <memory>

#include "engine/signal.h"

namespace quintara::platform {
enum class AdPlacementId;
}

namespace quintara::player {
struct MapReward;
}

namespace quintara::meta {

struct Reward;

enum class AdViewAction { request, fill, offered, declined, played, finished };  // tracking records carry the names

// The wrapper of the ad network dispatches these two, and nobody else.
class AdRequestedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};
class AdPlayedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};

// Only for the bonus of a quest.
class AdOfferedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};
class AdDeclinedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};
class QuestAdFinishedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction, const player::MapReward&> {};

class AdFinishedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction, std::shared_ptr<Reward>> {};

}
