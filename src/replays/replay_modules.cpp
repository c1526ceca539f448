/*
 * Turns a running match into a stored replay, and a stored replay back into a match. For
 * recording, Bind starts the recorder, CreateMatchData combines the recording with the result and
 * the players, and FinishMatch sets the final id before it stores and uploads the match. For
 * playback, the participant creator rebuilds the recorded players, while the playback module binds
 * the replay for the interface and queues the recorded actions and emotes. When a replay finishes,
 * its result is marked as seen and the viewing is reported.
 */
#include "replays/replay_modules.h"

#include <algorithm>

#include "app/scenes/game_scenes.h"
#include "backend/requests/match_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/game_context.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_store.h"
#include "match/modes/game_mode.h"
#include "match/players/player_model.h"
#include "player/game_database.h"
#include "player/match_data.h"
#include "replays/match_recorder.h"
#include "replays/replay_storage_service.h"

namespace quintara::replays {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void ReplayRecorderModule::Bind(core::ContextBinder& binder) const {
    const auto service = std::make_shared<MatchReplayService>();
    // Recording starts before the service is bound, so whoever gets the service finds the recorder
    // running.
    service->matchRecoder.StartRecording();
    binder.BindService(service);
}

std::shared_ptr<player::MatchData> ReplayRecorderModule::CreateMatchData(const match::MatchResultVO& result) const {
    const auto match = std::make_shared<player::MatchData>();
    match->replay =
        std::make_shared<match::MatchReplay>(GetService<MatchReplayService>()->matchRecoder.GenerateReplay(&result));
    // This id is provisional: FinishMatch replaces it here and in the replay.
    match->id = match->replay->id;
    match->version = match->replay->version;
    match->matchType = result.gameMode->MatchType();
    match->startTimeUTC = engine::DateTime(match->replay->creationTimestamp);
    for (const match::ReplayPlayerProfile& recorded : match->replay->participants) {
        // In the replay, a player who was replaced by a bot counts as a bot. The lists still show the person.
        const match::QuintaraPlayer& player = *GetModel<match::PlayerModel>()->GetPlayer(recorded.matchPlayerId);
        // The profile comes from the live player, but the seed and the result come from the
        // recording.
        match->players.emplace_back(player.PlayerProfile(), recorded.seed, recorded.result);
    }
    return match;
}

// The id may differ from the one at the start, for instance after a bot has taken over.
void ReplayRecorderModule::FinishMatch(match::MatchResultVO& result, const std::string& matchId) const {
    // Without an id, the match is neither added to the list nor uploaded.
    if (matchId.empty()) return core::Logger<ReplayRecorderModule>().LogError("MatchId is null!");
    if (!result.replayData) return;
    // The match and its replay must carry the same id, and both need it before they are registered
    // and sent.
    result.replayData->id = result.replayData->replay->id = matchId;
    GetService<ReplayStorageService>()->RegisterPlayerMatch(result.replayData);
    backend::AddMatchReplayDataRequest::SendRequest(*result.replayData);
}

namespace {

// Stands in for a player with a copy of his recorded profile.
class ReplayMatchParticipant : public match::IMatchParticipant {
public:
    ReplayMatchParticipant(match::ReplayPlayerProfile playerProfile, bool isLocalPlayer)
        : playerProfile(std::move(playerProfile)),
          isLocalPlayer(isLocalPlayer) {}

    int MatchPlayerId() const override { return playerProfile.matchPlayerId; }
    int ResultMatchPlayerId() const override { return playerProfile.matchPlayerId; }
    const player::IPlayerProfile& PlayerProfile() const override { return playerProfile; }
    // The ids are fixed by the recording, so an update is ignored.
    void UpdateResultMatchPlayerId(int) override {}

    // Uses the recorded seed and hit points, so that the player starts as he did in the original
    // match. An unknown hero throws, as the player can't be built without one. The object must be
    // owned by a shared_ptr for shared_from_this to work.
    match::QuintaraPlayer* Create(match::MatchStore& store) override {
        const int heroId = playerProfile.characterDefinitionId;
        const auto* const hero = player::Database().characterDatabase.GetCharacter(heroId);
        if (!hero) throw engine::Error(engine::Format("There is no hero {0}", heroId));
        return store.Make<match::QuintaraPlayer>(
            match::QuintaraPlayer::Config{shared_from_this(), hero, playerProfile.seed, isLocalPlayer,
                                          playerProfile.startHitPoints, playerProfile.startMaxHitPoints});
    }

private:
    const match::ReplayPlayerProfile playerProfile;
    const bool isLocalPlayer;
};

}

ReplayMatchParticipantCreator::ReplayMatchParticipantCreator(std::shared_ptr<const match::MatchReplay> newReplay,
                                                             std::optional<std::string> localPlayerTag)
    : replay(std::move(newReplay)) {
    // Reads the member, because the parameter has been moved from. `localPlayer` points into this
    // list and stays valid because the replay is kept.
    const auto& players = replay->participants;
    // An absent tag equals no string, so it finds nobody. With players A and B, the tag of B picks
    // B, an absent or unknown tag picks A, and an empty list gives null.
    const auto tagged = std::ranges::find_if(players, [&](const auto& p) { return p.playerTag == localPlayerTag; });
    localPlayer = tagged != players.end() ? &*tagged : players.empty() ? nullptr : &players.front();
}

const match::ReplayPlayerProfile* ReplayMatchParticipantCreator::Opponent() const {
    for (const match::ReplayPlayerProfile& profile : replay->participants) {
        // Compares addresses rather than tags, so two entries with the same tag are still told
        // apart.
        if (&profile != localPlayer) return &profile;
    }
    return nullptr;
}

match::MatchParticipants ReplayMatchParticipantCreator::CreateMatchParticipants(
    const match::GameMode&, const PlayerData&, std::shared_ptr<match::BotConfig>) const {
    match::MatchParticipants participants;
    // The loop must use references: `localPlayer` is recognized by its address, which a copy
    // wouldn't share. The recorded order is kept.
    for (const match::ReplayPlayerProfile& profile : replay->participants) {
        participants.push_back(std::make_shared<ReplayMatchParticipant>(profile, &profile == localPlayer));
    }
    return participants;
}

void ReplayPlaybackModule::Bind(core::ContextBinder& binder) const {
    // The progress widgets look for this binding to tell a replay from any other match.
    binder.BindService(std::make_shared<MatchReplayPlaybackService>(replay));
}

void ReplayPlaybackModule::ScheduleReplay() const {
    // The viewer's input is turned off before anything is scheduled, so that it can't mix with the
    // recorded actions.
    GetSignal<match::SetInputAllowedSignal>().Dispatch(false);
    for (const match::MatchAction& action : replay->GetActions()) {
        GetSignal<match::ScheduleActionSignal>().Dispatch(action);
    }
    for (const match::ReplayEmote& emote : replay->emotes) {
        // Emotes aren't match actions, so they are queued with the tick service. The emote is
        // captured by copy, because the function runs in a later tick, after this loop has ended.
        GetService<match::MatchTickService>()->ExecuteInTick(emote.tick, [emote] { emote.ShowEmote(); });
    }
}

void ReplayPlaybackModule::ReportWatched() const {
    // Whoever has watched the replay knows the result, so the details needn't hide it any more.
    GetService<ReplayStorageService>()->StateProvider().MarkResultAsShown(replay->id);
    backend::MatchWatchedRequest::SendRequest(replay->id, false);
}

void ReplayMatchFinishModule::FinishMatch(match::MatchResultVO& result, const std::string&) const {
    // Completes the match straight away and ignores the id, as nothing is recorded or stored here.
    GetSignal<match::MatchCompletedSignal>().Dispatch(result, nullptr);
}

void StreamingModule::LeaveMatch() const {
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Streaming});
}

}
