/*
 * Gives the card views the look of their content: a spell, mana or a token, on the local or the
 * mini grid. When a view gets a card, SetAttachment runs; the overrides in the card views call
 * their base first, which connects the signals of the card. Token views fill their visualizer
 * later, at the spawn event, and end it at the destroy event. A spell card may also borrow a
 * category decoration from the shared pools, which listens for the arrival of the card by itself
 * and goes back when the card is destroyed.
 */
#include "match/view/grid/entry_views.h"

#include "core/pools/template_pool.h"
#include "match/players/mana_definition.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "match/spells/token_match_definition.h"
#include "match/view/grid/grid_visualizer.h"
#include "match/view/hear.h"

namespace quintara::match {

// Precondition: the mana type of the card has a match definition.
static const ManaMatchDefinition& LookOf(const AGridEntryAttachment& attachment) {
    return *core::GlobalContext::GetService<ManaService>()->GetMatchDefinition(attachment.ManaType());
}

void SpellCategoryVisualizer::Describe(engine::Description<SpellCategoryVisualizer>& d) {
    using D = SpellCategoryVisualizer;
    d.Base<Component>().Fields<&D::animator, &D::loopIdle, &D::onlyForFirstSpawn>();
}

void SpellCategoryVisualizer::OnCreated() { animator->SetDefaultParameter({"LoopIdle", loopIdle}, true); }

void SpellCategoryVisualizer::OnEnabled() {
    // After the first arrival, no later one triggers the animation, so a decoration that is
    // enabled again is sent to its idle state here.
    if (hasReachedSpawnPosition) animator->SetTrigger("ForceIdle");
}

void SpellCategoryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    // A pooled decoration may still have the flag of its previous card, which would swallow the
    // arrival of the new one.
    hasReachedSpawnPosition = false;
    attachment.InteractionEventDispatcher.EntryReachedPositionSignal.AddListener(
        Guarded(this, &SpellCategoryVisualizer::OnReachedPosition));
    animator->SetTrigger("ForceIdle");
}

void SpellCategoryVisualizer::OnReachedPosition() {
    // The exchange sets the flag and returns its old value, so only the first arrival since
    // SetAttachment gets past this line.
    if (std::exchange(hasReachedSpawnPosition, true)) return;
    animator->SetTrigger("SpawnPositionReached");
}

void SpellEntryVisualizer::Describe(engine::Description<SpellEntryVisualizer>& d) {
    d.Base<LocalGridEntryVisualizer>()
        .Fields<&SpellEntryVisualizer::visualizer, &SpellEntryVisualizer::eventSpawnVisuals>();
}

void SpellEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    LocalGridEntryVisualizer::SetAttachment(attachment);
    auto& card = *attachment.As<SpellEntryAttachment>();
    visualizer->SetSpell(*card.Spell());
    // The view may have shown an event spell before, whose visuals are still active.
    eventSpawnVisuals->SetActive(false);
    if (card.Spell()->theme == ESpellTheme::Event) {
        card.InteractionEventDispatcher.EntryReachedPositionSignal.AddListener(
            Guarded(this, &SpellEntryVisualizer::OnEntryPositionReached));
    }
    SetupCategory(card);
}

void SpellEntryVisualizer::SetupCategory(SpellEntryAttachment& card) {
    const std::string& path = card.Spell()->category->entryVisualizerPrefab;
    if (path.empty()) return;
    const auto* const original = engine::The<engine::Assets>().LoadTemplate(path).Get<SpellCategoryVisualizer>();
    // Called before the check below, so the spell is also recorded when its decoration is not
    // limited to the first spawn.
    const bool isFirst = Grid().AddSpawnedSpell(card.Spell());
    // Decided on the template, so that no instance is taken from the pool in vain.
    if (original->OnlyForFirstSpawn() && !isFirst) return;
    // Overwrites the reference, and so relies on OnEntryDestroy having returned the decoration of
    // the previous card.
    categoryVisualizer = &core::TemplatePool::Get(*original);
    visualizer->ShowCategoryEffect(categoryVisualizer->Object());
    categoryVisualizer->SetAttachment(card);
}

void SpellEntryVisualizer::OnEntryDestroy(const GridEntryDestroyEventVO&) {
    StopShaking();
    // Cards without a decoration skip this. Emptying the reference keeps a repeated event from
    // pooling the same object twice.
    if (categoryVisualizer) core::TemplatePool::Pool(std::exchange(categoryVisualizer, nullptr).Get());
}

void ManaEntryVisualizer::Describe(engine::Description<ManaEntryVisualizer>& d) {
    d.Base<LocalGridEntryVisualizer>().Fields<&ManaEntryVisualizer::background, &ManaEntryVisualizer::manaIcon>();
}

void ManaEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    LocalGridEntryVisualizer::SetAttachment(attachment);
    const ManaMatchDefinition& look = LookOf(attachment);
    background->SetSprite(look.manaCardBackground);
    manaIcon->SetSprite(look.manaCardIcon);
    // If the previous card had the same marker, it stays in place.
    SetCandidateVisuals(look.entryCandidateVisuals);
}

void TokenEntryVisualizer::Describe(engine::Description<TokenEntryVisualizer>& d) {
    d.Base<LocalGridEntryVisualizer>().Fields<&TokenEntryVisualizer::visualizer>();
}

void TokenEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    LocalGridEntryVisualizer::SetAttachment(attachment);
    // The marker comes from the definition of the token, not from its mana type.
    SetCandidateVisuals(attachment.As<TokenEntryAttachment>()->Definition()->matchDefinition->candidateVisuals);
}

// Can rely on Entry(), because SetData stores the card before it subscribes to the card's events.
void TokenEntryVisualizer::OnEntrySpawn() { visualizer->SetToken(*Entry()->Attachment()->As<TokenEntryAttachment>()); }

void MiniSpellEntryVisualizer::Describe(engine::Description<MiniSpellEntryVisualizer>& d) {
    d.Base<AMiniEntryVisualizer>().Fields<&MiniSpellEntryVisualizer::icon, &MiniSpellEntryVisualizer::frame>();
}

void MiniSpellEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    AMiniEntryVisualizer::SetAttachment(attachment);
    icon->SetSprite(attachment.As<SpellEntryAttachment>()->Spell()->visuals.icon);
    // Takes the colour from the mana type itself, so this view needs no match definition.
    frame->SetColor(attachment.ManaType()->manaColor);
}

void MiniManaEntryVisualizer::Describe(engine::Description<MiniManaEntryVisualizer>& d) {
    d.Base<AMiniEntryVisualizer>().Fields<&MiniManaEntryVisualizer::manaBackground>();
}

void MiniManaEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    AMiniEntryVisualizer::SetAttachment(attachment);
    // Goes through LookOf, so here the mana type must have a match definition.
    manaBackground->SetSprite(LookOf(attachment).miniGridIcon);
}

void MiniTokenEntryVisualizer::Describe(engine::Description<MiniTokenEntryVisualizer>& d) {
    d.Base<AMiniEntryVisualizer>().Fields<&MiniTokenEntryVisualizer::visualizer>();
}

void MiniTokenEntryVisualizer::OnEntrySpawn() {
    visualizer->SetToken(*Entry()->Attachment()->As<TokenEntryAttachment>());
}

}
