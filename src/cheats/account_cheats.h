#pragma once

#include "cheats/game_cheater.h"

// Cheats for the account and its settings.
namespace quintara::cheats {

Cheat ResetAccountCheat();  // removes the player from this device and quits
Cheat UserImportCheat();    // logs in as another player at the next start, if his account accepts this device
Cheat SetLogLevelCheat();
Cheat SetPapertrailEnabledCheat();
Cheat PlayAdCheat();

}
