/*
 * Keeps the modifier views of a card in step with its modifier map. SetData subscribes to the map
 * and draws its present state; later signals pass the whole map to UpdatedState again. The
 * subclasses derive their display from that map and do not follow single changes, so a switch to
 * another card works like any other update.
 */
#include "match/view/grid/entry_modifier_views.h"

#include "match/grid/grid_entry_attachments.h"
#include "match/view/hear.h"

namespace quintara::match {

void AEntryModifierVisualizer::SetData(GridEntry* const& newEntry) {
    EntryModifierMap& modifiers = newEntry->Attachment()->ModifierMap;
    shown = &modifiers;
    // The listener stays on the old map when the view gets another card, so it captures its own
    // map to compare it with the current one.
    modifiers.ModifierUpdatedSignal.AddListener(Guarded(this, [&modifiers](AEntryModifierVisualizer* view) {
        // Ignores the modifiers of cards that it showed earlier.
        if (view->shown == &modifiers) view->UpdatedState(modifiers);
    }));
    // The signal reports later changes; what the card already carries has to be drawn here.
    UpdatedState(modifiers);
}

void EntryModifierVisualsController::UpdatedState(const EntryModifierMap& modifiers) {
    // This also clears the badges of the previous card, except those whose id the new card has
    // too.
    std::erase_if(badges, [&](const auto& badge) {
        if (modifiers.GetModifierCount(badge.first) > 0) return false;
        engine::Destroy(badge.second.Get());
        return true;
    });
    for (const AGridEntryModifier* modifier : modifiers.GetModifiers()) {
        const app::AssetReference& original = modifier->Visualizer();
        // Modifiers with the same id share a badge: ids 4, 4 and 7 give two badges. Those without
        // a visualizer get none.
        if (!original.IsSet() || badges.contains(modifier->ModifierId())) continue;
        badges[modifier->ModifierId()] =
            &Instantiate(engine::The<engine::Assets>().LoadTemplate(original.RuntimeKey()), &Object());
    }
}

void DisabledEntryModifierVisualizer::Describe(engine::Description<DisabledEntryModifierVisualizer>& d) {
    d.Base<ARendererComponent>().Fields<&DisabledEntryModifierVisualizer::disabledState>();
}

void DisabledEntryModifierVisualizer::UpdatedState(const EntryModifierMap& modifiers) {
    disabledState->SetActive(modifiers.HasModifier<DisableGridEntryModifier>());
}

void PowerBonusModVisualizer::Describe(engine::Description<PowerBonusModVisualizer>& d) {
    d.Base<ARendererComponent>().Fields<&PowerBonusModVisualizer::visuals, &PowerBonusModVisualizer::buffTxt>();
}

void PowerBonusModVisualizer::UpdatedState(const EntryModifierMap& modifiers) {
    // Starts at 1, the neutral value of a product.
    int bonus = 1;
    for (const AGridEntryModifier* modifier : modifiers.GetModifiers()) {
        const auto* const power = dynamic_cast<const SpellPowerModifierGridEntryModifier*>(modifier);
        if (power) bonus *= power->Multiplier();
    }
    // Depends on the presence of a modifier and not on the product, so a lone multiplier of 1
    // still shows "x1".
    const bool isShown = modifiers.HasModifier<SpellPowerModifierGridEntryModifier>();
    visuals->SetActive(isShown);
    if (isShown) buffTxt->SetText(ui::FixedLocalizedText("x" + std::to_string(bonus)));
}

}
