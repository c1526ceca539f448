/*
 * Keeps a state per configured feature and tells listeners when its status changes. Loading the
 * first player evaluates every barrier and announces each result; after that, player updates and
 * changed overrides go through UpdateState, which signals only differences. Until then UpdateState
 * does nothing, so a configured feature reports its default status. Barriers and signals run
 * outside code, so the loops must cope with states being added meanwhile.
 */
#include "app/features/feature_service.h"

#include <algorithm>

#include "app/features/feature_barriers.h"
#include "core/collections/dictionary_tools.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"

namespace quintara::app {

using core::GlobalContext::GetSignal;

FeatureService::FeatureService() {
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(engine::Bind<&FeatureService::OnUserLoaded>(this));
    GetSignal<player::UserUpdatedSignal>().AddListener(engine::Bind<&FeatureService::OnUserUpdated>(this));
}

void FeatureService::ConfigureFeature(EFeatures feature, EFeatureStatus defaultStatus, FeatureBarrier barrier) {
    if (FeatureState* const state = GetState(feature, false)) {
        // The status is not evaluated here; the new barrier counts from the next update on.
        state->barrier = std::move(barrier);
        return core::Logger<FeatureService>().LogDebug("Updated feature '{0}'!", feature);
    }
    states.push_back({feature, defaultStatus, defaultStatus, std::nullopt, std::move(barrier)});
    core::Logger<FeatureService>().LogDebug("Registered Feature '{0}' with status '{1}'", feature, defaultStatus);
}

FeatureState* FeatureService::GetState(EFeatures feature, bool createIfNull) {
    const auto found = std::ranges::find(states, feature, &FeatureState::feature);
    if (found != states.end()) return &*found;
    if (!createIfNull) return nullptr;
    constexpr auto unlocked = EFeatureStatus::UNLOCKED;
    // Starts as unlocked, which is what GetFeatureStatus reports for a feature without a state, so
    // creating one changes nothing for callers.
    return &states.emplace_back(FeatureState{feature, unlocked, unlocked, std::nullopt, UnlockedBarrier});
}

EFeatureStatus FeatureService::GetFeatureStatus(EFeatures feature) const {
    const auto found = std::ranges::find(states, feature, &FeatureState::feature);
    return found == states.end() ? EFeatureStatus::UNLOCKED : found->status;
}

void FeatureService::OverrideStatus(EFeatures feature, EFeatureStatus status) {
    // Creates the state if needed, so that a feature nobody has configured can be overridden too.
    FeatureState& state = *GetState(feature, true);
    state.statusOverride = status;
    core::Logger<FeatureService>().LogDebug("Feature '{0}' status overriden with '{1}'", feature, status);
    UpdateState(state);
}

void FeatureService::ClearStatusOverride(EFeatures feature) {
    FeatureState* const state = GetState(feature, false);
    if (!state) return;
    core::Logger<FeatureService>().LogDebug("Cleared status override of Feature '{0}'", feature);
    state->statusOverride.reset();
    UpdateState(*state);
}

void FeatureService::OnUserLoaded(const player::User& user) {
    isInitialized = true;
    // Goes by index because a listener may configure another feature during the dispatch. That
    // would invalidate a deque's iterators, but not the reference to this state. States added at
    // the end are still reached by this loop.
    for (std::size_t i = 0; i < states.size(); ++i) {
        FeatureState& state = states[i];
        state.status = state.barrierStatus = state.barrier(user, state.feature);
        core::Logger<FeatureService>().LogDebug("Set initial status of feature '{0}' to '{1}'", state.feature,
                                                state.status);
        GetSignal<FeatureStatusChangedSignal>().Dispatch(state.feature, state.status);
    }
}

void FeatureService::UpdateStates() {
    for (std::size_t i = 0; i < states.size(); ++i) UpdateState(states[i]);
}

void FeatureService::UpdateState(EFeatures feature) {
    if (FeatureState* const state = GetState(feature, false)) UpdateState(*state);
}

void FeatureService::UpdateState(FeatureState& state) {
    // Before the first player is loaded there is no data for the barrier. An override set by then
    // stays stored in the state.
    if (!isInitialized) return;
    const auto& user = *core::GlobalContext::GetModel<player::IGameState>()->User();
    const auto oldStatus = state.status;
    const auto oldBarrierStatus = state.barrierStatus;
    state.barrierStatus = state.barrier(user, state.feature);
    const auto newStatus = state.status = state.statusOverride.value_or(state.barrierStatus);

    // Compares the results of the barrier, not the statuses, so the signal comes once per opening.
    // With a LOCKED override and a barrier that turns from LOCKED to UNLOCKED, the feature is
    // reported as ready while its status stays LOCKED. Clearing the override later changes the
    // status and raises the other signal.
    const bool hasBarrierOpened =
        oldBarrierStatus != EFeatureStatus::UNLOCKED && state.barrierStatus == EFeatureStatus::UNLOCKED;
    if (hasBarrierOpened && newStatus != EFeatureStatus::UNLOCKED) {
        core::Logger<FeatureService>().LogDebug("Feature '{0}' is ready to be unlocked manually!", state.feature);
        GetSignal<FeatureReadyToUnlockSignal>().Dispatch(state.feature);
    }
    if (newStatus == oldStatus) return;
    core::Logger<FeatureService>().LogDebug("Status of feature '{0}' changed to '{1}'", state.feature, newStatus);
    // Sent after the state is written, so a listener that asks for the status gets the new one.
    GetSignal<FeatureStatusChangedSignal>().Dispatch(state.feature, newStatus);
}

int FeatureService::GetUnlockAreaIndex(EFeatures feature) const {
    // This area is only information for callers; the status doesn't depend on it.
    return core::GetOrDefault(featureUnlockAreas, feature);
}

}
