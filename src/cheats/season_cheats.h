#pragma once

#include "cheats/game_cheater.h"

namespace quintara::cheats {

Cheat ClearSeasonRewardsCheat();
Cheat SeasonResetCheat();     // shows the end of a made-up season
Cheat ToggleEventLogCheat();  // logs what happens to the current season, until it is used again

}
