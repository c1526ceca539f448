/*
 * Looks up the spells of a hero's tree and answers questions about its slots and mana types. The
 * spell lookups all search the slot list from the front: unlock level and index both build on
 * `GetSpellSlotBySpellId`, and each turns a missing slot into its own marker value. Nothing here
 * changes a tree, so the returned slot pointers point straight into its list.
 */
#include "match/spells/spell_tree.h"

#include <algorithm>

#include "match/players/mana_definition.h"
#include "player/character_definition.h"

namespace quintara::match {

// Returns the address of the element inside the vector, not of a copy; `GetSpellIndex` relies on
// that.
static const SpellTreeSpell* OrNull(const std::vector<SpellTreeSpell>& spells, auto found) {
    return found == spells.end() ? nullptr : &*found;
}

void SpellTreeDefinition::Describe(engine::Description<SpellTreeDefinition>& d) {
    using D = SpellTreeDefinition;
    d.Base<ADefinition>().Field<&D::info>("Info").Fields<&D::spells, &D::deckRules, &D::draft, &D::manaDropCycle>();
}

const SpellTreeSpell* SpellTreeDefinition::GetSpellSlot(int id) const {
    return OrNull(spells, std::ranges::find(spells, id, &SpellTreeSpell::id));
}

const SpellTreeSpell* SpellTreeDefinition::GetSpellSlotBySpellId(int spellDefinitionId) const {
    // Reads the id through `slot.spell`, so the slots searched need a spell.
    return OrNull(spells,
                  std::ranges::find(spells, spellDefinitionId, [](const auto& slot) { return slot.spell->Id(); }));
}

int SpellTreeDefinition::GetSpellUnlockLevel(const SpellDefinition& spell) const {
    const SpellTreeSpell* slot = GetSpellSlotBySpellId(spell.Id());
    // A slot without an unlock level also yields -1 by default, so `HasSpell` is false for it as
    // well.
    return slot ? slot->spellUnlockLevel : -1;
}

int SpellTreeDefinition::GetSpellIndex(const SpellDefinition& spell) const {
    const SpellTreeSpell* slot = GetSpellSlotBySpellId(spell.Id());
    // The distance from the first element is the index, so the third slot gives 2.
    return slot ? static_cast<int>(slot - spells.data()) : NoIndex;
}

std::vector<const ManaDefinition*> SpellTreeDefinition::GetUsedManaTypes() const {
    std::vector<const ManaDefinition*> used;
    for (const ManaDefinition* mana : manaDropCycle) {
        // Keeps the order of first appearance and skips the null entries: a cycle of A, null, B, A
        // gives A, B.
        if (mana && std::ranges::find(used, mana) == used.end()) used.push_back(mana);
    }
    return used;
}

bool SpellTreeDefinition::HasManaType(const ManaDefinition* manaDefinition) const {
    return manaDefinition && std::ranges::any_of(manaDropCycle, [&](const ManaDefinition* mana) {
               // A null entry matches nothing here, although it stands for any type.
               return mana && *mana == *manaDefinition;
           });
}

SpellCardDeck SpellTreeDefinition::GetDefaultDeck() const {
    SpellCardDeck deck;
    for (const SpellTreeSpell& slot : spells) {
        // Index 0 is a valid position, so only negative ones are left out. Each chosen spell is
        // added once.
        if (slot.defaultSlotIndex >= 0) deck.Add(1, slot.spell);
    }
    return deck;
}

void SpellTreeDatabase::Describe(engine::Description<SpellTreeDatabase>& d) {
    d.Base<Asset>().Fields<&SpellTreeDatabase::spellTrees>();
}

const SpellTreeDefinition* SpellTreeDatabase::GetSpellTreeById(int id) const {
    const auto found = std::ranges::find(spellTrees, id, &SpellTreeDefinition::Id);
    return found == spellTrees.end() ? nullptr : *found;
}

void SpellTreeSpell::Describe(engine::Description<SpellTreeSpell>& d) {
    using D = SpellTreeSpell;
    d.Fields<&D::id, &D::spell, &D::spellUnlockLevel, &D::defaultSlotIndex, &D::status>();
}

void SpellTreeRulesDefinition::Describe(engine::Description<SpellTreeRulesDefinition>& d) {
    d.Base<Asset>().Fields<&SpellTreeRulesDefinition::deckRules>();
}

void SpellTreeContentDraftDefinition::Describe(engine::Description<SpellTreeContentDraftDefinition>& d) {
    d.Base<Asset>().Fields<&SpellTreeContentDraftDefinition::content, &SpellTreeContentDraftDefinition::spells>();
}

}
