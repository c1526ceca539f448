#pragma once

#include <limits>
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

// The preference that stores the reached tutorial level, and its value after the last level.
constexpr const char* TUTORIAL_LEVEL_INDEX = "tutorial_level_index";
constexpr int tutorialFinished = std::numeric_limits<int>::max();

// A match of the tutorial, with authored decks and waves.
struct TutorialLevelDefinition : engine::Asset {
    static void Describe(engine::Description<TutorialLevelDefinition>& d);

    // The controller is optional. It guides the player through the level, and is destroyed after the match.
    void StartMatch(const app::AssetReference& controllerPrefab) const;
    match::ICardWaveProvider* CreateWaveProvider(match::QuintaraPlayer* player) const;  // owned by the match store
    void FinishMatch(const match::MatchResultVO& result) const;  // after a victory, the next level follows

    int levelIndex = 1;
    const match::BotDefinition* opponent = nullptr;
    const ATutorialSequenceDefinition* tutorialSequence = nullptr;
    // If not empty, used instead of the player's own deck.
    std::vector<const match::SpellDefinition*> predefinedPlayerDeck;
    int randomSeed = -2;  // -1: a random one
    std::vector<match::TutorialWaveVO> predefinedWaves, predefinedBotWaves;
    int spawnSupportCount = 0;
    const match::AArenaProviderDefinition* arenaProvider = nullptr;
};

// An entry in a list of levels.
struct TutorialLevelEntryVO {
    const TutorialLevelDefinition* level = nullptr;
    bool isUnlocked = false;
    engine::Signal<const TutorialLevelDefinition&>* loadLevelSignal = nullptr;
};

// The level that the player has reached. After the tutorial it is the last one; null if there are no levels.
const TutorialLevelDefinition* CurrentTutorialLevel();
bool HasFinishedTutorial();

// The same functions for other levels than those of the database.
using TutorialLevels = std::vector<const TutorialLevelDefinition*>;
const TutorialLevelDefinition* CurrentTutorialLevel(const TutorialLevels& levels);
bool HasFinishedTutorial(const TutorialLevels& levels);
int PlayerLevelProgress();  // the index of the next level; -1 at first

}
