#include "match/players/contracts/mana_definition.h"

#include "engine/ui/sprites.h"
#include "match/spells/contracts/spell_category_definition.h"

namespace quintara::match {

void SpellRingColorEntry::Describe(engine::Description<SpellRingColorEntry>& d) {
    d.Field<&SpellRingColorEntry::category>("category").Field<&SpellRingColorEntry::color>("color");
}

void ManaDefinition::Describe(engine::Description<ManaDefinition>& d) {
    d.Base<ADefinition>()
        .Field<&ManaDefinition::name>("Name")
        .Field<&ManaDefinition::sortOrder>("sortOrder")
        .Field<&ManaDefinition::desaturatedIcon>("desaturatedIcon")
        .Field<&ManaDefinition::coloredIcon>("coloredIcon")
        .Field<&ManaDefinition::insignia>("insignia")
        .Field<&ManaDefinition::manaColor>("ManaColor")
        .Field<&ManaDefinition::spellIconRingColor>("SpellIconRingColor")
        .Field<&ManaDefinition::ringColorEntries>("RingColorEntries")
        .Field<&ManaDefinition::matchDefinition>("matchDefinition")
        .Field<&ManaDefinition::shopCardBackground>("shopCardBackground")
        .Field<&ManaDefinition::spellCardBackground>("SpellCardBackground");
}

}
