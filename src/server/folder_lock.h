#pragma once

#include <filesystem>

namespace quintara::server {

// Keeps a second game or server program off a data folder, for as long as it lives. It does not hold up those that only
// change a player. Throws when another one has the folder.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    int descriptor;
};

}
