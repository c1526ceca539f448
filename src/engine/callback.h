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
template<class R, class C, class... P> struct MethodOf<R (C::*)(P...) const> { using Class = const C; };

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

// Something to call later. A method of an object that is gone is not called any more.
//
//     Bind<&Shop::OnUserUpdated>(this)        equal each time it is written
//     Bind(this, [this] { ... })              ends with its owner; only copies of it are equal
//     [&] { ... }                             lives as long as somebody holds it
template<class... A> class Callback {
public:
    using Call = void (*)(void* target, Passed<A>... arguments);
    struct Method : MethodInfo {
        Call call;
    };

    Callback() = default;
    Callback(std::nullptr_t) {}
    Callback(const Method* method, void* target, LifeToken life)
        : method(method),
          target(target),
          life(std::move(life)) {}
    template<class F>
    requires(!std::same_as<std::remove_cvref_t<F>, Callback> && std::invocable<F&, Passed<A>...>) Callback(F&& function)
        : Callback(LifeToken(), std::forward<F>(function)) {}
    template<class F> Callback(LifeToken owner, F&& function) {
        using Function = std::remove_cvref_t<F>;
        static constexpr Method call{{"operator()", SimpleName<Function>(), false},
                                     [](void* f, Passed<A>... a) { std::invoke(*static_cast<Function*>(f), a...); }};
        auto* closure = new Closure<Function>(std::move(owner), std::forward<F>(function));
        life = closure;
        target = &closure->function;
        method = &call;
    }

    explicit operator bool() const { return method != nullptr; }
    bool IsAlive() const { return method && (!life || life->IsAlive()); }

    // Does nothing when there is nothing to call, or nobody any more.
    void operator()(Passed<A>... arguments) const {
        if (IsAlive()) method->call(target, arguments...);
    }

    const MethodInfo& GetMethod() const { return *method; }
    const LifeToken& GetLife() const { return life; }

    friend bool operator==(const Callback& a, const Callback& b) { return a.life == b.life && a.method == b.method; }

private:
    template<class F> struct Closure : Life {
        Closure(LifeToken owner, const F& f) : Life(std::move(owner)), function(f) {}
        Closure(LifeToken owner, F&& f) : Life(std::move(owner)), function(std::move(f)) {}
        F function;
    };

    const Method* method = nullptr;
    void* target = nullptr;
    LifeToken life;
};

namespace detail {

template<auto method, class T> struct BoundMethod {
    T* target;

    template<class... A> operator Callback<A...>() const {
        static constexpr typename Callback<A...>::Method call{
            {MethodName<method>(), SimpleName<std::remove_const_t<T>>(), false},
            [](void* object, Passed<A>... a) { (static_cast<T*>(object)->*method)(a...); }};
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
    template<class... A> operator Callback<A...>() && { return {std::move(owner), std::move(function)}; }
};

}

template<auto method> auto Bind(typename detail::MethodOf<decltype(method)>::Class* target) {
    return detail::BoundMethod<method, std::remove_pointer_t<decltype(target)>>{target};
}
template<auto function> auto Bind() { return detail::BoundFunction<function>{}; }
template<class F> auto Bind(const Living* owner, F&& function) {
    return detail::OwnedFunction<std::remove_cvref_t<F>>{owner->GetLife(), std::forward<F>(function)};
}

}
