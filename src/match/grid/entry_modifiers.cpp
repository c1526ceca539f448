/*
 * Keeps the modifiers of a card and applies their effects. EntryModifierMap calls AttachTo and
 * DetachFrom as modifiers come and go, and the spell power modifier uses these calls to add its
 * power modifier to the card's list or take it out again.
 */
#include "match/grid/entry_modifiers.h"

#include "match/effects/spell_power_modifiers.h"
#include "match/engine/match_store.h"
#include "match/grid/grid_entry_attachments.h"

namespace quintara::match {

void GridEntryInteractionEventDispatcher::ClearListeners() {
    CandidateStateUpdatedSignal.ClearListeners();
    AddedToSpellChainSignal.ClearListeners();
    RemovedFromSpellChainSignal.ClearListeners();
    OnConsumedSignal.ClearListeners();
    UsedByEffectSignal.ClearListeners();
    CastSignal.ClearListeners();
    InvalidInteractionSignal.ClearListeners();
    EntryReachedPositionSignal.ClearListeners();
    LevelChangedSignal.ClearListeners();
}

// The power modifier is created once here, so all cards with this modifier share the same object.
SpellPowerModifierGridEntryModifier::SpellPowerModifierGridEntryModifier(int modifierId, app::AssetReference visualizer,
                                                                         int multiplier)
    : AGridEntryModifier(modifierId, std::move(visualizer)),
      multiplier(multiplier),
      powerModifier(MakeInMatch<MultiplierSpellPowerModifier>(multiplier)) {}

void SpellPowerModifierGridEntryModifier::AttachTo(AGridEntryAttachment& attachment) {
    attachment.SpellPowerModifiers.push_back(powerModifier);
}
// Searches by pointer, so an equal multiplier from another modifier stays on the card.
void SpellPowerModifierGridEntryModifier::DetachFrom(AGridEntryAttachment& attachment) {
    auto& modifiers = attachment.SpellPowerModifiers;
    const auto found = std::ranges::find(modifiers, powerModifier);
    if (found != modifiers.end()) modifiers.erase(found);
}

// Adding the same object again does nothing, so its effect cannot double. Listeners are called
// when the modifier is already listed and attached.
void EntryModifierMap::AddModifier(AGridEntryModifier* modifier) {
    if (std::ranges::find(modifiers, modifier) != modifiers.end()) return;
    modifiers.push_back(modifier);
    modifier->AttachTo(owner);
    ModifierAddedSignal.Dispatch(modifier);
    ModifierUpdatedSignal.Dispatch();
}

// Listeners are called when the modifier is off the list and detached, but the object still exists
// for them.
void EntryModifierMap::RemoveModifier(AGridEntryModifier* modifier) {
    const auto found = std::ranges::find(modifiers, modifier);
    if (found == modifiers.end()) return;
    modifiers.erase(found);
    modifier->DetachFrom(owner);
    ModifierRemovedSignal.Dispatch(modifier);
    ModifierUpdatedSignal.Dispatch();
}

// Counts objects, so two different modifiers with the same id give 2.
int EntryModifierMap::GetModifierCount(int modifierId) const {
    return static_cast<int>(std::ranges::count(modifiers, modifierId, &AGridEntryModifier::ModifierId));
}

}
