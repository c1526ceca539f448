/*
 * Fills a scroll with the icon of a spell and the card background of its mana type, and asks for
 * the spell's tooltip on a user action. Init must come first, since the spell is null until then.
 */
#include "match/view/hud/spell_scroll.h"

#include "core/messaging/global_context.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_definition.h"
#include "ui/dialogs/tooltip_signals.h"

namespace quintara::match {

void UIScrollObjectScript::Describe(engine::Description<UIScrollObjectScript>& d) {
    using D = UIScrollObjectScript;
    d.Base<Component>()
        .Field<&D::scrollSpriteRenderer>("ScrollSpriteRenderer")
        .Fields<&D::animator, &D::cardBackground>()
        .Call<&D::Reveal>("Reveal")
        .Call<&D::UserActionTooltip>("UserActionTooltip");
}

void UIScrollObjectScript::Init(const SpellDefinition& newSpell) {
    // Routines left from an earlier spell must not go on with the new one.
    StopAllRoutines();
    spell = &newSpell;
    cardBackground->SetSprite(newSpell.manaType->spellCardBackground);
    scrollSpriteRenderer->SetSprite(newSpell.visuals.icon);
}

void UIScrollObjectScript::UserActionTooltip() {
    core::GlobalContext::GetSignal<ui::ShowSpellTooltipSignal>().Dispatch(spell);
}

}
