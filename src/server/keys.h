#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "backend/shared/keys.h"

namespace quintara::server {

// Reads the keys of a data folder. At the first start they are drawn and written to a file that only its owner can
// read. Without a folder they are only drawn.
backend::Keys LoadKeys(const std::filesystem::path& folder);

// Replaces the file in one step by one that only its owner can read.
void WritePrivateFile(const std::filesystem::path& file, std::string_view content);

}
