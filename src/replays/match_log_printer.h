#pragma once

#include <filesystem>
#include <functional>
#include <span>
#include <string>

#include "replays/match_logger.h"

namespace quintara::replays {

// The match log for people: a line per event, grouped by turns. Without what only one device can know, the logs of all
// devices of a match read alike.
namespace MatchLogPrinter {

void FormatLog(const MatchLog& log, bool sharedOnly, const std::function<void(const std::string&)>& handleLine);
void PrintMatchLog(const MatchLog& log, bool sharedOnly);  // to the console
std::string PrintToString(const MatchLog& log, bool sharedOnly);
std::string PrintSideBySide(std::span<const MatchLog* const> logs, bool sharedOnly);  // a column for each
void PrintToFile(const MatchLog& log, bool sharedOnly, const std::filesystem::path& file);
void PrintToFile(const std::filesystem::path& file, bool sharedOnly, std::span<const MatchLog* const> logs);

}

}
