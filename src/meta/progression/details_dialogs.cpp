/*
 * Builds the context for a spell that a hero owns. The hero is reached through the spell's owner
 * and that owner's owner, so both must be set.
 */
#include "meta/progression/details_dialogs.h"

#include "match/spells/owned_spell.h"
#include "player/hero.h"

namespace quintara::meta {

std::shared_ptr<SpellDetailsDialogContext> SpellDetailsDialogContext::CreateFromSpellVo(
    const match::SpellVO& spell, ESpellDetailsInteraction interactions) {
    auto context = std::make_shared<SpellDetailsDialogContext>(spell.owner->owner->Definition(),
                                                               *spell.SpellDefinition(), spell.Level());
    context->useSpellInstance = true;
    context->interactions = interactions;
    return context;
}

}
