#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/time.h"
#include "social/player_score.h"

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

// The ranks that the entries of a leaderboard had when the player last saw them. They are stored for each account.
class RankDeltaScoring {
public:
    explicit RankDeltaScoring(ELeaderboardType boardType) : boardType(boardType) {}

    void Serialize(const LeaderboardRows& rows);  // changes are still told from the ranks that were read last
    void Deserialize();
    bool Serialized() const { return isSerialized; }  // by this instance

    engine::DateTime Timestamp() const { return timestamp; }  // when the ranks were stored; that of reading when never
    bool Loaded() const { return timestamp != engine::DateTime(); }
    int Count() const { return static_cast<int>(ranks.size()); }
    bool HasValue() const { return !ranks.empty(); }
    int GetRank(const std::string& tag) const;                                     // 0 for one that is not remembered
    int GetDelta(const std::string& tag, int rank) const;                          // as `rankDelta` of a row
    void UpdateRankDelta(const std::string& tag, int rank) { ranks[tag] = rank; }  // stores nothing

private:
    std::string Key() const { return "ranks_" + LeaderboardType::NameOf(boardType); }

    ELeaderboardType boardType;
    std::map<std::string, int> ranks;
    engine::DateTime timestamp;
    bool isSerialized = false;
};

// What the backend last told of a leaderboard.
struct Scoring {
    explicit Scoring(ELeaderboardType boardType) : boardType(boardType), rankDelta(boardType) {}
    bool Complete() const { return !rows.empty(); }

    const ELeaderboardType boardType;
    LeaderboardRows rows;  // the best first
    RankDeltaScoring rankDelta;
};

class LeaderboardModel : public core::IModel {
public:
    Scoring& GetOrAddScoring(ELeaderboardType boardType) {
        return scorings.try_emplace(boardType, boardType).first->second;
    }
    bool HasScoring(ELeaderboardType boardType) const {
        const auto found = scorings.find(boardType);
        return found != scorings.end() && found->second.Complete();
    }
    void ClearScorings(const std::vector<ELeaderboardType>& boardTypes) {
        for (const ELeaderboardType boardType : boardTypes) GetOrAddScoring(boardType).rows.clear();
    }

    // Too many players share the score with which a season starts for a rank among them to mean anything, so changes of
    // their ranks are not shown. Negative: all are.
    int filterScore = -1;

private:
    std::map<ELeaderboardType, Scoring> scorings;
};

}
