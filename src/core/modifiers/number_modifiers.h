/*
 * Makes modifiers and derived values out of simple arithmetic and logic. The operations in
 * `detail` are stateless function objects; templates there wrap them either as a DelegatedModifier
 * with a fixed constant, or as a DelegateModifiedValue that reads its source again on every call.
 * The namespaces below only give these combinations their names. Nothing is calculated when one is
 * made, so an error such as a division by zero shows up when it is applied or read.
 */
#pragma once

#include <concepts>
#include <functional>
#include <type_traits>

#include "core/modifiers/formulas.h"
#include "core/modifiers/modifier_extensions.h"

namespace quintara::core {

namespace detail {

// Whole numbers wrap around.
template<class Operation> struct Arithmetic {
    template<class X> X operator()(X a, X b) const {
        if constexpr (std::is_integral_v<X>) {
            using Unsigned = std::make_unsigned_t<X>;
            // Signed overflow is undefined, unsigned is not, so the sum is made unsigned and cast
            // back: for int, 2147483647 + 1 gives -2147483648.
            return static_cast<X>(Operation()(static_cast<Unsigned>(a), static_cast<Unsigned>(b)));
        } else {
            return Operation()(a, b);
        }
    }
};
using Plus = Arithmetic<std::plus<>>;
using Minus = Arithmetic<std::minus<>>;
using Times = Arithmetic<std::multiplies<>>;

struct DividedBy {
    template<class X> X operator()(X a, X b) const {
        // Must come before the test of the divisor, so that 0 / 0 is 0 for whole numbers instead
        // of an error, and for floating-point ones instead of NaN.
        if (a == 0) return 0;
        if constexpr (std::is_integral_v<X>) {
            if (b == 0) throw engine::Error("Cannot divide by zero");
            // For int, -2147483648 / -1 would overflow; 0 - a wraps and gives -2147483648 again.
            // Other numbers just change their sign, 5 to -5.
            if (b == -1) return Minus()(X(0), a);  // the smallest number has no opposite
        }
        // Whole numbers are cut towards zero, so 7 / 2 is 3 and -7 / 2 is -3. Floating-point ones
        // come here even with a divisor of 0.
        return a / b;
    }
};

template<class Operation> struct NumberModifier {
    template<class X> std::shared_ptr<IModifier<X>> operator()(X constant) const {
        // The incoming value is the left operand: Subtract(2) turns 5 into 3, not -3.
        return std::make_shared<DelegatedModifier<X>>([=](X value) { return Operation()(value, constant); });
    }
    // type_identity_t keeps the modifier out of type deduction. X comes from the constant alone,
    // and a pointer to a derived modifier still converts.
    template<class X>
    std::shared_ptr<IModifier<X>> operator()(std::type_identity_t<std::shared_ptr<IModifier<X>>> modifier,
                                             X constant) const {
        // The new step goes last: Multiply(Add(2), 3) turns 5 into 7 and then 21.
        return ModifierExtensions::Combine<X>(std::move(modifier), {(*this)(constant)});
    }
};

template<class Operation> struct IntValueWith {
    using Source = std::shared_ptr<IValue<int>>;

    Source operator()(Source source, Source other) const {
        // The source is read first, then the other one, at each read of the result. The function
        // shares ownership of the other value, which must not be null.
        return std::make_shared<DelegateModifiedValue<int>>(std::move(source), [=](int value) {
            // DividedBy would give 0 as well, but its arguments are evaluated before it is called.
            if (std::same_as<Operation, DividedBy> && value == 0) return 0;  // the other one is not even read
            return Operation()(value, other->Value());
        });
    }
};

// Like IntValueWith, but the right operand is fixed when the value is made. With SubstractConstant
// and 3, a source of 10 reads as 7, and as 1 once the source is 4.
template<class Operation> struct IntValueWithConstant {
    std::shared_ptr<IValue<int>> operator()(std::shared_ptr<IValue<int>> source, int constant) const {
        return std::make_shared<DelegateModifiedValue<int>>(std::move(source),
                                                            [=](int value) { return Operation()(value, constant); });
    }
};

}

// Add(2) makes a modifier of ints, Add(2.0f) one of floats. Add(modifier, 2) puts it behind another, as Combine does.
// Dividing 0 gives 0, whatever the divisor.
namespace NumberModifiers {

inline constexpr detail::NumberModifier<detail::Plus> Add;
inline constexpr detail::NumberModifier<detail::Minus> Subtract;
inline constexpr detail::NumberModifier<detail::Times> Multiply;
inline constexpr detail::NumberModifier<detail::DividedBy> Divide;

inline std::shared_ptr<IModifier<double>> Formula(std::shared_ptr<IFormula> formula) {
    return std::make_shared<FormularbasedModifier>(std::move(formula));
}
// Returns the concrete type, so that the result can also modify float, int and int64 values or
// serve as a formula. An empty function throws at once, in FunctionFormula.
inline std::shared_ptr<FormularbasedModifier> Formula(std::function<double(double)> formula) {
    return std::make_shared<FormularbasedModifier>(std::make_shared<FunctionFormula>(std::move(formula)));
}

}

namespace BoolModifiers {

// And(true) leaves the value as it is, And(false) makes it false.
inline std::shared_ptr<IModifier<bool>> And(bool modifier) {
    return std::make_shared<DelegatedModifier<bool>>([=](bool value) { return value && modifier; });
}
// Or(false) leaves the value as it is, Or(true) makes it true.
inline std::shared_ptr<IModifier<bool>> Or(bool modifier) {
    return std::make_shared<DelegatedModifier<bool>>([=](bool value) { return value || modifier; });
}

}

// Values made from other values, which are read anew each time.
namespace IntValueExtensions {

inline constexpr detail::IntValueWith<detail::Plus> Add;
inline constexpr detail::IntValueWith<detail::Minus> Substract;
inline constexpr detail::IntValueWith<detail::Times> Multiply;
inline constexpr detail::IntValueWith<detail::DividedBy> Divide;

inline constexpr detail::IntValueWithConstant<detail::Plus> AddConstant;
inline constexpr detail::IntValueWithConstant<detail::Minus> SubstractConstant;
inline constexpr detail::IntValueWithConstant<detail::Times> MultiplyConstant;
inline constexpr detail::IntValueWithConstant<detail::DividedBy> DivideConstant;

}

namespace BoolValueExtensions {

using Source = std::shared_ptr<IValue<bool>>;

// `And` and `Or` read the other value only when it matters.
inline Source And(Source source, Source other) {
    return std::make_shared<DelegateModifiedValue<bool>>(std::move(source),
                                                         [=](bool value) { return value && other->Value(); });
}
inline Source Or(Source source, Source other) {
    return std::make_shared<DelegateModifiedValue<bool>>(std::move(source),
                                                         [=](bool value) { return value || other->Value(); });
}
// True when all are. Reads each of them every time.
inline Source Each(Source source, std::vector<Source> others) {
    // The function keeps its own copy of the list, so later changes to the caller's list have no
    // effect. With an empty list the result is the source's value.
    return std::make_shared<DelegateModifiedValue<bool>>(std::move(source), [=](bool value) {
        // Unlike &&, &= does not stop at the first false, so a ModifiableValue further on still
        // notices its change.
        for (const auto& other : others) value &= other->Value();
        return value;
    });
}

}

}
