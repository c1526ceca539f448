#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/ref.h"
#include "match/records/match_log_events.h"

namespace quintara::match {

class MatchRandomizeModel;
class MatchStateModel;
class QuintaraPlayer;

struct MatchLogPlayer {
    int playerIndex = 0;  // his match player id
    int seed = 0;
    std::string playerName;

    static void Transfer(auto& bytes, auto& player) { bytes(player.playerIndex, player.seed, player.playerName); }
};

struct MatchLogEntry {
    int tick = 0;
    int playerIndex = -1;     // -1 if the event concerns no player
    int randomizerUsage = 0;  // how many random numbers that player had used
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

// Records the events of a match. All devices of a match have the same log, except for events that only one of them can
// know. The first difference shows where they drifted apart. The log is created at the first event.
class MatchLogger : public core::IService {
public:
    void Log(const MatchLogEvent& event, const QuintaraPlayer* player);  // `player` may be null

    const MatchLog* GetMatchLog() const { return matchLog.get(); }  // null if nothing was logged
    void Clear() { matchLog = nullptr; }

    engine::Bytes SerializeLog() const;            // compressed; empty without a log
    std::string GetSerializedLogAsString() const;  // `SerializeLog()` in Base64
    void PrintLog() const;
    void PrintSerializedLog() const;
    void SaveLogFile() const;

private:
    void CreateMatchLog();

    std::unique_ptr<MatchLog> matchLog;
    engine::Ref<MatchStateModel> state;
    engine::Ref<MatchRandomizeModel> randomizers;
};

}
