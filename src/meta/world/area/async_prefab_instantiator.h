#pragma once

#include <string>

#include "app/assets/flow_handle.h"

namespace quintara::meta {

// Puts a copy of a template below a parent in a later frame, and takes it away again.
class AsyncPrefabInstantiator {
public:
    AsyncPrefabInstantiator(const std::string& prefabPath, engine::SceneObject& parent)
        : handle(prefabPath, app::AssetReference(prefabPath)),
          parent(&parent) {}

    void Load() { handle.Instantiate({.parent = parent}); }
    void Unload() { handle.Release(); }  // a load that is under way leaves nothing behind
    engine::SceneObject* Instance() const { return handle.Instance(); }

private:
    app::InstanceFlowHandle handle;
    engine::Ref<engine::SceneObject> parent;
};

}
