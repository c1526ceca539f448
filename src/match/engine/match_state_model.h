#pragma once

#include <optional>

#include "core/common/anchored_bool.h"
#include "core/messaging/binding.h"
#include "match/engine/match_result.h"

namespace quintara::match {

enum class EMatchPhases {
    UNDEFINED,
    PREPARING,
    CONNECTING,
    SEARCH_FOR_GAME,
    WAIT_FOR_START,
    STARTED,
    PHASE_NEWTURN,
    PHASE_HANDSHAKE,
    PHASE_PLAYER_STARTNEWTURN,
    PHASE_REFILL_GRID,
    PHASE_WAIT_FOR_INPUT,
    PHASE_EXECUTE_TICKS,
    GAME_ENDING,
    GAME_OVER
};

// The clock and status of the match. Only the match engine changes it. Times are seconds of game time.
class MatchStateModel : public core::IModel {
public:
    int currentTick = 0;  // the last one that was executed
    int currentTurn = 0;
    int ticksOfTurn = 0;  // the index of the current tick in its turn, 0 to 4
    EMatchPhases matchPhase = EMatchPhases::UNDEFINED;
    bool isMatchRunning = false;
    bool timeOutEnabled = false;               // whether sudden death and the draw by time apply
    std::optional<MatchResultVO> matchResult;  // once the match has finished

    double matchStartTime = 0;
    double matchFinishTime = 0;
    double turnTimeStamp = 0;      // when the turn began
    double lastTickTimeStamp = 0;  // when the current tick began
    bool isSynching = false;       // waiting for a peer
    double syncStartTime = 0;
};

// Only bound if the mode limits the length of its matches.
class MatchTimerModel : public core::IModel {
public:
    explicit MatchTimerModel(int matchPhaseDrawTick) : matchPhaseDrawTick(matchPhaseDrawTick) {}
    const int matchPhaseDrawTick;
};

// Only bound if the mode has settings; without it, the match can't be paused. A pause stops what is shown, but no
// ticks.
class MatchPauseModel : public core::IModel {
public:
    explicit MatchPauseModel(bool isPausable) : isPausable(isPausable) {}
    bool IsPaused() const { return isPausable && pause; }

    const bool isPausable;
    core::AnchoredBool pause{false};
};
bool IsMatchPaused();

}
