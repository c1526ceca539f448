#pragma once

#include <string>
#include <vector>

#include "match/engine/card_wave_provider.h"

namespace quintara::app {
class AssetReference;
}
namespace quintara::match {
class AArenaProviderDefinition;
class BotDefinition;
struct MatchResultVO;
}

namespace quintara::tutorial {

struct ATutorialSequenceDefinition;

// A match of the tutorial, in which everything happens as it is written.
struct TutorialLevelDefinition : engine::Asset {
    static void Describe(engine::Description<TutorialLevelDefinition>& d);

    // The controller, if there is one, guides the player through the level, and goes away when the match has finished.
    void StartMatch(const app::AssetReference& controllerPrefab) const;
    match::ICardWaveProvider* CreateWaveProvider(match::QuintaraPlayer* player) const;  // in the match store
    void FinishMatch(const match::MatchResultVO& result) const;  // who wins goes on to the next level

    int levelIndex = 1;
    const match::BotDefinition* opponent = nullptr;
    const ATutorialSequenceDefinition* tutorialSequence = nullptr;
    std::vector<const match::SpellDefinition*> predefinedPlayerDeck;  // in place of the player's own, if there is one
    int randomSeed = -2;                                              // -1: another one each time
    std::vector<match::TutorialWaveVO> predefinedWaves, predefinedBotWaves;
    int spawnSupportCount = 0;
    const match::AArenaProviderDefinition* arenaProvider = nullptr;
};

// A level as a list offers it.
struct TutorialLevelEntryVO {
    const TutorialLevelDefinition* level = nullptr;
    bool isUnlocked = false;
    engine::Signal<const TutorialLevelDefinition&>* loadLevelSignal = nullptr;
};

// The level that the player has reached; the last one when he has finished the tutorial. Null when there is none.
const TutorialLevelDefinition* CurrentTutorialLevel();
bool HasFinishedTutorial();

// The same within other levels than those of the game's database.
using TutorialLevels = std::vector<const TutorialLevelDefinition*>;
const TutorialLevelDefinition* CurrentTutorialLevel(const TutorialLevels& levels);
bool HasFinishedTutorial(const TutorialLevels& levels);
int PlayerLevelProgress();  // the index of the next level; -1 at first

}
