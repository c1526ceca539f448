#pragma once

#include <concepts>
#include <source_location>
#include <string_view>

#include "engine/ref.h"

namespace quintara::core {

// Checks of the game's own expectations. A failed one is logged with its label and its place, and the game goes on.
// The label is a text, or a function that makes one and is called only on failure.
//
//     if (!RuntimeAssertions::IsNotNull(hero, "Active hero")) return;
namespace RuntimeAssertions {

using Location = std::source_location;

void LogFailure(std::string_view label, const Location& location);

template<class Label> bool IsTrue(bool flag, const Label& label, const Location& location = Location::current()) {
    if (flag) return true;
    if constexpr (std::invocable<const Label&>)
        LogFailure(label(), location);
    else
        LogFailure(label, location);
    return false;
}

template<class Label> bool IsFalse(bool flag, const Label& label, const Location& location = Location::current()) {
    return IsTrue(!flag, label, location);
}

template<class T, class Label>
bool IsNotNull(const T& target, const Label& label, const Location& location = Location::current()) {
    return IsTrue(target != nullptr, label, location);
}

// Passes for an object that is gone, too: somebody did set the reference.
template<class T, class Label>
bool IsNotNull(const engine::Ref<T>& target, const Label& label, const Location& location = Location::current()) {
    return IsTrue(target.GetLife() != nullptr, label, location);
}

template<class Label>
bool StringNotNullOrEmpty(std::string_view target, const Label& label, const Location& location = Location::current()) {
    return IsFalse(target.empty(), label, location);
}

// These two hand the target on, whatever it is.
template<class T, class Label>
T AssertNotNull(T target, const Label& label, const Location& location = Location::current()) {
    IsNotNull(target, label, location);
    return target;
}

template<class Label> std::string_view NotNullOrEmpty(std::string_view target, const Label& label,
                                                      const Location& location = Location::current()) {
    StringNotNullOrEmpty(target, label, location);
    return target;
}

}

}
