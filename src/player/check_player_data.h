#pragma once

#include <string>
#include <vector>

namespace quintara::player {

// What the game expects of the world, its rewards, and the looks of heroes, beyond that each can be read.
std::vector<std::string> CheckPlayerData();

}
