/*
 * Fills tooltip cells with the icon and name of a spell, and can show a sample tooltip for
 * debugging. The sample takes its spells from the spell tree of the local player's active hero.
 */
#include "social/clans/log/spell_list_tooltip_widget.h"

#include "engine/random.h"
#include "engine/world.h"
#include "match/spells/spell_details.h"
#include "match/spells/spell_tree.h"
#include "player/game_state.h"

namespace quintara::social {

void SpellListTooltipCell::Describe(engine::Description<SpellListTooltipCell>& d) {
    d.Base<DynamicCellRenderer<const match::SpellDefinition>>()
        .Fields<&SpellListTooltipCell::icon, &SpellListTooltipCell::nameTxt>();
}

void SpellListTooltipCell::OnDataApplied(const match::SpellDefinition& spell) {
    icon->SetSprite(spell.visuals.icon);
    // Passes on a localization key, not finished text.
    nameTxt->SetKey(spell.description->name);
}

void SpellListTooltipWidget::Describe(engine::Description<SpellListTooltipWidget>& d) {
    using D = SpellListTooltipWidget;
    d.Base<TooltipWidget>().Fields<&D::layout, &D::debugSpellCount>().Call<&D::DebugMe>("DebugMe");
}

void SpellListTooltipWidget::DebugMe() {
    const auto& slots = player::LocalUser().ActiveHero().Definition().spellTree->spells;
    std::vector<const match::SpellDefinition*> spells;
    for (int i = 0; i < debugSpellCount; ++i) {
        // Each draw is independent, so the same spell can appear twice.
        spells.push_back(slots.at(engine::The<engine::Random>().Int(0, static_cast<int>(slots.size()))).spell);
    }
    // The cells are set before Show, so the tooltip opens with its new content.
    SetContent(spells);
    Show({});
}

}
