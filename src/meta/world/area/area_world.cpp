/*
 * Sets up the maps, finds them by area and turns the whole landscape on or off. Initialize must
 * run before the look-up is used. Hiding leaves the maps' own visibility alone: it moves the
 * world, pauses particles and disables animation components, whose earlier state is kept in a list
 * for the next showing.
 */
#include "meta/world/area/area_world.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/particles/particle_system.h"

namespace quintara::meta {

void AreaWorld::Describe(engine::Description<AreaWorld>& d) {
    d.Base<Component>().Fields<&AreaWorld::uiContainer, &AreaWorld::maps>();
}

void AreaWorld::Initialize() {
    for (const auto& map : maps) map->Initialize(*this);
    lookUp.emplace(*this);
}

AreaMap* AreaWorld::GetMap(int areaId) const {
    const auto found = std::ranges::find(maps, areaId, [](const auto& map) { return map->Area().Id(); });
    return found == maps.end() ? nullptr : found->Get();
}

template<class T> void AreaWorld::PauseAll() {
    for (T* each : Object().GetAllBelow<T>(false)) {
        // Components that were already disabled are not remembered, so showing the world does not
        // switch them on. Hiding twice in a row adds none again, as the first pass disabled them.
        if (each->IsEnabled()) paused.emplace_back(each);
        each->SetEnabled(false);
    }
}

void AreaWorld::SetVisible(bool value) {
    constexpr engine::Vector3 outOfView{25000, 25000, 25000};
    isVisible = value;
    GetTransform().SetLocalPosition(value ? engine::Vector3(0, 0, zOffset) : outOfView);
    for (auto* particles : Object().GetAllBelow<engine::ParticleSystem>(false)) {
        if (value)
            particles->Play();
        else
            particles->Pause();
    }
    if (!value) {
        PauseAll<engine::Animator>();
        PauseAll<engine::Figure>();
        return;
    }
    // The list is emptied for the next hiding, and components destroyed in the meantime are
    // skipped.
    for (const auto& each : std::exchange(paused, {})) {
        if (each) each->SetEnabled(true);
    }
}

bool AreaWorld::IsReady() const {
    return std::ranges::all_of(maps, [](const auto& map) { return map->IsReady(); });
}

void AreaWorld::VeilAreaAfter(int areaId) {
    const AreaMap* const current = GetMap(areaId);
    // Each map gets a call, so a veil from an earlier area is lifted. An id without a map lifts
    // all veils.
    for (const auto& map : maps) map->SetVeiled(current && current->Area().nextArea == &map->Area());
}

}
