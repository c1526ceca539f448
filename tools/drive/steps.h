#pragma once

#include <string>
#include <string_view>

namespace quintara::drive {

class Playtest;

// Executes one line of a script. Throws if the step fails.
void RunStep(Playtest& playtest, std::string_view line);

std::string Look(Playtest& playtest);  // what the step "look" prints
std::string StepsHelp();

}
