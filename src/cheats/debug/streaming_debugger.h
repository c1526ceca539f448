/*
 * Declares a component that holds one player's name, rating, hero and spells, and sends the
 * details and the deck in separate calls.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/component.h"
#include "replays/streaming_info.h"

namespace quintara::match {
class SpellDefinition;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::cheats {

// Writes the files of `StreamingInfoController` from authored values, to set up the broadcasting software.
class StreamingDebugger : public engine::Component {
public:
    static void Describe(engine::Description<StreamingDebugger>& d);
    void UpdatePlayerInfo();
    void UpdateSpells();

private:
    replays::StreamingInfoController::Config config;
    // Used by both calls, so it has to be changed before values for another player are sent.
    int playerIndex = 0;
    std::string playerName;
    int elo = 0;
    const player::CharacterDefinition* hero = nullptr;
    std::vector<const match::SpellDefinition*> spells;
};

}
