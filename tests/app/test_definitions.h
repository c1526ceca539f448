#pragma once

#include "app/context/definition.h"

namespace quintara {

// Creates a definition with an id. Like those of the assets, it lives as long as the world.
template<class T> T& MakeDefinition(int id) {
    T& definition = engine::The<engine::Assets>().Create<T>();
    engine::FromJson<app::ADefinition>(definition, "{\"id\": " + std::to_string(id) + "}");
    return definition;
}

}
