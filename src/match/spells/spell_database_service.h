#pragma once

#include <vector>

#include "core/messaging/binding.h"
#include "match/spells/spell_tree.h"

namespace quintara::player {
class AreaDefinition;
struct SpellDatabase;
}

namespace quintara::match {

class BotDefinition;

// Finds spells. The functions that return a pointer return null if there is none.
class SpellDatabaseService : public core::IService {
public:
    explicit SpellDatabaseService(const player::SpellDatabase& database) : spellDatabase(database) {}

    const SpellDefinition* GetSpell(int id) const;
    std::vector<const SpellDefinition*> GetSpells(const std::vector<int>& spellIds) const;  // skips unknown ids
    const SpellCategoryDefinition* GetSpellCategory(int level) const;

    // Returns the spells that pass all filters, in their order. A spell that is in several trees is returned several
    // times.
    struct SpellFilter {
        const ManaDefinition* manaType = nullptr;                     // null: any; empty lists below also mean any
        std::vector<const SpellCategoryDefinition*> categories = {};  // must be one of these
        MetaInformation meta = {};                                    // must have all of these
    };
    std::vector<const SpellDefinition*> GetFilteredSpellList(const std::vector<const SpellDefinition*>& spells,
                                                             const std::vector<const SpellTreeDefinition*>& spellTrees,
                                                             const SpellFilter& filter) const;

    // Creates the deck of a bot: its authored deck with random changes by its options.
    SpellCardDeck GetBotDeck(const BotDefinition& bot, int botPowerElo, int botSkillElo, float randomnessFactor) const;
    static bool IsSpellAvailableInArea(const BotDefinition& bot, const player::AreaDefinition& area,
                                       const SpellDefinition& spell);

private:
    const player::SpellDatabase& spellDatabase;
};

}
