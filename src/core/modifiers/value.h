#pragma once

#include <cmath>
#include <string>
#include <type_traits>

#include "core/modifiers/modifier.h"
#include "engine/text.h"

namespace quintara::core {

// Something whose value is read anew each time. Sources are shared by the values that are made from them.
template<class T> class IValue {
public:
    virtual ~IValue() = default;
    virtual T Value() const = 0;
};

template<class T> std::string ToString(const IValue<T>& value) {
    return engine::FormatArgument(value.Value()).ToString();
}

template<class T> class SimpleValue : public IValue<T> {
public:
    SimpleValue(T value) : value(std::move(value)) {}

    T Value() const override { return value; }
    void SetValue(T newValue) { value = std::move(newValue); }
    operator T() const { return value; }

private:
    T value;
};

// A base value and the modifiers that shape it. Nothing is cached, so that modifiers may depend on the time or on
// conditions; a change is noticed by the next read.
template<class T> class ModifiableValue : public IValue<T> {
public:
    explicit ModifiableValue(T baseValue) : baseValue(baseValue), currentValue(baseValue) {}

    T BaseValue() const { return baseValue; }
    SimpleCompositeModifier<T>& Modifier() { return modifier; }
    void ResetModifiers() {
        modifier.modifiers.clear();
        Value();
    }

    T Value() const override {
        const T value = modifier.Modify(baseValue);
        if (!IsSame(value, currentValue)) {
            currentValue = value;
            OnValueChanged(value);
        }
        return value;
    }
    operator T() const { return Value(); }

protected:
    // Called by the read that finds a new value.
    virtual void OnValueChanged(const T&) const {}

private:
    static bool IsSame(const T& a, const T& b) {
        if constexpr (std::is_floating_point_v<T>) {
            if (std::isnan(a) && std::isnan(b)) return true;
        }
        return a == b;
    }

    T baseValue;
    mutable T currentValue;  // as last read
    mutable SimpleCompositeModifier<T> modifier;
};

template<class T> class ClampedValue : public IValue<T> {
public:
    ClampedValue(std::shared_ptr<IValue<T>> source, T minimum, T maximum)
        : source(std::move(source)),
          minimum(minimum),
          maximum(maximum) {}

    T Value() const override { return MathExtensions::Clamp(source->Value(), minimum, maximum); }

private:
    std::shared_ptr<IValue<T>> source;
    T minimum, maximum;
};

template<class T> class DelegateModifiedValue : public IValue<T> {
public:
    DelegateModifiedValue(std::shared_ptr<IValue<T>> source, std::function<T(T)> getValueDelegate)
        : source(std::move(source)),
          getValueDelegate(std::move(getValueDelegate)) {}

    T Value() const override { return getValueDelegate(source->Value()); }

private:
    std::shared_ptr<IValue<T>> source;
    std::function<T(T)> getValueDelegate;
};

template<class T> class DelegateBasedValue : public IValue<T> {
public:
    explicit DelegateBasedValue(std::function<T()> getValueDelegate) : getValueDelegate(std::move(getValueDelegate)) {}

    T Value() const override { return getValueDelegate(); }

private:
    std::function<T()> getValueDelegate;
};

// Short forms. T is the type of the bounds.
namespace IValueExtensions {

template<class T>
std::shared_ptr<IValue<T>> Clamp(std::type_identity_t<std::shared_ptr<IValue<T>>> source, T minimum, T maximum) {
    return std::make_shared<ClampedValue<T>>(std::move(source), minimum, maximum);
}
// The larger one of the value and the bound.
template<class T> std::shared_ptr<IValue<T>> Max(std::type_identity_t<std::shared_ptr<IValue<T>>> source, T maximum) {
    return std::make_shared<DelegateModifiedValue<T>>(std::move(source),
                                                      [=](T value) { return std::max(value, maximum); });
}
// The smaller one of the value and the bound.
template<class T> std::shared_ptr<IValue<T>> Min(std::type_identity_t<std::shared_ptr<IValue<T>>> source, T minimum) {
    return std::make_shared<DelegateModifiedValue<T>>(std::move(source),
                                                      [=](T value) { return std::min(value, minimum); });
}

}

}
