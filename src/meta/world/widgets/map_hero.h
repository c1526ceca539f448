#pragma once

#include <string>

#include "match/bots/bot_definitions.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/character_definition.h"

namespace quintara::meta {

// Shows a hero on the map, in the same sorting layer as the map's widgets. He is not animated, so that an idle map
// needs no redrawing.
inline void ShowMapHero(AsyncHeroAnchor2D& anchor, const std::string& requester, const player::SkinDefinition* skin,
                        const player::SkinDefinition* fallbackSkin = nullptr) {
    anchor.SetSkin2D(requester, skin, fallbackSkin);
    anchor.SetAnimated(false);
    anchor.SetSortingLayer("Default", 0);
    anchor.SetEffectsEnabled(false);
}

// The boss wears the same skin in his match.
inline const player::SkinDefinition* GetBossSkin(const match::BotDefinition& boss) {
    return boss.skin ? boss.skin : boss.botCharacter->defaultSkin;
}

}
