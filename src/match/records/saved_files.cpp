/*
 * Saves text below the game's data folder. `SaveFile` gets its path from `PathToSave`, which
 * checks the name and creates the folder. A bad name and a failed write throw, while a missing
 * folder gives an empty path, so callers have to handle both.
 */
#include "match/records/saved_files.h"

#include <filesystem>
#include <fstream>

#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "engine/world.h"

namespace quintara::match {

std::string PathToSave(std::string_view folder, std::string_view name) {
    if (name.empty() || name.find_first_of("/\\") != std::string_view::npos) {
        throw engine::Error(engine::Format("'{0}' is no name for a file", name));
    }
    const std::string& data = engine::The<engine::Application>().DataFolder();
    const std::filesystem::path path = std::filesystem::path(data) / folder;
    std::error_code error;
    if (!data.empty()) std::filesystem::create_directories(path, error);
    // Without a data folder the path would be relative, so nothing is created then. A folder that
    // already exists is no error.
    if (data.empty() || error) {
        core::Logger<"SavedFiles">().LogError("There is no folder '{0}' for '{1}'", path.string(), name);
        return "";
    }
    return path / name;
}

std::string SaveFile(std::string_view folder, std::string_view name, std::string_view content) {
    const std::string file = PathToSave(folder, name);
    if (file.empty()) return "";
    std::ofstream stream(file, std::ios::binary);
    // Flushed before the check, because a write error found later, in the destructor, would go
    // unnoticed.
    stream << content << std::flush;
    if (!stream) throw engine::DataError(file + ": cannot be written");
    return file;
}

}
