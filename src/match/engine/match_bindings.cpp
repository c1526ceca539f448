/*
 * Wires the parts of a match into a context. The models are created once and shared by the
 * services and the signal handlers, so a signal such as `SetMatchPhaseSignal` ends in a static
 * function here that changes the shared state and then tells others by a further signal. The setup
 * signal fills the players and afterwards resets the randomizers; the start signal marks the match
 * as running, and its follow-up signal schedules the countdowns and the sudden death. Handlers
 * depend on being bound in this order.
 */
#include "match/engine/match_bindings.h"

#include "app/scenes/game_scenes.h"
#include "app/services/timer_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/bind_signal.h"
#include "core/messaging/game_context.h"
#include "engine/time.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_driver.h"
#include "match/engine/match_hash_service.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_store.h"
#include "match/modes/game_mode.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static void AnnounceMatchReady() { GetSignal<MatchReadyToStartSignal>().Dispatch(); }

// Rebuilds the player list from the configured participants, in their order, and then lets the
// modules of the game mode do their setup, so a module already finds all players.
static void SetupMatch(PlayerModel& players, MatchStore& store) {
    const auto configuration = GetModel<MatchConfigurationModel>();
    core::Logger<"Match">().LogDebug("Match setup: {0}", configuration->gameMode->Id());
    // Without this, a second setup would find the ids of the first one and throw below.
    players.players.clear();
    for (const auto& participant : configuration->matchParticipants) {
        if (const int id = participant->MatchPlayerId(); players.GetPlayer(id)) {
            throw engine::Error(engine::Format("Two players of the match have the id {0}", id));
        }
        players.players.push_back(participant->Create(store));
    }
    // Loops by index, because a module may replace the game mode.
    for (std::size_t i = 0;; ++i) {
        // Read anew in each round. If module 1 replaces the mode, the loop goes on with module 2
        // of the new mode, and the end is measured by the new list.
        const auto gameMode = configuration->gameMode;
        if (i >= gameMode->GetGameModules().size()) break;
        gameMode->GetGameModules()[i]->Setup(*gameMode);
    }
    // A direct dispatch would reach the listeners while `SetupMatchSignal` is still being handled,
    // before its second handler has reset the randomizers.
    GetService<app::TimerService>()->AddTimer(engine::Bind<&AnnounceMatchReady>(), 0);
}

static void StartMatch(MatchStateModel& state) {
    if (state.isMatchRunning) return core::Logger<"Match">().LogError("Match already started!");
    core::Logger<"Match">().LogInfo("Match started!");
    // Both fields are set before the signal, so that its listeners already see a running match.
    state.isMatchRunning = true;
    state.matchPhase = EMatchPhases::STARTED;
    GetSignal<MatchStartedSignal>().Dispatch();
}

// `GAME_OVER` is final: later requests are logged and dropped. Asking for the current phase again
// sends no signal, so listeners hear of real changes only.
static void SetMatchPhase(MatchStateModel& state, EMatchPhases phase) {
    if (state.matchPhase == EMatchPhases::GAME_OVER) {
        return core::Logger<"Match">().LogWarning("Game is over. Can not change the phase anymore!");
    }
    if (phase == state.matchPhase) return;
    state.matchPhase = phase;
    if (phase == EMatchPhases::GAME_OVER) state.isMatchRunning = false;
    GetSignal<MatchStateUpdatedSignal>().Dispatch(phase);
}

static void StartTurn(MatchStateModel& state) {
    // The base for `GetNextTurnTime` and `GetTimeUntilTurn`, hence set before anybody hears of the
    // turn.
    state.turnTimeStamp = engine::The<engine::Clock>().GameTime();
    GetSignal<TurnUpdatedSignal>().Dispatch();
    // A turn begins only after the turn conditions have held, so waiting for other players is over
    // by now.
    if (state.isSynching) GetSignal<UpdateMatchStateSynchronizationSignal>().Dispatch(false);
}

void BindMatchEngine(core::ContextBinder& binder) {
    const auto store = std::make_shared<MatchStore>();
    const auto state = std::make_shared<MatchStateModel>();
    const auto randomizers = std::make_shared<MatchRandomizeModel>();
    const auto turnPhases = std::make_shared<TurnPhaseModel>();
    const auto tickPhases = std::make_shared<TickPhaseModel>();
    const auto players = std::make_shared<PlayerModel>();

    binder.BindModel(store);
    // The driver gets the state for writing. The two clock services below take it as const and
    // only read the counters.
    binder.BindService(std::make_shared<QntMatch>(state));
    binder.BindService(std::make_shared<MatchHashService>());
    binder.BindService(std::make_shared<MatchLogger>());
    binder.BindModel(state);
    binder.BindModel(randomizers);
    binder.BindModel(turnPhases);
    binder.BindModel(tickPhases);
    binder.BindModel(players);
    binder.BindService(std::make_shared<PlayerService>(players));
    core::BindSignal<SetupMatchSignal>(binder, [players, store] { SetupMatch(*players, *store); });
    // Must stay behind the binding above, because it takes the players that `SetupMatch` has just
    // created.
    core::BindSignal<SetupMatchSignal>(binder, [players, randomizers] { randomizers->Reset(players->GetPlayers()); });
    core::BindSignal<SetMatchPhaseSignal>(binder, [state](EMatchPhases phase) { SetMatchPhase(*state, phase); });
    // Registered before `MatchTurnService` is created, which adds its own action to the same
    // phase. Callbacks of a turn therefore run when the time stamp is already that of the new
    // turn.
    turnPhases->RegisterAction(ETurnPhases::TurnStart, [state] { StartTurn(*state); });
    core::BindSignal<StartMatchSignal>(binder, [state] { StartMatch(*state); });
    core::BindSignal<ExecuteTurnPhaseSignal>(binder, [turnPhases](ETurnPhases phase) { turnPhases->Execute(phase); });
    core::BindSignal<ExecuteTickPhaseSignal>(binder, [tickPhases](ETickPhase phase) { tickPhases->Execute(phase); });
    binder.BindService(std::make_shared<MatchTurnService>(state, *turnPhases));
    // Its constructor subscribes to `MatchTickSignal`, so this position decides when scheduled
    // callbacks run in relation to other listeners of the tick.
    binder.BindService(std::make_shared<MatchTickService>(state));
    core::BindSignal<SetMatchTimeOutEnabledSignal>(binder,
                                                   [state](bool isEnabled) { state->timeOutEnabled = isEnabled; });
    core::BindSignal<app::BeforeLoadingSceneSignal>(binder, [] { GetSignal<MatchQuitSignal>().Dispatch(); });
}

void BindMatchPause(core::ContextBinder& binder, bool isPausable) {
    const auto pause = std::make_shared<MatchPauseModel>(isPausable);
    binder.BindModel(pause);
    // The wish to pause is kept per anchor, so a request need not change the outcome. The state is
    // compared before and after, and the signal is sent only for a real change, with the new
    // value.
    core::BindSignal<RequestMatchPauseSignal>(binder, [pause](bool shouldBePaused, const engine::Living& anchor) {
        if (!pause->isPausable) {
            return core::Logger<"Match">().LogDebug("[RequestMatchPauseCommand] Game mode '{0}' is not pauseable!",
                                                    GetModel<MatchConfigurationModel>()->gameMode->Id());
        }
        const bool wasPaused = pause->IsPaused();
        pause->pause.SetValue(anchor, shouldBePaused);
        if (pause->IsPaused() != wasPaused) GetSignal<MatchPausedSignal>().Dispatch(!wasPaused);
    });
}

// Counts down the last ten seconds at ten ticks each. For `endTick` 600, the call with 10 comes in
// tick 500 and the call with 1 in tick 590.
static void ScheduleCountdown(int endTick) {
    for (int seconds = 1; seconds <= 10; ++seconds) {
        GetService<MatchTickService>()->ExecuteInTick(endTick - 10 * seconds, [seconds] {
            // Asked when the tick comes, not when it is scheduled, so disabling the time-out later
            // also silences a countdown that is under way.
            if (GetModel<MatchStateModel>()->timeOutEnabled) GetSignal<SuddenDeathCountdownSignal>().Dispatch(seconds);
        });
    }
}

static void StartSuddenDeath() {
    core::Logger<"Match">().LogDebug("start sudden death");
    // All players are switched before the signal, so its listeners find nobody still in the normal
    // mode.
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) player->SetSuddenDeathMode();
    GetSignal<SuddenDeathModeStartedSignal>().Dispatch();
}

void BindMatchEndRules(core::ContextBinder& binder, int suddenDeathTick, int matchPhaseDrawTick) {
    binder.BindModel(std::make_shared<MatchTimerModel>(matchPhaseDrawTick));
    // Ticks that have already passed are called at once, and do nothing because the time-out is not enabled yet.
    core::BindSignal<MatchStartedSignal>(binder, [suddenDeathTick, matchPhaseDrawTick] {
        if (suddenDeathTick > 0) {
            ScheduleCountdown(suddenDeathTick);
            GetService<MatchTickService>()->ExecuteInTick(suddenDeathTick, [] {
                if (GetModel<MatchStateModel>()->timeOutEnabled) GetSignal<StartSuddenDeathModeSignal>().Dispatch();
            });
        }
        if (matchPhaseDrawTick > 0) ScheduleCountdown(matchPhaseDrawTick);
        // With both ticks off the flag is not set here, and neither countdown nor sudden death is
        // scheduled.
        if (suddenDeathTick > 0 || matchPhaseDrawTick > 0) GetSignal<SetMatchTimeOutEnabledSignal>().Dispatch(true);
    });
    core::BindSignal<StartSuddenDeathModeSignal>(binder, [] { StartSuddenDeath(); });
}

}
