/*
 * Describes the fields of the spell charge definitions to the asset system, with each derived type
 * building on its base.
 */
#include "match/spells/player_modifiers.h"

namespace quintara::match {

void ASpellChargeCalculationDefinition::Describe(engine::Description<ASpellChargeCalculationDefinition>& d) {
    d.Base<Asset>()
        .Field<&ASpellChargeCalculationDefinition::notes>("Notes")
        .Fields<&ASpellChargeCalculationDefinition::customProjector>();
}

void SpellLengthSpellChargeCalculationDefinition::Describe(
    engine::Description<SpellLengthSpellChargeCalculationDefinition>& d) {
    // Naming the base keeps the inherited notes and projector in this type's description.
    d.Base<ASpellChargeCalculationDefinition>()
        .Fields<&SpellLengthSpellChargeCalculationDefinition::multiplier,
                &SpellLengthSpellChargeCalculationDefinition::additive>();
}

}
