#pragma once

#include <string>
#include <string_view>

namespace quintara::app {

// A random text that stays the same for as long as the game is installed; another one for each purpose.
std::string GetInstallationId(std::string_view purpose);

}
