#pragma once

#include "match/spells/spell_definition.h"

namespace quintara::match {

class TokenDetailsDefinition;
class TokenMatchDefinition;

struct TokenDescription {
    static void Describe(engine::Description<TokenDescription>& d);
    const TokenDetailsDefinition* details = nullptr;
};

// A card that an effect puts on a grid. It has an effect of its own as long as it is there.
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
    bool isConsumable = false;         // any chain may contain it
    bool canBeClearedByBoard = false;  // whether it is removed when a blocked grid is cleared
    MetaInformation metaInformation;
};

}
