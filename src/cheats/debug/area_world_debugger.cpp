/*
 * Puts one world widget into a chosen state, taken from the player's profile, the end of the map
 * or the fields. Each operation replaces the state through `SetState`, so the latest call decides
 * what is shown.
 */
#include "cheats/debug/area_world_debugger.h"

#include "app/context/find_by_id.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::cheats {

void AreaWorldDebugger::Describe(engine::Description<AreaWorldDebugger>& d) {
    using D = AreaWorldDebugger;
    d.Base<Component>()
        .Fields<&D::widget, &D::stageId, &D::stagePoints, &D::bossUnlocked, &D::bossDamage>()
        .Call<&D::ApplyProfile>("ApplyProfile")
        .Call<&D::UnlockWholeMap>("UnlockWholeMap")
        .Call<&D::SetArea>("SetArea");
}

void AreaWorldDebugger::ApplyProfile() {
    widget->SetState(player::PlayerProfileSnapshot(player::LocalUser()).worldState);
}

// Relies on maps and stages being listed in order of progress. State members that aren't named
// here keep their defaults.
void AreaWorldDebugger::UnlockWholeMap() {
    const player::AreaDefinition& last = widget->World().Maps().back()->Area();
    widget->SetState({.areaId = last.Id(), .stageId = last.stages.back()->Id()});
}

void AreaWorldDebugger::SetArea() { widget->SetState({GetAreaId(), stageId, stagePoints, bossUnlocked, bossDamage}); }

// Follows the chain of areas from the first one and stops at the first that contains the stage.
int AreaWorldDebugger::GetAreaId() const {
    for (const auto* area = player::Database().firstArea; area; area = area->nextArea) {
        if (app::FindById(area->stages, stageId)) return area->Id();
    }
    return -1;
}

}
