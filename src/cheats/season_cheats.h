#pragma once

#include "cheats/game_cheater.h"

namespace quintara::cheats {

Cheat ClearSeasonRewardsCheat();
Cheat SeasonResetCheat();     // shows the end of a simulated season
Cheat ToggleEventLogCheat();  // logs changes of the current season until it is used again

}
