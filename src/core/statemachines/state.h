#pragma once

#include <memory>
#include <vector>

#include "engine/callback_list.h"
#include "engine/ref.h"

namespace quintara::core {

class AState;

enum class EStateMachineStates { Stopped = 0, Running = 1 };

// Runs states, one at a time. Its owner starts it, updates it step by step and stops it.
class AStateMachine : public virtual engine::Living {
public:
    EStateMachineStates State() const { return state; }
    bool IsRunning() const { return state == EStateMachineStates::Running; }
    const std::shared_ptr<AState>& ActiveState() const { return activeState; }
    virtual std::vector<std::shared_ptr<AState>> States() const = 0;

protected:
    EStateMachineStates state = EStateMachineStates::Stopped;
    std::shared_ptr<AState> activeState;
};

// What a state does stands in its hooks. It says when it is finished; where to go from there is up to its machine.
class AState {
public:
    virtual ~AState() = default;

    // Called by the machine.
    void EnterState() {
        isActive = true;
        OnEnterState();
    }
    void ExitState() {
        isActive = false;
        OnExitState();
    }
    void UpdateState() { OnUpdateState(); }
    virtual void ResetState() {}

    bool IsActive() const { return isActive; }
    // Only an active state can finish. It stays active until its machine leaves it.
    void Finish() {
        if (isActive) StateFinishedEvent(*this);
    }

    engine::CallbackList<AState&> StateFinishedEvent;
    engine::Ref<AStateMachine> stateMachine;  // the one that holds it

protected:
    virtual void OnEnterState() {}
    virtual void OnExitState() {}
    virtual void OnUpdateState() {}

private:
    bool isActive = false;
};

}
