#pragma once

#include <memory>
#include <span>
#include <vector>

#include "core/messaging/command.h"
#include "engine/bytes.h"
#include "engine/signal.h"

namespace quintara::match {
struct DeckSlot;
class SpellCardDeck;
class SpellDefinition;
class SpellTreeDefinition;
class SpellVO;
}

namespace quintara::player {

class Hero;
class HeroSpellTree;

// The number of spells with enough spell points for an upgrade, and how many of them the player can pay for. Each is
// compared with the whole balance.
struct UpgradeCount {
    int upgradeable = 0, purchaseable = 0;
};

// A row of slots, each for a spell of one category.
class HeroSpellDeck {
public:
    HeroSpellDeck(HeroSpellTree& spellTree, int deckIndex);
    ~HeroSpellDeck();

    HeroSpellTree& SpellTree() const { return spellTree; }
    int DeckIndex() const { return deckIndex; }
    const std::vector<match::DeckSlot>& DeckSlots() const { return deckSlots; }
    int SlotCount() const;
    bool IsValidSlotIndex(int index) const { return index >= 0 && index < SlotCount(); }
    int GetSlotIndex(const match::SpellDefinition* spell) const;  // or -1
    bool IsSpellActive(const match::SpellDefinition* spell) const { return GetSlotIndex(spell) >= 0; }
    match::SpellVO* GetActiveSpell(int slotIndex) const;  // or null

    bool IsSlotAcceptingSpell(int slotIndex, const match::SpellVO& spell) const;
    // False if the slot doesn't accept the spell. A spell that is already in the deck swaps its slot.
    bool AssignSpellToSlot(int slotIndex, match::SpellVO& spell);
    bool ReplaceSpell(const match::SpellVO& spellToReplace, match::SpellVO& newSpell);
    void Update(std::span<const int> spellSlotIds);  // values from the backend; unknown ids are ignored

    match::SpellCardDeck GetCardDeck() const;
    UpgradeCount GetDeckUpgradeCount(int availableSoftCurrency) const;

private:
    HeroSpellTree& spellTree;
    int deckIndex;
    std::vector<match::DeckSlot> deckSlots;
};

class HeroDeckStorage {
public:
    HeroDeckStorage(HeroSpellTree& spellTree, int deckCount);

    int DeckCount() const { return static_cast<int>(decks.size()); }
    HeroSpellDeck& ActiveDeck() const { return *decks[activeDeck]; }
    bool IsValidDeckIndex(int deckIndex) const { return deckIndex >= 0 && deckIndex < DeckCount(); }
    HeroSpellDeck* GetSpellDeck(int deckIndex) const;  // or null
    bool SetActiveDeck(int deckIndex);                 // false if the index is invalid
    std::vector<match::SpellCardDeck> GetSpellCardDecks() const;

private:
    std::vector<std::unique_ptr<HeroSpellDeck>> decks;
    int activeDeck = 0;
};

// A hero's spells, one for each slot of the authored tree, and three decks of them. The binary record has the tree's
// id, the number of spells, and the spells.
class HeroSpellTree {
public:
    explicit HeroSpellTree(const match::SpellTreeDefinition* definition);

    const match::SpellTreeDefinition* SpellTreeDefinition() const { return definition; }
    const std::vector<std::shared_ptr<match::SpellVO>>& SpellList() const { return spellList; }
    HeroDeckStorage& DeckStorage() { return deckStorage; }
    const HeroDeckStorage& DeckStorage() const { return deckStorage; }

    // This and the next two return null for an unknown spell.
    match::SpellVO* GetSpell(const match::SpellDefinition* spell) const;
    match::SpellVO* GetSpellByDefinitionId(int id) const;
    std::shared_ptr<match::SpellVO> GetSpellBySlotId(int spellSlotId) const;
    bool HasSpell(const match::SpellVO& spell) const;  // compares addresses
    bool UpdateSpell(const match::SpellVO& newSpell);  // copies its level and points
    UpgradeCount GetUpgradeCount(int availableSoftCurrency) const;

    // Returns null if the tree has been removed from the game. The record is read in any case.
    static std::unique_ptr<HeroSpellTree> Read(engine::ByteReader& bytes);
    void Write(engine::ByteWriter& bytes) const;

    Hero* owner = nullptr;  // set by the hero

private:
    const match::SpellTreeDefinition* definition;
    std::vector<std::shared_ptr<match::SpellVO>> spellList;
    HeroDeckStorage deckStorage;
};

class SetDeckIndexSignal : public engine::Signal<Hero&, int> {};

// Stores on this device which deck each hero uses.
class HeroDeckIndexCommand : public core::ICommand<Hero&, int> {
public:
    void Execute(Hero& hero, int deckIndex) override;
    static void LoadDeckIndices(const std::vector<std::shared_ptr<Hero>>& heroes);
};

}
