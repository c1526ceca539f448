#pragma once

#include <memory>

#include "engine/disposable.h"
#include "engine/scene_object.h"
#include "engine/signal.h"

namespace quintara::toolbox {

// Raises signals when its object is enabled, disabled and destroyed. Usually added by the code that listens:
//
//     object.GetOrAdd<SceneObjectObserver>().OnDestroySignal().AddListenerOnce(...);
class SceneObjectObserver : public engine::Component {
public:
    static void Describe(engine::Description<SceneObjectObserver>& d);

    engine::ISignal<>& OnDestroySignal() { return onDestroySignal; }
    engine::ISignal<>& OnEnableSignal() { return onEnableSignal; }
    engine::ISignal<>& OnDisableSignal() { return onDisableSignal; }

protected:
    void OnEnabled() override { onEnableSignal.Dispatch(); }
    void OnDisabled() override { onDisableSignal.Dispatch(); }
    void OnDestroyed() override;

private:
    engine::Signal<> onDestroySignal{"GO-Observer-Destroy"};
    engine::Signal<> onEnableSignal{"GO-Observer-Enable"};
    engine::Signal<> onDisableSignal{"GO-Observer-Disable"};
};

// These dispose of an object once, when the component's scene object is destroyed or next disabled, and return it.
template<std::derived_from<engine::IDisposable> T>
std::shared_ptr<T> DestroyWithSceneObject(std::shared_ptr<T> disposable, const engine::Component& component) {
    auto& observer = component.Object().GetOrAdd<SceneObjectObserver>();
    observer.OnDestroySignal().AddListenerOnce([disposable] { disposable->Dispose(); });
    return disposable;
}
template<std::derived_from<engine::IDisposable> T>
std::shared_ptr<T> DestroyOnDisable(std::shared_ptr<T> disposable, const engine::Component& component) {
    auto& observer = component.Object().GetOrAdd<SceneObjectObserver>();
    observer.OnDisableSignal().AddListenerOnce([disposable] { disposable->Dispose(); });
    return disposable;
}

}
