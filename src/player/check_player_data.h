#pragma once

#include <string>
#include <vector>

namespace quintara::player {

// Checks what the game requires of areas, rewards and the look of heroes, beyond a correct format.
std::vector<std::string> CheckPlayerData();

}
