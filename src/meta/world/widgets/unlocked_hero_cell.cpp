/*
 * Fills a cell with a character's localized name and default skin, whatever skin the player may
 * have chosen. The figure stands still, since SetHero turns its animation off.
 */
#include "meta/world/widgets/unlocked_hero_cell.h"

#include "meta/widgets/async_hero_anchor.h"
#include "player/character_definition.h"

namespace quintara::meta {

void UnlockedHeroCell::Describe(engine::Description<UnlockedHeroCell>& d) {
    d.Base<AWidget>().Fields<&UnlockedHeroCell::heroAnchor, &UnlockedHeroCell::heroNameTxt>();
}

void UnlockedHeroCell::SetHero(const player::CharacterDefinition& character) {
    heroAnchor->SetSkinUI("UnlockedHeroCell", character.defaultSkin);
    heroAnchor->SetAnimated(false);
    heroNameTxt->SetKey(character.details.characterName);
}

}
