/*
 * Holds an exclusive flock on a folder from construction until the descriptor is closed.
 */
#include "server/folder_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

#include "engine/error.h"

namespace quintara::server {

// If the file system doesn't support locks, the folder is not locked.
FolderLock::FolderLock(const std::filesystem::path& folder) {
    create_directories(folder);
    descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Only EWOULDBLOCK means that someone else holds the lock.
    if (descriptor < 0 || flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    // The destructor doesn't run when a constructor throws.
    close(descriptor);
    throw engine::Error(folder.string() + " is in use by another game or server");
}

FolderLock::~FolderLock() {
    if (descriptor >= 0) close(descriptor);
}

}
