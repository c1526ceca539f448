/*
 * On destruction, dispatches the destroy signal before disposing of all three signals, so its
 * listeners are still attached.
 */
#include "toolbox/scene/scene_object_observer.h"

namespace quintara::toolbox {

void SceneObjectObserver::Describe(engine::Description<SceneObjectObserver>& d) { d.Base<engine::Component>(); }

void SceneObjectObserver::OnDestroyed() {
    onDestroySignal.Dispatch();
    onEnableSignal.Dispose();
    onDisableSignal.Dispose();
    onDestroySignal.Dispose();
}

}
