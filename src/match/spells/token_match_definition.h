#pragma once

#include <vector>

#include "match/effects/effect_visuals.h"
#include "match/spells/token_definition.h"
#include "match/spells/token_effect.h"

namespace quintara::match {

enum class ETokenVisualAnchors { Token, Owner, Creator };

// A visual effect that is shown from one event of a token to another.
struct TokenEventVisualizerConfig {
    static void Describe(engine::Description<TokenEventVisualizerConfig>& d);

    ETokenEvents startEvent = ETokenEvents::Spawned;
    std::vector<ETokenEvents> endEvents;
    bool oneShot = false;
    float spawnDelay = 0;              // in seconds
    app::AssetReference visualEffect;  // a `VisualEffect`
    ETokenVisualAnchors anchor = ETokenVisualAnchors::Token;
    // Where on the hero, if the anchor is the owner or creator.
    EHeroAttachmentAnchors heroAnchor = EHeroAttachmentAnchors::Ground;
    bool attachToAnchor = false;  // whether it moves with the anchor
};
struct TokenEventAudioConfig {
    static void Describe(engine::Description<TokenEventAudioConfig>& d);

    const ui::AAudioProvider* audioProvider = nullptr;
    ETokenEvents startEvent = ETokenEvents::Spawned;
    std::vector<ETokenEvents> endEvents;
    float playDelay = 0;  // in seconds
    bool loop = false;
};
// The visual effects and sounds of a token. Several tokens may share them.
struct TokenEventConfig : engine::Asset {
    static void Describe(engine::Description<TokenEventConfig>& d);

    std::vector<TokenEventVisualizerConfig> visuals;
    std::vector<TokenEventAudioConfig> audio;
};

// The effect and look of a token in the match.
class TokenMatchDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<TokenMatchDefinition>& d);
    ITokenEffect* InstantiateEffect(const TokenEntryAttachment& token) const {
        return effectDefinition->GetEffect(token);
    }

    // For tokens on the local player's grid, and for others.
    const TokenEventConfig *localPlayerEventConfig = nullptr, *opponentEventConfig = nullptr;
    const ATokenEffectDefinition* effectDefinition = nullptr;
    app::AssetReference candidateVisuals;
};

}
