#pragma once

#include <string>
#include <string_view>

#include "ui/localization/localized_text.h"

namespace quintara::player::PlayerNameHelper {

// In UTF-16 code units.
constexpr int MinPlayerNameLength = 3;
constexpr int MaxPlayerNameLength = 30;

// Checks the length without needless spaces, which the backend removes.
bool HasValidLength(std::string_view name);

// Also checks whether the game can draw all characters, and whether any of them can be seen.
bool IsPlayerNameValid(std::string_view name);

}

namespace quintara::player {

// The name of a player as another player's game has sent it. It is cut to the maximal length of names, and line breaks
// are removed, so that no part of it looks like a text of the game.
ui::SharedText SentName(std::string name);

}
