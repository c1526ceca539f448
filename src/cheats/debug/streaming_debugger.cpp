/*
 * Passes authored player details or a deck to a StreamingInfoController. One is built for each
 * call, so changes to config apply from the next call on.
 */
#include "cheats/debug/streaming_debugger.h"

#include "match/spells/spell_card.h"
#include "player/character_definition.h"
#include "player/match_data.h"

namespace quintara::cheats {

void StreamingDebugger::Describe(engine::Description<StreamingDebugger>& d) {
    using D = StreamingDebugger;
    d.Base<Component>()
        .Fields<&D::config, &D::playerIndex, &D::playerName, &D::elo, &D::hero, &D::spells>()
        .Call<&D::UpdatePlayerInfo>("UpdatePlayerInfo")
        .Call<&D::UpdateSpells>("UpdateSpells");
}

void StreamingDebugger::UpdatePlayerInfo() {
    // Only three values are set; the rest of the profile keeps its defaults.
    player::MatchPlayerData profile;
    profile.characterDefinitionId = engine::Ref(hero)->Id();
    profile.playerName = playerName;
    profile.elo = elo;
    replays::StreamingInfoController(config).UpdatePlayerInfo(playerIndex, profile);
}

void StreamingDebugger::UpdateSpells() {
    match::SpellCardDeck deck;
    // Each card is added at level 1, as the authored list holds no levels.
    for (const match::SpellDefinition* spell : spells) deck.Add(1, spell);
    replays::StreamingInfoController(config).UpdatePlayerDeck(playerIndex, deck);
}

}
