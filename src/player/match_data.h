#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/time.h"
#include "match/engine/match_result.h"
#include "player/match_profiles.h"

namespace quintara::match {
enum class EMatchTypes;
class MatchReplay;
}

namespace quintara::player {

class AreaDefinition;
class CharacterDefinition;
class SkinDefinition;

struct MatchPlayerData : PlayerProfileRecord {
    MatchPlayerData() = default;
    MatchPlayerData(const IPlayerProfile& profile, int seed, match::EMatchResults result);

    const CharacterDefinition* Hero() const;  // null if the game no longer has it, like `Area`
    const SkinDefinition* Skin() const;       // the default skin if it is unknown
    const AreaDefinition* Area() const;

    static void Transfer(auto& bytes, auto& data) {
        bytes(data.playerName, data.playerTag, data.result, data.playerType, data.characterDefinitionId, data.skinId,
              data.characterLevel, data.elo, data.areaId, data.deck, data.clanInfo, data.emoteDeck);
    }

    match::EMatchResults result = match::EMatchResults::Victory;  // for this player
    int seed = 0;                                                 // not part of the binary record
};

// A finished match. Its binary record, for feeds and logs, has no replay, seeds or view count.
class MatchData {
public:
    MatchPlayerData* GetPlayer(std::string_view tag);  // or null
    // The players to show on the left and on the right. The one with `targetTag` is on the left.
    std::pair<MatchPlayerData*, MatchPlayerData*> GetPlayers(std::string_view targetTag);
    bool IsVersionSupported() const;
    bool HasPlayableReplay() const;

    static void Transfer(auto& bytes, auto& data) {
        bytes(data.id, data.version, data.matchType, data.startTimeUTC, data.players);
    }
    friend bool operator==(const MatchData& a, const MatchData& b) { return a.id == b.id; }

    std::string id;
    std::string version;  // the game version that recorded it
    match::EMatchTypes matchType{};
    engine::DateTime startTimeUTC;
    std::vector<MatchPlayerData> players;
    std::shared_ptr<match::MatchReplay> replay;  // or null
    int viewCount = 0;
};

inline bool SortOldestFirst(const MatchData& a, const MatchData& b) { return a.startTimeUTC < b.startTimeUTC; }
inline bool SortNewestFirst(const MatchData& a, const MatchData& b) { return b.startTimeUTC < a.startTimeUTC; }

}
