/*
 * Fills in a hero's name, figure and mana icons. `SetHero` chooses the icons that apply to the
 * hero, and `UpdateManaWidgets` then shows or hides them.
 */
#include "meta/rewards/pages/hero_unlock_widget.h"

#include "match/spells/spell_tree.h"
#include "meta/profile/mana_icon_widget.h"
#include "player/hero.h"

namespace quintara::meta {

void HeroUnlockWidget::Describe(engine::Description<HeroUnlockWidget>& d) {
    using D = HeroUnlockWidget;
    d.Base<AWidget>().Fields<&D::heroNameTxt, &D::heroSubtitleTxt, &D::heroAnchor, &D::manaWidgets>();
}

void HeroUnlockWidget::SetHero(const player::Hero& character) {
    hero = &character;
    const player::CharacterDefinition& definition = hero->Definition();
    heroNameTxt->SetKey(definition.details.characterName);
    heroSubtitleTxt->SetKey(definition.details.characterSubtitle);
    heroAnchor->SetSkinUI("HeroUnlockWidget", hero->ActiveSkin().Definition(), definition.defaultSkin);
    for (const auto& widget : manaWidgets) {
        // Set for both cases, so an icon that was off for the previous hero comes back.
        widget->Object().SetActive(definition.spellTree->HasManaType(widget->ManaType()));
    }
}

void HeroUnlockWidget::UpdateManaWidgets(bool state, bool instant) {
    if (!hero) return;
    for (const auto& widget : manaWidgets) {
        // Hiding reaches every icon, while showing is limited to the hero's own mana types.
        widget->SetVisible(state && hero->Definition().spellTree->HasManaType(widget->ManaType()), instant);
    }
}

}
