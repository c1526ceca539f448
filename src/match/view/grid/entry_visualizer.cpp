/*
 * Connects a reusable card view to the signals of the card it shows. SetData stores the card,
 * subscribes to its events, passes it to the renderers below and then calls SetAttachment, where
 * subclasses add their look and listeners. From then on the signals drive the view: selection,
 * casting, level changes and invalid input end up as calls to the animator and the shaker. Pool
 * gives the view back to its grid, after which it needs SetGrid and SetData again.
 */
#include "match/view/grid/entry_visualizer.h"

#include "core/pools/template_pool.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/spell_chain.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/spell_calculation.h"
#include "match/view/grid/grid_visualizer.h"
#include "match/view/hear.h"

namespace quintara::match {

using core::GlobalContext::GetService;
using engine::SceneObject;

void AGridEntryVisualizer::Describe(engine::Description<AGridEntryVisualizer>& d) {
    d.Base<ARendererComponent>().Fields<&AGridEntryVisualizer::animator, &AGridEntryVisualizer::shaker>();
}

void AGridEntryVisualizer::SetGrid(GridVisualizer* value) { grid = value; }

void AGridEntryVisualizer::SetData(GridEntry* const& newEntry) {
    // Searched once and kept for later cards, so renderers that are added below afterwards are not
    // found.
    if (renderers.empty()) {
        renderers = Object().GetAllBelow<toolbox::IRenderer<GridEntry*>>();
        // The view is itself such a renderer; left in the list, SetData would call itself without
        // end.
        std::erase(renderers, this);
    }
    // Stored before SetAttachment runs, because overrides reach the card through Entry(), as
    // UpdateLevel does.
    entry = newEntry;
    // Hears it before the renderers.
    entry->EventSignal.AddListener(Guarded(this, &AGridEntryVisualizer::OnEntryEvent));
    for (auto* renderer : renderers) renderer->SetData(entry);
    // The view may still shake from its previous card.
    StopShaking();
    SetAttachment(*entry->Attachment());
}

float AGridEntryVisualizer::GetDistanceToEntryPosition() const {
    // A card that has left the grid has no cell to measure to.
    if (!entry || !entry->IsOnGrid()) return 0;
    return (Grid().GetWorldPosition(entry->Coordinates()) - GetTransform().Position()).Length();
}

void AGridEntryVisualizer::Pool() {
    // A view that belongs to no grid has no pool to return to.
    if (!grid) return engine::Destroy(&Object());
    // Clears the reference first, so Grid() must not be used again until SetGrid is called.
    std::exchange(grid, nullptr)->Pool(*this);
}

// These listeners are never removed here, because the card removes all its listeners when it leaves the grid.
void AGridEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    auto& events = attachment.InteractionEventDispatcher;
    events.AddedToSpellChainSignal.AddListener(Guarded(this, &AGridEntryVisualizer::OnAddedToSpellChain));
    events.RemovedFromSpellChainSignal.AddListener(Guarded(this, &AGridEntryVisualizer::OnRemovedFromSpellChain));
    events.CastSignal.AddListener(Guarded(this, &AGridEntryVisualizer::OnCast));
}

// Reacts to spawning and destruction; other events, such as moves, pass without effect here.
void AGridEntryVisualizer::OnEntryEvent(const GridEntryEvent& event) {
    if (std::holds_alternative<GridEntrySpawnEventVO>(event)) OnEntrySpawn();
    if (const auto* destroy = std::get_if<GridEntryDestroyEventVO>(&event)) OnEntryDestroy(*destroy);
}

void AGridEntryVisualizer::OnAddedToSpellChain(const SpellChain& chain) {
    // The card that begins the chain gets the special selection.
    Animator().SetSelected(true, chain.First() == entry);
    if (shaker->IsActiveAndEnabled()) shaker->StartShaking();  // a bot may select a card that is not visible yet
}

void AGridEntryVisualizer::OnRemovedFromSpellChain() {
    StopShaking();
    Animator().SetSelected(false, false);
}

void LocalGridEntryVisualizer::Describe(engine::Description<LocalGridEntryVisualizer>& d) {
    using D = LocalGridEntryVisualizer;
    d.Base<AGridEntryVisualizer>()
        .Fields<&D::selectionBackground, &D::selectionBorder, &D::levelTxt, &D::candidateContainer>();
}

void LocalGridEntryVisualizer::SetAttachment(AGridEntryAttachment& attachment) {
    AGridEntryVisualizer::SetAttachment(attachment);
    if (const auto* look = GetService<ManaService>()->GetMatchDefinition(attachment.ManaType())) {
        const auto& frames = look->selectionBorderFrames;
        selectionBackground->SetColor(look->selectionBackgroundColor);
        for (std::size_t i = 0; i < selectionBorder.size(); ++i) {
            // With four images and three frames, the first three images show a frame and the
            // fourth is switched off. Surplus frames are ignored.
            selectionBorder[i]->SetEnabled(i < frames.size());
            if (i < frames.size()) selectionBorder[i]->SetSprite(frames[i]);
        }
    }
    // The signal below reports changes only, so the initial level is shown here.
    UpdateLevel();
    auto& events = attachment.InteractionEventDispatcher;
    events.InvalidInteractionSignal.AddListener(Guarded(this, &LocalGridEntryVisualizer::OnInvalidInteraction));
    // Goes straight to the animator, as the view has nothing to add.
    events.CandidateStateUpdatedSignal.AddListener(Guarded(&Animator(), &GridEntryAnimator::SetCandidateState));
    events.LevelChangedSignal.AddListener(Guarded(this, &LocalGridEntryVisualizer::OnLevelChanged));
}

// The cards lock in one after the other, the last one just before the spell is created.
void LocalGridEntryVisualizer::OnCast(const SpellChain& chain, int executionTick) {
    StopShaking();
    const int ticks = executionTick - core::GlobalContext::GetModel<MatchStateModel>()->currentTick;
    // The spell is created in this very tick, so there is no time left to spread the cards over.
    if (ticks == 0) return Animator().Cast();
    const float duration = GetService<MatchTickService>()->GetTickDuration(ticks);
    // The delay is the share of the duration that matches the card's place. With 0.6 seconds and a
    // chain of three, the indexes 0, 1 and 2 give 0, 0.2 and 0.4 seconds. Without the casts, the
    // integer division would give 0 for each of them.
    Animator().StartCasting(duration * static_cast<float>(chain.IndexOf(Entry())) /
                            static_cast<float>(chain.ChainLength()));
}

void LocalGridEntryVisualizer::OnInvalidInteraction() {
    StopShaking();
    // Also breaks off a cast that is waiting for its lock-in.
    Animator().TriggerInvalidInteraction();
}

void LocalGridEntryVisualizer::OnLevelChanged(int before, int now) {
    UpdateLevel();
    // A falling level changes the text, but plays no animation.
    if (before < now) Animator().TriggerLevelUp();
}

void LocalGridEntryVisualizer::UpdateLevel() {
    const AGridEntryAttachment& attachment = *Entry()->Attachment();
    // A card that spawned at level 2 shows its level once it becomes 3, and hides it again if it
    // returns to 2, unless the attachment forces the display.
    const bool isShown = attachment.ForceLevelDisplay() || attachment.Level() != attachment.SpawnLevel();
    if (isShown) levelTxt->SetText(ui::LocalizedNumber(attachment.Level()));
    Animator().SetLevelVisible(isShown);
}

void LocalGridEntryVisualizer::SetCandidateVisuals(const app::AssetReference& original) {
    if (original == candidateTemplate) return;
    // The old marker goes back to the pool before its reference is overwritten.
    if (candidateVisuals) core::TemplatePool::Pool(candidateVisuals.Get());
    // Null for an empty reference; the check above then skips the pooling next time.
    candidateVisuals = GetPooledVisuals(original, *candidateContainer);
    candidateTemplate = original;
}

// Ignores the execution tick: the card locks in and is confirmed at once.
void AMiniEntryVisualizer::OnCast(const SpellChain&, int) {
    StopShaking();
    Animator().Cast();
}

// The instance is borrowed: the caller returns it with TemplatePool::Pool.
SceneObject* GetPooledVisuals(const app::AssetReference& original, SceneObject& parent) {
    if (!original.IsSet()) return nullptr;
    SceneObject& made = *core::TemplatePool::Get(&engine::The<engine::Assets>().LoadTemplate(original.RuntimeKey()));
    made.SetParent(&parent, false);
    return &made;
}

}
