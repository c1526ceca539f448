#pragma once

#include <vector>

#include "engine/description.h"

namespace quintara::core::AssemblyHelper {

// The registered classes that are a T, by name.
template<class T> std::vector<const engine::Class*> GetTypesOfBaseType() {
    std::vector<const engine::Class*> types = engine::Classes::All();
    std::erase_if(types, [](const engine::Class* type) { return !type->IsA(engine::TypeKey::Of<T>()); });
    return types;
}

}
