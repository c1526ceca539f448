#pragma once

#include <deque>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/description.h"
#include "engine/signal.h"
#include "engine/time.h"

namespace quintara::player {
class MatchData;
}

namespace quintara::replays {

// Intervals and delays are in seconds.
struct ReplayStorageConfig {
    static void Describe(engine::Description<ReplayStorageConfig>& d);
    static ReplayStorageConfig Default() { return {60, 5, 10, 15, 5, 15, 4, 100, 30, 30}; }

    int popularUpdateInterval = 0, recentUpdateThreshold = 0;
    int minRecentCount = 0, maxRecentCount = 0;
    int minRecentDelay = 0, maxRecentDelay = 0;
    int maxRecentBatchCount = 0, maxStoredMatchResults = 0;
    int maxFriendMatchCount = 0, maxOwnMatchCount = 0;
};

class PopularMatchesUpdatedSignal : public engine::Signal<> {};
class RecentMatchesUpdatedSignal : public engine::Signal<> {};
class FriendMatchesUpdatedSignal : public engine::Signal<> {};

// The matches that can be watched. Recent matches arrive in bulk and wait in a queue; only the first few are shown at
// once.
class ReplayStorageService : public core::IService {
public:
    using Matches = std::vector<std::shared_ptr<player::MatchData>>;

    void Configure(const ReplayStorageConfig& newConfig);

    const Matches& GetPopularMatches() const { return popularMatches; }
    const Matches& GetRecentMatches() const { return recentMatches; }  // newest first, like the next one
    const Matches& GetFriendMatches() const { return friendMatches; }

    void SetPopularMatches(Matches matches);
    void EnqueueRecentMatches(Matches matches);
    void AddFriendMatches(const Matches& matches);
    void AddFriendMatch(const std::shared_ptr<player::MatchData>& match);

private:
    void EnqueueRecentMatch(const std::shared_ptr<player::MatchData>& match);
    void AddRecentMatch();

    ReplayStorageConfig config = ReplayStorageConfig::Default();
    Matches popularMatches, recentMatches, friendMatches;
    std::deque<std::shared_ptr<player::MatchData>> recentMatchQueue;  // oldest first
    std::set<std::string> shownRecentMatchIds;
    engine::DateTime latestShownMatch;
    int requestedRecentMatches = config.minRecentCount;  // so many more are shown as soon as they arrive
};

}
