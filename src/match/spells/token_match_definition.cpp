/*
 * Lists the authored fields that link a token's match definition to its effect, visuals and
 * sounds.
 */
#include "match/spells/token_match_definition.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

void TokenEventVisualizerConfig::Describe(engine::Description<TokenEventVisualizerConfig>& d) {
    using D = TokenEventVisualizerConfig;
    d.Fields<&D::startEvent, &D::endEvents, &D::oneShot, &D::spawnDelay, &D::visualEffect, &D::anchor, &D::heroAnchor,
             &D::attachToAnchor>();
}

void TokenEventAudioConfig::Describe(engine::Description<TokenEventAudioConfig>& d) {
    using D = TokenEventAudioConfig;
    d.Fields<&D::audioProvider, &D::startEvent, &D::endEvents, &D::playDelay, &D::loop>();
}

void TokenEventConfig::Describe(engine::Description<TokenEventConfig>& d) {
    d.Base<Asset>().Fields<&TokenEventConfig::visuals, &TokenEventConfig::audio>();
}

void TokenMatchDefinition::Describe(engine::Description<TokenMatchDefinition>& d) {
    using D = TokenMatchDefinition;
    // The two event configs are separate references, so a token can look and sound different on
    // the local player's grid, while its single effect definition applies to both sides.
    d.Base<Asset>()
        .Fields<&D::localPlayerEventConfig, &D::opponentEventConfig, &D::effectDefinition, &D::candidateVisuals>();
}

}
