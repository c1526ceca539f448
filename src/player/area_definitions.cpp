/*
 * Lists which members of the map and area types belong to their engine descriptions. An area
 * points to its stages and a stage to its map slots, so these are linked by pointer, while feature
 * unlocks are held by value inside the area. A member that is missing from its list still compiles
 * but is not part of the description.
 */
#include "player/area_definitions.h"

#include "engine/ui/sprites.h"
#include "match/bots/bot_definitions.h"
#include "match/modes/game_mode.h"
#include "match/players/mana_definition.h"
#include "player/character_definition.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/match_categories.h"
#include "player/shared/spell_sharing_definition.h"

namespace quintara::player {

void MapSlotDefinition::Describe(engine::Description<MapSlotDefinition>& d) {
    using D = MapSlotDefinition;
    // IsForSeasonChest rests on exactly these three. Both flags default to true, so a slot is
    // reserved for the season chest only after both have been switched off.
    d.Base<ADefinition>().Fields<&D::unlockReward, &D::acceptMatchQuests, &D::acceptAdChests>();
}

void HeroSlotListDefinition::Describe(engine::Description<HeroSlotListDefinition>& d) {
    d.Base<Asset>().Fields<&HeroSlotListDefinition::heroSlots>();
}

void StageDefinition::Describe(engine::Description<StageDefinition>& d) {
    using D = StageDefinition;
    d.Base<ADefinition>()
        .Fields<&D::stageName, &D::points, &D::mapPoints, &D::stageRewards, &D::mapSlots, &D::seasonEndRankCap,
                &D::seasonEndVpBonus>();
}

void FeatureUnlockDesc::Describe(engine::Description<FeatureUnlockDesc>& d) {
    // There is no Base call because FeatureUnlockDesc is a plain struct without a parent.
    d.Fields<&FeatureUnlockDesc::icon, &FeatureUnlockDesc::description>();
}

void AreaDefinition::Describe(engine::Description<AreaDefinition>& d) {
    using D = AreaDefinition;
    d.Base<ADefinition>()
        .Fields<&D::areaIndex, &D::areaName, &D::nextArea, &D::spellSharingDefinition, &D::rewards, &D::shopPackages,
                &D::iapPackages, &D::areaPackages, &D::idleRewardPackage, &D::freeHeroKeysPackage, &D::stages,
                &D::featureUnlocks, &D::arenas, &D::bannerAsset, &D::notchCoverAsset, &D::playableCharacters,
                &D::unlockableCharacters, &D::matchmaking, &D::areaBoss, &D::areaBossGameMode, &D::questQueues,
                &D::spellUnlockLevel, &D::isEndgame, &D::offlineMatchTickets>();
}

}
