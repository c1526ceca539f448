/*
 * Tells the engine which fields make up a mana type and its ring colour entries.
 */
#include "match/players/mana_definition.h"

#include "engine/ui/sprites.h"
#include "match/spells/spell_category_definition.h"

namespace quintara::match {

void SpellRingColorEntry::Describe(engine::Description<SpellRingColorEntry>& d) {
    d.Fields<&SpellRingColorEntry::category, &SpellRingColorEntry::color>();
}

// The quoted names differ from the members' in their capital first letter. They are given
// separately, so renaming such a member does not change them.
void ManaDefinition::Describe(engine::Description<ManaDefinition>& d) {
    using D = ManaDefinition;
    d.Base<ADefinition>()
        .Field<&D::name>("Name")
        .Fields<&D::sortOrder, &D::desaturatedIcon, &D::coloredIcon, &D::insignia>()
        .Field<&D::manaColor>("ManaColor")
        .Field<&D::spellIconRingColor>("SpellIconRingColor")
        .Field<&D::ringColorEntries>("RingColorEntries")
        .Fields<&D::matchDefinition, &D::shopCardBackground>()
        .Field<&D::spellCardBackground>("SpellCardBackground");
}

}
