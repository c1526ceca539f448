#include "replays/replay_storage_service.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "player/match_data.h"

namespace quintara::replays {

using core::GlobalContext::GetSignal;

constexpr std::size_t maxQueuedMatches = 100;

static void SortByTime(ReplayStorageService::Matches& matches,
                       bool (*order)(const player::MatchData&, const player::MatchData&)) {
    std::ranges::stable_sort(matches, [order](const auto& a, const auto& b) { return order(*a, *b); });
}

static bool HasMatch(const auto& matches, const player::MatchData& match) {
    return std::ranges::any_of(matches, [&](const auto& listed) { return *listed == match; });
}

void ReplayStorageConfig::Describe(engine::Description<ReplayStorageConfig>& d) {
    using C = ReplayStorageConfig;
    d.Field<&C::popularUpdateInterval>("PopularUpdateInterval")
        .Field<&C::recentUpdateThreshold>("RecentUpdateThreshold")
        .Field<&C::minRecentCount>("MinRecentCount")
        .Field<&C::maxRecentCount>("MaxRecentCount")
        .Field<&C::minRecentDelay>("MinRecentDelay")
        .Field<&C::maxRecentDelay>("MaxRecentDelay")
        .Field<&C::maxRecentBatchCount>("MaxRecentBatchCount")
        .Field<&C::maxStoredMatchResults>("MaxStoredMatchResults")
        .Field<&C::maxFriendMatchCount>("MaxFriendMatchCount")
        .Field<&C::maxOwnMatchCount>("MaxOwnMatchCount");
}

void ReplayStorageService::Configure(const ReplayStorageConfig& newConfig) {
    config = newConfig;
    requestedRecentMatches = std::min(requestedRecentMatches, config.minRecentCount);
}

void ReplayStorageService::SetPopularMatches(Matches matches) {
    popularMatches = std::move(matches);
    GetSignal<PopularMatchesUpdatedSignal>().Dispatch();
}

void ReplayStorageService::EnqueueRecentMatches(Matches matches) {
    SortByTime(matches, player::SortOldestFirst);
    for (const auto& match : matches) EnqueueRecentMatch(match);
    SortByTime(recentMatches, player::SortNewestFirst);
    GetSignal<RecentMatchesUpdatedSignal>().Dispatch();
}

void ReplayStorageService::EnqueueRecentMatch(const std::shared_ptr<player::MatchData>& match) {
    const bool isKnown = shownRecentMatchIds.contains(match->id) || HasMatch(recentMatchQueue, *match);
    if (isKnown || match->startTimeUTC < latestShownMatch) return;
    recentMatchQueue.push_back(match);
    if (recentMatchQueue.size() > maxQueuedMatches) recentMatchQueue.pop_front();
    if (requestedRecentMatches > 0) AddRecentMatch();
}

void ReplayStorageService::AddRecentMatch() {
    const auto match = recentMatchQueue.front();
    recentMatchQueue.pop_front();
    requestedRecentMatches = std::max(requestedRecentMatches - 1, 0);
    if (std::ssize(recentMatches) >= std::max(config.maxRecentCount, 1)) recentMatches.pop_back();
    shownRecentMatchIds.insert(match->id);
    recentMatches.push_back(match);
    latestShownMatch = std::max(latestShownMatch, match->startTimeUTC);
}

void ReplayStorageService::AddFriendMatches(const Matches& matches) {
    for (const auto& match : matches) AddFriendMatch(match);
}

void ReplayStorageService::AddFriendMatch(const std::shared_ptr<player::MatchData>& match) {
    if (HasMatch(friendMatches, *match)) return;
    friendMatches.push_back(match);
    SortByTime(friendMatches, player::SortNewestFirst);
    if (std::ssize(friendMatches) > config.maxFriendMatchCount) friendMatches.pop_back();
    GetSignal<FriendMatchesUpdatedSignal>().Dispatch();
}

}
