#pragma once

#include <string>
#include <vector>

namespace quintara::tutorial {

// Checks the data of the menu's lessons: each must be able to start, and none may be listed twice. Returns the faults.
std::vector<std::string> CheckLessons();

}
