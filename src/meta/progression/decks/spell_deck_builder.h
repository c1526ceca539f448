#pragma once

namespace quintara::match {
class SpellCardDeck;
class SpellTreeDefinition;
}
namespace quintara::player {
class HeroSpellDeck;
class HeroSpellTree;
}

// Takes the deck of another player over into one of the local player's.
namespace quintara::meta::SpellDeckBuilder {

constexpr int MinRequiredSpells = 5;  // so many of a deck's spells must be unlocked to copy it

// The deck has a card for each slot, and all of them are spells of the tree.
bool IsValidHeroDeck(const match::SpellTreeDefinition& spellTree, const match::SpellCardDeck& deck);
int GetAvailableSpellCount(const player::HeroSpellTree& spellTree, const match::SpellCardDeck& deck);  // unlocked ones
bool IsDeckCopyable(const player::HeroSpellTree& spellTree, const match::SpellCardDeck& deck);

// Slots whose spell is locked keep what they have. False, with nothing changed, when the deck is not valid. The caller
// tells the game and the backend.
bool BuildDeck(player::HeroSpellDeck& target, const match::SpellCardDeck& source);

}
