#pragma once

#include <string>

#include "match/bots/bot_definitions.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/character_definition.h"

namespace quintara::meta {

// Puts a hero on the map. He is drawn in his place among the map's widgets, and stands still, so that a map at rest
// needs no drawing.
inline void ShowMapHero(AsyncHeroAnchor2D& anchor, const std::string& requester, const player::SkinDefinition* skin,
                        const player::SkinDefinition* fallbackSkin = nullptr) {
    anchor.SetSkin2D(requester, skin, fallbackSkin);
    anchor.SetAnimated(false);
    anchor.SetSortingLayer("Default", 0);
    anchor.SetEffectsEnabled(false);
}

// The skin that the boss wears in his duel, too.
inline const player::SkinDefinition* GetBossSkin(const match::BotDefinition& boss) {
    return boss.skin ? boss.skin : boss.botCharacter->defaultSkin;
}

}
