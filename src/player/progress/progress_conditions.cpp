/*
 * Evaluates authored conditions against the local player's state at the time of the call, so a
 * result can change as he progresses.
 */
#include "player/progress/progress_conditions.h"

#include "core/messaging/global_context.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"

namespace quintara::player {

void AreaUnlockedCondition::Describe(engine::Description<AreaUnlockedCondition>& d) {
    d.Base<ConditionDefinition>().Fields<&AreaUnlockedCondition::areaId>();
}

// Also false if the area, or the player's current one, is unknown.
bool AreaUnlockedCondition::IsFullfilled() const {
    return core::GlobalContext::GetService<MapProgressService>()->HasUnlockedArea(areaId);
}

void HeroLevelConditionDefinition::Describe(engine::Description<HeroLevelConditionDefinition>& d) {
    using D = HeroLevelConditionDefinition;
    d.Base<ConditionDefinition>().Fields<&D::heroId, &D::requiredLevel>();
}

bool HeroLevelConditionDefinition::IsFullfilled() const {
    const Hero* const hero = LocalUser().heroStorage.GetHero(heroId);
    // A hero that the storage doesn't find fails the condition. The required level itself is
    // enough: level 5 meets a requirement of 5.
    return hero && hero->level >= requiredLevel;
}

}
