/*
 * Keeps callbacks for future ticks and turns and calls them when the counter of the match gets
 * there. The driver raises the counters in the shared state; the tick signal and the phase
 * `TurnStart` then make the services run what is due. `MatchTickInterval` builds on this by
 * scheduling itself again after each call. The functions that return seconds compare the game
 * clock with the time stamps of the last tick or turn.
 */
#include "match/engine/match_clock_services.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "engine/error.h"
#include "engine/time.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_tick_interval.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

static double Now() { return engine::The<engine::Clock>().GameTime(); }

// A match without a bound pause model counts as not paused.
bool IsMatchPaused() {
    return core::GlobalContext::Models().HasBinding<MatchPauseModel>() && GetModel<MatchPauseModel>()->IsPaused();
}

void MatchSchedule::Remove(int time, const engine::Callback<>& callback) {
    const auto found = callbacks.find(time);
    if (found == callbacks.end()) return;
    auto& list = found->second;
    if (const auto last = std::ranges::find(list.rbegin(), list.rend(), callback); last != list.rend()) {
        // `base()` of a reverse iterator points one behind the element found, hence the step back.
        list.erase(last.base() - 1);
    }
    if (list.empty()) callbacks.erase(found);
}

void MatchSchedule::Run(int time) {
    // The list is taken out before the calls, so callbacks can add and remove entries without
    // disturbing this loop. It also means that `Remove` can no longer cancel a callback of the
    // time being run.
    const auto due = callbacks.extract(time);
    if (!due) return;
    for (const auto& callback : due.mapped()) callback();
}

MatchTickService::MatchTickService(std::shared_ptr<const MatchStateModel> state) : state(std::move(state)) {
    core::GlobalContext::GetSignal<MatchTickSignal>().AddListener(engine::Bind<&MatchTickService::OnMatchTick>(this));
}

void MatchTickService::ExecuteInTick(int tick, engine::Callback<> callback) {
    if (state->currentTick < tick) return schedule.Add(tick, std::move(callback));
    callback();
}

float MatchTickService::GetPassedTimeOfCurrentTick() const {
    return static_cast<float>(Now() - state->lastTickTimeStamp);
}

float MatchTickService::GetTimeTilTick(int tick) const {
    const int ticks = tick - state->currentTick;
    // With 0.1 seconds per tick, 0.04 seconds after tick 20 the time until tick 23 is 0.3 - 0.04 =
    // 0.26. The result falls below 0 when the next tick is overdue, for instance while a condition
    // holds the match back.
    return ticks < 1 ? 0 : GetTickDuration(ticks) - GetPassedTimeOfCurrentTick();
}

MatchTurnService::MatchTurnService(std::shared_ptr<const MatchStateModel> state, TurnPhaseModel& turnPhases)
    : state(std::move(state)) {
    turnPhases.RegisterAction(ETurnPhases::TurnStart, engine::Bind<&MatchTurnService::OnNextTurn>(this));
}

void MatchTurnService::ExecuteInTurn(int turn, engine::Callback<> callback) {
    if (state->currentTurn < turn) return schedule.Add(turn, std::move(callback));
    callback();
}

float MatchTurnService::GetTimeUntilTurn(int turn) const {
    const int turns = turn - state->currentTurn;
    return turns < 1 ? 0 : static_cast<float>(state->turnTimeStamp + MatchTypes::TURN_TIME * turns - Now());
}

MatchTickInterval::MatchTickInterval(int tickInterval) : tickInterval(tickInterval) {
    // With 0, `Start` would be called back at once, and `OnTick` would start it again without end.
    if (tickInterval < 1) throw engine::Error("An interval has at least one tick");
}

void MatchTickInterval::Start() {
    if (!IsRunning()) Start(GetModel<MatchStateModel>()->currentTick + tickInterval);
}

void MatchTickInterval::Start(int firstTick) {
    if (IsRunning()) return;
    // Set before scheduling, because a tick that has already come calls `OnTick` at once, which
    // reads it.
    nextTick = firstTick;
    GetService<MatchTickService>()->ExecuteInTick(nextTick, engine::Bind<&MatchTickInterval::OnTick>(this));
}

void MatchTickInterval::Stop() {
    if (!IsRunning()) return;
    const int canceledTick = std::exchange(nextTick, 0);
    GetService<MatchTickService>()->RemoveCallback(canceledTick, engine::Bind<&MatchTickInterval::OnTick>(this));
}

void MatchTickInterval::OnTick() {
    const int tick = nextTick;
    // An earlier callback of this tick may have stopped the interval.
    if (!IsRunning() || tick > GetModel<MatchStateModel>()->currentTick) return;
    TickSignal.Dispatch();
    if (nextTick != tick) return;  // a listener has stopped or restarted the interval
    // `Start` does nothing while the interval runs, so it is marked as stopped first. An interval
    // of 5 that was called in tick 10 continues with 15.
    nextTick = 0;
    Start();
}

engine::Until WaitForTick(int tick) {
    return engine::Until([state = GetModel<MatchStateModel>(), tick] { return state && state->currentTick >= tick; });
}
// Counts from the tick in which it is called, not from the one in which the waiting begins.
engine::Until WaitForTicks(int ticks) { return WaitForTick(GetModel<MatchStateModel>()->currentTick + ticks); }
engine::Until WaitForTurn(int turn) {
    return engine::Until([state = GetModel<MatchStateModel>(), turn] { return state && state->currentTurn >= turn; });
}

}
