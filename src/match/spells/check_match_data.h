#pragma once

#include <string>
#include <vector>

namespace quintara::match {

// Checks what the match requires of spells, tokens and heroes beyond a correct format.
std::vector<std::string> CheckMatchData();

}
