/*
 * Reads, replaces, extends and lists files in the data folder, or entries in memory when the
 * folder's path is empty. Each method makes that choice anew on each call. Write replaces a file
 * through a draft, while AppendLine works on the file itself.
 */
#include "sdk/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/application.h"
#include "engine/world.h"

namespace quintara::sdk {

constexpr std::size_t maxLogSize = 1024 * 1024;

static std::filesystem::path Folder() { return engine::The<engine::Application>().DataFolder(); }

static bool WriteFile(const std::filesystem::path& path, std::string_view text, int flags) {
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | flags, 0600);
    if (file < 0) return false;
    // A partial write counts as a failure, and so does an error reported only on closing.
    const bool isWritten = write(file, text.data(), text.size()) == static_cast<ssize_t>(text.size());
    return close(file) == 0 && isWritten;
}

std::optional<std::string> Files::Read(const std::string& name) const {
    if (Folder().empty()) {
        const auto file = memory.find(name);
        return file == memory.end() ? std::nullopt : std::optional(file->second);
    }
    std::error_code error;
    if (!std::filesystem::is_regular_file(Folder() / name, error)) return std::nullopt;
    std::ifstream stream(Folder() / name, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(stream), {});
}

bool Files::Write(const std::string& name, std::string_view text) {
    if (Folder().empty()) {
        memory[name] = text;
        return true;
    }
    // The draft lies in the same folder, so that the rename can replace the old file in one step.
    // O_SYNC brings the text to disk before that, and a failed write leaves the old file as it
    // was.
    const auto draft = Folder() / ("." + name);
    return WriteFile(draft, text, O_TRUNC | O_SYNC) && rename(draft.c_str(), (Folder() / name).c_str()) == 0;
}

bool Files::AppendLine(const std::string& name, std::string_view line) {
    const std::string text = std::string(line) + '\n';
    if (Folder().empty()) {
        std::string& file = memory[name];
        // The size is checked before appending, so the last line may exceed the limit: 1,048,570
        // bytes plus a line of 100 are kept, and the next call starts anew.
        if (file.size() >= maxLogSize) file.clear();
        file += text;
        return true;
    }
    std::error_code error;
    const auto size = std::filesystem::file_size(Folder() / name, error);
    // A file that does not exist yet sets the error and is created by the append.
    return WriteFile(Folder() / name, text, !error && size >= maxLogSize ? O_TRUNC : O_APPEND);
}

std::vector<std::string> Files::List(std::string_view prefix) const {
    std::vector<std::string> names;
    if (Folder().empty()) {
        for (const auto& [name, text] : memory) names.push_back(name);
    } else {
        std::error_code error;
        for (const auto& file : std::filesystem::directory_iterator(Folder(), error)) {
            names.push_back(file.path().filename());
        }
    }
    std::erase_if(names, [&](const std::string& name) { return !name.starts_with(prefix); });
    // The order of a directory listing is unspecified, unlike that of the map.
    std::ranges::sort(names);
    return names;
}

}
