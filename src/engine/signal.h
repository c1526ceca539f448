#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/callback_list.h"

namespace quintara::engine {

// Describes a listener for diagnostics.
class SignalListenerInfo {
public:
    explicit SignalListenerInfo(const AnyCallback& listener) : method(listener.GetMethod()), life(listener.GetLife()) {}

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

// For code that may listen to a signal, but not dispatch it.
template<class... A> class ISignal : public IBaseSignal {
public:
    virtual void AddListener(Callback<A...> listener) = 0;
    virtual void AddListenerOnce(Callback<A...> listener) = 0;
    virtual void RemoveListener(const Callback<A...>& listener) = 0;
};

// For code that may dispatch a signal, but not listen to it.
template<class... A> class IDispatchableSignal {
public:
    virtual ~IDispatchableSignal() = default;
    virtual void Dispatch(Passed<A>... arguments) = 0;
};

namespace detail {

// The listeners of a signal, independent of its argument types.
class SignalListeners {
public:
    struct State {
        SharedCallbacks permanent, once;
        std::vector<AnyCallback> excluded;  // removed with `ForceRemoveListener` during a dispatch
        int depth = 0;
    };

    // One dispatch. It calls the listeners that exist when it begins.
    class Dispatching {
    public:
        explicit Dispatching(const std::shared_ptr<State>& listeners);
        ~Dispatching() {
            if (--state->depth == 0) state->excluded.clear();
        }

        template<class F> void ForEach(const F& call) const {
            for (const auto* list : {permanent.get(), once.get()}) {
                if (!list) continue;
                for (const auto& listener : *list) {
                    if (state->excluded.empty() || !IsExcluded(listener)) call(listener);
                }
            }
        }

    private:
        bool IsExcluded(const AnyCallback& listener) const;

        const std::shared_ptr<State> state;  // a listener may destroy the signal
        const std::shared_ptr<const SharedCallbacks::List> permanent, once;
    };

    void Add(SharedCallbacks State::*list, AnyCallback listener, const IBaseSignal& signal, std::string_view name);
    void Remove(const AnyCallback& listener);
    void ForceRemove(const AnyCallback& listener);
    void Clear();
    void Dispose();

    const std::shared_ptr<State>& Get() const { return state; }
    int PermanentCount() const { return state ? static_cast<int>(state->permanent.Size()) : 0; }
    int Count() const { return state ? static_cast<int>(state->permanent.Size() + state->once.Size()) : 0; }
    void List(std::vector<SignalListenerInfo>* permanent, std::vector<SignalListenerInfo>* once) const;

private:
    std::shared_ptr<State> state;  // made by the first listener
    bool isDisposed = false;
};

}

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

    void AddListener(Callback<A...> listener) final {
        listeners.Add(&State::permanent, std::move(listener), *this, name);
    }
    void AddListenerOnce(Callback<A...> listener) final {
        listeners.Add(&State::once, std::move(listener), *this, name);
    }

    // While the signal dispatches, the removed listener is still called by that dispatch.
    void RemoveListener(const Callback<A...>& listener) final { listeners.Remove(listener); }
    // The removed listener is not called any more, even if it is added again before the dispatch ends.
    void ForceRemoveListener(const Callback<A...>& listener) { listeners.ForceRemove(listener); }
    void ClearListeners() { listeners.Clear(); }

    void Dispatch(Passed<A>... arguments) final {
        if (listeners.Count() == 0) return;
        const detail::SignalListeners::Dispatching dispatching(listeners.Get());
        dispatching.ForEach([&](const AnyCallback& listener) { listener.Call<A...>(arguments...); });
    }

    bool IsDispatching() const { return listeners.Get() && listeners.Get()->depth > 0; }
    int ListenerCount() const { return listeners.PermanentCount(); }
    int GetListenerCount() const final { return listeners.Count(); }
    void GetListeners(std::vector<SignalListenerInfo>* permanent, std::vector<SignalListenerInfo>* once) const final {
        listeners.List(permanent, once);
    }

    // Ends the signal for good: `AddListener` throws afterwards, and all other functions do nothing.
    void Dispose() { listeners.Dispose(); }

private:
    using State = detail::SignalListeners::State;

    std::string name;
    detail::SignalListeners listeners;
};

}
