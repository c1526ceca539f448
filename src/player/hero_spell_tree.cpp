/*
 * Holds a hero's spells and the decks built from them. The tree creates one spell object per slot
 * of its definition, and the decks share these objects, so an updated spell shows up in each deck
 * that contains it. Moves by the player go through `AssignSpellToSlot`, which checks them, while
 * `Update` applies a list of slot ids by position. A tree's byte record holds its spells but not
 * its decks; the index of the active deck is kept per character in the user storage.
 */
#include "player/hero_spell_tree.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "core/messaging/global_context.h"
#include "engine/log.h"
#include "match/spells/owned_spell.h"
#include "player/hero.h"
#include "player/user_storage_service.h"

namespace quintara::player {

using core::GlobalContext::GetService;

// Each spell is compared with the full amount, not with what is left after the others. With 100
// soft currency, upgrades for 60 and 80 both count as purchaseable. The cost is only dereferenced
// once an upgrade is known to exist.
static void CountUpgrade(const match::SpellVO& spell, int availableSoftCurrency, UpgradeCount& count) {
    if (!spell.HasUpgradeAvailable()) return;
    ++count.upgradeable;
    if (availableSoftCurrency >= spell.GetUpgradeCost()->softCurrency) ++count.purchaseable;
}

HeroSpellDeck::HeroSpellDeck(HeroSpellTree& spellTree, int deckIndex) : spellTree(spellTree), deckIndex(deckIndex) {
    // The slots must exist before the spells are placed, since the loop below writes into them by
    // index.
    for (const auto* category : backend::rules::DeckCategories(*spellTree.SpellTreeDefinition())) {
        deckSlots.emplace_back(category);
    }
    for (const auto& spell : spellTree.SpellList()) {
        const int slotIndex = spell->SpellSlotDefinition().defaultSlotIndex;
        // Spells without a valid default slot stay out of the deck. If two spells name the same
        // slot, the later one in the list takes it.
        if (IsValidSlotIndex(slotIndex)) deckSlots[slotIndex].spell = spell;
    }
}

HeroSpellDeck::~HeroSpellDeck() = default;

int HeroSpellDeck::SlotCount() const { return static_cast<int>(deckSlots.size()); }

// Gives -1 if the spell is not in the deck, which callers use as "no slot".
int HeroSpellDeck::GetSlotIndex(const match::SpellDefinition* spell) const {
    for (int i = 0; i < SlotCount(); ++i) {
        if (deckSlots[i].spell && deckSlots[i].spell->SpellDefinition() == spell) return i;
    }
    return -1;
}

match::SpellVO* HeroSpellDeck::GetActiveSpell(int slotIndex) const {
    return IsValidSlotIndex(slotIndex) ? deckSlots[slotIndex].spell.get() : nullptr;
}

bool HeroSpellDeck::IsSlotAcceptingSpell(int slotIndex, const match::SpellVO& spell) const {
    // The index has to be checked first, because the last condition reads the slot. `HasSpell`
    // rejects spells of another hero's tree.
    return IsValidSlotIndex(slotIndex) && spellTree.HasSpell(spell) && !spell.IsLocked() &&
           *deckSlots[slotIndex].category == *spell.SpellDefinition()->category;
}

bool HeroSpellDeck::AssignSpellToSlot(int slotIndex, match::SpellVO& spell) {
    if (!IsSlotAcceptingSpell(slotIndex, spell)) return false;
    const int current = GetSlotIndex(spell.SpellDefinition());
    // A spell that is already in the deck trades places, so it doesn't appear twice: assigning B
    // to slot 0 of A, B gives B, A. A spell from outside replaces the old one: assigning C gives
    // C, B. It is fetched from the tree again because the slot needs shared ownership.
    if (current >= 0)
        std::swap(deckSlots[current].spell, deckSlots[slotIndex].spell);
    else
        deckSlots[slotIndex].spell = spellTree.GetSpellBySlotId(spell.SpellSlotDefinitionId());
    return true;
}

bool HeroSpellDeck::ReplaceSpell(const match::SpellVO& spellToReplace, match::SpellVO& newSpell) {
    // If the spell to replace is not in the deck, its index is -1, and the assignment is refused.
    return AssignSpellToSlot(GetSlotIndex(spellToReplace.SpellDefinition()), newSpell);
}

void HeroSpellDeck::Update(std::span<const int> spellSlotIds) {
    // Surplus ids are ignored, and slots without a known id keep their spell. For the ids 11 and
    // 99 with 99 unknown, only slot 0 changes.
    for (std::size_t i = 0; i < std::min(spellSlotIds.size(), deckSlots.size()); ++i) {
        if (auto spell = spellTree.GetSpellBySlotId(spellSlotIds[i])) deckSlots[i].spell = std::move(spell);
    }
}

match::SpellCardDeck HeroSpellDeck::GetCardDeck() const {
    match::SpellCardDeck cards;
    for (const match::DeckSlot& slot : deckSlots) {
        // Empty slots are skipped, so a position among the cards need not match the slot index.
        if (slot.spell) cards.Add(slot.spell);
    }
    return cards;
}

UpgradeCount HeroSpellDeck::GetDeckUpgradeCount(int availableSoftCurrency) const {
    UpgradeCount count;
    for (const match::DeckSlot& slot : deckSlots) {
        if (slot.spell) CountUpgrade(*slot.spell, availableSoftCurrency, count);
    }
    return count;
}

HeroDeckStorage::HeroDeckStorage(HeroSpellTree& spellTree, int deckCount) {
    // The decks all start with the same default spells and differ only after changes.
    for (int i = 0; i < deckCount; ++i) decks.push_back(std::make_unique<HeroSpellDeck>(spellTree, i));
}

HeroSpellDeck* HeroDeckStorage::GetSpellDeck(int deckIndex) const {
    return IsValidDeckIndex(deckIndex) ? decks[deckIndex].get() : nullptr;
}

bool HeroDeckStorage::SetActiveDeck(int deckIndex) {
    if (!IsValidDeckIndex(deckIndex)) return false;
    activeDeck = deckIndex;
    return true;
}

std::vector<match::SpellCardDeck> HeroDeckStorage::GetSpellCardDecks() const {
    std::vector<match::SpellCardDeck> cardDecks;
    for (const auto& deck : decks) cardDecks.push_back(deck->GetCardDeck());
    return cardDecks;
}

static std::vector<std::shared_ptr<match::SpellVO>> MakeSpells(HeroSpellTree* owner) {
    std::vector<std::shared_ptr<match::SpellVO>> spells;
    for (const match::SpellTreeSpell& slot : owner->SpellTreeDefinition()->spells) {
        spells.push_back(std::make_shared<match::SpellVO>(slot));
        // Spells point back to their tree, so the tree must stay at its address.
        spells.back()->owner = owner;
    }
    return spells;
}

// This relies on the members being declared in this order: `MakeSpells` reads `definition` through
// `this`, and the decks pick their default spells from `spellList`.
HeroSpellTree::HeroSpellTree(const match::SpellTreeDefinition* definition)
    : definition(definition),
      spellList(MakeSpells(this)),
      deckStorage(*this, backend::rules::spellDeckCount) {}

match::SpellVO* HeroSpellTree::GetSpell(const match::SpellDefinition* spell) const {
    return GetSpellByDefinitionId(spell->Id());
}

match::SpellVO* HeroSpellTree::GetSpellByDefinitionId(int id) const {
    const auto found =
        std::ranges::find(spellList, id, [](const auto& spell) { return spell->SpellDefinition()->Id(); });
    return found == spellList.end() ? nullptr : found->get();
}

std::shared_ptr<match::SpellVO> HeroSpellTree::GetSpellBySlotId(int spellSlotId) const {
    const auto found = std::ranges::find(spellList, spellSlotId, &match::SpellVO::SpellSlotDefinitionId);
    return found == spellList.end() ? nullptr : *found;
}

bool HeroSpellTree::HasSpell(const match::SpellVO& spell) const {
    // Compares addresses, so a copy with the same slot id, such as one read from bytes, doesn't
    // count as a spell of this tree.
    return GetSpellBySlotId(spell.SpellSlotDefinitionId()).get() == &spell;
}

bool HeroSpellTree::UpdateSpell(const match::SpellVO& newSpell) {
    if (match::SpellVO* const spell = GetSpell(newSpell.SpellDefinition())) {
        // The values go into the existing object. Replacing the object would leave the decks with
        // the old spell.
        spell->UpdateSpell(newSpell);
        return true;
    }
    engine::Log::Warning("Spell does not exist in SpellTree anymore: Spell {0}", newSpell.SpellDefinition()->Path());
    return false;
}

UpgradeCount HeroSpellTree::GetUpgradeCount(int availableSoftCurrency) const {
    UpgradeCount count;
    for (const auto& spell : spellList) CountUpgrade(*spell, availableSoftCurrency, count);
    return count;
}

void HeroSpellTree::Write(engine::ByteWriter& bytes) const {
    bytes(definition->Id());
    // The count lets `Read` get past the record even if the tree no longer exists.
    bytes.WriteCount(spellList.size());
    for (const auto& spell : spellList) spell->Write(bytes);
}

std::unique_ptr<HeroSpellTree> HeroSpellTree::Read(engine::ByteReader& bytes) {
    const auto* definition = GetService<match::SpellTreeDatabaseService>()->GetSpellTree(bytes.Read<int>());
    if (!definition) engine::Log::Warning("Spell Tree does not exist anymore!");
    auto tree = definition ? std::make_unique<HeroSpellTree>(definition) : nullptr;
    // The loop also runs without a tree, so that `Hero::Read` gets the reader at the end of the
    // record. Spells that the record lacks keep their initial values.
    for (std::size_t left = bytes.ReadCount(); left > 0; --left) {
        const auto spell = match::SpellVO::Read(bytes, definition);
        // `tree` is null without a definition, so this relies on `SpellVO::Read` returning nothing
        // in that case.
        if (spell) tree->UpdateSpell(*spell);
    }
    return tree;
}

// The key uses the character id, for example "deckIndex_12", as local heroes have no backend id.
// Changing its form would lose the stored choices.
static std::string KeyOf(const Hero& hero) { return "deckIndex_" + std::to_string(hero.Definition().Id()); }

void HeroDeckIndexCommand::Execute(Hero& hero, int deckIndex) {
    // Only an accepted index is stored, so an invalid one doesn't overwrite the last choice.
    if (hero.DeckStorage().SetActiveDeck(deckIndex)) {
        GetService<UserStorageService>()->SetValue(KeyOf(hero), deckIndex);
    }
}

void HeroDeckIndexCommand::LoadDeckIndices(const std::vector<std::shared_ptr<Hero>>& heroes) {
    const auto storage = GetService<UserStorageService>();
    // Heroes without a stored value get deck 0. A stored index that is not valid is refused, and
    // the current deck stays active. Setting it directly on the storage avoids writing the value
    // back.
    for (const auto& hero : heroes) hero->DeckStorage().SetActiveDeck(storage->GetValue(KeyOf(*hero), 0));
}

}
