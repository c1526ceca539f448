#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/services/observable.h"

namespace quintara::backend {
struct BackendLeaderboardSettings;
struct BackendPlayerScore;
}

namespace quintara::player {

enum class ELeaderboardType { None = -1, Local, Global, HallOfFame, Clan, Friends };

// The names of the boards on the wire. `None` has the empty name, and unknown names are read as `None`.
namespace LeaderboardType {
std::string NameOf(ELeaderboardType type);
ELeaderboardType EnumOf(std::string_view name);
}

// A request for the players whose scores lie in a range.
struct LeaderboardSettings {
    backend::BackendLeaderboardSettings ToBackend() const;

    ELeaderboardType board = ELeaderboardType::Global;
    int rangeMin = 0, rangeMax = 0;
    int limit = 0;
};

// A player's place at the end of a season.
struct SeasonResult {
    std::string seasonId;
    int rank = 0;
    int score = 0;
    float topXPercent = 0;
    bool generated = false;  // the backend has put the reward on the map
    int month = 0;
};

// A player's scores and ranks, with the data that leaderboards show of him.
class PlayerScore {
public:
    explicit PlayerScore(const std::string& label);  // names the observables in the log
    explicit PlayerScore(const backend::BackendPlayerScore& record);

    // Skips players without a score on that board.
    static std::vector<std::shared_ptr<PlayerScore>> ParseList(const std::vector<backend::BackendPlayerScore>& records,
                                                               ELeaderboardType board);

    void Parse(const backend::BackendPlayerScore& record);
    backend::BackendPlayerScore ToBackend() const;

    std::string tag;
    std::string clanTag;  // empty without a clan
    ELeaderboardType board = ELeaderboardType::Global;
    std::string country;
    int skinDefinitionId = 0;
    int heroDefinitionId = 0;
    app::Observable<int> hallOfFameScore;
    app::Observable<int> score;
    app::Observable<std::string> name;
    std::vector<SeasonResult> seasonResults;
};

}
