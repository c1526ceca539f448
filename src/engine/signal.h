#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/callback_list.h"
#include "engine/error.h"

namespace quintara::engine {

// Describes a listener for diagnostics.
class SignalListenerInfo {
public:
    template<class... A> explicit SignalListenerInfo(const Callback<A...>& listener)
        : method(listener.GetMethod()),
          life(listener.GetLife()) {}

    const MethodInfo& Method() const { return method; }
    bool IsValid() const { return method.isStatic || !life || life->IsAlive(); }
    std::string ToString() const;  // "static -> ::OnQuit", " -> Shop::OnUserUpdated", "NULL -> ..." when it is gone

private:
    MethodInfo method;
    LifeToken life;
};

class IBaseSignal {
public:
    virtual ~IBaseSignal() = default;
    virtual int GetListenerCount() const = 0;
    // Either list may be null; the same may be given twice.
    virtual void GetListeners(std::vector<SignalListenerInfo>* listeners,
                              std::vector<SignalListenerInfo>* onceListeners) const = 0;
};

// What code holds that may listen to a signal, but not raise it.
template<class... A> class ISignal : public IBaseSignal {
public:
    virtual void AddListener(Callback<A...> listener) = 0;
    virtual void AddListenerOnce(Callback<A...> listener) = 0;
    virtual void RemoveListener(const Callback<A...>& listener) = 0;
};

// What code holds that may raise a signal, but not listen to it.
template<class... A> class IDispatchableSignal {
public:
    virtual ~IDispatchableSignal() = default;
    virtual void Dispatch(Passed<A>... arguments) = 0;
};

// A typed, synchronous event. An equal listener is added once. Dispatch calls the listeners that are there when it
// begins: the permanent ones, then the one-shot ones, each in the order of adding. An exception in a listener ends
// the dispatch and reaches its caller.
//
// An event of the game is a class of its own, found with GlobalContext::GetSignal:
//
//     class HeroLeveledUpSignal : public Signal<const Hero&, int> {};
template<class... A> class Signal : public ISignal<A...>, public IDispatchableSignal<A...> {
public:
    explicit Signal(std::string_view name = "") : name(name) {}
    ~Signal() override = default;
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    void AddListener(Callback<A...> listener) final { Add(&State::listeners, std::move(listener)); }
    void AddListenerOnce(Callback<A...> listener) final { Add(&State::onceListeners, std::move(listener)); }

    // A listener that is removed while the signal dispatches is still called by that dispatch,
    void RemoveListener(const Callback<A...>& listener) final {
        if (!state) return;
        state->listeners.RemoveLast(listener);
        state->onceListeners.RemoveLast(listener);
    }
    // or by force is not, even if it is added again before the dispatch ends.
    void ForceRemoveListener(const Callback<A...>& listener) {
        RemoveListener(listener);
        if (IsDispatching()) state->excluded.push_back(listener);
    }
    void ClearListeners() {
        if (!state) return;
        state->listeners.Clear();
        state->onceListeners.Clear();
    }

    void Dispatch(Passed<A>... arguments) final {
        if (GetListenerCount() == 0) return;
        const auto running = state;  // a listener may destroy this signal
        const auto permanent = running->listeners.Hold();
        const auto once = std::exchange(running->onceListeners, {}).Hold();
        const Dispatching dispatching(*running);
        for (const auto* listeners : {permanent.get(), once.get()}) {
            if (!listeners) continue;
            for (const auto& listener : *listeners) {
                if (running->excluded.empty() || !running->IsExcluded(listener)) listener(arguments...);
            }
        }
    }

    bool IsDispatching() const { return state && state->depth > 0; }
    int ListenerCount() const { return state ? static_cast<int>(state->listeners.Size()) : 0; }
    int GetListenerCount() const final {
        return state ? static_cast<int>(state->listeners.Size() + state->onceListeners.Size()) : 0;
    }
    void GetListeners(std::vector<SignalListenerInfo>* listeners,
                      std::vector<SignalListenerInfo>* onceListeners) const final {
        if (!state) return;
        if (listeners) {
            for (const auto& listener : state->listeners) listeners->emplace_back(listener);
        }
        if (onceListeners) {
            for (const auto& listener : state->onceListeners) onceListeners->emplace_back(listener);
        }
    }

    // For good: adding a listener throws afterwards, everything else does nothing.
    void Dispose() {
        ClearListeners();
        state = nullptr;
        isDisposed = true;
    }

private:
    struct State {
        detail::SharedCallbacks<A...> listeners;
        detail::SharedCallbacks<A...> onceListeners;
        std::vector<Callback<A...>> excluded;  // removed by force, until the outermost dispatch ends
        int depth = 0;

        bool IsExcluded(const Callback<A...>& listener) const {
            return std::find(excluded.begin(), excluded.end(), listener) != excluded.end();
        }
    };

    class Dispatching {
    public:
        explicit Dispatching(State& state) : state(state) { ++state.depth; }
        ~Dispatching() {
            if (--state.depth == 0) state.excluded.clear();
        }

    private:
        State& state;
    };

    void Add(detail::SharedCallbacks<A...> State::*list, Callback<A...> listener) {
        if (isDisposed) throw DisposedObjectError(name.empty() ? SimpleName(typeid(*this)) : name);
        if (!state) state = std::make_shared<State>();
        if (!((*state).*list).Contains(listener)) ((*state).*list).Add(std::move(listener));
    }

    std::string name;
    std::shared_ptr<State> state;  // made by the first listener
    bool isDisposed = false;
};

}
