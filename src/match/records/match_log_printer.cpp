/*
 * Turns match logs into text. `FormatLog` produces the lines in their order and passes them to a
 * callback, and the functions after it differ in what that callback does: `PrintMatchLog` sends a
 * line to the engine's log, `PrintToString` appends it to one text, and `PrintSideBySide` adds it
 * to a row shared by several logs. Both `PrintToFile` overloads build the whole text first and
 * then hand it to `Write`, so the file is not touched before formatting is done.
 */
#include "match/records/match_log_printer.h"

#include <fstream>

#include "engine/log.h"
#include "match/engine/match_types.h"

namespace quintara::match::MatchLogPrinter {

using engine::Format;

void FormatLog(const MatchLog& log, bool sharedOnly, const std::function<void(const std::string&)>& handleLine) {
    handleLine("--- Match Log --- ");
    handleLine("MatchId: " + log.matchId);
    handleLine("Version: " + log.version);
    std::string players = "Players:\n";
    for (const MatchLogPlayer& player : log.players) {
        players += Format("\t{0} \t {1} \t {2}\n", player.playerIndex, player.playerName, player.seed);
    }
    handleLine(players);
    handleLine("Events:");
    // Lower than turn 0, so even events of turn 0 get a heading.
    int lastTurn = -1;
    for (const MatchLogEntry& entry : log.events) {
        if (sharedOnly && !entry.event.IsShared()) continue;
        const int turn = MatchTypes::GetTurn(entry.tick);
        // Comes after the filter, so a turn whose events were all skipped has no heading. With
        // events in turns 2, 2 and 5, the headings are 2 and 5.
        if (turn > lastTurn) {
            lastTurn = turn;
            handleLine(Format("{0}. Turn", turn));
        }
        handleLine(Format("[{0}, P-{1} - rnd {2}] {3}", entry.tick, entry.playerIndex, entry.randomizerUsage,
                          entry.event.ToString()));
    }
    handleLine(std::string(39, '-'));
}

void PrintMatchLog(const MatchLog& log, bool sharedOnly) {
    FormatLog(log, sharedOnly, [](const std::string& line) { engine::Log::Message("{0}", line); });
}

std::string PrintToString(const MatchLog& log, bool sharedOnly) {
    std::string text;
    FormatLog(log, sharedOnly, [&](const std::string& line) { text += line + "\n"; });
    return text;
}

std::string PrintSideBySide(std::span<const MatchLog* const> logs, bool sharedOnly) {
    std::vector<std::string> rows;
    for (const MatchLog* log : logs) {
        std::size_t row = 0;
        FormatLog(*log, sharedOnly, [&](const std::string& line) {
            // Line n of a log goes to row n. A row is added when this log is longer than those
            // before it: after one with 5 lines, a log with 7 adds two rows.
            if (row == rows.size()) rows.emplace_back();
            rows[row++] += line + "\t\t\t\t";
        });
    }
    std::string text;
    for (const std::string& row : rows) text += row + "\n";
    return text;
}

static void Write(const std::filesystem::path& file, const std::string& text) {
    // The stream tests false if the file could not be opened or the text not inserted. Binary mode
    // keeps "\n" as it is on Windows.
    if (!(std::ofstream(file, std::ios::binary) << text)) throw engine::Error("Cannot write " + file.string());
}

void PrintToFile(const MatchLog& log, bool sharedOnly, const std::filesystem::path& file) {
    Write(file, PrintToString(log, sharedOnly));
}

void PrintToFile(const std::filesystem::path& file, bool sharedOnly, std::span<const MatchLog* const> logs) {
    Write(file, PrintSideBySide(logs, sharedOnly));
}

}
