#pragma once

#include <string>
#include <string_view>

namespace quintara::match {

// Returns the path of a file in a folder of the game's data, and creates the folder. If that fails, the path is empty
// and the error is logged. The name must not contain other folders.
std::string PathToSave(std::string_view folder, std::string_view name);

// Writes the file, replacing an existing one, and returns its path.
std::string SaveFile(std::string_view folder, std::string_view name, std::string_view content);

}
