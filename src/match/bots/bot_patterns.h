#pragma once

#include <limits>
#include <vector>

#include "engine/assets.h"
#include "match/spells/spell_definition.h"

namespace quintara::match {

class TokenDefinition;

// A pattern for spells. A field that is not set matches every spell.
class BotSpellDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<BotSpellDefinition>& d);

    bool Matches(const SpellDefinition& spell) const;
    bool Matches(const SpellDefinition& spell, int chainLength) const {
        return chainLength >= minLength && chainLength <= maxLength && Matches(spell);
    }

    // Matches these spells, and those that have all of these effects.
    std::vector<const SpellDefinition*> spellTypes;
    MetaInformation implicitEffects;
    // Matches spells that need one of these types of mana.
    std::vector<const ManaDefinition*> mana;
    // Excludes spells that have all of these effects, and spells of these categories.
    MetaInformation excludedMeta;
    std::vector<const SpellCategoryDefinition*> excludedSpellCategories;

    int minLength = 0;
    int maxLength = std::numeric_limits<int>::max();
    bool isPotentiallyDeadly = false;  // for an opponent's cast: matches only if it could kill the bot
};

// A pattern for tokens. All fields that are set must match.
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
