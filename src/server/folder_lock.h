#pragma once

#include <filesystem>

namespace quintara::server {

// Locks a data folder as long as it exists, so that no second game or server uses it. Tools that only change a player
// ignore the lock. Throws if the folder is already locked.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

private:
    int descriptor;
};

}
