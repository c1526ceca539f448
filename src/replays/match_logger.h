#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/ref.h"
#include "replays/match_log_events.h"

namespace quintara::match {
class MatchRandomizeModel;
class MatchStateModel;
class QuintaraPlayer;
}

namespace quintara::replays {

struct MatchLogPlayer {
    int playerIndex = 0;  // his match player id
    int seed = 0;
    std::string playerName;

    static void Transfer(auto& bytes, auto& player) { bytes(player.playerIndex, player.seed, player.playerName); }
};

struct MatchLogEntry {
    int tick = 0;
    int playerIndex = -1;     // -1: it concerns no player
    int randomizerUsage = 0;  // of that player
    MatchLogEvent event;

    static void Transfer(auto& bytes, auto& entry) {
        bytes(entry.tick, entry.playerIndex, entry.randomizerUsage, entry.event);
    }
};

struct MatchLog {
    std::string matchId;
    std::string version;
    std::vector<MatchLogPlayer> players;
    std::vector<MatchLogEntry> events;

    static void Transfer(auto& bytes, auto& log) { bytes(log.matchId, log.version, log.players, log.events); }
};

// Writes down what happens in a match. Two devices that played the same match have the same log, but for what only one
// of them can know: the first difference shows where they drifted apart. A log begins with its first event.
class MatchLogger : public core::IService {
public:
    void Log(const MatchLogEvent& event, const match::QuintaraPlayer* player);  // or null

    const MatchLog* GetMatchLog() const { return matchLog.get(); }  // null without events
    void Clear() { matchLog = nullptr; }

    engine::Bytes SerializeLog() const;            // compressed; empty without a log
    std::string GetSerializedLogAsString() const;  // `SerializeLog()` in Base64
    void PrintLog() const;
    void PrintSerializedLog() const;
    void SaveLogFile() const;

private:
    void CreateMatchLog();

    std::unique_ptr<MatchLog> matchLog;
    engine::Ref<match::MatchStateModel> state;
    engine::Ref<match::MatchRandomizeModel> randomizers;
};

}
