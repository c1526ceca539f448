#pragma once

#include <string>

#include "match/spells/spell_card.h"

namespace quintara::player {
class Hero;
class HeroSpellDeck;
class IPlayerProfile;
}

namespace quintara::meta {

// A hero's deck that one player shows to others. It can come from any client, so the hero, the spells and their levels
// must be validated.
struct SharedSpellDeck {
    // The active deck; this and the next only take the local player's heroes.
    static SharedSpellDeck FromHero(const player::Hero& hero);
    static SharedSpellDeck FromHeroDeck(const player::HeroSpellDeck& deck);
    static SharedSpellDeck FromProfile(const player::IPlayerProfile& profile);

    static void Transfer(auto& bytes, auto& deck) {
        bytes(deck.playerName, deck.heroDefinitionId, deck.heroLevel, deck.skinDefinitionId, deck.isBossBot,
              deck.cards);
    }

    std::string playerName;
    int heroDefinitionId = -1;
    int heroLevel = 0;  // below 1: unknown
    int skinDefinitionId = -1;
    bool isBossBot = false;
    match::SpellCardDeck cards;  // one for each slot
};

}
