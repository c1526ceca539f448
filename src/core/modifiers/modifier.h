#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "core/common/common_values.h"
#include "engine/error.h"

namespace quintara::core {

// Turns one value into another. Modifiers are shared: their maker keeps them to take them out again later.
template<class T> class IModifier {
public:
    virtual ~IModifier() = default;
    virtual T Modify(T value) = 0;
};

template<class T> class NullModifier : public IModifier<T> {
public:
    T Modify(T value) override { return value; }
};

template<class T> class ClampModifier : public IModifier<T> {
public:
    ClampModifier(T minimum, T maximum) : minimum(minimum), maximum(maximum) {}

    T Modify(T value) override { return MathExtensions::Clamp(value, minimum, maximum); }

private:
    T minimum, maximum;
};

template<class T> class DelegatedModifier : public IModifier<T> {
public:
    explicit DelegatedModifier(std::function<T(T)> modifierDelegate) : modifierDelegate(std::move(modifierDelegate)) {
        if (!this->modifierDelegate) {
            throw engine::MissingArgumentError("modifierDelegate", "The modifier delegate can not be null!");
        }
    }

    T Modify(T value) override { return modifierDelegate(value); }

private:
    std::function<T(T)> modifierDelegate;
};

// Applies its modifiers one after another; one that is in the list twice applies twice.
// A modifier must not change the list that applies it.
template<class T> class SimpleCompositeModifier : public IModifier<T> {
public:
    explicit SimpleCompositeModifier(std::vector<std::shared_ptr<IModifier<T>>> modifiers = {})
        : modifiers(std::move(modifiers)) {}

    void Add(std::shared_ptr<IModifier<T>> modifier) { modifiers.push_back(std::move(modifier)); }
    // Takes out the first of equal ones, and tells whether there was one.
    bool Remove(const std::shared_ptr<IModifier<T>>& modifier) {
        const auto found = std::ranges::find(modifiers, modifier);
        if (found == modifiers.end()) return false;
        modifiers.erase(found);
        return true;
    }

    T Modify(T value) override {
        for (const auto& modifier : modifiers) value = modifier->Modify(value);
        return value;
    }

    std::vector<std::shared_ptr<IModifier<T>>> modifiers;
};

}
