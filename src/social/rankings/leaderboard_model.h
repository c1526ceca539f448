#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/time.h"
#include "player/shared/player_score.h"

namespace quintara::social {

// A row of a leaderboard: a player or a clan.
class ALeaderboardCellData : public engine::Living {
public:
    virtual const std::string& Tag() const = 0;
    virtual const std::string& Name() const = 0;
    virtual int Score() const = 0;
    virtual bool IsSelf() const = 0;

    int rank = 0;         // 1 is the top
    int rankDelta = 0;    // -1: has moved up or is new; 1: has moved down
    bool viewed = false;  // the player has seen how the rank has changed
};

using LeaderboardRows = std::vector<std::shared_ptr<ALeaderboardCellData>>;

// The ranks that the rows of a leaderboard had when the player last saw them, stored per account.
class RankDeltaScoring {
public:
    explicit RankDeltaScoring(player::ELeaderboardType boardType) : boardType(boardType) {}

    void Serialize(const LeaderboardRows& rows);  // does not change the ranks that `GetDelta` compares with
    void Deserialize();
    bool Serialized() const { return isSerialized; }  // whether this object has stored ranks

    // When the ranks were stored; if never, when they were read.
    engine::DateTime Timestamp() const { return timestamp; }
    bool Loaded() const { return timestamp != engine::DateTime(); }
    int Count() const { return static_cast<int>(ranks.size()); }
    bool HasValue() const { return !ranks.empty(); }
    int GetRank(const std::string& tag) const;                                     // 0 if unknown
    int GetDelta(const std::string& tag, int rank) const;                          // the value for `rankDelta` of a row
    void UpdateRankDelta(const std::string& tag, int rank) { ranks[tag] = rank; }  // in memory only

private:
    std::string Key() const { return "ranks_" + player::LeaderboardType::NameOf(boardType); }

    player::ELeaderboardType boardType;
    std::map<std::string, int> ranks;
    engine::DateTime timestamp;
    bool isSerialized = false;
};

// The rows of a leaderboard as the backend last sent them.
struct Scoring {
    explicit Scoring(player::ELeaderboardType boardType) : boardType(boardType), rankDelta(boardType) {}
    bool Complete() const { return !rows.empty(); }

    const player::ELeaderboardType boardType;
    LeaderboardRows rows;  // the best first
    RankDeltaScoring rankDelta;
};

class LeaderboardModel : public core::IModel {
public:
    Scoring& GetOrAddScoring(player::ELeaderboardType boardType) {
        return scorings.try_emplace(boardType, boardType).first->second;
    }
    bool HasScoring(player::ELeaderboardType boardType) const {
        const auto found = scorings.find(boardType);
        return found != scorings.end() && found->second.Complete();
    }
    void ClearScorings(const std::vector<player::ELeaderboardType>& boardTypes) {
        for (const player::ELeaderboardType boardType : boardTypes) GetOrAddScoring(boardType).rows.clear();
    }

    // The score with which a season starts. Too many players share it for their ranks to mean anything, so changes of
    // their ranks are not shown. A negative value turns this off.
    int filterScore = -1;

private:
    std::map<player::ELeaderboardType, Scoring> scorings;
};

}
