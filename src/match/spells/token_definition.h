#pragma once

#include "match/spells/spell_definition.h"

namespace quintara::match {

class TokenDetailsDefinition;
class TokenMatchDefinition;

struct TokenDescription {
    static void Describe(engine::Description<TokenDescription>& d);
    const TokenDetailsDefinition* details = nullptr;
};

// A card that effects put on a grid, and that has an effect of its own while it lies there.
class TokenDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<TokenDefinition>& d);

    bool HasMeta(EEffectMetaInformation required) const;
    bool HasMeta(const MetaInformation& required) const { return HasAllMeta(metaInformation, required); }

    engine::Sprite icon;
    TokenDescription description;
    const TokenMatchDefinition* matchDefinition = nullptr;
    const ManaDefinition* manaType = nullptr;
    ETokenLifeTimes lifeTime = ETokenLifeTimes::Normal;
    bool isConsumable = false;         // it may be part of any chain
    bool canBeClearedByBoard = false;  // when its grid is blocked
    MetaInformation metaInformation;
};

}
