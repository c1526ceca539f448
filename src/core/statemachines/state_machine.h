#pragma once

#include "core/common/conditions.h"
#include "core/statemachines/state.h"

namespace quintara::core {

class StateMachine;

// A step from one state to another that a machine is about to take. A transition that takes its time keeps a copy.
class StateSwitch {
public:
    StateSwitch(StateMachine& stateMachine, std::shared_ptr<AState> source, std::shared_ptr<AState> target);

    const std::shared_ptr<AState>& SourceState() const { return source; }
    const std::shared_ptr<AState>& TargetState() const { return target; }
    void SwitchState() const;

private:
    engine::Ref<StateMachine> stateMachine;
    std::shared_ptr<AState> source, target;
};

// A way from one state to another. It is taken when its first state finishes, or already during an update if it
// interrupts, as long as its requirements are fulfilled.
class StateTransition {
public:
    explicit StateTransition(bool interruptPreviousState = false) : interruptPreviousState(interruptPreviousState) {}
    virtual ~StateTransition() = default;

    virtual bool AreRequirementsFullfilled() const { return true; }
    virtual void TransitToState(const StateSwitch& stateSwitch) { stateSwitch.SwitchState(); }

    bool interruptPreviousState;
    engine::Ref<AStateMachine> stateMachine;  // the one that it was last added to
};

class ConditionalStateTransition : public StateTransition {
public:
    explicit ConditionalStateTransition(std::vector<std::shared_ptr<const ICondition>> conditions = {})
        : requirements(std::move(conditions)) {}

    bool AreRequirementsFullfilled() const override { return requirements.IsFullfilled(); }

    AndCondition requirements;
};

// States joined by transitions. All transitions that hold are taken, each from the state that the one before led to.
class StateMachine : public AStateMachine {
public:
    void AddState(const std::shared_ptr<AState>& state);  // the first one becomes the default
    // Takes the state out, with the ways that lead from it. Not while it runs. It must be neither the default state
    // nor the end of a transition when the machine goes on.
    bool RemoveState(const std::shared_ptr<AState>& state);
    void SetDefaultState(const std::shared_ptr<AState>& state);
    const std::shared_ptr<AState>& DefaultState() const { return defaultState; }
    std::vector<std::shared_ptr<AState>> States() const override;

    void AddStateTransition(const std::shared_ptr<StateTransition>& transition,
                            const std::shared_ptr<AState>& sourceState, const std::shared_ptr<AState>& targetState);
    bool RemoveTransition(const std::shared_ptr<StateTransition>& transition,
                          const std::shared_ptr<AState>& sourceState, const std::shared_ptr<AState>& targetState);

    void Start();  // with the default state, also after a stop
    void Stop();
    void Update();

private:
    friend StateSwitch;

    struct Transition {
        std::shared_ptr<StateTransition> transition;
        std::shared_ptr<AState> target;
        bool operator==(const Transition&) const = default;
    };
    struct HeldState {
        std::shared_ptr<AState> state;
        std::vector<Transition> transitions;
    };

    HeldState* Find(const AState* state);
    HeldState& Get(const std::shared_ptr<AState>& state, const char* role);
    std::vector<Transition> TransitionsFrom(const AState& state);
    void Try(const Transition& transition);
    void OnStateFinished(AState& state);

    std::shared_ptr<AState> defaultState;
    std::vector<HeldState> states;
};

}
