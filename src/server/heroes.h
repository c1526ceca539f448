#pragma once

#include "server/call.h"

namespace quintara::match {
struct SpellTreeSpell;
}

// An account keeps its heroes as the wire records that the game gets. A hero at level 0 is locked, and a spell that
// is not listed is locked. Adding a hero or a spell invalidates references to the others.
namespace quintara::server {

backend::BackendHero* FindUnlockedHero(Account& account, int characterId);  // or null
backend::BackendHero& FindOrAddHero(Account& account, const player::CharacterDefinition& character);

// An account may have been stored when decks had other places: its spells move to the places of today, default spells
// fill the new ones, and unlocked heroes get these.
void AdaptDecks(Call& call, Account& account);

backend::BackendSpell* FindSpell(backend::BackendHero& hero, int slotId);  // null while it is locked

backend::BackendHero& ActiveHero(Account& account);
const backend::BackendHero& ActiveHero(const Account& account);

// Refuses the request when the hero is gone from the game.
const player::CharacterDefinition& CharacterOf(const Call& call, const backend::BackendHero& hero);

// These leave alone what is unlocked already.
backend::BackendHero& UnlockHero(Call& call, Account& account, const player::CharacterDefinition& character);
backend::BackendSpell& UnlockSpell(Call& call, Account& account, backend::BackendHero& hero,
                                   const match::SpellTreeSpell& slot);

void AddXp(Call& call, Account& account, backend::BackendHero& hero, int xp);

// Keeps the rating at the least one of the hero's level or above. Each new highest rank raises the team bonus; the
// result tells whether there was one.
bool SetElo(Call& call, Account& account, backend::BackendHero& hero, int elo);

}
