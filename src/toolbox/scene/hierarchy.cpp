/*
 * Applies an operation to the objects below a scene object.
 */
#include "toolbox/scene/hierarchy.h"

#include "core/pools/list_pool.h"

namespace quintara::toolbox {

using engine::SceneObject;

void DestroyChildren(SceneObject& object) {
    core::PooledList<SceneObject*> children;
    // The pointers are copied first, so the loop that destroys the children does not iterate over
    // the object's own list.
    for (const auto& child : object.Children()) children.push_back(child.get());
    for (SceneObject* child : children) engine::Destroy(child);
}

void SetLayerRecursively(SceneObject& root, const std::string& layer) {
    root.layer = layer;
    for (const auto& child : root.Children()) SetLayerRecursively(*child, layer);
}

}
