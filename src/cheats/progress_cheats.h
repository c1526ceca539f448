#pragma once

#include "cheats/game_cheater.h"

// Cheats that change the player's progress.
namespace quintara::cheats {

constexpr int tutorialReset = -1;

Cheat SetTutorialProgressCheat(std::string name, int tutorialProgress);
Cheat ReloadMenuCheat();
Cheat UnlockEverythingCheat();
Cheat UnlockWorldCheat();  // until the next update of the user from the backend
Cheat WinMatchCheat();
Cheat LoseMatchCheat();
Cheat PremiumizeCheat(std::string name, int premiumScore);
Cheat ResetSpellRequestCheat();
Cheat UpdateAchievementsCheat(std::string name, int counter, int collectedRewards);
Cheat ScrambleRankDeltaCheat();

}
