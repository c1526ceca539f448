#pragma once

#include "server/call.h"

namespace quintara::match {
struct SpellTreeSpell;
}

// Accounts store heroes in the records that are sent to the game. A hero with level 0 is locked, and so is a spell that
// is not listed. Adding a hero or spell invalidates references to the others.
namespace quintara::server {

backend::BackendHero* FindUnlockedHero(Account& account, int characterId);  // or null
backend::BackendHero& FindOrAddHero(Account& account, const player::CharacterDefinition& character);

// Converts the decks of accounts that were stored when decks had other slots or heroes other spells: spells move to the
// current slots, and default spells fill free ones, which also unlocks them. A deck that fits is not changed.
void AdaptDecks(Call& call, Account& account);

backend::BackendSpell* FindSpell(backend::BackendHero& hero, int slotId);  // null if it is locked

backend::BackendHero& ActiveHero(Account& account);
const backend::BackendHero& ActiveHero(const Account& account);

// Refuses the request if the hero has been removed from the game.
const player::CharacterDefinition& CharacterOf(const Call& call, const backend::BackendHero& hero);

// These do nothing if it is already unlocked.
backend::BackendHero& UnlockHero(Call& call, Account& account, const player::CharacterDefinition& character);
backend::BackendSpell& UnlockSpell(Account& account, backend::BackendHero& hero, const match::SpellTreeSpell& slot);

void AddXp(Call& call, Account& account, backend::BackendHero& hero, int xp);

// The rating can't fall below the minimum of the hero's level. Each new highest rank raises the team bonus. Returns
// whether there was one.
bool SetElo(Call& call, Account& account, backend::BackendHero& hero, int elo);

}
