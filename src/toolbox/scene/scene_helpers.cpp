/*
 * Binds a transform to a name, loads a scene on request, and offers free functions that walk an
 * object's children or format a color.
 */
#include "toolbox/scene/scene_helpers.h"

#include "core/messaging/registry.h"
#include "core/pools/list_pool.h"
#include "engine/text.h"

namespace quintara::toolbox {

using engine::SceneObject;

void NamedTransform::Describe(engine::Description<NamedTransform>& d) {
    d.Base<Component>().Fields<&NamedTransform::instanceName>();
}

void NamedTransform::OnCreated() {
    core::NamedSingletonRegistry<engine::Ref<engine::Transform>>::Bind(instanceName, &GetTransform());
}

void SceneLoader::Describe(engine::Description<SceneLoader>& d) {
    using D = SceneLoader;
    d.Base<Component>().Fields<&D::sceneName, &D::sceneMode>().Call<&D::LoadScene>("LoadScene");
}

void SceneLoader::LoadScene() { engine::The<engine::SceneSystem>().Load(sceneName, sceneMode); }

void DestroyChildren(SceneObject& object) {
    core::PooledList<SceneObject*> children;
    // The pointers are collected first, so that nothing is destroyed while Children() is still
    // being iterated.
    for (const auto& child : object.Children()) children.push_back(child.get());
    for (SceneObject* child : children) engine::Destroy(child);
}

void SetLayerRecursively(SceneObject& root, const std::string& layer) {
    root.layer = layer;
    for (const auto& child : root.Children()) SetLayerRecursively(*child, layer);
}

std::string ToHexString(engine::Color color) {
    // The cast drops the fraction: 0.5 gives 127.5, then 127, which prints as 7F. Values outside 0
    // to 1 are not clamped.
    const auto part = [](float value) { return static_cast<int>(value * 255); };
    return engine::Format("#{0:X2}{1:X2}{2:X2}", part(color.r), part(color.g), part(color.b));
}

}
