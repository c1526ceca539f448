/*
 * Supplies the server's four keys and writes files that must be neither half written nor readable
 * by others. LoadKeys prefers keys.json, falls back to the keys in client.json, and draws new ones
 * if neither exists. Keys that were not in keys.json are stored there through WritePrivateFile, so
 * the next start finds them.
 */
#include "server/key_files.h"

#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <system_error>

#include "backend/shared/client_config.h"
#include "engine/secrets.h"

namespace quintara::server {

namespace {

template<class T> T ReadJson(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    T value;
    engine::FromJson(value, text.str(), file.string());
    return value;
}

// If only the key file is lost, the keys are still in the file for the games, which know no others.
backend::Keys FindOrDrawKeys(const std::filesystem::path& folder) {
    using engine::RandomHex;
    const auto clientJson = folder / "client.json";
    if (!folder.empty() && exists(clientJson)) return ReadJson<backend::ClientConfig>(clientJson).keys;
    return {RandomHex(32), RandomHex(32), RandomHex(32), RandomHex(32)};
}

}

backend::Keys LoadKeys(const std::filesystem::path& folder) {
    const auto file = folder / "keys.json";
    const bool isStored = !folder.empty() && exists(file);
    const backend::Keys keys = isStored ? ReadJson<backend::Keys>(file) : FindOrDrawKeys(folder);
    // Keys from all three sources are checked before anything is stored, so malformed ones from
    // client.json don't reach keys.json.
    for (const auto& key : {keys.envelope, keys.roomEvents, keys.api, keys.store}) {
        if (key.size() != 32) throw engine::DataError(file.string() + ": each key must have 32 characters");
    }
    if (!isStored && !folder.empty()) WritePrivateFile(file, engine::ToJson(keys));
    return keys;
}

void WritePrivateFile(const std::filesystem::path& file, std::string_view content) {
    // The draft lies beside the file, because a rename can't cross file systems.
    std::string draft = file.string() + ".XXXXXX";
    const int descriptor = mkstemp(draft.data());  // creates the file with mode 0600
    // Synced before the rename, so that a crash doesn't leave the final name on incomplete
    // content.
    const bool isWritten = descriptor >= 0 &&
                           write(descriptor, content.data(), content.size()) == std::ssize(content) &&
                           !fsync(descriptor);
    // Saved at once, because close and unlink may change errno.
    const int error = errno;
    if (descriptor >= 0) close(descriptor);
    if (!isWritten) {
        unlink(draft.c_str());
        throw std::system_error(error, std::generic_category(), file.string());
    }
    std::filesystem::rename(draft, file);
}

}
