#pragma once

#include <string>

#include "meta/widgets/async_hero_anchor.h"

namespace quintara::meta {

// Puts a hero on the map. He is drawn in his place among the map's widgets, and stands still, so that a map at rest
// needs no drawing.
inline void ShowMapHero(AsyncHeroAnchor2D& anchor, const std::string& requester, const player::SkinDefinition* skin) {
    anchor.SetSkin2D(requester, skin);
    anchor.SetAnimated(false);
    anchor.SetSortingLayer("Default", 0);
    anchor.SetEffectsEnabled(false);
}

}
