#pragma once

#include <cstdint>
#include <vector>

#include "engine/description.h"

namespace quintara::match {
class ManaDefinition;
class SpellCardDeck;
class SpellCategoryDefinition;
class SpellDefinition;
class TokenDefinition;
}

namespace quintara::player {

// All spells of the game, with their mana types, tokens and categories. Getters return null if there is no such id.
struct SpellDatabase {
    static void Describe(engine::Description<SpellDatabase>& d);

    const match::SpellDefinition* GetSpell(std::int64_t id) const;
    const match::ManaDefinition* GetMana(std::int64_t id) const;
    const match::TokenDefinition* GetToken(std::int64_t id) const;
    bool IsHighestCategory(const match::SpellCategoryDefinition& category) const;

    std::vector<const match::SpellDefinition*> spells;
    std::vector<const match::ManaDefinition*> manaDefinitions;
    std::vector<const match::TokenDefinition*> tokens;
    std::vector<const match::SpellCategoryDefinition*> spellCategories;  // by ascending level
    int highestCategoryLevel = -1;
};

// An authored deck. All cards have level 1.
struct SerializedDeck {
    static void Describe(engine::Description<SerializedDeck>& d);
    match::SpellCardDeck ToCardDeck() const;

    std::vector<const match::SpellDefinition*> scrolls;
};

}
