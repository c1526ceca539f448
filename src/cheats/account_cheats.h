#pragma once

#include "cheats/game_cheater.h"

// Cheats around the account and its settings.
namespace quintara::cheats {

Cheat ResetAccountCheat();  // forgets the player on this device, and quits
Cheat UserImportCheat();    // becomes another player at the next start, if he accepts this device
Cheat SetLogLevelCheat();
Cheat SetPapertrailEnabledCheat();
Cheat PlayAdCheat();

}
