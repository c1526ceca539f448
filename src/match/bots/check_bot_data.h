#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// What it takes to find an opponent for every player, and for a bot to play in every match.
std::vector<std::string> CheckBotData();

}
