#pragma once

#include <memory>

#include "app/services/timer_service.h"
#include "match/engine/match_conditions.h"
#include "match/engine/match_state_model.h"

namespace quintara::match {

class GameMode;

// Runs a match, alike on every device:
//
// - A timer calls every 0.1 seconds. The call is a tick, unless a tick condition refuses it; what is refused is lost.
//   So a match without another person stands still while the game is in the background.
// - Before ticks 1, 6, 11 ... a turn begins. The match waits there until the turn conditions hold, which is how it
//   waits for the other device.
// - An input takes effect with the first tick of the turn after the next, so that it has a turn to reach everybody.
// - What changes the match hangs on the phases of ticks and turns, and on MatchTickSignal. No finger and no answer of a
//   server ever changes it directly.
// - After each tick the win conditions are asked. When they hold, the match has a result.
class QntMatch : public core::IService, public engine::IDisposable {
public:
    explicit QntMatch(std::shared_ptr<MatchStateModel> state) : state(std::move(state)) {}

    void Start(const GameMode& gameMode);  // throws if the mode has no conditions or no result creator
    void StopGame();                       // without a result
    // Replaces the conditions of the mode.
    void SetConditions(MatchConditionLists lists) { conditions = std::move(lists); }
    void Dispose() override;

    void Tick();  // what the timer calls

private:
    void StartTick();
    void StopTick();
    void GameTick();
    void EnterNewTurn();
    void Finish();

    const std::shared_ptr<MatchStateModel> state;
    MatchConditionLists conditions;
    app::TimerHandle tickHandle;  // empty while the match is stopped
};

}
