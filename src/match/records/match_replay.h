#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "app/context/definition.h"
#include "match/engine/match_result.h"
#include "player/match_profiles.h"

namespace quintara::match {

class GameMode;
struct MatchAction;

// A player's profile at the start of the recorded match.
struct ReplayPlayerProfile : player::PlayerProfileRecord {
    static ReplayPlayerProfile Create(const QuintaraPlayer& player, EMatchResults result);

    static void Transfer(auto& bytes, auto& profile) {
        bytes(profile.playerType, profile.playerTag, profile.seed, profile.result, profile.matchPlayerId,
              profile.playerName, profile.characterDefinitionId, profile.skinId, profile.characterLevel,
              profile.startHitPoints, profile.startMaxHitPoints, profile.elo, profile.areaId, profile.deck,
              profile.clanInfo, profile.emoteDeck);
    }

    int seed = 0;
    EMatchResults result = EMatchResults::Victory;
    int matchPlayerId = 0;
    int startHitPoints = 0, startMaxHitPoints = 0;
};

struct ReplayEmote {
    void ShowEmote() const;  // does nothing if the running match has no such player or emote

    static void Transfer(auto& bytes, auto& emote) { bytes(emote.tick, emote.emoteId, emote.matchPlayerId); }

    int tick = 0, emoteId = 0, matchPlayerId = 0;
};

// A recorded match. Only the version of the game that recorded it can play it again.
class MatchReplay {
public:
    // The stored text is the Base64 of the compressed bytes. `Deserialize` throws if the text is invalid.
    static std::string Serialize(const MatchReplay& replay);
    static MatchReplay Deserialize(std::string_view text);

    static bool IsReplayPlayable(std::string_view version) { return version == app::GameVersion::ReplayVersion(); }
    bool IsPlayable() const { return IsReplayPlayable(version); }

    void SetActions(const std::vector<MatchAction>& actions);
    std::vector<MatchAction> GetActions() const;  // throws for one that cannot be read

    static void Transfer(auto& bytes, auto& replay) {
        bytes(replay.id, replay.version, replay.creationTimestamp, replay.gameModules, replay.arenaAssetPath,
              replay.matchEndTick, replay.matchDuration, replay.actionDataList, replay.participants, replay.emotes);
    }

    std::string id = "dummy";  // of the match
    std::string version = "unknown";
    std::int64_t creationTimestamp = 0;  // in ticks of a DateTime
    std::vector<int> gameModules;
    std::string arenaAssetPath;
    float matchDuration = 0;  // in seconds
    int matchEndTick = 0;
    std::vector<std::string> actionDataList;  // the bytes of each match action, as Base64
    std::vector<ReplayPlayerProfile> participants;
    std::vector<ReplayEmote> emotes;
};

inline bool SortOldestFirst(const MatchReplay& a, const MatchReplay& b) {
    return a.creationTimestamp < b.creationTimestamp;
}

std::vector<int> ReplayableModuleIds(const GameMode& gameMode);  // what a replay keeps of its mode

}
