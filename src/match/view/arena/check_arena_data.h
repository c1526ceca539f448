#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// Tells which arenas, heroes and emotes of the game could not be shown in a match.
std::vector<std::string> CheckArenaData();

}
