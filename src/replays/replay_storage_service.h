#pragma once

#include <deque>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "app/services/timer_service.h"
#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "engine/time.h"
#include "replays/replay_config.h"
#include "replays/replay_state_provider.h"

namespace quintara::player {
struct User;
}

namespace quintara::replays {

class PopularMatchesUpdatedSignal : public engine::Signal<> {};
class RecentMatchesUpdatedSignal : public engine::Signal<> {};
class FriendMatchesUpdatedSignal : public engine::Signal<> {};
// Informs the player's friends.
class PlayerMatchRegisteredSignal : public engine::Signal<std::shared_ptr<player::MatchData>> {};
class ReplayResultShownSignal : public engine::Signal<std::string> {};  // the match id
class ReplaySpoilerChangedSignal : public engine::Signal<bool> {};

// The matches that can be watched, and which results the player has seen. Recent matches are loaded in batches and wait
// in a queue; only the first few are shown at once. Outside the menu, loading waits until the player returns.
class ReplayStorageService : public core::IService {
public:
    using Matches = std::vector<std::shared_ptr<player::MatchData>>;

    ReplayStorageService();
    void Configure(const ReplayStorageConfig& newConfig);  // values below 1 are replaced by their defaults
    const ReplayStorageConfig& Config() const { return config; }

    const Matches& GetPopularMatches() const { return popularMatches; }
    void UpdatePopularMatches();  // loads them now, and then regularly
    void SetPopularMatches(Matches matches);

    const Matches& GetRecentMatches() const { return recentMatches; }  // newest first, as in the lists below
    void ShowNextRecentMatches(int count);  // also loads more matches when the queue runs low
    void EnqueueRecentMatches(Matches matches);

    const Matches& GetFriendMatches() const { return friendMatches; }
    void AddFriendMatches(const Matches& matches);
    void AddFriendMatch(const std::shared_ptr<player::MatchData>& match);

    Matches GetPlayerMatches() const;
    void RegisterPlayerMatch(const std::shared_ptr<player::MatchData>& match);

    IReplayStateProvider& StateProvider() { return stateProvider; }
    bool ShowSpoiler() const { return showSpoiler; }  // whether the player wants to see all results
    void SetSpoilerEnabled(bool isEnabled);

private:
    void OnUserLoaded(const player::User& user);
    void OnResultShown(const std::string& matchId);

    void RequestPopularMatches();
    void LoadRecentMatches();
    void RequestRecentMatches();
    void EnqueueRecentMatch(const std::shared_ptr<player::MatchData>& match);
    void AddRecentMatch();
    void FinishRecentMatchUpdate();

    ReplayStorageConfig config;
    Matches popularMatches, recentMatches, friendMatches;
    bool isLoadingPopularMatches = false, isLoadingRecentMatches = false;
    app::TimerHandle popularUpdateHandle;
    float recentRetryDelay = 0;  // in seconds; 0 unless the last load has failed

    std::deque<std::shared_ptr<player::MatchData>> recentMatchQueue;  // oldest first
    std::set<std::string> shownRecentMatchIds;
    engine::DateTime latestShownMatch;
    int requestedRecentMatches = config.minRecentCount;  // how many matches are shown as soon as they are loaded

    ReplayStateProvider stateProvider;
    std::vector<std::string> shownMatchResults;  // the stored match ids, oldest first
    bool showSpoiler = false;
};

}
