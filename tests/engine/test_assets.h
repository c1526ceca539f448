#pragma once

#include <filesystem>
#include <fstream>
#include <set>
#include <string>

#include "engine/assets.h"
#include "scratch_folder.h"

namespace quintara {

// A temporary folder with authored files for the current world.
class TestAssets {
public:
    TestAssets() { engine::The<engine::Assets>().SetFolder(folder.path); }

    void Write(const std::string& path, std::string_view text) {
        std::filesystem::create_directories((folder.path / path).parent_path());
        std::ofstream(folder.path / path) << text;
    }
    // Makes the game's own files available here, except for these folders. Only these folders may be written to.
    void LinkGameFiles(const std::set<std::string>& except) {
        for (const auto& each : std::filesystem::directory_iterator(gameFolder)) {
            const auto name = each.path().filename();
            if (!except.contains(name)) std::filesystem::create_symlink(each.path(), folder.path / name);
        }
    }

private:
    std::filesystem::path gameFolder = std::filesystem::absolute(engine::The<engine::Assets>().Folder());
    ScratchFolder folder;
};

}
