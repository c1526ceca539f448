#pragma once

#include <initializer_list>
#include <string>
#include <vector>

namespace quintara::engine {

// A feature's own check of its data. It runs after all assets are loaded, and returns one line per fault.
using AssetRule = std::vector<std::string> (*)();

// Loads every file below assets/, runs the rules, and returns one line per fault.
std::vector<std::string> CheckAssets(std::initializer_list<AssetRule> rules);

}
