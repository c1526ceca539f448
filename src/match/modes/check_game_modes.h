#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// What the modules of each authored mode expect of it: others that stand before them, and ids that replays can name.
std::vector<std::string> CheckGameModes();

}
