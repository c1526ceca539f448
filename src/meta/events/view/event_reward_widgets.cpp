/*
 * Fills the pictures of event rewards with the definition they stand for. The typed base class
 * checks the asset and calls the matching Show, which passes the definition or its sprites on to
 * child widgets. Those children are the fields listed in Describe, and Show uses them without a
 * test, so they have to be set before a definition arrives.
 */
#include "meta/events/view/event_reward_widgets.h"

#include "match/spells/spell_definition.h"
#include "match/view/arena/emote_anchor.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/shop/packages/spellbook_visuals.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/character_definition.h"
#include "player/emotes.h"
#include "player/hero_skins.h"

namespace quintara::meta {

using engine::Description;

// Without a rarity both images keep the sprites they already had. That matters for skins, whose
// rarity is a pointer that may be null; the rarity widget passes the address of a reference.
static void ShowRarity(const player::RarityDefinition* rarity, engine::Image& socket, engine::Image& gem) {
    if (!rarity) return;
    socket.SetSprite(rarity->raritySocket);
    gem.SetSprite(rarity->rarityGem);
}

void DefinedSkinEventRewardWidget::Describe(Description<DefinedSkinEventRewardWidget>& d) {
    using D = DefinedSkinEventRewardWidget;
    d.Base<EventRewardWidgetOf<player::SkinDefinition>>().Fields<&D::heroAnchor, &D::socket, &D::gem>();
}
void DefinedSkinEventRewardWidget::Show(const player::SkinDefinition& skin) {
    heroAnchor->SetSkinUI("EventReward-HeroSkin", &skin);
    ShowRarity(skin.rarity, *socket, *gem);
}

void SkinRarityEventRewardWidget::Describe(Description<SkinRarityEventRewardWidget>& d) {
    using D = SkinRarityEventRewardWidget;
    d.Base<EventRewardWidgetOf<player::RarityDefinition>>().Fields<&D::socket, &D::gem>();
}
void SkinRarityEventRewardWidget::Show(const player::RarityDefinition& rarity) { ShowRarity(&rarity, *socket, *gem); }

void EmoteEventRewardWidget::Describe(Description<EmoteEventRewardWidget>& d) {
    d.Base<EventRewardWidgetOf<player::EmoteDefinition>>().Fields<&EmoteEventRewardWidget::emoteAnchor>();
}
void EmoteEventRewardWidget::Show(const player::EmoteDefinition& emote) {
    emoteAnchor->SetEmote("EventReward-Emote", emote.prefab, true);
}

void HeroKeyEventRewardWidget::Describe(Description<HeroKeyEventRewardWidget>& d) {
    d.Base<EventRewardWidgetOf<player::CharacterDefinition>>().Fields<&HeroKeyEventRewardWidget::heroAnchor>();
}
void HeroKeyEventRewardWidget::Show(const player::CharacterDefinition& hero) {
    // A key brings a hero and no particular skin, so the hero's default skin serves as the
    // picture.
    heroAnchor->SetSkinUI("EventReward-HeroKey", hero.defaultSkin, hero.defaultSkin);
}

void SpellEventRewardWidget::Describe(Description<SpellEventRewardWidget>& d) {
    d.Base<EventRewardWidgetOf<match::SpellDefinition>>().Fields<&SpellEventRewardWidget::spellCard>();
}
void SpellEventRewardWidget::Show(const match::SpellDefinition& spell) { spellCard->SetSpell(spell); }

void SpellbookEventRewardWidget::Describe(Description<SpellbookEventRewardWidget>& d) {
    using D = SpellbookEventRewardWidget;
    d.Base<EventRewardWidgetOf<SpellbookDefinition>>().Fields<&D::spellbookBuilder, &D::spellbook>();
}
void SpellbookEventRewardWidget::Show(const SpellbookDefinition& definition) {
    // Build may return nothing. Only the particle call is guarded against that, and an empty
    // result is still passed on to the spellbook widget.
    auto book = spellbookBuilder->Build(definition);
    // This has to come before the move below, after which the local variable can no longer be
    // relied on to hold the book.
    if (book) book->SetParticleEffectsEnabled(false);
    spellbook->SetSpellbook(std::move(book));
}

// Names the six concrete widgets; the abstract bases are left out, as no object of them can be
// created. A new kind of reward widget needs its own entry here.
void RegisterEventRewardWidgets() {
    engine::Classes::Register<DefinedSkinEventRewardWidget, SkinRarityEventRewardWidget, EmoteEventRewardWidget,
                              HeroKeyEventRewardWidget, SpellEventRewardWidget, SpellbookEventRewardWidget>();
}

}
