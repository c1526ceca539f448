/*
 * Tells listeners when an animator enters or leaves a state, and lets routines wait for such a
 * change. A StateEventDispatcher in the graph queues one report for each listener component on the
 * animator's object. AnimatorEventDispatcher is such a listener: it passes the event to its
 * signal, then to the callbacks that the free functions registered with it. The waiting functions
 * need no dispatcher, because they poll the animator. States are identified by the hash of their
 * name, so the variants that take a name and those that take a hash lead to the same code.
 */
#include "toolbox/animation/animation_events.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/scene_object.h"

namespace quintara::toolbox {

using engine::Animator;
using engine::AnimatorState;
using engine::StateHash;
using Type = EAnimatorStateEventTypes;

namespace {

// Each listener gets a report of its own. If one of them advances the animator, the others are still told in the right
// order.
void Dispatch(Animator& animator, Type type, const AnimatorState& state) {
    for (auto* const each : animator.Object().GetAll<IAnimationStateEventListener>()) {
        const engine::Ref<IAnimationStateEventListener> listener = each;
        // The report may run after the listener is gone, so it holds a Ref and tests it first. The
        // hash is computed now, so that the report does not depend on the state object.
        animator.Report([listener, type, hash = StateHash(state.name)] {
            if (listener) listener->OnStateEventOccured(type, hash);
        });
    }
}

}

// The layer is not passed on, so listeners cannot tell apart states of the same name in different
// layers.
void StateEventDispatcher::OnStateEntered(Animator& animator, const AnimatorState& state, int) const {
    Dispatch(animator, Type::StateEntered, state);
}

void StateEventDispatcher::OnStateLeft(Animator& animator, const AnimatorState& state, int) const {
    Dispatch(animator, Type::StateLeft, state);
}

void AnimatorEventDispatcher::Describe(engine::Description<AnimatorEventDispatcher>& d) { d.Base<Component>(); }

void AnimatorEventDispatcher::AddListener(Type eventType, int stateNameHash, engine::Callback<> callback) {
    // The first callback for a pair of state and event creates its list.
    listeners[{stateNameHash, eventType}].Add(std::move(callback));
}

void AnimatorEventDispatcher::RemoveListener(Type eventType, int stateNameHash, const engine::Callback<>& callback) {
    // Uses find, because the index operator would add an empty list for a pair that was never
    // registered.
    const auto found = listeners.find({stateNameHash, eventType});
    if (found != listeners.end()) found->second.Remove(callback);
}

void AnimatorEventDispatcher::OnStateEventOccured(Type eventType, int stateNameHash) {
    // Set before anyone is told, so signal handlers and callbacks read the new state. Leaving a
    // state does not change it: between leaving one state and entering the next, it still names
    // the old one.
    if (eventType == Type::StateEntered) currentAnimatorStateHash = stateNameHash;
    stateUpdatedSignal.Dispatch(eventType, stateNameHash);
    // Looked up after the signal, so a callback that a signal handler adds for this event is
    // already called now.
    const auto found = listeners.find({stateNameHash, eventType});
    if (found != listeners.end()) found->second();
}

void AnimatorEventDispatcher::OnDestroyed() {
    listeners.clear();
    stateUpdatedSignal.Dispose();
}

namespace {

// True if a layer has the state and a dispatcher is listed on that state or on the whole graph.
// The cast also accepts classes derived from StateEventDispatcher.
bool IsTold(const Animator& animator, int stateHash) {
    const auto hasDispatcher = [](const auto& behaviours) {
        return std::ranges::any_of(behaviours, [](const auto& each) {
            return dynamic_cast<const StateEventDispatcher*>(each.get()) != nullptr;
        });
    };
    for (int layer = 0; layer < animator.LayerCount(); ++layer) {
        const AnimatorState* const state = animator.FindState(stateHash, layer);
        if (state && (hasDispatcher(state->behaviours) || hasDispatcher(animator.GetGraph()->behaviours))) return true;
    }
    return false;
}

// The warning does not prevent the registration. The name is used only in its text; events are
// matched by the hash.
void Listen(Animator& animator, Type eventType, int stateHash, std::string_view name, engine::Callback<> callback) {
    if (!IsTold(animator, stateHash)) {
        engine::Log::Warning("The animator of '{0}' will never tell of a state '{1}'", animator.Object().name, name);
    }
    animator.Object().GetOrAdd<AnimatorEventDispatcher>().AddListener(eventType, stateHash, std::move(callback));
}

}

void AddEventListener(Animator& animator, Type eventType, std::string_view stateName, engine::Callback<> callback) {
    Listen(animator, eventType, StateHash(stateName), stateName, std::move(callback));
}

void AddEventListener(Animator& animator, Type eventType, int stateNameHash, engine::Callback<> callback) {
    Listen(animator, eventType, stateNameHash, std::to_string(stateNameHash), std::move(callback));
}

void RemoveEventListener(Animator& animator, Type eventType, std::string_view stateName,
                         const engine::Callback<>& callback) {
    RemoveEventListener(animator, eventType, StateHash(stateName), callback);
}

void RemoveEventListener(Animator& animator, Type eventType, int stateNameHash, const engine::Callback<>& callback) {
    // Uses Get rather than GetOrAdd, so removing a callback never adds a dispatcher.
    auto* const dispatcher = animator.Object().Get<AnimatorEventDispatcher>();
    if (dispatcher) dispatcher->RemoveListener(eventType, stateNameHash, callback);
}

void AnimationStateEventListener::Describe(engine::Description<AnimationStateEventListener>& d) {
    d.Base<Component>()
        .Fields<&AnimationStateEventListener::stateName, &AnimationStateEventListener::stateEventTypes>();
}

void AnimationStateEventListener::OnStateEventOccured(Type eventType, int stateNameHash) {
    // The name is hashed for each event of the chosen type, so there is no stored hash to keep in
    // step with the field.
    if (eventType == stateEventTypes && stateNameHash == StateHash(stateName)) eventSignal.Dispatch();
}

namespace {

// Builds the test for all four waiting functions. With isIn false, it gives (true == false), so
// false, while the layer is in the state, and (false == false), so true, once it is elsewhere. A
// wait for leaving therefore ends at its first test if the state has not been entered yet.
engine::Until WaitFor(Animator& waitedFor, int stateHash, std::string name, int layer, bool isIn) {
    const engine::Ref<Animator> animator = &waitedFor;
    const auto test = [animator, stateHash, name = std::move(name), layer, isIn] {
        // A destroyed animator ends the wait, so the waiting routine does not hang.
        if (!animator) return true;
        // Must come before the search for the state, so that an animator that is still starting up
        // is not reported as lacking it.
        if (!animator->IsInitialized()) return false;
        if (animator->FindState(stateHash, layer)) return (animator->CurrentStateHash(layer) == stateHash) == isIn;
        engine::Log::Warning("Nobody can wait for the state '{0}' of '{1}': there is none", name,
                             animator->Object().name);
        return true;
    };
    return engine::Until(test);
}

}

engine::Until WaitForAnimationStateEnter(Animator& animator, std::string_view stateName, int layer) {
    // The name is copied into a string, because the test outlives this call and the caller's text
    // may not.
    return WaitFor(animator, StateHash(stateName), std::string(stateName), layer, true);
}
engine::Until WaitForAnimationStateEnter(Animator& animator, int stateNameHash, int layer) {
    return WaitFor(animator, stateNameHash, std::to_string(stateNameHash), layer, true);
}
engine::Until WaitForAnimationStateLeave(Animator& animator, std::string_view stateName, int layer) {
    return WaitFor(animator, StateHash(stateName), std::string(stateName), layer, false);
}
engine::Until WaitForAnimationStateLeave(Animator& animator, int stateNameHash, int layer) {
    return WaitFor(animator, stateNameHash, std::to_string(stateNameHash), layer, false);
}

}
