#pragma once

#include <string>

namespace quintara::drive {

class Playtest;

// Sends the cheat "NAME ARGUMENTS" for the current device when it has logged in, and applies the answer. The account
// has developer rights only for this request, so the screens remain those of a player.
void RunCheat(Playtest& playtest, const std::string& command);

}
