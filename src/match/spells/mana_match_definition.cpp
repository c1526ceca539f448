/*
 * Tells the engine which fields of a mana type's match look can be set in data, in addition to
 * those of the Asset base.
 */
#include "match/spells/mana_match_definition.h"

#include "engine/ui/sprites.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

void ManaMatchDefinition::Describe(engine::Description<ManaMatchDefinition>& d) {
    using D = ManaMatchDefinition;
    d.Base<Asset>()
        .Fields<&D::spawnTrail, &D::trailColor, &D::miniGridIcon, &D::manaCardBackground, &D::manaCardIcon,
                &D::selectionBorderFrames, &D::selectionBackgroundColor, &D::entryCandidateVisuals,
                &D::impactAudioProvider>();
}

}
