/*
 * Saves match replays as single files, reads them all back and deletes them. Writing goes through
 * match::SaveFile, which receives the folder's name, while loading and deleting build the path
 * from the application's data folder; both must lead to the same place.
 */
#include "cheats/debug/local_replay_storage.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "core/logging/log_manager.h"
#include "engine/application.h"
#include "engine/world.h"
#include "match/records/saved_files.h"

namespace quintara::cheats::LocalReplayStorage {

constexpr char replayFolder[] = "Replays", replayFileExtension[] = ".replay";

static core::IBrendixLogger& Log() { return core::Logger<"LocalReplayStorage">(); }

// Empty if the game has no data folder. A relative path would lead to the working directory.
static std::filesystem::path ReplayDirectory() {
    const std::filesystem::path data = engine::The<engine::Application>().DataFolder();
    return data.empty() ? data : data / replayFolder;
}

bool WriteReplayToDisk(const match::MatchReplay& replay, const std::string& fileName) {
    const std::string name = fileName.empty() ? GenerateReplayFileName(replay) : fileName;
    const std::string path =
        match::SaveFile(replayFolder, name + replayFileExtension, match::MatchReplay::Serialize(replay));
    // An empty path is how a failed save shows itself, and it also decides the returned value.
    path.empty() ? Log().LogError("Could not create replay directory!") : Log().LogDebug("Saved replay: {0}", path);
    return !path.empty();
}

void WriteReplaysToDisk(const std::vector<match::MatchReplay>& replays) {
    for (const match::MatchReplay& replay : replays) WriteReplayToDisk(replay);
}

std::string GenerateReplayFileName(const match::MatchReplay& replay) {
    // The numbers are not padded, so a replay created at 7:04:09 ends in "_7-4-9" and names don't
    // sort by time.
    const auto time = engine::DateTime(replay.creationTimestamp).GetParts();
    return engine::Format("Replay_{0}-{1}-{2}_{3}-{4}-{5}", time.year, time.month, time.day, time.hour, time.minute,
                          time.second);
}

std::vector<match::MatchReplay> LoadReplaysFromDisk() {
    std::vector<match::MatchReplay> replays;
    // Iterating over a missing folder would throw. An empty path isn't a directory either, so a
    // game without a data folder also ends here with an empty list.
    if (!std::filesystem::is_directory(ReplayDirectory())) {
        Log().LogDebug("Replay directory does not exist yet.");
        return replays;
    }
    // The order of the files is unspecified, so the replays are not sorted by time.
    for (const auto& file : std::filesystem::directory_iterator(ReplayDirectory())) {
        if (file.path().extension() != replayFileExtension) continue;
        // Caught for each file, so that one unreadable replay doesn't cost the others.
        try {
            // Binary mode keeps the platform from converting line ends inside the serialized data.
            std::ifstream stream(file.path(), std::ios::binary);
            replays.push_back(match::MatchReplay::Deserialize(std::string(std::istreambuf_iterator<char>(stream), {})));
        } catch (const std::exception& failure) {
            Log().LogWarning("Could not load replay: {0}", failure.what());
        }
    }
    return replays;
}

void DeleteReplays() {
    // Removes the folder itself with all its contents, including files that loading would skip.
    if (std::filesystem::is_directory(ReplayDirectory())) std::filesystem::remove_all(ReplayDirectory());
}

}
