/*
 * Searches for a match, plays it and searches again if that fails. The component waits for the
 * profile, requests recent matches, sorts them and hands the best one to the manager. The manager
 * downloads the replay if necessary, updates the stream's info and sends the signal that starts
 * the match. It also keeps the watched and refused ids, which the component uses to choose the
 * next match. Failed requests, empty results and rejected replays all lead through TryAgain back
 * to RequestMatches.
 */
#include "replays/streaming.h"

#include <algorithm>
#include <numeric>

#include "app/context/application_signals.h"
#include "backend/requests/match_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/world.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "player/match_data.h"
#include "replays/check_replay.h"
#include "replays/play_replay.h"
#include "replays/replay_modules.h"

namespace quintara::replays {

using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::Promise;
using engine::The;

// Without this pause, a request that fails at once would be repeated in a tight loop.
constexpr float secondsBetweenRequests = 1;

static core::IBrendixLogger& StreamLog() { return core::Logger<StreamingManager>(); }

void StreamingManager::Initialize(const StreamingInfoController::Config& config,
                                  const match::MatchResultDefinition& resultDefinition) {
    // The component calls this at each start, but the first config stays in use.
    if (IsInitialized()) return;
    GetSignal<app::ChangeQualitySignal>().Dispatch(true);
    resultConfig = resultDefinition;
    // Comes last, because IsInitialized depends on it.
    infoController.emplace(config);
}

bool StreamingManager::CanPlay(const player::MatchData& match) const {
    return match.IsVersionSupported() && !refusedMatches.contains(match.id);
}

Promise<> StreamingManager::PlayReplay(const Match& match) {
    if (!IsInitialized()) return Promise<>::Rejected(engine::Error("Not initialized! Aborting!"));
    if (!match->IsVersionSupported()) {
        return Promise<>::Rejected(
            engine::Error(engine::Format("Replay {0} has invalid version: {1}!", match->id, match->version)));
    }
    // Uses a promise although nothing has to be loaded, so that an error thrown by StartReplay
    // rejects it, just as after a download.
    if (match->HasPlayableReplay()) return Promise<>::Resolved().Then([this, match] { StartReplay(match); });
    return backend::GetMatchBackendRequest::SendRequest(match->id, match->version, false)
        .Then([this](const Match& fetched) { StartReplay(fetched); });
}

void StreamingManager::StartReplay(const Match& match) {
    if (!HasSoundReplay(*match)) {
        refusedMatches.insert(match->id);  // prevents the next search from finding it again
        throw engine::Error("Response has no playable replay!");
    }
    StreamLog().LogInfo("Starting replay: {0} ({1} matches watched)", match->id, watchedMatches.size());
    watchedMatches.insert(match->id);
    // The replay matters more than the info, so an error is only logged. Files that SetMatch
    // hasn't reached by then keep what they held.
    try {
        infoController->SetMatch(*match);
    } catch (const std::exception& error) {
        StreamLog().LogException("StreamingManager", "Failed to update stream info: {0}", error.what());
    }
    GetSignal<PlayReplaySignal>().Dispatch(match, {.replayUIEnabled = false,
                                                   .additionalModules = {std::make_shared<StreamingModule>()},
                                                   .customResultConfig = resultConfig});
}

void StreamingComponent::Describe(engine::Description<StreamingComponent>& d) {
    d.Base<Component>().Fields<&StreamingComponent::config, &StreamingComponent::matchResultConfig>();
}

// If this is the first scene of the game, it has to wait for the login.
void StreamingComponent::OnStarted() {
    The<StreamingManager>().Initialize(config, matchResultConfig);
    if (core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded()) return RequestMatches();
    // The listener is added before the data is requested, so it can't miss the signal.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(
        Bind(this, [this](const player::User&) { RequestMatches(); }));
    GetSignal<player::LoadLocalPlayerDataSignal>().Dispatch();
}

void StreamingComponent::RequestMatches() {
    StreamLog().LogInfo("Requesting matches!");
    backend::GetRecentMatchesRequest::SendRequest(false).Done(
        Bind<&StreamingComponent::OnMatchReceived>(this), Bind(this, [this](const std::exception& failure) {
            StreamLog().LogError("Request failed: {0}", failure.what());
            StartRoutine(TryAgain());
        }));
}

engine::Routine StreamingComponent::TryAgain() {
    co_await engine::Seconds(secondsBetweenRequests);
    RequestMatches();
}

static int GetMatchScore(const std::shared_ptr<player::MatchData>& match) {
    // The sum over all players: 1500 and 1700 give 3200.
    return std::accumulate(match->players.begin(), match->players.end(), 0,
                           [](int sum, const player::MatchPlayerData& player) { return sum + player.elo; });
}

void StreamingComponent::OnMatchReceived(Matches matches) {
    const auto& manager = The<StreamingManager>();
    // Has to happen before the choice. Otherwise a strong match that can't be played would be
    // chosen again after each failure.
    std::erase_if(matches, [&](const auto& match) { return !manager.CanPlay(*match); });
    if (matches.empty()) {
        StreamLog().LogError("NO MATCHES RECEIVED! NONE! Requesting again...");
        StartRoutine(TryAgain());
        return;
    }
    StreamLog().LogInfo("Received {0} matches", matches.size());
    std::ranges::stable_sort(matches, std::greater(), GetMatchScore);
    const auto isNew = [&](const auto& match) { return !manager.HasUsedMatch(match->id); };
    // Stable, so both parts stay sorted by score. If A (3200) is watched, and B (3000) and C
    // (2900) are new, the order becomes B, C, A. The result is the range of watched matches, which
    // starts at index 2 here, the number of new ones.
    const auto watched = std::ranges::stable_partition(matches, isNew);
    const auto newCount = watched.begin() - matches.begin();
    newCount > 0 ? StreamLog().LogInfo("Available matches: {0}", newCount)
                 : StreamLog().LogWarning("No available matches! Using a watched match...");
    // The strongest new match, or the strongest watched one if none is new.
    StartReplay(matches.front());
}

void StreamingComponent::StartReplay(const std::shared_ptr<player::MatchData>& match) {
    // If the replay was refused, CanPlay drops the match from the next search. After a failed
    // download it can be chosen again.
    The<StreamingManager>().PlayReplay(match).Catch(Bind(this, [this](const std::exception& why) {
        StreamLog().LogWarning("Failed to replay replay. Finding new one. {0}", why.what());
        StartRoutine(TryAgain());
    }));
}

}
