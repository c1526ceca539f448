#pragma once

#include <string>
#include <vector>

namespace quintara::meta {

// Every widget and intro of the rewards dialog has a template, of the class that the dialog expects there.
std::vector<std::string> CheckRewardTemplates();

}
