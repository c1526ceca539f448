#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// What the match expects of spells, tokens and heroes, beyond that each can be read.
std::vector<std::string> CheckMatchData();

}
