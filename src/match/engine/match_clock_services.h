#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "match/engine/match_state_model.h"
#include "match/engine/match_types.h"
#include "match/engine/phase_models.h"

namespace quintara::match {

// Callbacks by tick or turn. Those of the same time are called in the order of adding.
class MatchSchedule {
public:
    void Add(int time, engine::Callback<> callback) { callbacks[time].push_back(std::move(callback)); }
    void Remove(int time, const engine::Callback<>& callback);  // removes the equal callback that was added last
    void Run(int time);

private:
    std::map<int, std::vector<engine::Callback<>>> callbacks;
};

// Calls back at given ticks, inside `MatchTickSignal`. The functions that return seconds are for display only.
class MatchTickService : public core::IService {
public:
    explicit MatchTickService(std::shared_ptr<const MatchStateModel> state);

    // Calls back at once if the tick is the current one or has passed.
    void ExecuteInTick(int tick, engine::Callback<> callback);
    void DelayCall(int delayInTicks, engine::Callback<> callback) {
        ExecuteInTick(state->currentTick + delayInTicks, std::move(callback));
    }
    void StartWithNextTick(engine::Callback<> callback) { DelayCall(1, std::move(callback)); }
    void RemoveCallback(int tick, const engine::Callback<>& callback) { schedule.Remove(tick, callback); }

    float GetTickDuration(int ticks = 1) const { return MatchTypes::TICK_TIME * static_cast<float>(ticks); }
    float GetPassedTimeOfCurrentTick() const;
    float GetRemainingTimeOfCurrentTick() const { return GetTickDuration() - GetPassedTimeOfCurrentTick(); }
    float GetTimeTilTick(int tick) const;
    float GetTimeTilFutureTick(int tickOffset) const { return GetTimeTilTick(state->currentTick + tickOffset); }

private:
    void OnMatchTick() { schedule.Run(state->currentTick); }

    const std::shared_ptr<const MatchStateModel> state;
    MatchSchedule schedule;
};

// Calls back at given turns, inside the turn phase `TurnStart`.
class MatchTurnService : public core::IService {
public:
    // Registers an action in the phase. Its place there depends on when this is created.
    MatchTurnService(std::shared_ptr<const MatchStateModel> state, TurnPhaseModel& turnPhases);

    void ExecuteInTurn(int turn, engine::Callback<> callback);
    void DelayCall(int delayInTurns, engine::Callback<> callback) {
        ExecuteInTurn(state->currentTurn + delayInTurns, std::move(callback));
    }
    void RemoveCallback(int turn, const engine::Callback<>& callback) { schedule.Remove(turn, callback); }

    // When an input that is made now takes effect.
    int GetNextLockStepTurn() const { return state->currentTurn + MatchTypes::LOCKSTEP_TURNS; }
    int GetStartTickOfTurn(int turn) const { return MatchTypes::GetFirstTickOfTurn(turn); }
    int GetNextTurnStartTick() const { return GetStartTickOfTurn(state->currentTurn + 1); }

    double GetNextTurnTime() const { return state->turnTimeStamp + MatchTypes::TURN_TIME; }
    float GetTimeUntilTurn(int turn) const;

private:
    void OnNextTurn() { schedule.Run(state->currentTurn); }

    const std::shared_ptr<const MatchStateModel> state;
    MatchSchedule schedule;
};

}
