/*
 * Describes the four tables that give each authored class of speed or duration its ticks.
 */
#include "match/spells/spell_durations.h"

namespace quintara::match {

void SpellDurationDefinitions::Describe(engine::Description<SpellDurationDefinitions>& d) {
    using D = SpellDurationDefinitions;
    d.Base<Asset>().Fields<&D::castSpeeds, &D::statusEffectDurations, &D::executionSpeeds, &D::tokenLifeTimes>();
}

}
