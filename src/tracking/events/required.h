#pragma once

#include <type_traits>

#include "engine/error.h"
#include "engine/type_key.h"

namespace quintara::tracking {

// What an event cannot do without. The exception ends the event and is logged.
template<class P> auto& Required(const P& pointer) {
    if (pointer) return *pointer;
    throw engine::NullReferenceError(engine::SimpleName<std::remove_cvref_t<decltype(*pointer)>>());
}

}
