#pragma once

#include <string>

#include "app/assets/flow_handle.h"

namespace quintara::meta {

// Instantiates a template below a parent in a later frame, and destroys the instance again.
class AsyncPrefabInstantiator {
public:
    AsyncPrefabInstantiator(const std::string& prefabPath, engine::SceneObject& parent)
        : handle(prefabPath, app::AssetReference(prefabPath)),
          parent(&parent) {}

    void Load() { handle.Instantiate({.parent = parent}); }
    void Unload() { handle.Release(); }  // also cancels a load that has not finished
    engine::SceneObject* Instance() const { return handle.Instance(); }

private:
    app::InstanceFlowHandle handle;
    engine::Ref<engine::SceneObject> parent;
};

}
