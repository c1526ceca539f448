/*
 * Keeps copies of a component's object for reuse, so that lists need not create and destroy them
 * as they change. ComponentPool plugs into core::AObjectPool, which calls its hooks when a copy is
 * made, handed out, taken back or disposed of. ComponentPoolComponent wraps such a pool for use in
 * a scene and builds it on first need. The unit of pooling is the whole object to which the
 * component belongs, with everything below it.
 */
#pragma once

#include <concepts>
#include <optional>

#include "core/pools/object_pool.h"
#include "engine/scene_object.h"
#include "toolbox/scene/template_linking.h"

namespace quintara::toolbox {

// Calls OnCreated on all components below an object, including inactive ones, and restores the active flags afterwards.
void WakeHierarchy(engine::SceneObject& object);

// A pool of copies of a template. Idle copies are inactive and placed below `parent`.
template<std::derived_from<engine::Component> T> class ComponentPool : public core::AObjectPool<engine::Ref<T>> {
public:
    using Base = core::AObjectPool<engine::Ref<T>>;

    ComponentPool(engine::Ref<T> original, int capacity) : Base(capacity), original(std::move(original)) {
        // `this->` matters: the parameter has the same name and has already been moved from.
        if (!this->original) throw engine::MissingArgumentError("template");
    }

    // Change this only while no copy is idle. A copy that was pooled as inactive is not switched
    // on again by BeforeGet once this is false.
    bool disableInPool = true;
    // If false, a returned copy stays below the parent it had while in use.
    bool reparent = true;
    engine::Ref<engine::SceneObject> parent;  // null: idle copies are roots of their scene

    T& Template() const { return *original; }

protected:
    engine::Ref<T> CreateInstance() override {
        T& instance = TemplateInstantiator::Instantiate(*original);
        // A copy may go straight into the pool and be switched off, so its components get their
        // OnCreated now and not at some later first use.
        WakeHierarchy(instance.Object());
        const bool isParentThere = parent && !parent->IsLeaving();
        instance.Object().SetParent(isParentThere ? parent.Get() : nullptr, false);
        return &instance;
    }
    void DisposeInstance(T& instance) override { engine::Destroy(&instance.Object()); }

    // The copy is still below `parent` when handed out; the user moves it to its own place, as
    // DynamicLayout and ACollectionRendererComponent do.
    void BeforeGet(T& instance) override {
        Base::BeforeGet(instance);
        if (disableInPool) instance.Object().SetActive(true);
    }
    void BeforePool(T& instance) override {
        Base::BeforePool(instance);
        if (disableInPool) instance.Object().SetActive(false);
        if (reparent) instance.Object().SetParent(parent.Get(), false);
    }

    bool IsValidInstance(const engine::Ref<T>& instance) const override {
        const bool isValid = Base::IsValidInstance(instance);
        if (!isValid) core::LogManager::GetLogger("ComponentPool").LogWarning("Tried to log null instance!");
        return isValid;
    }

private:
    engine::Ref<T> original;
};

// A pool that is authored in a scene. Idle instances are placed below its object.
template<std::derived_from<engine::Component> T>
class ComponentPoolComponent : public engine::Component, public core::IObjectPool<engine::Ref<T>> {
public:
    static void Describe(engine::Description<ComponentPoolComponent>& d) {
        using D = ComponentPoolComponent;
        d.template Base<engine::Component>()
            .template Field<&D::original>("template")
            .template Fields<&D::capacity, &D::initialSize>();
    }

    using core::IObjectPool<engine::Ref<T>>::Pool;
    engine::Ref<T> Get() override { return Instances().Get(); }
    void Pool(engine::Ref<T> instance) override { Instances().Pool(std::move(instance)); }

protected:
    void OnCreated() override {
        // With an initialSize of 0 the pool is not even built here, so a missing template shows
        // only at the first Get or Pool.
        if (initialSize > 0) Instances().FillPool(initialSize);
    }

private:
    // Get and Pool may be called before OnCreated, so they too come through here. Capacity and
    // template are read once, when the pool is built.
    ComponentPool<T>& Instances() {
        if (!pool) {
            pool.emplace(original, capacity);
            pool->parent = &Object();
        }
        return *pool;
    }

    engine::Ref<T> original;
    int capacity = 10;
    int initialSize = 0;
    std::optional<ComponentPool<T>> pool;
};

}
