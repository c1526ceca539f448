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

// For the wrapper of the ad network. The present one answers only when it is asked, so it tells of an ad that is there
// by AdRequestedSignal; AdFilledSignal is for a network that tells of it unasked.
class AdRequestedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};
class AdFilledSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};
class AdPlayedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};

// Only for the bonus of a quest.
class AdOfferedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};
class AdDeclinedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction> {};
class QuestAdFinishedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction, const player::MapReward&> {};

class AdFinishedSignal : public engine::Signal<platform::AdPlacementId, AdViewAction, std::shared_ptr<Reward>> {};

}
