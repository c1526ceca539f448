#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// Each authored mode can be entered, played and left: its modules have their data and the others that they need, its
// matches have a last tick, and replays can name what it consists of.
std::vector<std::string> CheckGameModes();

}
