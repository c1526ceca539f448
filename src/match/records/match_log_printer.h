#pragma once

#include <filesystem>
#include <functional>
#include <span>
#include <string>

#include "match/records/match_logger.h"

namespace quintara::match {

// Prints match logs with one line per event, grouped by turn. With `sharedOnly`, events that only one device can know
// are left out, so the logs of all devices of a match are equal.
namespace MatchLogPrinter {

void FormatLog(const MatchLog& log, bool sharedOnly, const std::function<void(const std::string&)>& handleLine);
void PrintMatchLog(const MatchLog& log, bool sharedOnly);  // to the console
std::string PrintToString(const MatchLog& log, bool sharedOnly);
std::string PrintSideBySide(std::span<const MatchLog* const> logs, bool sharedOnly);  // one column for each log
void PrintToFile(const MatchLog& log, bool sharedOnly, const std::filesystem::path& file);
void PrintToFile(const std::filesystem::path& file, bool sharedOnly, std::span<const MatchLog* const> logs);

}

}
