/*
 * Walks through a list of states by index. Only the active state is listened to: when it finishes,
 * OnStateFinished calls Advance, which moves the subscription to the next state and enters it.
 * Stop exits the active state and drops the subscription.
 */
#include "core/statemachines/linear_state_machine.h"

namespace quintara::core {

void LinearStateMachine::StartSequence() {
    Stop();
    // Advance counts up first, so this begins at entry 0. An empty sequence reports its end at
    // once.
    currentIndex = -1;
    Advance();
}

void LinearStateMachine::Update() {
    if (IsRunning()) activeState->UpdateState();
}

void LinearStateMachine::Stop() {
    if (!IsRunning()) return;
    activeState->ExitState();
    activeState->StateFinishedEvent.Remove(engine::Bind<&LinearStateMachine::OnStateFinished>(this));
    activeState = nullptr;
    state = EStateMachineStates::Stopped;
}

void LinearStateMachine::Reset() {
    Stop();
    for (const auto& each : sequence) each->ResetState();
}

void LinearStateMachine::Advance() {
    if (++currentIndex >= static_cast<int>(sequence.size())) {
        OnStateMachineFinishedEvent();
        return;
    }
    if (activeState) activeState->StateFinishedEvent.Remove(engine::Bind<&LinearStateMachine::OnStateFinished>(this));
    activeState = sequence[currentIndex];
    activeState->StateFinishedEvent.Add(engine::Bind<&LinearStateMachine::OnStateFinished>(this));
    // Set before the state is entered, since a state may finish while it is being entered and so
    // call Advance again from within.
    state = EStateMachineStates::Running;
    activeState->EnterState();
}

}
