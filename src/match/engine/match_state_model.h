#pragma once

#include <optional>
#include <set>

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

// The clock and status of the match. The match engine writes it, everybody reads it. Times are seconds of game time.
class MatchStateModel : public core::IModel {
public:
    int currentTick = 0;  // the last one that was run
    int currentTurn = 0;
    int ticksOfTurn = 0;  // the place of the tick in its turn, 0 to 4
    EMatchPhases matchPhase = EMatchPhases::UNDEFINED;
    bool isMatchRunning = false;
    bool timeOutEnabled = false;               // sudden death and the last tick of the mode apply
    std::optional<MatchResultVO> matchResult;  // once the match has finished

    double matchStartTime = 0;
    double matchFinishTime = 0;
    double turnTimeStamp = 0;      // the start of the turn
    double lastTickTimeStamp = 0;  // of the current tick
    bool isSynching = false;       // waits for a peer
    double syncStartTime = 0;
};

// Bound when the mode limits the length of its matches.
class MatchTimerModel : public core::IModel {
public:
    explicit MatchTimerModel(int matchPhaseDrawTick) : matchPhaseDrawTick(matchPhaseDrawTick) {}
    const int matchPhaseDrawTick;
};

// Bound when the mode has settings; without it, nothing is paused. A pause holds what is seen, and no tick.
class MatchPauseModel : public core::IModel {
public:
    explicit MatchPauseModel(bool isPausable) : isPausable(isPausable) {}
    bool IsPaused() const { return isPausable && pause; }

    const bool isPausable;
    core::AnchoredBool pause{false};
};
bool IsMatchPaused();

}
