#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// Checks that there is an opponent for every player, and that bots can play in every match.
std::vector<std::string> CheckBotData();

}
