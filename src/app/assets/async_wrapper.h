#pragma once

#include <vector>

#include "app/assets/flow_handle.h"

namespace quintara::app {

// Lets code use an instance of a template that is still being loaded: changes are delayed until it is there.
//
//     AsyncWrapper<SpellbookWidget> book{"ShopBook", reference};
//     book.Instantiate({.parent = &Object()}).Execute([](SpellbookWidget& widget) { widget.Open(); });
template<class T> class AsyncWrapper : public virtual engine::Living, public engine::IDisposable {
public:
    using Change = engine::Callback<T&>;

    AsyncWrapper(const std::string& debugName, AssetReference key) : handle(debugName + "-Handle", std::move(key)) {
        handle.SetLoadCallback(engine::Bind<&AsyncWrapper::ApplyChanges>(this));
    }

    const AssetReference& Key() const { return handle.Key(); }
    bool HasInstance() const { return handle.IsLoaded(); }
    T* Instance() const { return handle.Instance(); }

    AsyncWrapper& Instantiate(InstantiationParameters parameters = {}) {
        RequireUse();
        handle.Instantiate(std::move(parameters));
        return *this;
    }

    // Changes are applied in their order. If the instance is released first, the waiting ones apply to the next one.
    AsyncWrapper& Execute(Change change) {
        if (!HasInstance()) scheduledModifications.push_back(change);
        return ExecuteIfLoaded(change);
    }
    AsyncWrapper& ExecuteIfLoaded(const Change& change) {
        RequireUse();
        if (T* const instance = Instance()) change(*instance);
        return *this;
    }

    void Release() {
        RequireUse();
        handle.Release();
    }
    void SetFailCallback(engine::Callback<> callback) { handle.SetFailCallback(std::move(callback)); }

    void Dispose() override {
        if (handle.IsDisposed()) return;
        handle.Dispose();
        scheduledModifications.clear();
    }

private:
    void RequireUse() const {
        if (handle.IsDisposed()) throw engine::DisposedObjectError("FlowHandle");
    }

    void ApplyChanges(T& instance) {
        const engine::LifeToken life = GetLife();
        for (std::size_t i = 0; i < scheduledModifications.size(); ++i) {
            // A copy, because the call may dispose or destroy this wrapper.
            const Change change = scheduledModifications[i];
            change(instance);
            if (!life->IsAlive()) return;
        }
        scheduledModifications.clear();
    }

    ComponentFlowHandle<T> handle;
    std::vector<Change> scheduledModifications;
};

// Ready-made changes.
struct ParentMod {
    engine::Ref<engine::SceneObject> parent;
    bool worldPositionStays = false;

    void operator()(const engine::Component& target) const {
        target.Object().SetParent(parent.Get(), worldPositionStays);
    }
};

struct PositionRotationScaleMod {
    std::optional<engine::Vector3> position;  // in the world
    std::optional<engine::Quaternion> rotation;
    std::optional<engine::Vector3> scale;

    void operator()(const engine::Component& target) const {
        engine::Transform& transform = target.GetTransform();
        if (position) transform.SetPosition(*position);
        if (rotation) transform.SetRotation(*rotation);
        if (scale) transform.SetLocalScale(*scale);
    }
};

}
