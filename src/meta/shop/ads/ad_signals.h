#pragma once

#include <memory>

#include "engine/signal.h"

namespace quintara::player {
struct MapReward;
struct Reward;
}

namespace quintara::meta {

enum class AdPlacementId;

enum class AdViewAction { request, fill, offered, declined, played, finished };  // tracking records contain these names

// Dispatched by the wrapper of the ad network. The present network only answers requests, so AdRequestedSignal also
// reports that an ad is available. AdFilledSignal is for networks that report this by themselves.
class AdRequestedSignal : public engine::Signal<AdPlacementId, AdViewAction> {};
class AdFilledSignal : public engine::Signal<AdPlacementId, AdViewAction> {};
class AdPlayedSignal : public engine::Signal<AdPlacementId, AdViewAction> {};

// The next three are only used for the ad bonus of quests.
class AdOfferedSignal : public engine::Signal<AdPlacementId, AdViewAction> {};
class AdDeclinedSignal : public engine::Signal<AdPlacementId, AdViewAction> {};
class QuestAdFinishedSignal : public engine::Signal<AdPlacementId, AdViewAction, const player::MapReward&> {};

class AdFinishedSignal : public engine::Signal<AdPlacementId, AdViewAction, std::shared_ptr<player::Reward>> {};

}
