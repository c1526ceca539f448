#pragma once

#include <concepts>

#include "core/pools/object_pool.h"
#include "engine/scene_object.h"

namespace quintara::core {

// Keeps copies of one template for reuse. The idle ones are inactive and wait in the container.
class SceneObjectPool : public AObjectPool<engine::Ref<engine::SceneObject>> {
public:
    using Instance = engine::Ref<engine::SceneObject>;

    SceneObjectPool(int capacity, const engine::SceneObject& original, engine::SceneObject* container = nullptr)
        : AObjectPool(capacity),
          original(&original),
          container(container) {}

    bool reparent = true;  // what comes back goes into the container

protected:
    Instance CreateInstance() override { return &engine::Instantiate(*original, container.Get()); }
    void DisposeInstance(engine::SceneObject& instance) override { engine::Destroy(&instance); }
    void BeforeGet(engine::SceneObject& instance) override { instance.SetActive(true); }
    void BeforePool(engine::SceneObject& instance) override;

private:
    engine::Ref<const engine::SceneObject> original;
    Instance container;
};

// A pool for each template that is asked for. They lie in the scene that is active at the first request, end with it,
// and begin anew with the next request.
//
//     effect = &TemplatePool::Get(*spell.effectTemplate, &Object());
//     ...
//     TemplatePool::Pool(effect);
namespace TemplatePool {

bool HasPool(const engine::SceneObject* original);
int GetPooledInstanceCount(const engine::SceneObject& original);

// Gives the pool room for so many idle copies, and makes some.
void InitializePool(const engine::SceneObject& original, int capacity, int creationCount);
void SetPoolCapacity(const engine::SceneObject& original, int capacity);
void ClearPool(const engine::SceneObject& original);  // forgets its idle copies

engine::SceneObject* Get(const engine::SceneObject* original);  // an active copy; null when there is no template
void Pool(engine::SceneObject* instance);  // destroys an object that none of the current pools has made
inline void Pool(engine::Component* component) { Pool(component ? &component->Object() : nullptr); }

template<std::derived_from<engine::Component> T> T& Get(const T& original) {
    return *Get(&original.Object())->template Get<T>();
}
template<std::derived_from<engine::Component> T> T& Get(const T& original, engine::SceneObject* parent) {
    T& instance = Get(original);
    instance.Object().SetParent(parent, false);
    return instance;
}
template<std::derived_from<engine::Component> T>
T& Get(const T& original, engine::Vector3 position, const engine::Quaternion& rotation) {
    T& instance = Get(original);
    instance.GetTransform().SetPosition(position);
    instance.GetTransform().SetRotation(rotation);
    return instance;
}

void Clear();  // destroys all idle copies

}

}
