#pragma once

#include <string>
#include <string_view>

namespace quintara::replays {

// The path of a file in a folder of the game's data, which is made: empty, with a line in the log, when there can be no
// such folder. The name must not lead elsewhere.
std::string PathToSave(std::string_view folder, std::string_view name);

// Writes the file, in place of one that is there, and returns its path.
std::string SaveFile(std::string_view folder, std::string_view name, std::string_view content);

}
