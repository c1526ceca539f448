/*
 * Turns match signals into visuals for the local player: a line through the chain he builds, a
 * hint at a card that can't begin one, and particles that fly from a card to a pivot when he earns
 * mana. Each component subscribes in `OnStarted` and finds positions through the grid view of the
 * player concerned. The line is refreshed every frame from the chain whose address it keeps, while
 * the hint changes only on signals. Each mana drop gets its own short-lived projector, which a
 * routine destroys after its emission.
 */
#include "match/view/grid/grid_feedback.h"

#include "match/engine/input_signals.h"
#include "match/engine/match_input.h"
#include "match/engine/match_signals.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_model.h"
#include "match/players/player_model.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/spell_calculation.h"
#include "match/view/grid/match_grid_projector.h"
#include "match/view/hear.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::Vector3;

static GridVisualizer& GridOf(const QuintaraPlayer* player) {
    return GetModel<GridModel>()->gridProjector->GetGrid(player);
}

void CastTrailProjector::Describe(engine::Description<CastTrailProjector>& d) {
    d.Base<Component>().Fields<&CastTrailProjector::lineRenderers>();
}

void CastTrailProjector::OnStarted() {
    Hide();
    Hear<SpellChainUpdatedSignal>(this, [](auto* trail, const SpellChain& chain, EActionTypes, int) {
        if (chain.owner->IsLocalPlayer()) trail->Show(chain);
    });
    // Compares addresses, not contents: only the failure of the very chain on show removes the
    // line.
    Hear<SpellChainLockInFailedSignal>(this, [](auto* trail, const SpellChain& chain, int) {
        if (&chain == trail->shownChain) trail->Hide();
    });
    // After an interruption the preview chain is asked for again, and `Show` decides whether there
    // is still a line to draw.
    Hear<SpellChainInterruptedSignal>(this, [](auto* trail, QuintaraPlayer* player) {
        if (player->IsLocalPlayer()) trail->Show(GetService<MatchInputService>()->GetCurrentPreviewSpellChain(player));
    });
    Hear<MatchFinishedSignal>(this, &CastTrailProjector::Hide);
}

// The line follows its cards when they fall, and goes when they become a spell.
void CastTrailProjector::OnLateFrame() {
    // `Show` also checks the chain again, so this one call either moves the line or removes it.
    if (shownChain) Show(*shownChain);
}

// Keeps the address of `chain` for later frames, so the chain must outlive the line or be replaced
// by another `Show` or `Hide`.
void CastTrailProjector::Show(const SpellChain& chain) {
    if (!GetService<MatchInputService>()->IsSpellChainValid(chain, false)) return Hide();
    shownChain = &chain;
    const auto* const look = GetService<ManaService>()->GetMatchDefinition(chain.First()->Attachment()->ManaType());
    std::vector<Vector3> points;
    for (const GridEntry* entry : chain.entries) {
        const auto* const card = GridOf(chain.owner).GetEntryVisualizer(entry);
        // One card without a view removes the whole line. `Hide` also clears `shownChain`, so the
        // line stays away until the next signal, even if the view appears a frame later.
        if (!card) return Hide();
        Vector3 point = card->GetTransform().Position();
        // Takes x and y from the card but the depth from this object, so that the line stays in
        // its own plane.
        point.z = GetTransform().Position().z;
        points.push_back(point);
    }
    for (const auto& line : lineRenderers) {
        // Without a definition for this type of mana the line keeps its former colours.
        if (look) line->SetColors(look->trailColor, look->trailColor);
        line->SetPoints(points);
        line->SetEnabled(true);
    }
}

void CastTrailProjector::Hide() {
    shownChain = nullptr;
    for (const auto& line : lineRenderers) line->SetEnabled(false);
}

void InvalidCastStartVisualizer::Describe(engine::Description<InvalidCastStartVisualizer>& d) {
    d.Base<Component>().Fields<&InvalidCastStartVisualizer::hintWidget>();
}

void InvalidCastStartVisualizer::OnStarted() {
    Hear<InvalidCastStartSignal>(this, &InvalidCastStartVisualizer::Show);
    Hear<PlayerGridInputFinishedSignal>(this, &InvalidCastStartVisualizer::Hide);
    Hear<MatchFinishedSignal>(this, &InvalidCastStartVisualizer::Hide);
}

void InvalidCastStartVisualizer::Show(GridCoordinates cell) {
    invalidCastOngoing = true;
    Vector3 place = GridOf(GetService<PlayerService>()->GetLocalPlayer()).GetWorldPosition(cell);
    place.z = 0;
    hintWidget->Show(place);
}

void InvalidCastStartVisualizer::Hide() {
    // The finish signal follows touches without a hint too, and the end of the match may come on
    // top. The exchange passes on just one `Hide` for any number of `Show` calls before it.
    if (std::exchange(invalidCastOngoing, false)) hintWidget->Hide();
}

void ManaDropProjector::Describe(engine::Description<ManaDropProjector>& d) {
    d.Base<Component>().Fields<&ManaDropProjector::emitter, &ManaDropProjector::imploder>();
}

engine::Routine ManaDropProjector::Fly(engine::Ref<engine::Transform> target) {
    // The target is set before the emitter plays, so that it is known from the first particle on.
    imploder->targetPos = target;
    emitter->Play();
    co_await engine::Seconds(emitter->Duration());
    emitter->Stop();
}

void ManaDropController::Describe(engine::Description<ManaDropController>& d) {
    d.Base<Component>().Fields<&ManaDropController::dropProjector, &ManaDropController::dropPivot>();
}

void ManaDropController::OnStarted() { Hear<DropManaSignal>(this, &ManaDropController::OnManaDropped); }

void ManaDropController::OnManaDropped(const ManaDropData& drop) {
    if (!drop.player->IsLocalPlayer() || drop.player->HasMaxLevel()) return;
    const engine::Ref<ManaDropProjector> original =
        drop.customDropProjector.IsSet()
            ? engine::The<engine::Assets>().LoadTemplate(drop.customDropProjector.RuntimeKey()).Get<ManaDropProjector>()
            : dropProjector;
    // A new instance for each drop, so that drops which overlap don't move or stop each other.
    ManaDropProjector& projector = Instantiate(*original, &Object());
    // The position has to be set before the routine starts the emission, or the particles would
    // not rise from the source card.
    projector.GetTransform().SetPosition(GridOf(drop.player).GetWorldPosition(drop.source->Coordinates()));
    StartRoutine(Show(&projector));
}

// Runs on the controller, while `Emit` runs its routine on the projector. So the wait doesn't
// depend on the object that is destroyed at its end.
engine::Routine ManaDropController::Show(engine::Ref<ManaDropProjector> projector) {
    const engine::RoutineHandle emission = projector->Emit(dropPivot);
    co_await engine::Finished(emission);
    engine::Destroy(&projector->Object());
}

}
