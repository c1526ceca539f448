/*
 * Shows one spell as a scroll, with its icon and the card background of its mana type. Init has to
 * come first, because UserActionTooltip sends the spell stored there.
 */
#include "ui/widgets/spell_scroll.h"

#include "core/messaging/global_context.h"
#include "match/players/contracts/mana_definition.h"
#include "match/spells/contracts/spell_definition.h"
#include "ui/contracts/tooltip_signals.h"

namespace quintara::ui {

void UIScrollObjectScript::Describe(engine::Description<UIScrollObjectScript>& d) {
    d.Base<Component>()
        .Field<&UIScrollObjectScript::scrollSpriteRenderer>("ScrollSpriteRenderer")
        .Field<&UIScrollObjectScript::animator>("animator")
        .Field<&UIScrollObjectScript::cardBackground>("cardBackground")
        .Call<&UIScrollObjectScript::Reveal>("Reveal")
        .Call<&UIScrollObjectScript::UserActionTooltip>("UserActionTooltip");
}

void UIScrollObjectScript::Init(const match::SpellDefinition& newSpell) {
    // Routines from an earlier spell must not carry on over the new one.
    StopAllRoutines();
    // Only the address is kept, so the definition has to outlive its use here.
    spell = &newSpell;
    cardBackground->SetSprite(newSpell.manaType->spellCardBackground);
    scrollSpriteRenderer->SetSprite(newSpell.visuals.icon);
}

void UIScrollObjectScript::UserActionTooltip() {
    core::GlobalContext::GetSignal<ShowSpellTooltipSignal>().Dispatch(spell);
}

}
