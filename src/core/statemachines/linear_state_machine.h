#pragma once

#include "core/statemachines/state.h"

namespace quintara::core {

// Runs states one after another. One that finished is not exited when the next one is entered; the last one stays
// active, and is exited by Stop.
class LinearStateMachine : public AStateMachine {
public:
    void AddState(std::shared_ptr<AState> state) { sequence.push_back(std::move(state)); }
    std::vector<std::shared_ptr<AState>> States() const override { return sequence; }

    void StartSequence();
    void Update();
    void Stop();
    void Reset();  // stops, and resets all states

    engine::CallbackList<> OnStateMachineFinishedEvent;

private:
    void Advance();
    void OnStateFinished(AState&) { Advance(); }

    std::vector<std::shared_ptr<AState>> sequence;
    int currentIndex = 0;
};

}
