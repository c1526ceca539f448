/*
 * Reveals single facts about a hero, each with an inactive and an active look. `SetHero` fills in
 * the content, and `Activate` switches the look and reports through its callback. The deck, mana
 * and portrait reveals share the animator-driven base, which reports when "Show" is left. The
 * object switch and the figure have no animator of their own and report before `Activate` returns.
 */
#include "meta/rewards/pages/hero_unlock_reveals.h"

#include <algorithm>

#include "match/players/mana_definition.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_tree.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/spell_deck_preview_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/async_images.h"
#include "player/character_definition.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void AnimatedHeroUnlockWidget::Describe(engine::Description<AnimatedHeroUnlockWidget>& d) {
    d.Base<BaseHeroUnlockWidget>().Fields<&AnimatedHeroUnlockWidget::animator>();
}

void AnimatedHeroUnlockWidget::InitializeWidget() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Show",
                              engine::Bind<&AnimatedHeroUnlockWidget::OnShown>(this));
}

// Jumps straight to "Idle" without playing "Show", since there is no callback to report to. The
// bool is set too, so that the parameter agrees with the state until `Deactivate` clears it.
void AnimatedHeroUnlockWidget::ActivateInstantly() {
    animator->SetBool("IsVisible", true);
    animator->Play("Idle");
}

void AnimatedHeroUnlockWidget::Activate(engine::Callback<> shown) {
    // Stored before the bool is set, because leaving "Show" takes the callback out of the field
    // and calls it.
    shownCallback = std::move(shown);
    animator->SetBool("IsVisible", true);
}

void GameObjectHeroUnlockWidget::Describe(engine::Description<GameObjectHeroUnlockWidget>& d) {
    using D = GameObjectHeroUnlockWidget;
    d.Base<BaseHeroUnlockWidget>().OptionalFields<&D::inactiveVisuals, &D::activeVisuals>();
}

// Either object may be absent. With only `activeVisuals`, the reveal simply appears where nothing
// was before.
void GameObjectHeroUnlockWidget::SetActive(bool isActive) {
    if (inactiveVisuals) inactiveVisuals->SetActive(!isActive);
    if (activeVisuals) activeVisuals->SetActive(isActive);
}

void GameObjectHeroUnlockWidget::Activate(engine::Callback<> shown) {
    SetActive(true);
    // Runs inside `Activate`, so a caller that counts its pending reveals must have set the count
    // before.
    shown();
}

void HeroInstanceHeroUnlockWidget::Describe(engine::Description<HeroInstanceHeroUnlockWidget>& d) {
    using D = HeroInstanceHeroUnlockWidget;
    d.Base<BaseHeroUnlockWidget>().Fields<&D::inactiveMaterial, &D::heroAnchor>();
}

void HeroInstanceHeroUnlockWidget::SetHero(const player::CharacterDefinition& hero) {
    // A definition carries no skin chosen by the player, so the default skin is passed for both
    // arguments.
    heroAnchor->SetSkinUI("HeroInstanceUnlockWidget", hero.defaultSkin, hero.defaultSkin);
}

void HeroInstanceHeroUnlockWidget::ActivateInstantly() { heroAnchor->SetDefaultMaterial(); }

// Differs from `ActivateInstantly` by the victory animation. The silhouette's material is replaced
// first, and `shown` does not wait for the animation to end.
void HeroInstanceHeroUnlockWidget::Activate(engine::Callback<> shown) {
    heroAnchor->SetDefaultMaterial();
    heroAnchor->PlayVictoryAnimation();
    shown();
}

void HeroInstanceHeroUnlockWidget::Deactivate() { heroAnchor->SetMaterial(inactiveMaterial); }

void HeroUnlockDeckWidget::Describe(engine::Description<HeroUnlockDeckWidget>& d) {
    d.Base<AnimatedHeroUnlockWidget>().Fields<&HeroUnlockDeckWidget::deckPreview>();
}

void HeroUnlockDeckWidget::InitializeWidget() {
    // Without the base call nobody would listen for the end of "Show", and the callback of
    // `Activate` would never come.
    AnimatedHeroUnlockWidget::InitializeWidget();
    deckPreview->SetClickCallback(engine::Bind<&HeroUnlockDeckWidget::OnSpellClicked>(this));
}

void HeroUnlockDeckWidget::SetHero(const player::CharacterDefinition& value) {
    // Only the address is kept for later taps, so the definition must outlive its use here.
    hero = &value;
    deckPreview->SetDeck(hero->spellTree->GetDefaultDeck());
}

void HeroUnlockDeckWidget::OnSpellClicked(const std::shared_ptr<match::ISpellCard>& card) {
    // Before the first `SetHero` there is no hero to explain the spell for, and a tap does
    // nothing.
    if (hero) ui::OpenDialog(std::make_shared<SpellDetailsDialogContext>(*hero, *card->SpellDefinition(), 1));
}

void HeroUnlockManaWidget::Describe(engine::Description<HeroUnlockManaWidget>& d) {
    d.Base<AnimatedHeroUnlockWidget>().Fields<&HeroUnlockManaWidget::manaSlots>();
}

// Fills the slots in the order of `sortOrder`; types with equal values keep their order. With four
// slots and two types, slots 0 and 1 get icons and slots 2 and 3 are switched off. Types beyond
// the number of slots are not shown.
void HeroUnlockManaWidget::SetHero(const player::CharacterDefinition& hero) {
    auto types = hero.spellTree->GetUsedManaTypes();
    std::ranges::stable_sort(types, {}, &match::ManaDefinition::sortOrder);
    for (std::size_t i = 0; i < manaSlots.size(); ++i) {
        manaSlots[i]->Object().SetActive(i < types.size());
        if (i < types.size()) manaSlots[i]->SetSprite(types[i]->coloredIcon);
    }
}

void HeroUnlockMarketingArtWidget::Describe(engine::Description<HeroUnlockMarketingArtWidget>& d) {
    d.Base<AnimatedHeroUnlockWidget>().Fields<&HeroUnlockMarketingArtWidget::heroImage>();
}

void HeroUnlockMarketingArtWidget::SetHero(const player::CharacterDefinition& hero) {
    heroImage->SetMainAsset(hero.details.marketingArtReference);
}

void HeroUnlockMarketingArtWidget::Clear() { heroImage->Clear(); }

}
