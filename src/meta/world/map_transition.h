#pragma once

#include <deque>

#include "app/services/runtime_state_model.h"
#include "engine/signal.h"
#include "meta/world/position_getters.h"
#include "meta/world/profile_snapshot.h"

namespace quintara::meta {

// The animated change of the map from one state of the player to the next.
struct MapTransition {
    PlayerProfileSnapshot previousState, newState;
    PositionGetter positionGetter;
    bool scrollToSource = false;
    bool awaitWorldLoading = false;
    float startDelay = 0;  // in seconds
};

// Transitions wait here until the map tab has the focus, also through changes of scenes.
struct MapTabRuntimeState : app::IRuntimeState {
    std::deque<MapTransition> scheduledTransitions;
};

// The currency bar keeps its amounts here, and starts with them while transitions wait.
struct PlayerProfileRuntimeState : app::IRuntimeState {
    void ApplyValuesFromProfile(const player::User& user) { snapshot = PlayerProfileSnapshot(user); }
    void ApplyCurrenciesFromProfile(const player::User& user) { snapshot.TakeCurrencies(user); }

    PlayerProfileSnapshot snapshot;
};

class ScheduleMapTransitionSignal : public engine::Signal<const MapTransition&> {};
class MapTransitionScheduledSignal : public engine::Signal<const MapTransition&> {};  // it is in MapTabRuntimeState

}
