#pragma once

#include <string>
#include <string_view>

namespace quintara::replays {

// Writes a file into a folder of the game's data, in place of one that is there, and returns its path: empty, with a
// line in the log, when there can be no such folder. The name must not lead elsewhere.
std::string SaveFile(std::string_view folder, std::string_view name, std::string_view content);

}
