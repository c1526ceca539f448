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

// Finds spells. Null where there is none.
class SpellDatabaseService : public core::IService {
public:
    explicit SpellDatabaseService(const player::SpellDatabase& database) : spellDatabase(database) {}

    const SpellDefinition* GetSpell(int id) const;
    std::vector<const SpellDefinition*> GetSpells(const std::vector<int>& spellIds) const;  // leaves out unknown ones
    const SpellCategoryDefinition* GetSpellCategory(int level) const;

    // What passes all filters, in order. A spell that has two places comes twice.
    struct SpellFilter {
        const ManaDefinition* manaType = nullptr;                     // null: any, as with the empty lists
        std::vector<const SpellCategoryDefinition*> categories = {};  // one of them
        MetaInformation meta = {};                                    // all of them
    };
    std::vector<const SpellDefinition*> GetFilteredSpellList(const std::vector<const SpellDefinition*>& spells,
                                                             const std::vector<const SpellTreeDefinition*>& spellTrees,
                                                             const SpellFilter& filter) const;

    // What a bot plays with: its authored deck, varied by its options. Another one each time.
    SpellCardDeck GetBotDeck(const BotDefinition& bot, int botPowerElo, int botSkillElo, float randomnessFactor) const;
    static bool IsSpellAvailableInArea(const BotDefinition& bot, const player::AreaDefinition& area,
                                       const SpellDefinition& spell);

private:
    const player::SpellDatabase& spellDatabase;
};

}
