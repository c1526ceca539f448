#pragma once

#include <string>
#include <vector>

#include "match/engine/card_wave_provider.h"

namespace quintara::match {
class AArenaProviderDefinition;
class BotDefinition;
}

namespace quintara::tutorial {

// A match of the tutorial, in which everything happens as it is written.
struct TutorialLevelDefinition : engine::Asset {
    static void Describe(engine::Description<TutorialLevelDefinition>& d);

    int levelIndex = 1;
    const match::BotDefinition* opponent = nullptr;
    std::vector<const match::SpellDefinition*> predefinedPlayerDeck;  // in place of the player's own, if there is one
    int randomSeed = -2;                                              // -1: another one each time
    std::vector<match::TutorialWaveVO> predefinedWaves, predefinedBotWaves;
    int spawnSupportCount = 0;
    const match::AArenaProviderDefinition* arenaProvider = nullptr;
};

// The level that the player has reached; the last one when he has finished the tutorial.
const TutorialLevelDefinition* CurrentTutorialLevel();
bool HasFinishedTutorial();

}
