#pragma once

#include <string>
#include <string_view>

namespace quintara::app {

// A random text that stays the same until the game is uninstalled. It differs for each purpose.
std::string GetInstallationId(std::string_view purpose);

}
