/*
 * Shows collections by giving each item a renderer of its own. SetCollection is the way in: it
 * returns the renderers of the previous collection to a ComponentPool, then takes one per item,
 * puts it below the container and hands it the data. The pool is built by whichever comes first,
 * OnCreated or SetCollection, and also takes in renderers found below the container. Derived
 * classes supply the template and can hook in before data is applied and before a renderer is
 * pooled.
 */
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/transform.h"
#include "toolbox/layout/component_pool.h"

namespace quintara::toolbox {

template<class T> class IRenderer {
public:
    virtual ~IRenderer() = default;
    virtual void SetData(const T& data) = 0;
};

template<class T> class ICollectionRenderer {
public:
    virtual ~ICollectionRenderer() = default;
    virtual void SetCollection(std::span<const T> collection) = 0;
};

// Shows one item.
template<class T> class ARendererComponent : public engine::Component, public IRenderer<T> {
public:
    static void Describe(engine::Description<ARendererComponent>& d) { d.template Base<engine::Component>(); }
};

// Shows a whole collection, with one renderer per item below `container`. A layout group on the container or the
// derived class places them.
template<class T> class ACollectionRendererComponent : public engine::Component, public ICollectionRenderer<T> {
public:
    using Renderer = ARendererComponent<T>;

    static void Describe(engine::Description<ACollectionRendererComponent>& d) {
        using D = ACollectionRendererComponent;
        d.template Base<engine::Component>()
            .template Fields<&D::poolCapacity>()
            .template Field<&D::container>("Container")
            .template Field<&D::poolContainer>("PoolContainer");
    }

    void SetCollection(std::span<const T> collection) override {
        Initialize();
        // All old renderers go back before any is taken, so they can serve the new items. The list
        // is emptied first, and renderers destroyed in the meantime are skipped.
        for (const auto& renderer : std::exchange(activeRenderers, {})) {
            if (renderer) PoolRenderer(*renderer);
        }
        for (const T& item : collection) {
            const engine::Ref<Renderer> renderer = rendererPool->Get();
            renderer->Object().SetParent(&*container, false);
            // The renderer may come from another parent or have been moved by its last use, so
            // scale and position start afresh.
            renderer->GetTransform().SetLocalScale({1, 1, 1});
            renderer->GetTransform().SetLocalPosition({});
            activeRenderers.push_back(renderer);
            OnBeforeApplyDataToRenderer(*renderer);
            renderer->SetData(item);
        }
    }

    const std::vector<engine::Ref<Renderer>>& GetActiveRenderers() const { return activeRenderers; }

protected:
    virtual Renderer& GetRendererTemplate() = 0;
    virtual void OnBeforeApplyDataToRenderer(Renderer&) {}
    // Pooling does not tell a renderer to drop its item. A derived class that has to let go of it
    // can do so here.
    virtual void OnBeforePoolRenderer(Renderer&) {}

    // Renderers that were authored below the container are added to the pool.
    virtual void ClearExistingRenderers() {
        for (Renderer* renderer : container->template GetAllBelow<Renderer>(false)) PoolRenderer(*renderer);
    }

    void OnCreated() override { Initialize(); }
    void OnDestroyed() override {
        if (rendererPool) rendererPool->Dispose();
    }

private:
    void Initialize() {
        if (rendererPool) return;
        rendererPool.emplace(&GetRendererTemplate(), poolCapacity);
        // Must be set before ClearExistingRenderers, which already moves renderers to this place.
        // If it is null, they become roots of their scene.
        rendererPool->parent = poolContainer;
        ClearExistingRenderers();
    }

    void PoolRenderer(Renderer& renderer) {
        OnBeforePoolRenderer(renderer);
        rendererPool->Pool(&renderer);
    }

    int poolCapacity = 10;
    engine::Ref<engine::SceneObject> container;
    engine::Ref<engine::SceneObject> poolContainer;
    std::optional<ComponentPool<Renderer>> rendererPool;
    std::vector<engine::Ref<Renderer>> activeRenderers;
};

}
