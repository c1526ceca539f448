#pragma once

#include <string>
#include <vector>

namespace quintara::meta {

// Checks that each widget and intro of the rewards dialog has a template of the expected class. Returns the faults.
std::vector<std::string> CheckRewardTemplates();

}
