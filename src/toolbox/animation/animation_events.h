#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/animation/animator.h"
#include "engine/callback_list.h"
#include "engine/routine.h"
#include "engine/signal.h"
#include "engine/text.h"

namespace quintara::toolbox {

enum class EAnimatorStateEventTypes { StateEntered, StateLeft };

// Implemented by components next to an animator that want to know when its states change.
class IAnimationStateEventListener {
public:
    virtual ~IAnimationStateEventListener() = default;
    virtual void OnStateEventOccured(EAnimatorStateEventTypes stateEventTypes, int stateShortNameHash) = 0;
};

// Calls these listeners. It is listed among the behaviours of a graph, or of each state that somebody waits for.
class StateEventDispatcher : public engine::StateBehaviour {
public:
    static void Describe(engine::Description<StateEventDispatcher>& d) { d.Base<StateBehaviour>(); }
    void OnStateEntered(engine::Animator& animator, const engine::AnimatorState& state, int layer) const override;
    void OnStateLeft(engine::Animator& animator, const engine::AnimatorState& state, int layer) const override;
};

// Forwards the state events of the animator on its object to signals and callbacks.
class AnimatorEventDispatcher : public engine::Component, public IAnimationStateEventListener {
public:
    static void Describe(engine::Description<AnimatorEventDispatcher>& d);

    engine::ISignal<EAnimatorStateEventTypes, int>& StateUpdatedSignal() { return stateUpdatedSignal; }
    int CurrentAnimatorStateHash() const { return currentAnimatorStateHash; }  // -1 before the first state

    void AddListener(EAnimatorStateEventTypes eventType, int stateNameHash, engine::Callback<> callback);
    void RemoveListener(EAnimatorStateEventTypes eventType, int stateNameHash, const engine::Callback<>& callback);

    void OnStateEventOccured(EAnimatorStateEventTypes eventType, int stateNameHash) override;

protected:
    void OnDisabled() override { currentAnimatorStateHash = -1; }
    void OnDestroyed() override;

private:
    engine::Signal<EAnimatorStateEventTypes, int> stateUpdatedSignal{"AnimatorEvtDisp-StateUpdate"};
    int currentAnimatorStateHash = -1;
    std::map<std::pair<int, EAnimatorStateEventTypes>, engine::CallbackList<>> listeners;
};

// These use the AnimatorEventDispatcher next to the animator, which is added if necessary. A warning is logged for a
// state that no StateEventDispatcher reports.
void AddEventListener(engine::Animator& animator, EAnimatorStateEventTypes eventType, std::string_view stateName,
                      engine::Callback<> callback);
void AddEventListener(engine::Animator& animator, EAnimatorStateEventTypes eventType, int stateNameHash,
                      engine::Callback<> callback);
void RemoveEventListener(engine::Animator& animator, EAnimatorStateEventTypes eventType, std::string_view stateName,
                         const engine::Callback<>& callback);
void RemoveEventListener(engine::Animator& animator, EAnimatorStateEventTypes eventType, int stateNameHash,
                         const engine::Callback<>& callback);

// Raises a signal for one event of one state.
class AnimationStateEventListener : public engine::Component, public IAnimationStateEventListener {
public:
    static void Describe(engine::Description<AnimationStateEventListener>& d);
    engine::ISignal<>& EventSignal() { return eventSignal; }
    void OnStateEventOccured(EAnimatorStateEventTypes eventType, int stateNameHash) override;

protected:
    void OnDestroyed() override { eventSignal.Dispose(); }

private:
    engine::Signal<> eventSignal;
    std::string stateName;
    EAnimatorStateEventTypes stateEventTypes = EAnimatorStateEventTypes::StateEntered;
};

// Turns events of clips into signals: a clip calls SendEvent with a code, which is a member of the enum T.
template<class T> class AnimatorEventSender : public engine::Component {
public:
    static void Describe(engine::Description<AnimatorEventSender>& d) {
        d.template Base<Component>().template Call<&AnimatorEventSender::SendEvent>("SendEvent");
    }

    void AddEventListener(T eventCode, engine::Callback<> callback) {
        const auto name = engine::Format("AnimatorEventSender-{0}-{1}", eventCode, Object().name);
        listeners.try_emplace(eventCode, name).first->second.AddListener(std::move(callback));
    }
    void RemoveEventListener(T eventCode, const engine::Callback<>& callback) {
        if (const auto found = listeners.find(eventCode); found != listeners.end()) {
            found->second.RemoveListener(callback);
        }
    }
    void SendEvent(T eventCode) {
        if (const auto found = listeners.find(eventCode); found != listeners.end()) found->second.Dispatch();
    }

protected:
    void OnDestroyed() override { listeners.clear(); }

private:
    std::map<T, engine::Signal<>> listeners;
};

// Waits until a layer of the animator enters or leaves a state, checked once per frame. If the animator does not have
// the state, the wait ends with a warning.
engine::Until WaitForAnimationStateEnter(engine::Animator& animator, std::string_view stateName, int layer);
engine::Until WaitForAnimationStateEnter(engine::Animator& animator, int stateNameHash, int layer);
engine::Until WaitForAnimationStateLeave(engine::Animator& animator, std::string_view stateName, int layer);
engine::Until WaitForAnimationStateLeave(engine::Animator& animator, int stateNameHash, int layer);

}
