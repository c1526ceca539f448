/*
 * Lists the fields of a spellbook for the engine's description, in which `type` alone gets an
 * explicit name, "bookType".
 */
#include "meta/progression/spellbook_definition.h"

#include "match/players/mana_definition.h"
#include "player/character_definition.h"

namespace quintara::meta {

void SpellbookDefinition::Describe(engine::Description<SpellbookDefinition>& d) {
    using D = SpellbookDefinition;
    d.Base<ADefinition>().Field<&D::type>("bookType").Fields<&D::theme, &D::hero, &D::mana, &D::description>();
}

}
