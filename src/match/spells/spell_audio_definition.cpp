/*
 * Describes a spell sound's two fields, including them by name so that data can fill them.
 */
#include "match/spells/spell_audio_definition.h"

#include "ui/sound/audio_definitions.h"

namespace quintara::match {

void SpellAudioDefinition::Describe(engine::Description<SpellAudioDefinition>& d) {
    d.Field<&SpellAudioDefinition::repeat>("Repeat").Field<&SpellAudioDefinition::audioProvider>("AudioProvider");
}

}
