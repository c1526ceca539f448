#pragma once

#include <string>
#include <vector>

#include "replays/match_replay.h"

// Replays as files in the folder "Replays" of the game's data, for developers. A file holds the replay's stored text.
namespace quintara::replays::LocalReplayStorage {

// Replaces a file of that name. Without a name it generates one. False, with an error in the log, when there can be no
// such folder.
bool WriteReplayToDisk(const MatchReplay& replay, const std::string& fileName = "");
void WriteReplaysToDisk(const std::vector<MatchReplay>& replays);
std::string GenerateReplayFileName(const MatchReplay& replay);  // from its creation time, without the extension

std::vector<MatchReplay> LoadReplaysFromDisk();  // a file that cannot be read is logged and skipped
void DeleteReplays();

}
