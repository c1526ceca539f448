#pragma once

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <string>

#include "engine/assets.h"

namespace quintara {

// A temporary folder with authored files for the current world.
class TestAssets {
public:
    TestAssets() { engine::The<engine::Assets>().SetFolder(folder); }
    ~TestAssets() { std::filesystem::remove_all(folder); }

    void Write(const std::string& path, std::string_view text) {
        std::filesystem::create_directories((folder / path).parent_path());
        std::ofstream(folder / path) << text;
    }
    // Makes the game's own files available here, except for these folders. Only these folders may be written to.
    void LinkGameFiles(const std::set<std::string>& except) {
        std::filesystem::create_directories(folder);
        for (const auto& each : std::filesystem::directory_iterator(gameFolder)) {
            const auto name = each.path().filename();
            if (!except.contains(name)) std::filesystem::create_symlink(each.path(), folder / name);
        }
    }

private:
    std::filesystem::path gameFolder = std::filesystem::absolute(engine::The<engine::Assets>().Folder());
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("quintara-assets-" + std::to_string(getpid()));
};

}
