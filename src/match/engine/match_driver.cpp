/*
 * Drives a match from a repeating timer. Each timer call first asks the tick conditions, then at
 * the edge of a turn the turn conditions, and only then raises the counters and runs the phases
 * through signals. After the tick the win conditions decide whether the result is created and
 * announced. An empty timer handle means stopped, and the steps check it because listeners can
 * stop the match in the middle of a tick.
 */
#include "match/engine/match_driver.h"

#include <algorithm>

#include "app/context/application_state.h"
#include "app/scenes/game_scenes.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "match/engine/match_service.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_types.h"
#include "match/grid/grid_signals.h"
#include "match/modes/game_mode.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// Stops at the first condition that fails, so those behind it are not even called, which matters
// for conditions with side effects. An empty list holds: without win conditions a match would end
// after its first tick.
static bool AllHold(const std::vector<MatchCondition>& conditions) {
    return std::ranges::all_of(conditions, [](const MatchCondition& holds) { return holds(); });
}
static void Execute(ETurnPhases phase) { GetSignal<ExecuteTurnPhaseSignal>().Dispatch(phase); }
static void Execute(ETickPhase phase) { GetSignal<ExecuteTickPhaseSignal>().Dispatch(phase); }
// Without a bound application state the game counts as watched.
static bool IsWatched() {
    const auto& models = core::GlobalContext::Models();
    return !models.HasBinding<app::IApplicationState>() || !GetModel<app::IApplicationState>()->IsInBackground();
}
static bool IsAgainstPerson() {
    return core::GlobalContext::Services().HasBinding<MatchService>() && GetService<MatchService>()->IsPvPMatch();
}
static void SetMatchPhase(EMatchPhases phase) { GetSignal<SetMatchPhaseSignal>().Dispatch(phase); }

void QntMatch::Start(const GameMode& gameMode) {
    const auto* conditionModule = gameMode.GetGameModule<IMatchConditionModule>();
    if (!conditionModule || !gameMode.GetGameModule<IMatchResultCreator>()) {
        throw engine::Error(engine::Format("Game mode '{0}' has no conditions or no result", gameMode.Id()));
    }
    // Ends the timer of an earlier start, so that two timers never drive the same match.
    StopTick();
    conditions = conditionModule->GetConditions();
    GetSignal<StopMatchSignal>().AddListener(engine::Bind<&QntMatch::StopGame>(this));
    GetSignal<app::StartedLoadingSceneSignal>().AddListenerOnce(
        engine::Bind(this, [this](const std::string&) { StopGame(); }));
    state->matchStartTime = engine::The<engine::Clock>().GameTime();
    StartTick();
}

void QntMatch::StartTick() {
    core::Logger<QntMatch>().LogInfo("Start Ticking!");
    tickHandle = GetService<app::TimerService>()->AddTimer(engine::Bind<&QntMatch::Tick>(this), MatchTypes::TICK_TIME,
                                                           true, -1, true);
}

void QntMatch::StopTick() {
    if (!tickHandle) return;
    core::Logger<QntMatch>().LogInfo("Stop Ticking!");
    // The handle is emptied before the timer is removed, so a late call of `Tick` already sees a
    // stopped match.
    GetService<app::TimerService>()->RemoveTimer(std::exchange(tickHandle, {}));
}

void QntMatch::StopGame() {
    if (!tickHandle) return;
    core::Logger<QntMatch>().LogInfo("STOPPED MATCH!");
    StopTick();
}

void QntMatch::Dispose() {
    StopGame();
    if (const auto configuration = GetModel<MatchConfigurationModel>()) configuration->matchId.reset();
}

void QntMatch::Tick() {
    if (!tickHandle) return;  // a timer is still called in the frame in which it is removed
    try {
        // An online match goes on in the background, because the other person's device would
        // otherwise have to wait.
        if ((IsWatched() || IsAgainstPerson()) && AllHold(conditions.tick)) GameTick();
    } catch (const std::exception& exception) {
        // Some listeners have missed this tick, so going on would make the devices differ.
        core::Logger<QntMatch>().LogException("MatchTickException", exception);
        // Stopped before the signal, so its listeners find a match that no longer ticks.
        StopGame();
        GetSignal<MatchFailedSignal>().Dispatch();
    }
}

void QntMatch::GameTick() {
    // Taken before the counter is raised: at 0 the first turn begins and tick 1 follows, at 5 the
    // second turn begins before tick 6.
    state->ticksOfTurn = state->currentTick % MatchTypes::TICKS_PER_TURN;
    if (state->ticksOfTurn == 0) {
        // Nothing has been counted yet, so the next timer call asks again for the same turn.
        if (!AllHold(conditions.turn)) return;
        EnterNewTurn();
    }
    // Raised before the phases, so that whatever is scheduled for tick 6 finds 6 as the current
    // tick.
    ++state->currentTick;
    state->lastTickTimeStamp = engine::The<engine::Clock>().GameTime();
    Execute(ETickPhase::Start);
    Execute(ETickPhase::Tick);
    GetSignal<MatchTickSignal>().Dispatch();
    Execute(ETickPhase::End);
    // If a listener has stopped the match during this tick, no result is created even if the win
    // conditions hold.
    if (tickHandle && AllHold(conditions.win)) Finish();
}

// The three end phases still see the old turn number, the start phases the new one. This also
// happens before the first turn, so actions of the end phases must cope with a turn that nobody
// has played.
void QntMatch::EnterNewTurn() {
    Execute(ETurnPhases::PreTurnEnd);
    Execute(ETurnPhases::TurnEnd);
    Execute(ETurnPhases::PostTurnEnd);
    ++state->currentTurn;
    Execute(ETurnPhases::PreTurnStart);
    SetMatchPhase(EMatchPhases::PHASE_NEWTURN);
    Execute(ETurnPhases::TurnStart);
    Execute(ETurnPhases::PostTurnStart);
    SetMatchPhase(EMatchPhases::PHASE_PLAYER_STARTNEWTURN);
    GetSignal<UpdateGridsSignal>().Dispatch();
}

void QntMatch::Finish() {
    core::Logger<QntMatch>().LogInfo("FINISHED MATCH!");
    state->matchFinishTime = engine::The<engine::Clock>().GameTime();
    // No further tick may change the match while its result is made.
    StopTick();
    SetMatchPhase(EMatchPhases::GAME_OVER);

    const auto gameMode = GetModel<MatchConfigurationModel>()->gameMode;
    // The result is created before the grids are cleared below, so its creator still sees the
    // final board.
    MatchResultVO result = gameMode->GetGameModule<IMatchResultCreator>()->CreateMatchResult(gameMode);
    if (const auto* recorder = gameMode->GetGameModule<IMatchRecorderModule>()) {
        // The recorder receives the result, so its data can be added only afterwards.
        result.replayData = recorder->CreateMatchData(result);
    }
    // Stored before the signals, so that listeners can read the complete result from the state as
    // well.
    state->matchResult = result;
    GetSignal<ClearAllGridsSignal>().Dispatch();
    GetSignal<MatchFinishedSignal>().Dispatch(result);
    // An online match is finished by its `MatchService`, together with the room.
    if (!core::GlobalContext::Services().HasBinding<MatchService>()) gameMode->FinishMatch(result, "");
}

}
