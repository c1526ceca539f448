#pragma once

#include <string>
#include <vector>

#include "replays/match_replay.h"

// A developer tool that stores replays as files in the folder "Replays" of the game's data. A file contains the
// serialized replay.
namespace quintara::replays::LocalReplayStorage {

// Replaces an existing file. If `fileName` is empty, a name is generated. Returns false and logs an error if the folder
// can't be created.
bool WriteReplayToDisk(const MatchReplay& replay, const std::string& fileName = "");
void WriteReplaysToDisk(const std::vector<MatchReplay>& replays);
std::string GenerateReplayFileName(const MatchReplay& replay);  // from its creation time, without the extension

std::vector<MatchReplay> LoadReplaysFromDisk();  // a file that cannot be read is logged and skipped
void DeleteReplays();

}
