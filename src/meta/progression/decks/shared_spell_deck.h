#pragma once

#include <string>

#include "match/spells/spell_card.h"

namespace quintara::player {
class Hero;
class HeroSpellDeck;
class IPlayerProfile;
}

namespace quintara::meta {

// A hero's deck as one player shows it to others. It may come from anybody, so the hero, the spells and their levels
// may be anything.
struct SharedSpellDeck {
    static SharedSpellDeck FromHero(
        const player::Hero& hero);  // the active deck, like the next one of the local player
    static SharedSpellDeck FromHeroDeck(const player::HeroSpellDeck& deck);
    static SharedSpellDeck FromProfile(const player::IPlayerProfile& profile);

    static void Transfer(auto& bytes, auto& deck) {
        bytes(deck.playerName, deck.heroDefinitionId, deck.heroLevel, deck.skinDefinitionId, deck.isBossBot,
              deck.cards);
    }

    std::string playerName;
    int heroDefinitionId = -1;
    int heroLevel = 0;  // below 1 when it is not known
    int skinDefinitionId = -1;
    bool isBossBot = false;
    match::SpellCardDeck cards;  // by slot
};

}
