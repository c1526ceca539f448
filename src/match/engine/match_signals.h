#pragma once

#include "engine/signal.h"
#include "match/engine/match_result.h"
#include "match/engine/match_state_model.h"
#include "match/engine/phase_models.h"

namespace quintara::player {
class MatchReward;
}

namespace quintara::match {

// The course of a match, in this order.
class SetupMatchSignal : public engine::Signal<> {};         // the match scene is loaded
class MatchReadyToStartSignal : public engine::Signal<> {};  // one frame after the set-up
class StartMatchSignal : public engine::Signal<> {};         // the intro has ended
class MatchStartedSignal : public engine::Signal<> {};
class MatchFinishedSignal : public engine::Signal<MatchResultVO> {};
// The reward may be null.
class MatchCompletedSignal : public engine::Signal<MatchResultVO, std::shared_ptr<player::MatchReward>> {};

class StopMatchSignal : public engine::Signal<> {};  // ends the match without a result
// An error ended the match; the player should be told and leave it.
class MatchFailedSignal : public engine::Signal<> {};
class MatchQuitSignal : public engine::Signal<> {};  // the match scene is left

// `QntMatch` describes the order of ticks and turns.
class SetMatchPhaseSignal : public engine::Signal<EMatchPhases> {};
class MatchStateUpdatedSignal : public engine::Signal<EMatchPhases> {};
class ExecuteTickPhaseSignal : public engine::Signal<ETickPhase> {};
class ExecuteTurnPhaseSignal : public engine::Signal<ETurnPhases> {};
class MatchTickSignal : public engine::Signal<> {};    // between the tick phases Tick and End
class TurnUpdatedSignal : public engine::Signal<> {};  // a new turn has begun

// The match stays paused until every anchor that asked for it has withdrawn its request.
class RequestMatchPauseSignal : public engine::Signal<bool, const engine::Living&> {};
class MatchPausedSignal : public engine::Signal<bool> {};
class UpdateMatchStateSynchronizationSignal : public engine::Signal<bool> {};  // whether the match waits for a peer
class PlayerDisconnectedSignal : public engine::Signal<QuintaraPlayer*> {};

class SetMatchTimeOutEnabledSignal : public engine::Signal<bool> {};
class SuddenDeathCountdownSignal : public engine::Signal<int> {};  // seconds left
class StartSuddenDeathModeSignal : public engine::Signal<> {};
class SuddenDeathModeStartedSignal : public engine::Signal<> {};

}
