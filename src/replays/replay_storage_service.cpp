/*
 * Fills the lists of matches and sends a signal when one changes. Popular matches are reloaded by
 * a timer that is set again after each request. Recent matches go from a request into the queue
 * and from there into the shown list: at once while requestedRecentMatches is above 0, later
 * through ShowNextRecentMatches. A flag for each of these two kinds prevents a second load while
 * one is under way. Results that the state provider reports as shown go through OnResultShown into
 * the user's storage.
 */
#include "replays/replay_storage_service.h"

#include <algorithm>

#include "backend/network_service.h"
#include "backend/requests/match_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/menu/menu_action_service.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "player/user_storage_service.h"

namespace quintara::replays {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

constexpr std::size_t maxQueuedMatches = 100;
constexpr float maxRetryDelay = 60;
constexpr char spoilerKey[] = "replaySpoiler", shownResultsKey[] = "shownMatchResults";

static void SortByTime(ReplayStorageService::Matches& matches,
                       bool (*order)(const player::MatchData&, const player::MatchData&)) {
    // Stable, so matches that the order treats as equal keep their places.
    std::ranges::stable_sort(matches, [order](const auto& a, const auto& b) { return order(*a, *b); });
}

static bool HasMatch(const auto& matches, const player::MatchData& match) {
    return std::ranges::any_of(matches, [&](const auto& listed) { return *listed == match; });
}

static bool IsProfileLoaded() { return core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded(); }

// The callers set their loading flag before this, so while a request waits for the menu, further
// calls don't schedule it again.
static void SendFromMenu(engine::Callback<> send) {
    if (GetService<backend::NetworkService>()->CanSendMenuRequests()) return send();
    GetService<meta::MenuActionService>()->ScheduleAction(std::make_shared<meta::DelegatedMenuAction>(std::move(send)));
}

ReplayStorageService::ReplayStorageService() : stateProvider(Bind<&ReplayStorageService::OnResultShown>(this)) {
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&ReplayStorageService::OnUserLoaded>(this));
}

// Replaces values below 1, which would empty the lists or cause endless requests.
void ReplayStorageService::Configure(const ReplayStorageConfig& newConfig) {
    using C = ReplayStorageConfig;
    for (int C::*value : {&C::popularUpdateInterval, &C::recentUpdateThreshold, &C::minRecentCount, &C::maxRecentCount,
                          &C::minRecentDelay, &C::maxRecentDelay, &C::maxRecentBatchCount, &C::maxStoredMatchResults,
                          &C::maxFriendMatchCount, &C::maxOwnMatchCount}) {
        // The default comes from a fresh config: a 0 doesn't keep the value that was set before.
        config.*value = newConfig.*value >= 1 ? newConfig.*value : C().*value;
    }
    // Only lowers the count, since matches already shown have been subtracted from it: with 2 left
    // and a new minimum of 5, it stays 2.
    requestedRecentMatches = std::min(requestedRecentMatches, config.minRecentCount);
}

void ReplayStorageService::UpdatePopularMatches() {
    // Sets the flag and reads its old value in one step. Until scheduleNext clears it, further
    // calls do nothing.
    if (std::exchange(isLoadingPopularMatches, true)) return;
    SendFromMenu(Bind<&ReplayStorageService::RequestPopularMatches>(this));
}

void ReplayStorageService::RequestPopularMatches() {
    // Runs after success and failure alike, so a failed request doesn't end the regular updates.
    // The old timer has to go first: if the update was called before it fired, two timers would
    // run side by side.
    const auto scheduleNext = [this] {
        isLoadingPopularMatches = false;
        const auto timers = GetService<app::TimerService>();
        timers->RemoveTimer(popularUpdateHandle);
        popularUpdateHandle = timers->AddTimer(Bind<&ReplayStorageService::UpdatePopularMatches>(this),
                                               static_cast<float>(config.popularUpdateInterval));
    };
    const auto onLoaded = [this, scheduleNext](const Matches& matches) {
        // Comes before the signal, so that a listener that asks for another update isn't turned
        // away by the flag.
        scheduleNext();
        SetPopularMatches(matches);
    };
    const auto onFailed = [scheduleNext](const std::exception& failure) {
        scheduleNext();
        core::Logger<ReplayStorageService>().LogError("Failed to load popular matches: {0}", failure.what());
    };
    backend::GetPopularMatchesRequest::SendRequest(false).Done(Bind(this, onLoaded), Bind(this, onFailed));
}

void ReplayStorageService::SetPopularMatches(Matches matches) {
    popularMatches = std::move(matches);
    GetSignal<PopularMatchesUpdatedSignal>().Dispatch();
}

void ReplayStorageService::ShowNextRecentMatches(int count) {
    for (int i = 0; i < count && !recentMatchQueue.empty(); ++i) AddRecentMatch();
    FinishRecentMatchUpdate();
    // This is the only call that loads recent matches, so the first load starts here too, with an
    // empty queue. With a threshold of 10, 9 waiting matches cause a load and 10 don't.
    if (std::ssize(recentMatchQueue) < config.recentUpdateThreshold) LoadRecentMatches();
}

void ReplayStorageService::LoadRecentMatches() {
    if (std::exchange(isLoadingRecentMatches, true)) return;
    SendFromMenu(Bind<&ReplayStorageService::RequestRecentMatches>(this));
}

// Without a connection, requests fail at once. Therefore the delay of each retry is twice as long as the last one.
void ReplayStorageService::RequestRecentMatches() {
    const auto onLoaded = [this](const Matches& matches) {
        isLoadingRecentMatches = false;
        recentRetryDelay = 0;
        EnqueueRecentMatches(matches);
    };
    const auto onFailed = [this](const std::exception& failure) {
        core::Logger<ReplayStorageService>().LogError("Failed to load recent matches: {0}", failure.what());
        // The delays are 1, 2, 4, 8, 16, 32 and then 60 seconds: the lower bound lifts the initial
        // 0 to 1, and the upper one cuts 64 to 60.
        recentRetryDelay = std::clamp(2 * recentRetryDelay, 1.0f, maxRetryDelay);
        // Doesn't use LoadRecentMatches, which would return at once, because the loading flag
        // stays set until a load succeeds.
        const auto retry = [this] { SendFromMenu(Bind<&ReplayStorageService::RequestRecentMatches>(this)); };
        GetService<app::TimerService>()->AddTimer(Bind(this, retry), recentRetryDelay);
    };
    backend::GetRecentMatchesRequest::SendRequest(false).Done(Bind(this, onLoaded), Bind(this, onFailed));
}

void ReplayStorageService::EnqueueRecentMatches(Matches matches) {
    // The order matters, because matches older than the latest shown one are rejected. If a match
    // from 12:00 were shown before one from 11:00 is enqueued, the earlier one would be lost.
    SortByTime(matches, player::SortOldestFirst);
    for (const auto& match : matches) EnqueueRecentMatch(match);
    FinishRecentMatchUpdate();
}

void ReplayStorageService::EnqueueRecentMatch(const std::shared_ptr<player::MatchData>& match) {
    // Batches can overlap. The ids also cover matches that have already dropped out of the shown
    // list.
    const bool isKnown = shownRecentMatchIds.contains(match->id) || HasMatch(recentMatchQueue, *match);
    if (isKnown || match->startTimeUTC < latestShownMatch) return;
    recentMatchQueue.push_back(match);
    // The match that has waited longest gives way. The new one is at the back, so the queue is
    // never empty for the call below.
    if (recentMatchQueue.size() > maxQueuedMatches) recentMatchQueue.pop_front();
    if (requestedRecentMatches > 0) AddRecentMatch();
}

void ReplayStorageService::AddRecentMatch() {
    // A copy of the pointer, which keeps the match alive after pop_front. The queue must not be
    // empty here.
    const auto match = recentMatchQueue.front();
    recentMatchQueue.pop_front();
    // Matches shown on demand count as well, so the value could fall below 0 without the limit.
    requestedRecentMatches = std::max(requestedRecentMatches - 1, 0);
    if (std::ssize(recentMatches) >= config.maxRecentCount) recentMatches.pop_back();
    shownRecentMatchIds.insert(match->id);
    // Added at the front; at the back, the next match of the batch would replace it.
    recentMatches.insert(recentMatches.begin(), match);
    // After several batches, the queue isn't necessarily in order of time, so the latest time must
    // not move back.
    latestShownMatch = std::max(latestShownMatch, match->startTimeUTC);
}

// Ends a series of AddRecentMatch calls, which neither sort the list nor send a signal, so
// listeners get one update for the whole batch.
void ReplayStorageService::FinishRecentMatchUpdate() {
    SortByTime(recentMatches, player::SortNewestFirst);
    GetSignal<RecentMatchesUpdatedSignal>().Dispatch();
}

void ReplayStorageService::AddFriendMatches(const Matches& matches) {
    for (const auto& match : matches) AddFriendMatch(match);
}

void ReplayStorageService::AddFriendMatch(const std::shared_ptr<player::MatchData>& match) {
    if (HasMatch(friendMatches, *match)) return;
    friendMatches.push_back(match);
    SortByTime(friendMatches, player::SortNewestFirst);
    // The list is sorted before it is cut, so the oldest match goes, which can be the new one
    // itself.
    if (std::ssize(friendMatches) > config.maxFriendMatchCount) friendMatches.pop_back();
    GetSignal<FriendMatchesUpdatedSignal>().Dispatch();
}

ReplayStorageService::Matches ReplayStorageService::GetPlayerMatches() const {
    if (!IsProfileLoaded()) return {};
    // A copy, so that sorting it leaves the profile's list as it is.
    Matches matches = player::LocalUser().publicProfile->matches;
    SortByTime(matches, player::SortNewestFirst);
    return matches;
}

void ReplayStorageService::RegisterPlayerMatch(const std::shared_ptr<player::MatchData>& match) {
    Matches& matches = player::LocalUser().publicProfile->matches;
    matches.push_back(match);
    SortByTime(matches, player::SortNewestFirst);
    if (std::ssize(matches) > config.maxOwnMatchCount) matches.pop_back();
    GetSignal<PlayerMatchRegisteredSignal>().Dispatch(match);
}

void ReplayStorageService::OnUserLoaded(const player::User& user) {
    const auto storage = GetService<player::UserStorageService>();
    const auto stored = storage->GetValueList<std::string>(shownResultsKey);
    shownMatchResults.insert(shownMatchResults.end(), stored.begin(), stored.end());
    stateProvider.SetUserTag(user.playerTag);
    // Doesn't call back, so the loaded ids aren't stored again through OnResultShown.
    stateProvider.AddShownResults(stored);
    showSpoiler = storage->GetValue(spoilerKey, false);
    GetSignal<ReplaySpoilerChangedSignal>().Dispatch(showSpoiler);
}

void ReplayStorageService::OnResultShown(const std::string& matchId) {
    shownMatchResults.push_back(matchId);
    // The size is signed, so the difference is negative below the limit. With 52 ids and a limit
    // of 50, the first 2 are erased, but the provider still treats them as shown while this
    // service exists.
    const auto excess = std::ssize(shownMatchResults) - config.maxStoredMatchResults;
    if (excess > 0) shownMatchResults.erase(shownMatchResults.begin(), shownMatchResults.begin() + excess);
    GetService<player::UserStorageService>()->SetValueList(shownResultsKey, shownMatchResults);
    GetSignal<ReplayResultShownSignal>().Dispatch(matchId);
}

void ReplayStorageService::SetSpoilerEnabled(bool isEnabled) {
    if (std::exchange(showSpoiler, isEnabled) == isEnabled) return;
    // Before the login nothing is stored, and OnUserLoaded sets the value from the storage.
    if (IsProfileLoaded()) GetService<player::UserStorageService>()->SetValue(spoilerKey, isEnabled);
    GetSignal<ReplaySpoilerChangedSignal>().Dispatch(isEnabled);
}

}
