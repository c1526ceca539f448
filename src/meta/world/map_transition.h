#pragma once

#include <variant>

#include "engine/signal.h"
#include "meta/world/profile_snapshot.h"

namespace quintara::meta {

// A position getter names the place on the map that a gain comes from. It holds an id, because the map may be built
// only after the transition was scheduled.
struct MapStagePositionGetter {
    int stageId = 0;
};

struct BossPositionGetter {
    int areaId = 0;
};

using PositionGetter = std::variant<MapStagePositionGetter, BossPositionGetter>;

// The animated change of the map from one state of the player to the next.
struct MapTransition {
    PlayerProfileSnapshot previousState, newState;
    PositionGetter positionGetter;
    bool scrollToSource = false;
    bool awaitWorldLoading = false;
    float startDelay = 0;  // in seconds
};

class ScheduleMapTransitionSignal : public engine::Signal<const MapTransition&> {};

}
