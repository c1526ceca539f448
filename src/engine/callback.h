/*
 * Turns methods, free functions and closures into one copyable value that can be called later.
 * Such a value is a pointer to a static method table, an untyped target and a life token. Bind
 * returns a small helper without argument types, and its conversion to a Callback takes them from
 * the destination and picks the table. A call first asks the token whether the target is alive,
 * then goes through the table's function pointer, which restores the target's type.
 */
#pragma once

#include <concepts>
#include <functional>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/life.h"
#include "engine/type_key.h"

namespace quintara::engine {

// How an argument travels to a listener: small values as they are, others without a copy.
template<class A, class Measured = std::conditional_t<std::is_reference_v<A>, char, A>> using Passed =
    std::conditional_t<std::is_trivially_copyable_v<Measured> && sizeof(Measured) <= 16, A, const A&>;

namespace detail {

template<class M> struct MethodOf;
template<class R, class C, class... P> struct MethodOf<R (C::*)(P...)> { using Class = C; };
// Keeps the const, so that Bind accepts a pointer to a const object for a const method.
template<class R, class C, class... P> struct MethodOf<R (C::*)(P...) const> { using Class = const C; };

// Cuts the name out of the compiler's text for this function: "... method = &ui::Shop::OnOpen;
// ..." is cut at the semicolon, then after the last "::", which leaves "OnOpen". The last step
// drops a closing parenthesis, if the compiler puts the pointer in parentheses.
template<auto method> constexpr std::string_view MethodName() {
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(0, name.find_first_of(";]"));
    name = name.substr(name.rfind("::") + 2);
    return name.substr(0, name.find(')'));
}

}

// What a listener calls, for diagnostics.
struct MethodInfo {
    std::string_view name;
    std::string_view declaringType;
    bool isStatic;
};

template<class... A> struct CallableMethod : MethodInfo { void (*call)(void* target, Passed<A>... arguments); };

// A callback whatever its arguments are: what lists of callbacks hold.
class AnyCallback {
public:
    AnyCallback() = default;
    AnyCallback(const MethodInfo* method, void* target, LifeToken life)
        : method(method),
          target(target),
          life(std::move(life)) {}

    explicit operator bool() const { return method != nullptr; }
    // Without a token, as for a free function, having a method is enough.
    bool IsAlive() const { return method && (!life || life->IsAlive()); }

    // Needs a callback that is not empty.
    const MethodInfo& GetMethod() const { return *method; }
    const LifeToken& GetLife() const { return life; }

    // For who knows the arguments. Does nothing when there is nothing to call, or nobody any more.
    template<class... A> void Call(Passed<A>... arguments) const {
        // The cast is unchecked: A must be the very types the callback was made with, references
        // included.
        if (IsAlive()) static_cast<const CallableMethod<A...>*>(method)->call(target, arguments...);
    }

    // The target is not compared. Each bound method has one static table per argument list, so
    // binding it again to the same object gives an equal callback, while each closure brings a
    // life of its own.
    friend bool operator==(const AnyCallback& a, const AnyCallback& b) {
        return a.life == b.life && a.method == b.method;
    }

protected:
    const MethodInfo* method = nullptr;
    void* target = nullptr;
    LifeToken life;
};

// Something to call later. A method of an object that is gone is not called any more.
//
//     Bind<&Shop::OnUserUpdated>(this)        equal each time it is written
//     Bind(this, [this] { ... })              ends with its owner; only copies of it are equal
//     [&] { ... }                             lives as long as somebody holds it
template<class... A> class Callback : public AnyCallback {
public:
    using Method = CallableMethod<A...>;

    Callback() = default;
    Callback(std::nullptr_t) {}
    Callback(const Method* method, void* target, LifeToken life) : AnyCallback(method, target, std::move(life)) {}
    template<class F>
    requires(!std::derived_from<std::remove_cvref_t<F>, AnyCallback> && std::invocable<F&, Passed<A>...>)
        Callback(F&& function)
        : Callback(LifeToken(), std::forward<F>(function)) {}
    // The closure is itself a Life, held by the token, so copies of the callback share one
    // function object and its state. An empty owner ties it to nobody.
    template<class F> Callback(LifeToken owner, F&& function) {
        using Function = std::remove_cvref_t<F>;
        static constexpr Method call{{"operator()", SimpleName<Function>(), false},
                                     [](void* f, Passed<A>... a) { std::invoke(*static_cast<Function*>(f), a...); }};
        auto* closure = new Closure<Function>(std::move(owner), std::forward<F>(function));
        life = closure;
        // Points into the closure, so it is valid just as long as `life` holds it.
        target = &closure->function;
        method = &call;
    }

    void operator()(Passed<A>... arguments) const { Call<A...>(arguments...); }

private:
    template<class F> struct Closure : Life {
        Closure(LifeToken owner, const F& f) : Life(std::move(owner)), function(f) {}
        Closure(LifeToken owner, F&& f) : Life(std::move(owner)), function(std::move(f)) {}
        F function;
    };
};

namespace detail {

template<auto method, class T> struct BoundMethod {
    T* target;

    // The object's token is fetched here and not in Bind, so the target must still exist when the
    // helper is converted.
    template<class... A> operator Callback<A...>() const {
        static constexpr typename Callback<A...>::Method call{
            {MethodName<method>(), SimpleName<std::remove_const_t<T>>(), false},
            [](void* object, Passed<A>... a) { (static_cast<T*>(object)->*method)(a...); }};
        // The const is removed just for storage as void*; the table's function casts back to T*,
        // which has it again.
        return {&call, const_cast<std::remove_const_t<T>*>(target), target->GetLife()};
    }
};

template<auto function> struct BoundFunction {
    template<class... A> operator Callback<A...>() const {
        static constexpr typename Callback<A...>::Method call{{MethodName<function>(), "", true},
                                                              [](void*, Passed<A>... a) { function(a...); }};
        return {&call, nullptr, nullptr};
    }
};

template<class F> struct OwnedFunction {
    LifeToken owner;
    F function;

    template<class... A> operator Callback<A...>() const& { return {owner, function}; }
    // A temporary helper gives its function away; a named one is copied and can be converted
    // again.
    template<class... A> operator Callback<A...>() && { return {std::move(owner), std::move(function)}; }
};

}

// The parameter type comes from the method, so a pointer to a derived class converts to the class
// that declares it.
template<auto method> auto Bind(typename detail::MethodOf<decltype(method)>::Class* target) {
    return detail::BoundMethod<method, std::remove_pointer_t<decltype(target)>>{target};
}
template<auto function> auto Bind() { return detail::BoundFunction<function>{}; }
template<class F> auto Bind(LifeToken owner, F&& function) {
    return detail::OwnedFunction<std::remove_cvref_t<F>>{std::move(owner), std::forward<F>(function)};
}
template<class F> auto Bind(const Living* owner, F&& function) {
    return Bind(owner->GetLife(), std::forward<F>(function));
}

}
