#pragma once

#include <type_traits>

#include "engine/error.h"
#include "engine/type_key.h"

namespace quintara::tracking {

// Returns the object, or throws if the pointer is null. The exception ends the tracking event and is logged.
template<class P> auto& Required(const P& pointer) {
    if (pointer) return *pointer;
    throw engine::NullReferenceError(engine::SimpleName<std::remove_cvref_t<decltype(*pointer)>>());
}

}
