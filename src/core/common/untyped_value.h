#pragma once

#include <any>
#include <string>
#include <utility>

#include "engine/error.h"
#include "engine/signal.h"

namespace quintara::core {

// Takes a T out of a value whose type is known only at run time. An empty value gives the preset.
template<class T> T FromUntyped(std::any value, T preset = {}) {
    if (!value.has_value()) return preset;
    if (auto* const typed = std::any_cast<T>(&value)) return std::move(*typed);
    throw engine::InvalidCastError("A " + engine::SimpleName(value.type()) + " is no " +
                                   std::string(engine::SimpleName<T>()));
}

// Dispatches such a value. One of another type throws before any listener is called.
template<class T> void Dispatch(engine::IDispatchableSignal<T>& signal, std::any data) {
    signal.Dispatch(FromUntyped<std::remove_cvref_t<T>>(std::move(data)));
}

}
