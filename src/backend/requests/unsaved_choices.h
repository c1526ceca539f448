#pragma once

#include <string>
#include <vector>

#include "engine/promise.h"

namespace quintara::player {
class Hero;
class HeroSpellDeck;
}

// The hero, skins and decks that the player has chosen and the backend has not confirmed yet. The device stores each
// choice with what the backend may have instead, so that it also outlasts the end of the game.
namespace quintara::backend::UnsavedChoices {

// What a choice is about. The choice itself is a list of ids.
inline const std::string activeHero = "chosenHero";
std::string SkinOf(const player::Hero& hero);
std::string SpellsOf(const player::HeroSpellDeck& deck);

void Store(const std::string& choice, const std::vector<int>& ids);
// Stores the choice until the request is answered. A refused choice is given up.
engine::Promise<> Await(const std::string& choice, const std::vector<int>& ids, const engine::Promise<>& request);
bool Contain(const std::string& choice);

// Returns the ids that count when an answer brings those of the backend: an unsaved choice, unless another device has
// changed them there.
std::vector<int> Merge(const std::string& choice, const std::vector<int>& backendIds);

// Sends the skins and spells whose request has failed, or was never sent.
void SendSkinsAndSpells();

}
