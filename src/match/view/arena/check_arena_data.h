#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// Reports arenas, heroes and emotes that a match could not show.
std::vector<std::string> CheckArenaData();

}
