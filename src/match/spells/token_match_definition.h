#pragma once

#include <vector>

#include "match/effects/effect_visuals.h"
#include "match/spells/token_definition.h"
#include "match/spells/token_effect.h"

namespace quintara::match {

enum class ETokenVisualAnchors { Token, Owner, Creator };

// What is shown and heard from one event of a token to another.
struct TokenEventVisualizerConfig {
    static void Describe(engine::Description<TokenEventVisualizerConfig>& d);

    ETokenEvents startEvent = ETokenEvents::Spawned;
    std::vector<ETokenEvents> endEvents;
    bool oneShot = false;
    float spawnDelay = 0;              // in seconds
    app::AssetReference visualEffect;  // a VisualEffect
    ETokenVisualAnchors anchor = ETokenVisualAnchors::Token;
    EHeroAttachmentAnchors heroAnchor = EHeroAttachmentAnchors::Ground;  // of the owner or creator
    bool attachToAnchor = false;                                         // and move with it
};
struct TokenEventAudioConfig {
    static void Describe(engine::Description<TokenEventAudioConfig>& d);

    const ui::AAudioProvider* audioProvider = nullptr;
    ETokenEvents startEvent = ETokenEvents::Spawned;
    std::vector<ETokenEvents> endEvents;
    float playDelay = 0;  // in seconds
    bool loop = false;
};
// What is shown and heard of a token. Several tokens may share one.
struct TokenEventConfig : engine::Asset {
    static void Describe(engine::Description<TokenEventConfig>& d);

    std::vector<TokenEventVisualizerConfig> visuals;
    std::vector<TokenEventAudioConfig> audio;
};

// What a token is in the match.
class TokenMatchDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<TokenMatchDefinition>& d);
    ITokenEffect* InstantiateEffect(const TokenEntryAttachment& token) const {
        return effectDefinition->GetEffect(token);
    }

    const TokenEventConfig *localPlayerEventConfig = nullptr, *opponentEventConfig = nullptr;  // by whose grid it is on
    const ATokenEffectDefinition* effectDefinition = nullptr;
    app::AssetReference candidateVisuals;
};

}
