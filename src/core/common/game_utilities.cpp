/*
 * Holds three helpers that do not depend on each other: a registry of transforms by name, a
 * component that destroys or deactivates its object on creation, and a routine that delays a
 * callback by one frame if a check fails.
 */
#include "core/common/game_utilities.h"

#include "core/messaging/registry.h"
#include "engine/log.h"
#include "engine/scene_object.h"

namespace quintara::core {

namespace {

struct Pivot {
    engine::Ref<engine::Transform> transform;
};
using Pivots = NamedSingletonRegistry<Pivot>;

}

void PivotDatabase::UseAsPivot(engine::Transform& transform, const std::string& name) {
    Pivots::Bind(name, {&transform});
}

engine::Transform* PivotDatabase::GetPivot(const std::string& name) {
    // The reference gives null once its transform is gone, so a lost pivot is treated like a
    // missing one.
    engine::Transform* const pivot = Pivots::Get(name).transform.Get();
    if (!pivot) engine::Log::Warning("Could not find pivot {0}", name);
    return pivot;
}

void DevelopmentFeatureController::Describe(engine::Description<DevelopmentFeatureController>& d) {
    d.Base<Component>().Fields<&DevelopmentFeatureController::action>();
}

void DevelopmentFeatureController::OnCreated() {
    if (action == EActions::Destroy) engine::Destroy(&Object());
    if (action == EActions::Disable) Object().SetActive(false);
}

engine::Routine DelegateRoutine(engine::Callback<> callback, std::function<bool()> checkAction) {
    const bool isReady = checkAction();
    if (!isReady) co_await engine::NextFrame();
    callback();
}

}
