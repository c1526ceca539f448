#pragma once

#include <initializer_list>
#include <string>
#include <vector>

namespace quintara::engine {

// What a feature demands of its data, beyond that it can be read. It runs when all assets are loaded, and returns a
// line for each fault.
using AssetRule = std::vector<std::string> (*)();

// Loads every file below assets/, asks the rules, and returns all that is wrong, a line for each fault.
std::vector<std::string> CheckAssets(std::initializer_list<AssetRule> rules);

}
