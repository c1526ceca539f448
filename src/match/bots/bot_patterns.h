#pragma once

#include <limits>
#include <vector>

#include "engine/assets.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

class TokenDefinition;

// Describes spells. Without anything filled in it is every spell.
class BotSpellDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<BotSpellDefinition>& d);

    bool Matches(const SpellDefinition& spell) const;
    bool Matches(const SpellDefinition& spell, int chainLength) const {
        return chainLength >= minLength && chainLength <= maxLength && Matches(spell);
    }

    // It is one of these spells, or has all of the effects.
    std::vector<const SpellDefinition*> spellTypes;
    MetaInformation implicitEffects;
    // It needs one of these types of mana.
    std::vector<const ManaDefinition*> mana;
    // It has not all of these effects, and is of none of the categories.
    MetaInformation excludedMeta;
    std::vector<const SpellCategoryDefinition*> excludedSpellCategories;

    int minLength = 0;
    int maxLength = std::numeric_limits<int>::max();
    bool isPotentiallyDeadly = false;  // of an opponent's cast: counts only when it could kill
};

// Describes tokens in the same way. What is filled in must all hold.
class BotTokenDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<BotTokenDefinition>& d);

    bool Matches(const TokenDefinition& token) const;

    MetaInformation implicitTokenMetaInformation;
    const ManaDefinition* implicitTokenManaType = nullptr;
    std::vector<const TokenDefinition*> explicitTokenTypes;
};

// A note of designers: a spell that is worth a chain of that length. No bot reads it.
struct BotTrickDefinition : engine::Asset {
    static void Describe(engine::Description<BotTrickDefinition>& d);

    const SpellDefinition* spell = nullptr;
    int chainLength = 0;
};

}
