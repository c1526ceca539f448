#pragma once

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/assets.h"

namespace quintara {

// A folder of authored files for the current world, for the length of a test.
class TestAssets {
public:
    TestAssets() { engine::The<engine::Assets>().SetFolder(folder); }
    ~TestAssets() { std::filesystem::remove_all(folder); }

    void Write(const std::string& path, std::string_view text) {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << text;
    }

private:
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("quintara-assets-" + std::to_string(getpid()));
};

}
