#pragma once

#include <string>
#include <vector>

#include "engine/promise.h"

namespace quintara::player {
class Hero;
class HeroSpellDeck;
struct MapReward;
}

// What the player has chosen and sees at once, while the backend only learns of it by a request whose answer holds no
// user. Until that request is answered, the users in other answers may still have the old choice. The device stores the
// hero, skins and decks until the backend has confirmed them, so that they outlast the end of the game.
namespace quintara::backend::UnsavedChoices {

// What a choice is about. A stored choice itself is a list of ids.
inline const std::string activeHero = "chosenHero";
std::string SkinOf(const player::Hero& hero);
std::string SpellsOf(const player::HeroSpellDeck& deck);
std::string EmotesOf(int heroDefinitionId);
std::string HeroesOf(const player::MapReward& quest);

// For choices that end with their request: answers must leave them as they are while they are awaited.
engine::Promise<> Await(const std::string& choice, const engine::Promise<>& request);
bool IsAwaited(const std::string& choice);

void Store(const std::string& choice, const std::vector<int>& ids);  // before its request is sent
// Stores the choice until the backend has confirmed or refused it.
engine::Promise<> Await(const std::string& choice, const std::vector<int>& ids, const engine::Promise<>& request);
bool Contain(const std::string& choice);

// Returns the ids that count when an answer brings those of the backend: an unsaved choice, unless another device has
// changed them there.
std::vector<int> Merge(const std::string& choice, const std::vector<int>& backendIds);

// Sends the skins and spells whose request has failed, or was never sent.
void SendSkinsAndSpells();

}
