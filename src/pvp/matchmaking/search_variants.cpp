/*
 * Variants of the search that replace single steps of the base controller, such as the choice of
 * the role, the room info and the answer to a failed task. The searches for friends and clan
 * members publish a status first and then repeat rounds instead of turning to a bot. The search
 * for an event also works in rounds, but changes the level bounds of one shared room info between
 * them. The tags must be set before the start, because the status is derived from them.
 */
#include "pvp/matchmaking/search_variants.h"

#include <optional>

#include "backend/answers/match_parser.h"
#include "backend/links.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "meta/events/event_service.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "pvp/matchmaking/lobby_tasks.h"
#include "pvp/matchmaking/request_tasks.h"
#include "pvp/matchmaking/room_infos.h"
#include "social/chat/chat_model.h"
#include "social/friends/friend_service.h"

namespace quintara::pvp {

using core::GlobalContext::GetService;
using engine::Bind;
using player::LocalUser;
using EAbort = EMatchmakingAbortedReason;
using EFailure = EMatchmakingFailedReason;
using Role = AQntMatchmakingController::Role;

namespace {

constexpr float minClanSearchTime = 5, maxClanSearchTime = 7;
constexpr float eventRoundTime = 5;

std::string OwnClanTag() { return LocalUser().clan ? LocalUser().clan->tag : ""; }
bool IsOneIn(int count) { return engine::The<engine::Random>().Int(0, count) == 0; }
Role MasterIf(bool isMaster) { return isMaster ? Role::MASTER : Role::CLIENT; }

void DrawClanSearchTime(AbstractRoomInfo& info) {
    info.SetMatchmakingTimeLeft(engine::The<engine::Random>().Float(minClanSearchTime, maxClanSearchTime));
}

// Both friends compare the same two tags, so one becomes the master and the other the client. Whoever challenges a
// single friend ignores all others, because only that friend can join his room.
std::optional<bool> IsMasterAmongFriends(const std::vector<std::string>& challenged) {
    const std::string& ownTag = LocalUser().playerTag;
    const auto chat = core::GlobalContext::GetModel<social::IChatModel>();
    std::optional<bool> isMaster;
    for (const player::Friend* other :
         GetService<social::FriendService>()->GetFriendsWithStatus(player::EPlayerStatus::FRIEND_MATCHMAKING)) {
        const player::SharedStatus status = chat->GetOnlineStatus(other->Tag()).status;
        const auto* const search = dynamic_cast<const player::FriendMatchmakingPlayerStatus*>(status.get());
        const bool isIgnored = challenged.size() == 1 && other->Tag() != challenged.front();
        if (isIgnored || other->Tag() == ownTag || !search || !search->IsChallenged(ownTag)) continue;
        // With the own tag ABC and the friend's tag XYZ, this device gets true and the other one
        // false. If several friends match, the last one in the list decides.
        isMaster = ownTag < other->Tag();
        core::Logger<FriendMatchmakingController>().LogInfo("Pick role based on friend list. Master Role = {0}",
                                                            *isMaster);
    }
    return isMaster;
}

}

ManualMatchmakingController::ManualMatchmakingController()
    : localMatchPlayerProfile(backend::NetworkParser::ParseBackendMatchPlayer(
          backend::NetworkParser::ParseMatchPlayerProfile(LocalUser()))) {}

void ATargetUserMatchmakingController::StartMatchmaking(Callbacks newCallbacks) {
    // Comes first, because a search without a connection ends at once, and with it the status.
    core::GlobalContext::GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(
        GetPlayerStatus(userTags.size() == 1 ? userTags.front() : ""));
    AQntMatchmakingController::StartMatchmaking(std::move(newCallbacks));
}

// MasterIf doesn't give NONE, so there is no branch for a bot. A MASTER creates a room at once,
// without the attempt to join that the base makes first.
void ATargetUserMatchmakingController::OnConnected() {
    if (role == Role::MASTER) return StartCreateRoomTask();
    StartJoinTask(std::make_shared<Matchmaking_FriendJoinTask>(roomInfo, RequiredPlayerCount(), lobby));
}

void ATargetUserMatchmakingController::OnEnteredRoom() {
    StartRequestTask(std::make_shared<Matchmaking_RequestFriendMatchTask>(RequiredPlayerCount(), roomInfo));
}

void ATargetUserMatchmakingController::OnTaskFailed(EFailure reason) {
    if (reason == EFailure::OtherPlayerDisconnected) return OnFailed_Internal();
    // The room server drops a device that falls asleep. If nobody has come yet, the search goes on when it wakes up.
    const bool isLinkLost = reason == EFailure::Error && !backend::GetRoomClient().IsConnected();
    // NotConnected makes the base connect again. Once the match can't be cancelled any more, the
    // reason stays Error and the search fails.
    if (isLinkLost && isMatchAbortable.Value()) reason = EFailure::NotConnected;
    const bool isRoundOver =
        reason == EFailure::NotEnoughPlayers || (reason == EFailure::TooManyAttempts && state != States::Connecting);
    if (!isRoundOver) return AQntMatchmakingController::OnTaskFailed(reason);

    // Keeps others from entering the room that this player is about to leave.
    backend::GetRoomClient().SetRoomVisible(false);
    backend::GetRoomClient().SetRoomOpen(false);
    // A MASTER who failed to create a room keeps the role and tries again. The choice comes before
    // ContinueSearch, because a leave task started there would replace the join task whose
    // attempts are read.
    if (reason == EFailure::NotEnoughPlayers || role == Role::CLIENT) role = ChooseMatchmakingRole();
    ContinueSearch(Bind<&ATargetUserMatchmakingController::OnConnected>(this));
}

player::SharedStatus FriendMatchmakingController::GetPlayerStatus(std::string targetTag) const {
    return std::make_shared<player::FriendMatchmakingPlayerStatus>(std::move(targetTag));
}

Role FriendMatchmakingController::ChooseMatchmakingRole() {
    if (const auto isMaster = IsMasterAmongFriends(userTags)) return MasterIf(*isMaster);
    const Matchmaking_JoinTask* const join = CurrentJoinTask();
    // If attemptsPerRound were 3, a join that ended at attempt 3 or 6 would make the player
    // MASTER, and one that ended at 4 would leave it to the draw.
    const bool hasJoinedInVain = join && join->Attempt() % Matchmaking_FriendJoinTask::attemptsPerRound == 0;
    const bool isMaster = IsOneIn(8) || hasJoinedInVain;
    core::Logger<FriendMatchmakingController>().LogInfo("Pick role randomly. Master Role = {0}", isMaster);
    return MasterIf(isMaster);
}

std::shared_ptr<AbstractRoomInfo> FriendMatchmakingController::GetRoomInfo() {
    return std::make_shared<FriendlyMatchRoomInfo>(*gameMode, LocalUser().friendObject->Tag(), userTags);
}

player::SharedStatus ClanMatchmakingController::GetPlayerStatus(std::string targetTag) const {
    return std::make_shared<player::ClanMatchmakingPlayerStatus>(std::move(targetTag));
}

Role ClanMatchmakingController::ChooseMatchmakingRole() {
    const Matchmaking_JoinTask* const join = CurrentJoinTask();
    // If the last join ended at its first attempt, a player with one tag becomes CLIENT and one
    // with no tag or several becomes MASTER, so a challenger and a member without a target
    // complement each other. In other cases the role is drawn.
    return MasterIf(join && join->Attempt() == 1 ? userTags.size() != 1 : IsOneIn(2));
}

std::shared_ptr<AbstractRoomInfo> ClanMatchmakingController::GetRoomInfo() {
    auto info = std::make_shared<ClanTrainingMatchRoomInfo>(*gameMode, OwnClanTag());
    DrawClanSearchTime(*info);
    return info;
}

// The time can be drawn afterwards, because ContinueSearch begins the next round in a later frame
// and roomInfo is still the same object.
void ClanMatchmakingController::OnTaskFailed(EFailure reason) {
    ATargetUserMatchmakingController::OnTaskFailed(reason);
    DrawClanSearchTime(*roomInfo);
}

void GameEventPvpMatchmakingController::StartMatchmaking(Callbacks newCallbacks) {
    backend::GetRoomClient().SetPlayerProperties({{"event_level", gameEventLevel}});
    AQntMatchmakingController::StartMatchmaking(std::move(newCallbacks));
}

std::shared_ptr<AbstractRoomInfo> GameEventPvpMatchmakingController::GetRoomInfo() {
    // The same object as roomInfo, kept with its own type for the level bounds. Changes made
    // through it reach the tasks, which get roomInfo.
    eventRoomInfo = std::make_shared<GameEventPvpRoomInfo>(*gameMode, gameEventId, gameEventLevel, OwnClanTag());
    UpdateMatchmakingTime(*eventRoomInfo);
    return eventRoomInfo;
}

void GameEventPvpMatchmakingController::OnTaskFailed(EFailure reason) {
    if (state != States::Joining && state != States::Creating) return OnFailed_Internal();
    const auto event = GetService<meta::EventService>()->GetEventByEventId(gameEventId);
    // Comes before the check of the reason, so a search whose event is over ends as aborted and
    // not as failed.
    if (!event || event->state.Status() != meta::EEventStatus::Running) return Abort_Internal(EAbort::None);
    if (reason != EFailure::TooManyAttempts && reason != EFailure::NotEnoughPlayers) return OnFailed_Internal();
    ContinueSearch(Bind<&GameEventPvpMatchmakingController::StartNextRound>(this));
}

void GameEventPvpMatchmakingController::StartNextRound() {
    eventRoomInfo->SetMatchmakingTimeLeft(eventRoundTime);
    // The bounds 9 and 11, for example, become 8 and 12.
    eventRoomInfo->minEventLevel.UpdateValue(eventRoomInfo->minEventLevel - 1);
    eventRoomInfo->maxEventLevel.UpdateValue(eventRoomInfo->maxEventLevel + 1);
    // Drawn for this round without changing role. A MASTER creates a room without first trying to
    // join.
    if (ChooseMatchmakingRole() == Role::MASTER) return StartCreateRoomTask();
    StartJoinTask(std::make_shared<Matchmaking_JoinTask>(roomInfo, RequiredPlayerCount(), lobby));
}

}
