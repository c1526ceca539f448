/*
 * Looks up a definition by its id with a linear search through a list.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

#include "app/context/definition.h"

namespace quintara::app {

// The first definition with the id, or null.
template<class T> const T* FindById(const std::vector<const T*>& definitions, std::int64_t id) {
    // Each pointer is dereferenced, so the list must hold no nulls.
    const auto found = std::ranges::find_if(definitions, [id](const T* definition) { return definition->Id() == id; });
    return found == definitions.end() ? nullptr : *found;
}

}
