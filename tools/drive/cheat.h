#pragma once

#include <string>

namespace quintara::drive {

class Playtest;

// Sends "NAME ARGUMENTS" to the server's cheats for the current device, once it has logged in, and applies the answer.
// The account is a developer only for this request, so the screens stay those of a player.
void RunCheat(Playtest& playtest, const std::string& command);

}
