#pragma once

#include <string>
#include <string_view>

namespace quintara::drive {

class Playtest;

// Runs one line of a script. A step that fails throws.
void RunStep(Playtest& playtest, std::string_view line);

std::string Look(Playtest& playtest);  // what the step "look" prints
std::string StepsHelp();

}
