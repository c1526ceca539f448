#pragma once

#include <string>
#include <vector>

#include "match/records/match_replay.h"

// A developer tool that stores replays as files in the folder "Replays" of the game's data. A file contains the
// serialized replay.
namespace quintara::cheats::LocalReplayStorage {

// Replaces an existing file. If `fileName` is empty, a name is generated. Returns false and logs an error if the folder
// can't be created.
bool WriteReplayToDisk(const match::MatchReplay& replay, const std::string& fileName = "");
void WriteReplaysToDisk(const std::vector<match::MatchReplay>& replays);
std::string GenerateReplayFileName(const match::MatchReplay& replay);  // from its creation time, without the extension

std::vector<match::MatchReplay> LoadReplaysFromDisk();  // a file that cannot be read is logged and skipped
void DeleteReplays();

}
