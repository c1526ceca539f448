/*
 * Keeps the listeners of a signal in a shared state that a running dispatch holds as well. A
 * dispatch walks the lists it took at its start, so adding, removing or disposing meanwhile
 * changes the state but not that walk; the excluded list alone reaches into it.
 */
#include "engine/signal.h"

#include <algorithm>

#include "engine/error.h"
#include "engine/text.h"

namespace quintara::engine {

std::string SignalListenerInfo::ToString() const {
    const std::string_view target = method.isStatic ? "static" : IsValid() ? "" : "NULL";
    return Format("{0} -> {1}::{2}", target, method.declaringType, method.name);
}

namespace detail {

SignalListeners::Dispatching::Dispatching(const std::shared_ptr<State>& listeners)
    : state(listeners),
      permanent(state->permanent.Hold()),
      once(std::exchange(state->once, {}).Hold()) {
    ++state->depth;
}

bool SignalListeners::Dispatching::IsExcluded(const AnyCallback& listener) const {
    return std::find(state->excluded.begin(), state->excluded.end(), listener) != state->excluded.end();
}

void SignalListeners::Add(SharedCallbacks State::*list, AnyCallback listener, const IBaseSignal& signal,
                          std::string_view name) {
    if (isDisposed) throw DisposedObjectError(std::string(name.empty() ? SimpleName(typeid(signal)) : name));
    if (!state) state = std::make_shared<State>();
    // Just the chosen list is searched, so an equal listener may be both permanent and one-shot.
    if (!((*state).*list).Contains(listener)) ((*state).*list).Add(std::move(listener));
}

void SignalListeners::Remove(const AnyCallback& listener) {
    if (!state) return;
    state->permanent.RemoveLast(listener);
    state->once.RemoveLast(listener);
}

void SignalListeners::ForceRemove(const AnyCallback& listener) {
    Remove(listener);
    // Outside a dispatch an entry would linger and silence the listener in the next one.
    if (state && state->depth > 0) state->excluded.push_back(listener);
}

void SignalListeners::Clear() {
    if (!state) return;
    state->permanent.Clear();
    state->once.Clear();
}

void SignalListeners::Dispose() {
    Clear();
    // A running dispatch has its own pointer to the state and finishes with it.
    state = nullptr;
    isDisposed = true;
}

void SignalListeners::List(std::vector<SignalListenerInfo>* permanent, std::vector<SignalListenerInfo>* once) const {
    if (!state) return;
    const auto copy = [](const SharedCallbacks& from, std::vector<SignalListenerInfo>* to) {
        const auto held = from.Hold();
        if (!held || !to) return;
        for (const auto& listener : *held) to->emplace_back(listener);
    };
    copy(state->permanent, permanent);
    copy(state->once, once);
}

}

}
