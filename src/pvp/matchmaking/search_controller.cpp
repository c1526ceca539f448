/*
 * Runs one search as a chain of tasks, where the end of one task starts the next. OnBackendIdle
 * fixes the lobby, the role and the room info, and connects; OnConnected then joins or turns to a
 * bot, OnEnteredRoom requests the match, and FinishMatchmaking_Internal hands over the players.
 * OnTaskFailed decides by state and role what follows a failure. SetGameMode must be called before
 * StartMatchmaking, because the lobby name and the room info are made from the game mode.
 */
#include "pvp/matchmaking/search_controller.h"

#include "app/services/error_service.h"
#include "backend/connection.h"
#include "backend/links.h"
#include "backend/network_service.h"
#include "backend/requests/unsaved_choices.h"
#include "backend/transport.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_participants.h"
#include "player/game_state.h"
#include "player/shared/match_categories.h"
#include "pvp/matchmaking/lobby_tasks.h"
#include "pvp/matchmaking/matchmaking_service.h"
#include "pvp/matchmaking/request_tasks.h"
#include "pvp/matchmaking/room_infos.h"

namespace quintara::pvp {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using match::EMatchTypes;
using Controller = AQntMatchmakingController;
using EAbort = EMatchmakingAbortedReason;
using EFailure = EMatchmakingFailedReason;

namespace {

auto& SearchLog() { return core::Logger<AQntMatchmakingController>(); }
bool IsInternetReachable() { return GetService<backend::NetworkService>()->InternetReachable(true, false); }

std::shared_ptr<match::BotConfig> CreateBotForLocalPlayer() {
    return GetService<match::BotDefintionService>()->CreateBotConfig(player::UserProfile(player::LocalUser()), 0);
}

}

Controller::AQntMatchmakingController(EMatchTypes matchType)
    : IMatchmakingController("MatchmakingController-Abortable", "MatchmakingController-SlowConnection",
                             "MatchmakingController-StrongBotAvailable"),
      matchType(matchType) {}

void Controller::SetGameMode(std::shared_ptr<const match::GameMode> newGameMode) { gameMode = std::move(newGameMode); }

void Controller::StartMatchmaking(Callbacks newCallbacks) {
    SearchLog().LogInfo("Starting Matchmaking!");
    isMatchAbortable.SetValue(true);
    callbacks = std::move(newCallbacks);
    if (state != States::NotStarted) {
        return SearchLog().LogWarning("state != AQntMatchmakingController.States.NotStarted");
    }
    state = States::Connecting;
    if (!IsInternetReachable()) return Abort_Internal(EAbort::NetworkError);
    backend::UnsavedChoices::SendSkinsAndSpells();  // the match uses those that the backend knows
    GetSignal<app::FailureInMatchSignal>().AddListener(Bind<&Controller::OnRequestFailed>(this));
    // There is no task during this wait, so a cancel ends the search at once. The wrapped step
    // then finds the state Ended when the requests are done, and does nothing.
    const engine::Callback<> goOn = UnlessAborted(Bind<&Controller::OnBackendIdle>(this));
    GetService<backend::IBackendConnetion>()->WhenNoOpenRequests().Done([goOn] { goOn(); });
}

// The failed request may be the one for the reward of the last match. The server closes that match when the next one
// begins, so the result must be told first, by the login after the reload that the failure leads to.
void Controller::OnRequestFailed(const engine::Callback<>&) {
    if (state != States::Ended) Abort_Internal(EAbort::NetworkError);
}

void Controller::OnBackendIdle() {
    GetSignal<app::FailureInMatchSignal>().RemoveListener(Bind<&Controller::OnRequestFailed>(this));
    if (!IsInternetReachable()) return Abort_Internal(EAbort::NetworkError);
    // A game mode with the id 7 uses "Lobby_7", so players of different modes don't meet.
    lobby = "Lobby_" + std::to_string(gameMode->Id());
    // Must come before roomInfo is set: ChooseMatchmakingRole takes a null roomInfo as the sign of
    // the first round.
    role = ChooseMatchmakingRole();
    roomInfo = GetRoomInfo();  // the time limit depends on the role
    backend::GetRoomClient().settings.autoJoinLobby = false;
    StartConnectTask();
}

Controller::Role Controller::ChooseMatchmakingRole() {
    if (matchType == EMatchTypes::BossMatch || matchType == EMatchTypes::BotMatch) return Role::NONE;
    // A player who is alone on the server gets a bot at once. If that bot is only offered, the search goes on as a
    // CLIENT, which ends as soon as the player accepts it.
    const bool isAlone = matchType == EMatchTypes::PvPMatch && !backend::GetTransport().MayOthersPlay();
    if (isAlone) return roomInfo ? Role::CLIENT : Role::NONE;
    // A CLIENT doesn't open rooms, so two of them would wait in vain for each other. An even draw
    // gives both sides about the same number.
    return engine::The<engine::Random>().Float(0, 1) < 0.5f ? Role::MASTER : Role::CLIENT;
}

std::shared_ptr<AbstractRoomInfo> Controller::GetRoomInfo() {
    auto info = GetService<MatchmakingService>()->CreateRoomInfo(*gameMode);
    UpdateMatchmakingTime(*info);
    return info;
}

// Overwrites the time in the given info, so one room info can serve several rounds. With
// maxDurationForcedBot at 4, for example, NONE draws a time from 0 to 4.
void Controller::UpdateMatchmakingTime(AbstractRoomInfo& info) const {
    const player::MatchmakingDefinition& times = LocalMatchmakingDefinition();
    const auto draw = [&](float min, float max) {
        info.SetMatchmakingTimeLeft(engine::The<engine::Random>().Float(min, max));
    };
    switch (role) {
        case Role::NONE:
            return draw(0, static_cast<float>(times.maxDurationForcedBot));
        case Role::MASTER:
            return draw(times.minDurationMaster, times.maxDurationMaster);
        case Role::CLIENT:
            return draw(times.minDurationClient, times.maxDurationClient);
    }
}

int Controller::RequiredPlayerCount() const {
    const auto* const settings = gameMode->GetGameModule<match::IMatchSettingsModule>();
    // The steps that call this run inside UnlessAborted, which turns the exception into a failed
    // search.
    if (!settings) throw engine::Error("The game mode has no settings");
    return settings->RequiredPlayerCount();
}

void Controller::StartConnectTask() {
    state = States::Connecting;
    // This also runs on a reconnect. A bot left from an earlier request would make OnTaskFailed
    // treat the next TooManyAttempts as final.
    matchBotInfo = nullptr;
    StartTask(std::make_shared<Matchmaking_ConnectTask>(app::GameVersion::PhotonVersion(), GetPhotonViewId()),
              Bind(this, [this] { WhenOutsideRooms(Bind<&Controller::OnConnected>(this)); }));
}

void Controller::OnConnected() {
    SearchLog().LogInfo("OnConnected");
    if (role == Role::NONE) {
        if (matchType == EMatchTypes::BossMatch) return RequestAreaBossMatch();
        return nextStep.Start(roomInfo->GetMatchmakingTimeLeft(),
                              UnlessAborted(Bind<&Controller::EnableBotMatch>(this)));
    }
    const auto task = std::make_shared<Matchmaking_JoinTask>(roomInfo, RequiredPlayerCount(), lobby);
    // The end of this one attempt arrives as TooManyAttempts in the state Joining, which
    // OnTaskFailed answers for a MASTER with StartCreateRoomTask.
    if (role == Role::MASTER) task->maxAttempts = 1;
    StartJoinTask(task);
}

void Controller::StartJoinTask(std::shared_ptr<Matchmaking_JoinTask> task) {
    // Set before the task starts, because the task may fail at once and OnTaskFailed reads the
    // state.
    state = States::Joining;
    StartTask(std::move(task), Bind<&Controller::OnEnteredRoom>(this));
}

// Works on a finished task too, so a role choice between two rounds can look at the attempts of
// the last join. Before the first task the result is null.
const Matchmaking_JoinTask* Controller::CurrentJoinTask() const {
    return dynamic_cast<const Matchmaking_JoinTask*>(currentTask.get());
}

void Controller::StartCreateRoomTask() {
    state = States::Creating;
    StartTask(std::make_shared<Matchmaking_CreateRoomTask>(roomInfo, lobby, false),
              Bind<&Controller::OnEnteredRoom>(this));
}

void Controller::OnEnteredRoom() {
    StartRequestTask(std::make_shared<Matchmaking_RequestPvPMatchTask>(RequiredPlayerCount(), roomInfo));
}

void Controller::EnableBotMatch() {
    if (matchType == EMatchTypes::BotMatch || !CreateBotForLocalPlayer()->isStrongBot) {
        isMatchAbortable.SetValue(false);
        return WhenOutsideRooms(Bind<&Controller::RequestBotMatch>(this));
    }
    SearchLog().LogInfo("continue matchmaking. Set bot match available.");
    RestartMatchmaking();
    isStrongBotMatchAvailable.SetValue(true);
}

// Needs the roomInfo that OnBackendIdle creates, and reuses it with a new time. The round begins
// at OnConnected and not with a new connect task.
void Controller::RestartMatchmaking() {
    role = ChooseMatchmakingRole();
    UpdateMatchmakingTime(*roomInfo);
    ContinueSearch(Bind<&Controller::OnConnected>(this));
}

// Starts the next round in the next frame, so that a task that fails at once can't cause an endless recursion. The
// search may now take long, so it can be cancelled again, even after a room had been full.
void Controller::ContinueSearch(engine::Callback<> step) {
    if (!isMatchAbortable.Value()) isMatchAbortable.SetValue(true);
    nextStep.Start(0, UnlessAborted([this, step] { WhenOutsideRooms(step); }));
}

// Runs the step at once if there is no room to leave, in which case the caller's own UnlessAborted
// catches its exceptions. Otherwise the step becomes the end of a leave task.
void Controller::WhenOutsideRooms(engine::Callback<> step) {
    if (!backend::GetRoomClient().IsInRoom()) return step();
    StartTask(std::make_shared<Matchmaking_LeaveRoomTask>(), std::move(step));
}

void Controller::RequestBotMatch() {
    const auto bot = CreateBotForLocalPlayer();
    StartRequestTask(std::make_shared<Matchmaking_RequestBotMatch>(RequiredPlayerCount(), roomInfo, lobby, bot), bot);
}

void Controller::RequestAreaBossMatch() {
    isMatchAbortable.SetValue(false);
    const auto boss = GetService<match::BotDefintionService>()->CreateBossBotConfig();
    StartRequestTask(std::make_shared<Matchmaking_RequestAreaBossTask>(roomInfo, lobby, boss), boss);
}

void Controller::StartRequestTask(std::shared_ptr<Matchmaking_RequestTask> task,
                                  std::shared_ptr<match::BotConfig> bot) {
    // Without a bot this clears the one of an earlier request. A set matchBotInfo also tells
    // OnTaskFailed that there is nothing left to fall back on.
    matchBotInfo = std::move(bot);
    // Taken before the move below empties the pointer. The players are read when the task has
    // finished, and currentTask keeps the task alive until then.
    const MatchPlayers& players = task->MatchPlayerProfiles();
    StartTask(std::move(task), Bind(this, [this, &players] { FinishMatchmaking_Internal(players); }));
}

void Controller::StartTask(std::shared_ptr<PhotonTask> task, engine::Callback<> onFinished) {
    if (currentTask) {
        currentTask->Cancel();
        currentTask->IsAbortable.Unsubscribe(Bind<&Controller::OnTaskAbortableChanged>(this));
        currentTask->SlowConnection.Unsubscribe(Bind<&Controller::OnTaskSlowChanged>(this));
    }
    currentTask = task;
    task->IsAbortable.Subscribe(Bind<&Controller::OnTaskAbortableChanged>(this));
    task->SlowConnection.Subscribe(Bind<&Controller::OnTaskSlowChanged>(this));
    // Must stay the last statement: a task can finish or fail inside Execute, and its callback may
    // already have replaced currentTask.
    task->Execute(UnlessAborted(std::move(onFinished)), Bind<&Controller::Abort_Internal>(this),
                  Bind(this, [this](EFailure reason) { UnlessAborted([this, reason] { OnTaskFailed(reason); })(); }));
}

// Wraps each step that follows a wait. If the player has cancelled, the search ends regardless of the task's result. If
// the step throws, the search fails, so that the player isn't stuck in the dialog.
engine::Callback<> Controller::UnlessAborted(engine::Callback<> step) {
    return Bind(this, [this, step] {
        if (state == States::Ended) return;
        if (state == States::Aborting) return Abort_Internal(abortReason);
        try {
            step();
        } catch (const std::exception& exception) {
            SearchLog().LogException(
                matchBotInfo ? "Exception while creating Bot Match" : "Exception while creating PvP Match", exception);
            OnFailed_Internal();
        }
    });
}

void Controller::OnTaskFailed(EFailure reason) {
    switch (reason) {
        case EFailure::NotConnected:
            return StartConnectTask();
        case EFailure::TooManyAttempts:
            if (state == States::Connecting || matchBotInfo) return OnFailed_Internal();
            // A MASTER whose join fails in this way creates a room, and if that fails too, turns
            // to the bot. A CLIENT turns to the bot right after the join.
            return state == States::Joining && role == Role::MASTER ? StartCreateRoomTask() : EnableBotMatch();
        case EFailure::NotEnoughPlayers:
        case EFailure::OtherPlayerDisconnected:
            return EnableBotMatch();
        case EFailure::NotInRoom:
            return ContinueSearch(Bind<&Controller::OnConnected>(this));
        default:
            return OnFailed_Internal();
    }
}

// True means that the cancel was accepted, not that the search is over: a running task ends it
// later through its callback. If no task is running, onAborted is called before this returns.
bool Controller::AbortMatchmaking(EAbort reason) {
    if (!isMatchAbortable.Value() || state == States::Ended) return false;
    state = States::Aborting;
    abortReason = currentTask ? reason : EAbort::UserCancelRequested;
    currentTask && currentTask->IsRunning() ? currentTask->Abort(reason) : Abort_Internal(abortReason);
    return true;
}

void Controller::StartStrongBotMatch() {
    // From now on ChooseMatchmakingRole gives NONE, and EnableBotMatch takes the bot without a
    // look at its strength.
    matchType = EMatchTypes::BotMatch;
    const bool isOutsideRooms = CurrentJoinTask() || dynamic_cast<Matchmaking_CreateRoomTask*>(currentTask.get());
    if (isOutsideRooms) currentTask->Abort(EAbort::StrongBotMatchRequested);
}

void Controller::Abandon() {
    // Cleared first, so that the former owner isn't told of the end.
    callbacks = {};
    if (state != States::Ended) Abort_Internal(EAbort::None);
}

void Controller::FinishMatchmaking_Internal(const MatchPlayers& players) {
    if (players.empty()) throw engine::Error("MatchPlayerProfiles has no entries");
    // A copy, because a callee that calls Abandon clears callbacks while the function is still
    // running.
    const auto onFinished = callbacks.onFinished;
    onFinished(players, matchBotInfo);  // called before `End`, so that an exception can still fail the search
    End();
}

// The callback comes last, when the state is already Ended. A call to AbortMatchmaking from inside
// it returns false.
void Controller::Abort_Internal(EAbort reason) {
    backend::GetRoomClient().Disconnect();
    End().onAborted(reason);
}

void Controller::OnFailed_Internal() {
    backend::GetRoomClient().Disconnect();
    End().onFailed();
}

// Setting the state first makes UnlessAborted drop a result that the cancelled task may still
// report. The callbacks are moved out, so a second end finds them empty.
Controller::Callbacks Controller::End() {
    state = States::Ended;
    nextStep.Stop();
    if (currentTask) currentTask->Cancel();
    return std::exchange(callbacks, {});
}

}
