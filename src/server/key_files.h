#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "backend/shared/keys.h"

namespace quintara::server {

// Reads the keys from a data folder. The first start generates them and stores them in a file that only its owner can
// read. With an empty path they are not stored.
backend::Keys LoadKeys(const std::filesystem::path& folder);

// Replaces the file atomically. Only its owner can read the new one.
void WritePrivateFile(const std::filesystem::path& file, std::string_view content);

}
