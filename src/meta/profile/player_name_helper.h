#pragma once

#include <string_view>

namespace quintara::meta::PlayerNameHelper {

// In UTF-16 code units.
constexpr int MinPlayerNameLength = 3;
constexpr int MaxPlayerNameLength = 30;

bool IsPlayerNameValid(std::string_view name);  // checks the length, and whether the fonts have all characters

}
