#pragma once

#include <boost/smart_ptr/intrusive_ref_counter.hpp>
#include <exception>
#include <memory>
#include <optional>
#include <vector>

#include "engine/callback.h"
#include "engine/error.h"

namespace quintara::engine {

using FailureHandler = Callback<const std::exception&>;

template<class T = void> class Promise;

namespace detail {

// The failure of a promise. If nobody has handled it when it is destroyed, it is logged.
struct PromiseFailure {
    explicit PromiseFailure(std::exception_ptr exception);
    ~PromiseFailure();

    std::exception_ptr exception;
    bool isHandled = false;
};

class PromiseState;

// A callback that was added to a promise, and the next promise, which it settles. Code that does not depend on the
// callback's type is kept out of the templates, because there are hundreds of them.
struct Continuation {
    explicit Continuation(bool givesValue) : givesValue(givesValue) {}
    virtual ~Continuation();
    virtual void Resolve(PromiseState& settled) = 0;

    boost::intrusive_ptr<PromiseState> next;
    LifeToken owner;
    FailureHandler onRejected;
    const bool givesValue;
};

class PromiseState : public boost::intrusive_ref_counter<PromiseState, boost::thread_unsafe_counter> {
public:
    virtual ~PromiseState();

    bool IsPending() const { return isPending; }
    void RequirePending() const;
    void Settle(std::shared_ptr<PromiseFailure> why = nullptr);
    void Reject(std::exception_ptr failure);
    void Add(Continuation* continuation, PromiseState* next, LifeToken&& owner, FailureHandler&& onRejected);

private:
    void Run(Continuation& continuation);

    bool isPending = true;
    std::shared_ptr<PromiseFailure> failure;
    std::vector<std::unique_ptr<Continuation>> continuations;
};

template<class T> struct PromiseValue : PromiseState { std::optional<T> value; };
template<> struct PromiseValue<void> : PromiseState {};

template<class T> struct PassOn : Continuation {
    PassOn() : Continuation(!std::is_void_v<T>) {}
    void Resolve(PromiseState& settled) override {
        if constexpr (!std::is_void_v<T>) {
            static_cast<PromiseValue<T>&>(*next).value.emplace(*static_cast<PromiseValue<T>&>(settled).value);
        }
        next->Settle();
    }
};

template<class R> struct PromiseOf { using Type = R; };
template<class R> struct PromiseOf<Promise<R>> { using Type = R; };

template<class T, class F> struct Then : Continuation {
    static auto Call(F& function, [[maybe_unused]] PromiseState& settled) {
        if constexpr (requires(const PromiseValue<T>& state) { function(*state.value); }) {
            return function(std::as_const(*static_cast<PromiseValue<T>&>(settled).value));
        } else {
            return function();
        }
    }
    using Result = decltype(Call(std::declval<F&>(), std::declval<PromiseState&>()));
    using Value = typename PromiseOf<Result>::Type;

    explicit Then(F function) : Continuation(!std::is_void_v<Value>), function(std::move(function)) {}

    void Resolve(PromiseState& settled) override {
        if constexpr (!std::is_same_v<Result, Value>) {
            Call(function, settled).PassOnTo(next.get());
            return;
        } else if constexpr (std::is_void_v<Result>) {
            Call(function, settled);
        } else {
            static_cast<PromiseValue<Value>&>(*next).value.emplace(Call(function, settled));
        }
        next->Settle();
    }

    F function;
};

// Unpacks the result of Bind, because a Callback would drop the function's return value.
template<auto method, class T> struct MethodCall {
    T* target;

    template<class... A>
    requires std::invocable<decltype(method), T*, A...>
    decltype(auto) operator()(A&&... arguments) const { return (target->*method)(std::forward<A>(arguments)...); }
};
template<class F> OwnedFunction<std::decay_t<F>> Owned(F&& function) { return {nullptr, std::forward<F>(function)}; }
template<class F> OwnedFunction<F> Owned(OwnedFunction<F> function) { return function; }
template<auto method, class T> OwnedFunction<MethodCall<method, T>> Owned(BoundMethod<method, T> bound) {
    return {bound.target->GetLife(), {bound.target}};
}
template<auto function> auto Owned(BoundFunction<function>) { return Owned(function); }

}

// A result that comes later. Copies are handles of the same promise: whoever makes one settles it, others continue it.
//
//     SendRequest(...)
//         .Then(Bind(this, [this](const Answer& answer) { return Apply(answer); }))
//         .Done(Bind<&Dialog::OnReward>(this), Bind<&Dialog::OnFailure>(this));
//
// Callbacks run in the order of adding, and at once if the promise is already settled. They take the value or nothing,
// and return a value, nothing or another promise. An exception in a callback rejects the next promise. A callback whose
// owner is gone is skipped. The callbacks after it still run, unless they need a value that now never comes. A failure
// that nobody handles is logged.
template<class T> class Promise {
public:
    Promise() : state(new detail::PromiseValue<T>) {}

    static Promise Resolved() requires std::is_void_v<T> {
        const Promise promise;
        promise.Resolve();
        return promise;
    }
    template<class V = T> static Promise Resolved(V&& value) {
        const Promise promise;
        promise.Resolve(std::forward<V>(value));
        return promise;
    }
    template<class E> static Promise Rejected(E&& failure) {
        const Promise promise;
        promise.Reject(std::forward<E>(failure));
        return promise;
    }

    // Settling a second time throws.
    void Resolve() const requires std::is_void_v<T> { state->Settle(); }
    template<class V = T> void Resolve(V&& value) const {
        state->RequirePending();
        state->value.emplace(std::forward<V>(value));
        state->Settle();
    }
    template<class E>
    requires(std::derived_from<E, std::exception> && !std::same_as<E, std::exception>) void Reject(E failure) const {
        Reject(std::make_exception_ptr(std::move(failure)));
    }
    // A failure handler passes its failure on with std::current_exception().
    void Reject(std::exception_ptr failure) const { state->Reject(std::move(failure)); }

    bool IsPending() const { return state->IsPending(); }

    template<class F> auto Then(F&& callback) const { return Continue(std::forward<F>(callback), nullptr); }

    // Handles a failure and also passes it on to the next promise.
    Promise Catch(FailureHandler onRejected) const {
        const Promise next;
        PassOnTo(next.state.get(), std::move(onRejected));
        return next;
    }

    // Adds the last callbacks of a chain.
    template<class F> void Done(F&& onResolved, FailureHandler onRejected = nullptr) const {
        Continue(std::forward<F>(onResolved), std::move(onRejected));
    }

private:
    template<class> friend class Promise;
    template<class, class> friend struct detail::Then;

    template<class F> auto Continue(F&& callback, FailureHandler&& onRejected) const {
        auto owned = detail::Owned(std::forward<F>(callback));
        using Next = detail::Then<T, decltype(owned.function)>;
        const Promise<typename Next::Value> next;
        state->Add(new Next(std::move(owned.function)), next.state.get(), std::move(owned.owner),
                   std::move(onRejected));
        return next;
    }
    void PassOnTo(detail::PromiseState* next, FailureHandler onRejected = nullptr) const {
        state->Add(new detail::PassOn<T>, next, nullptr, std::move(onRejected));
    }

    boost::intrusive_ptr<detail::PromiseValue<T>> state;
};

// Resolved when all of them are, rejected with the first failure.
Promise<> All(const std::vector<Promise<>>& promises);

}
