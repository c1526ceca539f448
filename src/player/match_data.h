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
}
namespace quintara::replays {
class MatchReplay;
}

namespace quintara::player {

class AreaDefinition;
class CharacterDefinition;
class SkinDefinition;

struct MatchPlayerData : PlayerProfileRecord {
    MatchPlayerData() = default;
    MatchPlayerData(const IPlayerProfile& profile, int seed, match::EMatchResults result);

    const CharacterDefinition* Hero() const;  // these are null when the game has none of that id any more
    const SkinDefinition* Skin() const;       // or the default one
    const AreaDefinition* Area() const;

    static void Transfer(auto& bytes, auto& data) {
        bytes(data.playerName, data.playerTag, data.result, data.playerType, data.characterDefinitionId, data.skinId,
              data.characterLevel, data.elo, data.areaId, data.deck, data.clanInfo, data.emoteDeck);
    }

    match::EMatchResults result = match::EMatchResults::Victory;  // for this player
    int seed = 0;                                                 // not in the bytes
};

// A match that was played. Feeds and logs carry it as bytes, without its replay, seeds and views.
class MatchData {
public:
    MatchPlayerData* GetPlayer(std::string_view tag);  // or null
    // Who is shown on the left and on the right: the target on the left, if it is one of them.
    std::pair<MatchPlayerData*, MatchPlayerData*> GetPlayers(std::string_view targetTag);
    bool IsVersionSupported() const;
    bool HasPlayableReplay() const;

    static void Transfer(auto& bytes, auto& data) {
        bytes(data.id, data.version, data.matchType, data.startTimeUTC, data.players);
    }
    friend bool operator==(const MatchData& a, const MatchData& b) { return a.id == b.id; }

    std::string id;
    std::string version;  // of the game that recorded it
    match::EMatchTypes matchType{};
    engine::DateTime startTimeUTC;
    std::vector<MatchPlayerData> players;
    std::shared_ptr<replays::MatchReplay> replay;  // or null
    int viewCount = 0;
};

inline bool SortOldestFirst(const MatchData& a, const MatchData& b) { return a.startTimeUTC < b.startTimeUTC; }
inline bool SortNewestFirst(const MatchData& a, const MatchData& b) { return b.startTimeUTC < a.startTimeUTC; }

}
