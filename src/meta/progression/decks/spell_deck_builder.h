#pragma once

namespace quintara::match {
class SpellCardDeck;
class SpellTreeDefinition;
}
namespace quintara::player {
class HeroSpellDeck;
class HeroSpellTree;
}

// Copies the deck of another player into one of the local player's.
namespace quintara::meta::SpellDeckBuilder {

constexpr int MinRequiredSpells = 5;  // to copy a deck, the player needs this many of its spells

// Whether the deck has a card for each slot, and all of them are spells of the tree.
bool IsValidHeroDeck(const match::SpellTreeDefinition& spellTree, const match::SpellCardDeck& deck);
int GetAvailableSpellCount(const player::HeroSpellTree& spellTree, const match::SpellCardDeck& deck);  // unlocked ones
bool IsDeckCopyable(const player::HeroSpellTree& spellTree, const match::SpellCardDeck& deck);

// Slots whose spell is locked keep their content. Returns false and changes nothing if the deck is invalid. The caller
// must report the change to the game and the backend.
bool BuildDeck(player::HeroSpellDeck& target, const match::SpellCardDeck& source);

}
