#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// Checks that each authored mode can be started, played and finished: its modules have their data and the modules that
// they need, its matches have a last tick, and replays can refer to all modules by id.
std::vector<std::string> CheckGameModes();

}
