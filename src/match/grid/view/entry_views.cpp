/*
 * Fills the views of spell, mana and token cards, both the full ones and the mini ones, from the
 * attachment of their entry. `SetAttachment` first lets the base class take the attachment, then
 * picks sprites, colours and candidate visuals; token views draw the token itself only in
 * `OnEntrySpawn`. A spell view may also borrow a category effect from the template pool, which
 * follows the card's arrival in its cell and goes back to the pool when the entry is destroyed.
 */
#include "match/grid/view/entry_views.h"

#include "core/pools/template_pool.h"
#include "match/grid/view/grid_visualizer.h"
#include "match/players/contracts/mana_definition.h"
#include "match/players/view/hear.h"
#include "match/spells/contracts/mana_match_definition.h"
#include "match/spells/contracts/spell_calculation.h"
#include "match/spells/contracts/spell_category_definition.h"
#include "match/spells/contracts/spell_definition.h"
#include "match/spells/contracts/token_match_definition.h"

namespace quintara::match {

// Shared by the full and the mini mana view. The result is dereferenced unchecked, so the mana
// type needs a match definition.
static const ManaMatchDefinition& LookOf(const AGridEntryAttachment& attachment) {
    return *core::GlobalContext::GetService<ManaService>()->GetMatchDefinition(attachment.ManaType());
}

void SpellCategoryVisualizer::Describe(engine::Description<SpellCategoryVisualizer>& d) {
    d.Base<Component>()
        .Field<&SpellCategoryVisualizer::animator>("animator")
        .Field<&SpellCategoryVisualizer::loopIdle>("loopIdle")
        .Field<&SpellCategoryVisualizer::onlyForFirstSpawn>("onlyForFirstSpawn");
}

void SpellCategoryVisualizer::OnCreated() { animator->SetDefaultParameter({"LoopIdle", loopIdle}, true); }

void SpellCategoryVisualizer::OnEnabled() {
    // After the card has arrived, `OnReachedPosition` no longer sets its trigger, so a view that
    // is enabled again has to be sent to idle here.
    if (hasReachedSpawnPosition) animator->SetTrigger("ForceIdle");
}

void SpellCategoryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    // The object comes from a pool and may still hold true from its last card, which would
    // suppress the arrival trigger for this one.
    hasReachedSpawnPosition = false;
    attachment.InteractionEventDispatcher.EntryReachedPositionSignal.AddListener(
        Guarded(this, &SpellCategoryVisualizer::OnReachedPosition));
    animator->SetTrigger("ForceIdle");
}

void SpellCategoryVisualizer::OnReachedPosition() {
    // Only the first arrival counts; if the signal is sent again for the same attachment, the
    // animation does not restart.
    if (std::exchange(hasReachedSpawnPosition, true)) return;
    animator->SetTrigger("SpawnPositionReached");
}

void SpellEntryVisualizer::Describe(engine::Description<SpellEntryVisualizer>& d) {
    d.Base<LocalGridEntryVisualizer>()
        .Field<&SpellEntryVisualizer::visualizer>("visualizer")
        .Field<&SpellEntryVisualizer::eventSpawnVisuals>("eventSpawnVisuals");
}

void SpellEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    LocalGridEntryVisualizer::SetAttachment(attachment);
    // The cast is not checked for null: this view accepts spell cards only.
    auto& card = *attachment.As<SpellEntryAttachment>();
    visualizer->SetSpell(*card.Spell());
    // Switched off for every spell, so a view that is given another card starts without them. Only
    // spells with the `Event` theme listen for the arrival.
    eventSpawnVisuals->SetActive(false);
    if (card.Spell()->theme == ESpellTheme::Event) {
        card.InteractionEventDispatcher.EntryReachedPositionSignal.AddListener(
            Guarded(this, &SpellEntryVisualizer::OnEntryPositionReached));
    }
    SetupCategory(card);
}

// Leaves `categoryVisualizer` unset if the category has no prefab, or if its effect is meant for
// the first spawn only and this spell was there before.
void SpellEntryVisualizer::SetupCategory(SpellEntryAttachment& card) {
    const std::string& path = card.Spell()->category->entryVisualizerPrefab;
    if (path.empty()) return;
    const auto* const original = engine::The<engine::Assets>().LoadTemplate(path).Get<SpellCategoryVisualizer>();
    // Called before the check and not inside it: `&&` would skip the call for effects that are
    // shown each time, and the spell would not be recorded.
    const bool isFirst = Grid().AddSpawnedSpell(card.Spell());
    if (original->OnlyForFirstSpawn() && !isFirst) return;
    // The loaded template is only read for its setting; the card gets an instance from the pool,
    // which `OnEntryDestroy` must return.
    categoryVisualizer = &core::TemplatePool::Get(*original);
    visualizer->ShowCategoryEffect(categoryVisualizer->Object());
    categoryVisualizer->SetAttachment(card);
}

void SpellEntryVisualizer::OnEntryDestroy(const GridEntryDestroyEventVO&) {
    StopShaking();
    // Clears the member while handing the object back, so a second call cannot pool it twice.
    // Cards without a category effect have nothing to return.
    if (categoryVisualizer) core::TemplatePool::Pool(std::exchange(categoryVisualizer, nullptr).Get());
}

void ManaEntryVisualizer::Describe(engine::Description<ManaEntryVisualizer>& d) {
    d.Base<LocalGridEntryVisualizer>()
        .Field<&ManaEntryVisualizer::background>("background")
        .Field<&ManaEntryVisualizer::manaIcon>("manaIcon");
}

void ManaEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    LocalGridEntryVisualizer::SetAttachment(attachment);
    // The look depends on the mana type alone, so all mana cards of one type get the same sprites
    // and candidate visuals.
    const ManaMatchDefinition& look = LookOf(attachment);
    background->SetSprite(look.manaCardBackground);
    manaIcon->SetSprite(look.manaCardIcon);
    SetCandidateVisuals(look.entryCandidateVisuals);
}

void TokenEntryVisualizer::Describe(engine::Description<TokenEntryVisualizer>& d) {
    d.Base<LocalGridEntryVisualizer>().Field<&TokenEntryVisualizer::visualizer>("visualizer");
}

void TokenEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    LocalGridEntryVisualizer::SetAttachment(attachment);
    // Taken from the token's own match definition, whereas mana cards get theirs by mana type.
    SetCandidateVisuals(attachment.As<TokenEntryAttachment>()->Definition()->matchDefinition->candidateVisuals);
}

// Reads the attachment through `Entry()`, so the view must have its entry by then.
void TokenEntryVisualizer::OnEntrySpawn() { visualizer->SetToken(*Entry()->Attachment()->As<TokenEntryAttachment>()); }

void MiniSpellEntryVisualizer::Describe(engine::Description<MiniSpellEntryVisualizer>& d) {
    d.Base<AMiniEntryVisualizer>()
        .Field<&MiniSpellEntryVisualizer::icon>("icon")
        .Field<&MiniSpellEntryVisualizer::frame>("frame");
}

void MiniSpellEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    AMiniEntryVisualizer::SetAttachment(attachment);
    icon->SetSprite(attachment.As<SpellEntryAttachment>()->Spell()->visuals.icon);
    // Uses the colour of the mana type directly, without `LookOf`; the mana type must not be null.
    frame->SetColor(attachment.ManaType()->manaColor);
}

void MiniManaEntryVisualizer::Describe(engine::Description<MiniManaEntryVisualizer>& d) {
    d.Base<AMiniEntryVisualizer>().Field<&MiniManaEntryVisualizer::manaBackground>("manaBackground");
}

void MiniManaEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    AMiniEntryVisualizer::SetAttachment(attachment);
    // Same definition as for the full mana view, but with the icon made for the mini grid.
    manaBackground->SetSprite(LookOf(attachment).miniGridIcon);
}

void MiniTokenEntryVisualizer::Describe(engine::Description<MiniTokenEntryVisualizer>& d) {
    d.Base<AMiniEntryVisualizer>().Field<&MiniTokenEntryVisualizer::visualizer>("visualizer");
}

// As in the full view, the token is set at the spawn and not in `SetAttachment`.
void MiniTokenEntryVisualizer::OnEntrySpawn() {
    visualizer->SetToken(*Entry()->Attachment()->As<TokenEntryAttachment>());
}

}
