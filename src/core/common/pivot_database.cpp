/*
 * Binds transforms to names in a registry and looks them up again, with a warning for a miss.
 */
#include "core/common/pivot_database.h"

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

// Binds an empty value over the name, whoever bound it last, so that GetPivot finds no transform
// there.
void PivotDatabase::UnregisterPivot(const std::string& name) { Pivots::Bind(name, {}); }

engine::Transform* PivotDatabase::GetPivot(const std::string& name) {
    engine::Transform* const pivot = Pivots::Get(name).transform.Get();
    if (!pivot) engine::Log::Warning("Could not find pivot {0}", name);
    return pivot;
}

}
