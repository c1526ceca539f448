#pragma once

#include <concepts>

#include "core/modifiers/value.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::core {

// Applies its modifier until a moment on the device's clock, and never again after it has once noticed the end.
template<class T> class TimedModifier : public IModifier<T> {
public:
    TimedModifier(std::shared_ptr<IModifier<T>> modifier, engine::TimeSpan lifeTime)
        : endTimestamp(Now() + lifeTime),
          modifier(std::move(modifier)) {
        CheckActive();
    }

    T Modify(T value) override { return CheckActive() ? modifier->Modify(value) : value; }

private:
    static engine::DateTime Now() { return engine::The<engine::Clock>().LocalNow(); }
    bool CheckActive() { return isActive = isActive && Now() <= endTimestamp; }

    engine::DateTime endTimestamp;
    std::shared_ptr<IModifier<T>> modifier;
    bool isActive = true;
};

namespace ModifierExtensions {

template<class T> ModifiableValue<T> Modify(T value, std::vector<std::shared_ptr<IModifier<T>>> modifiers) {
    ModifiableValue<T> modified(value);
    modified.Modifier().modifiers = std::move(modifiers);
    return modified;
}

// Puts others behind a modifier. One that is a SimpleCompositeModifier already is itself changed and given back.
template<class T> std::shared_ptr<IModifier<T>> Combine(std::shared_ptr<IModifier<T>> modifier,
                                                        const std::vector<std::shared_ptr<IModifier<T>>>& others) {
    auto composite = std::dynamic_pointer_cast<SimpleCompositeModifier<T>>(modifier);
    if (!composite) composite = std::make_shared<SimpleCompositeModifier<T>>(std::vector{std::move(modifier)});
    for (const auto& other : others) composite->Add(other);
    return composite;
}

template<class T>
std::shared_ptr<IModifier<T>> LifeTime(std::shared_ptr<IModifier<T>> modifier, engine::TimeSpan lifeTime) {
    return std::make_shared<TimedModifier<T>>(std::move(modifier), lifeTime);
}

// Applies the modifier only while the condition holds: a shared IValue<bool>, or a function that may take the value.
template<class T, class Condition>
std::shared_ptr<IModifier<T>> If(std::shared_ptr<IModifier<T>> modifier, Condition condition) {
    return std::make_shared<DelegatedModifier<T>>([=](T value) mutable {
        bool holds;
        if constexpr (std::invocable<Condition&, T>) {
            holds = condition(value);
        } else if constexpr (std::invocable<Condition&>) {
            holds = condition();
        } else {
            holds = condition->Value();
        }
        return holds ? modifier->Modify(value) : value;
    });
}

}

}
