#pragma once

#include <utility>

namespace quintara::core {

// The object that a smart pointer holds, or a new one when it holds none.
template<class Pointer> Pointer Ensure(Pointer object) {
    return object ? std::move(object) : Pointer(new typename Pointer::element_type());
}

}
