/*
 * Holds states together with the transitions that lead away from them, and moves between them. A
 * finished state arrives in OnStateFinished, while Update looks for transitions that interrupt;
 * both pass them to Try, which checks the requirements and hands the transition a StateSwitch. The
 * active state changes only when that switch is carried out, which the transition may do later.
 */
#include "core/statemachines/state_machine.h"

#include <algorithm>

#include "engine/error.h"

namespace quintara::core {

StateSwitch::StateSwitch(StateMachine& stateMachine, std::shared_ptr<AState> source, std::shared_ptr<AState> target)
    : stateMachine(&stateMachine),
      source(std::move(source)),
      target(std::move(target)) {}

void StateSwitch::SwitchState() const {
    source->ExitState();
    // Must come before the target is entered. If the target finishes while it is being entered,
    // Try takes the active state as the source of the next switch.
    stateMachine->activeState = target;
    target->EnterState();
}

void StateMachine::AddState(const std::shared_ptr<AState>& state) {
    // A second subscription would make one finish count twice, so a state that is already held is
    // left alone.
    if (Find(state.get())) return;
    state->stateMachine = this;
    state->StateFinishedEvent.Add(engine::Bind<&StateMachine::OnStateFinished>(this));
    states.push_back({state, {}});
    if (!defaultState) defaultState = state;
}

bool StateMachine::RemoveState(const std::shared_ptr<AState>& state) {
    // After a stop, the state that was active last can be removed as well.
    if (!Find(state.get()) || (IsRunning() && state == activeState)) return false;
    state->stateMachine = nullptr;
    state->StateFinishedEvent.Remove(engine::Bind<&StateMachine::OnStateFinished>(this));
    std::erase_if(states, [&](const HeldState& held) { return held.state == state; });
    return true;
}

void StateMachine::SetDefaultState(const std::shared_ptr<AState>& state) { defaultState = Get(state, "state").state; }

std::vector<std::shared_ptr<AState>> StateMachine::States() const {
    std::vector<std::shared_ptr<AState>> all;
    for (const auto& held : states) all.push_back(held.state);
    return all;
}

void StateMachine::AddStateTransition(const std::shared_ptr<StateTransition>& transition,
                                      const std::shared_ptr<AState>& sourceState,
                                      const std::shared_ptr<AState>& targetState) {
    // Both states are looked up before anything changes, so an error leaves the machine as it was.
    auto& source = Get(sourceState, "source state");
    Get(targetState, "target state");
    transition->stateMachine = this;
    source.transitions.push_back({transition, targetState});
}

bool StateMachine::RemoveTransition(const std::shared_ptr<StateTransition>& transition,
                                    const std::shared_ptr<AState>& sourceState,
                                    const std::shared_ptr<AState>& targetState) {
    auto& transitions = Get(sourceState, "source state").transitions;
    // One transition may join several pairs of states, so the target has to match too. If the same
    // entry was added twice, one of them stays.
    const auto found = std::ranges::find(transitions, Transition{transition, targetState});
    if (found == transitions.end()) return false;
    transitions.erase(found);
    return true;
}

void StateMachine::Start() {
    if (IsRunning()) return;
    if (!defaultState) throw engine::Error("The default state is null!");
    // Set before the state is entered, so that a hook which calls Stop finds a running machine.
    state = EStateMachineStates::Running;
    activeState = defaultState;
    activeState->EnterState();
}

void StateMachine::Stop() {
    if (!IsRunning()) return;
    // Set before the state is exited, so that a further Stop from its exit hook returns at once.
    state = EStateMachineStates::Stopped;
    activeState->ExitState();
}

void StateMachine::Update() {
    if (!IsRunning()) return;
    // The copy keeps the state alive during its hooks. Its own transitions are walked even if the
    // update has already led to another state.
    const auto updated = activeState;
    updated->UpdateState();
    for (const auto& each : TransitionsFrom(*updated)) {
        if (!IsRunning()) return;  // a hook stopped the machine
        if (each.transition->interruptPreviousState) Try(each);
    }
}

void StateMachine::OnStateFinished(AState& finished) {
    if (!activeState) return;  // it runs in another machine
    // With open transitions from A to B and then to C, A is left for B, and B is left for C at
    // once.
    for (const auto& each : TransitionsFrom(finished)) Try(each);
}

void StateMachine::Try(const Transition& each) {
    if (!each.transition->AreRequirementsFullfilled()) return;
    // The source is whichever state is active now, which need not be the one the transition was
    // added to.
    each.transition->TransitToState(StateSwitch(*this, activeState, each.target));
}

StateMachine::HeldState* StateMachine::Find(const AState* wanted) {
    const auto found = std::ranges::find_if(states, [&](const HeldState& held) { return held.state.get() == wanted; });
    return found == states.end() ? nullptr : &*found;
}

StateMachine::HeldState& StateMachine::Get(const std::shared_ptr<AState>& wanted, const char* role) {
    if (auto* held = Find(wanted.get())) return *held;
    throw engine::Error("The " + std::string(role) + " is not part of the state machine!");
}

// A copy, because states may come and go while it is walked.
std::vector<StateMachine::Transition> StateMachine::TransitionsFrom(const AState& source) {
    const auto* held = Find(&source);
    return held ? held->transitions : std::vector<Transition>();
}

}
