/*
 * Gives a test a directory of its own, made by the constructor and deleted with all its contents
 * by the destructor.
 */
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

#include "engine/error.h"

namespace quintara {

// An empty folder for the length of a test.
class ScratchFolder {
public:
    ScratchFolder() {
        // mkdtemp replaces the six X in place, so the name has to be a writable string.
        std::string name = std::filesystem::temp_directory_path() / "quintara-XXXXXX";
        if (!mkdtemp(name.data())) throw engine::Error("Cannot make " + name);
        path = name;
    }
    ~ScratchFolder() { std::filesystem::remove_all(path); }
    // A copy would delete the folder while the other object still uses it.
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;

    std::filesystem::path path;
};

}
