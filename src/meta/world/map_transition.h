#pragma once

#include <deque>

#include "app/services/runtime_state_model.h"
#include "engine/signal.h"
#include "meta/world/position_getters.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::meta {

// The animated change of the map from one state of the player to the next.
struct MapTransition {
    player::PlayerProfileSnapshot previousState, newState;
    PositionGetter positionGetter;
    bool scrollToSource = false;
    bool awaitWorldLoading = false;
    float startDelay = 0;  // in seconds
};

// Transitions wait here until the map tab has the focus. They survive a change of scenes.
struct MapTabRuntimeState : app::IRuntimeState {
    std::deque<MapTransition> scheduledTransitions;
};

// The last amounts that the currency bar has shown. The bar starts with them if transitions are waiting.
struct PlayerProfileRuntimeState : app::IRuntimeState {
    void ApplyValuesFromProfile(const player::User& user) { snapshot = player::PlayerProfileSnapshot(user); }
    void ApplyCurrenciesFromProfile(const player::User& user) { snapshot.TakeCurrencies(user); }

    player::PlayerProfileSnapshot snapshot;
};

class ScheduleMapTransitionSignal : public engine::Signal<const MapTransition&> {};
class MapTransitionScheduledSignal : public engine::Signal<const MapTransition&> {};  // it is now in MapTabRuntimeState

}
