#pragma once

#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "match/spells/spell_card.h"
#include "match/spells/spell_category_definition.h"

namespace quintara::player {
struct SpellTreeContentDefinition;
}

namespace quintara::match {

enum class ESpellSlotState { DEVELOPMENT, COMING_SOON, RELEASED, EVENT_POOL };

// A spell that a hero can own. Players' records identify it by the slot's id.
struct SpellTreeSpell {
    static void Describe(engine::Description<SpellTreeSpell>& d);

    int id = -1;
    const SpellDefinition* spell = nullptr;
    int spellUnlockLevel = -1;  // unlockable from an area with this `spellUnlockLevel` on; negative: never
    int defaultSlotIndex = -1;  // the position in the deck of a new hero; negative: not in that deck
    ESpellSlotState status = ESpellSlotState::RELEASED;
};

class SpellTreeRulesDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellTreeRulesDefinition>& d);
    std::vector<SpellCategoryRule> deckRules;
};

// Designers' draft of a tree. The game doesn't use it.
class SpellTreeContentDraftDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellTreeContentDraftDefinition>& d);

    const player::SpellTreeContentDefinition* content = nullptr;
    std::vector<const SpellDefinition*> spells;
};

// The spells of a hero. A spell is found by its id; if several slots have it, the first one is used.
class SpellTreeDefinition : public app::ADefinition {
public:
    static constexpr int NoIndex = 9999;

    static void Describe(engine::Description<SpellTreeDefinition>& d);

    const std::vector<SpellCategoryRule>& DeckRules() const { return deckRules->deckRules; }

    const SpellTreeSpell* GetSpellSlot(int id) const;  // this and the next one return null if there is none
    const SpellTreeSpell* GetSpellSlotBySpellId(int spellDefinitionId) const;
    int GetSpellUnlockLevel(const SpellDefinition& spell) const;  // -1 if it is not in the tree
    bool HasSpell(const SpellDefinition& spell) const { return GetSpellUnlockLevel(spell) >= 0; }
    int GetSpellIndex(const SpellDefinition& spell) const;

    std::vector<const ManaDefinition*> GetUsedManaTypes() const;  // without duplicates
    bool HasManaType(const ManaDefinition* manaDefinition) const;
    SpellCardDeck GetDefaultDeck() const;

    std::string info;  // for designers
    std::vector<SpellTreeSpell> spells;
    const SpellTreeRulesDefinition* deckRules = nullptr;
    const SpellTreeContentDraftDefinition* draft = nullptr;
    std::vector<const ManaDefinition*> manaDropCycle;  // for card waves; null entries mean any type
};

class SpellTreeDatabase : public engine::Asset {
public:
    static void Describe(engine::Description<SpellTreeDatabase>& d);
    const SpellTreeDefinition* GetSpellTreeById(int id) const;  // or null

    std::vector<const SpellTreeDefinition*> spellTrees;
};

class SpellTreeDatabaseService : public core::IService {
public:
    explicit SpellTreeDatabaseService(const SpellTreeDatabase& database) : spellTreeDatabase(database) {}
    const SpellTreeDefinition* GetSpellTree(int id) const { return spellTreeDatabase.GetSpellTreeById(id); }

private:
    const SpellTreeDatabase& spellTreeDatabase;
};

}
