#pragma once

#include <string>
#include <vector>

namespace quintara::tutorial {

// What the lessons of the menu need so that each is given, and given once.
std::vector<std::string> CheckLessons();

}
