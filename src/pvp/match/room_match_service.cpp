/*
 * Steers a match through the signals and observers that report trouble or its end. Trouble leads
 * to `Recover`, which runs one step as a chain of promises over Photon tasks and ends in
 * `ContinueMatch` or `FailedToConnect`. `isPvPMatch` and `isObserving` only change from true to
 * false, while `result` tells both outcomes whether to go on playing or to report. The end of the
 * match goes through `OnMatchFinished`, the attempts to report and finally `FinishGameMode`, which
 * takes the result out and hands it to the game mode.
 */
#include "pvp/match/room_match_service.h"

#include <algorithm>

#include "app/scenes/game_scenes.h"
#include "app/services/error_service.h"
#include "backend/requests/match_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_model.h"
#include "match/bots/bot_participants.h"
#include "match/engine/handshake_model.h"
#include "match/engine/match_signals.h"
#include "match/modes/match_modules.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/match/network_modules.h"
#include "pvp/match/room_tasks.h"
#include "pvp/matchmaking/lobby_tasks.h"
#include "ui/sound/audio_signals.h"

namespace quintara::pvp {

using backend::GetRoomClient;
using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::Promise;
using match::QuintaraPlayer;
using Service = RoomMatchService;

namespace {

constexpr float firstHandshakeTimeout = 30;  // how many seconds longer than this device the other one may load

// After this many seconds, no further attempt to report the result begins. It is long enough for a server to restart,
// and the player needn't wait for it.
constexpr double reportPatience = 120;

double GameTimeNow() { return engine::The<engine::Clock>().GameTime(); }
core::IBrendixLogger& ServiceLogger() { return core::Logger<match::MatchService>(); }
std::shared_ptr<const match::GameMode> ConfiguredMode() { return GetModel<match::MatchConfigurationModel>()->gameMode; }
QuintaraPlayer* LocalMatchPlayer() { return GetModel<match::PlayerModel>()->GetLocalPlayer(); }
// Takes the first opponent only, and `at` throws if there is none.
QuintaraPlayer& Opponent() { return *GetService<match::PlayerService>()->GetOpponents(LocalMatchPlayer()).at(0); }

// Returns a reference, so a missing bot has to be an exception and callers needn't check for null.
const match::BotDefinition& BotFor(const QuintaraPlayer& player) {
    if (const auto* const bot = GetService<match::BotDefintionService>()->GetAppropriatedBotByPlayer(player))
        return *bot;
    throw engine::Error("The game has no bots");
}

// The device that creates a room is actor 1 there, and the result names its opponent with the bot's id.
void NumberForOwnRoom(const QuintaraPlayer& player) {
    player.MatchParticipant().UpdateResultMatchPlayerId(player.IsLocalPlayer() ? 1 : match::BotMatchPlayerId);
}

// Tells a rejoin that can't succeed any more from one that merely failed. `Rejoin` moves on to an
// own room only for these two reasons.
bool IsSeatGone(const std::exception& failure) {
    using enum EMatchConnectionLossReason;
    return ReasonOf(failure) == RoomDoesNotExist || ReasonOf(failure) == UserDoesNotExistInRoom;
}

void LoadMenuAfterMatch() {
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
}

void GiveUpMatch() {
    GetRoomClient().Disconnect();
    GetSignal<match::StopMatchSignal>().Dispatch();
    GetSignal<ui::StopAllSoundSignal>().Dispatch();
    // The menu is loaded after a failure as well, so a server that can't be reached doesn't hold
    // the player in a stopped match.
    backend::LeftMatchBackendRequest::SendRequest(true).Done(LoadMenuAfterMatch, [](const std::exception& failure) {
        ServiceLogger().LogWarning("Failed to leave the match: {0}", failure.what());
        LoadMenuAfterMatch();
    });
}

// A single bot among the participants is enough to make the match count as not PvP.
bool HasBotParticipant(const match::MatchConfigurationModel& configuration) {
    return std::ranges::any_of(configuration.matchParticipants, [](const auto& participant) {
        return participant->PlayerProfile().PlayerType() == match::EPlayerTypes::Bot;
    });
}

}

// The participants have to be configured before the service is created: an empty list contains no
// bot and would count as PvP. The network observers get their listeners here, but they are first
// started in `ContinueMatch`.
RoomMatchService::RoomMatchService()
    : isPvPMatch(!HasBotParticipant(*GetModel<match::MatchConfigurationModel>())),
      matchId(GetModel<match::MatchConfigurationModel>()->matchId.value_or("")) {
    GetSignal<match::MatchStartedSignal>().AddListenerOnce(Bind<&Service::OnMatchStarted>(this));
    GetSignal<match::MatchFinishedSignal>().AddListenerOnce(Bind<&Service::OnMatchFinished>(this));
    GetSignal<match::SetMatchIdSignal>().AddListener(Bind(this, [this](const std::string& id) {
        matchId = id;
        // The id can arrive after the match has ended, for instance from an own room that was
        // still being created. The result is then kept again under the new id.
        if (result) backend::LastMatchResult::Keep(*result, matchId);
    }));
    GetSignal<match::MatchFailedSignal>().AddListener(Bind<&Service::Leave>(this));
    GetSignal<app::StartedLoadingSceneSignal>().AddListenerOnce(Bind<&Service::OnSceneChanged>(this));
    conObserver.OnConnectionLost.AddListener(Bind<&Service::OnConnectionLost>(this));
    pvpObserver.OnPlayerLeft.AddListener(Bind<&Service::OnPlayerLeft>(this));
}

bool RoomMatchService::IsConnected() const { return GetRoomClient().IsConnectedAndReady(); }

void RoomMatchService::WaitForOtherPlayer(bool isWaiting) {
    if (syncObserver) isWaiting ? syncObserver->Start(true) : syncObserver->Stop();
}

// Looks for whatever went wrong while the match was loading and starts at most one recovery. The
// order matters: the player count is read from the current room, so the connection and the room
// have to be checked before it.
void RoomMatchService::OnMatchStarted() {
    if (!isObserving) return;
    ServiceLogger().LogDebug("Creating Synchronization Observer");
    syncObserver = std::make_unique<SynchronizationObserver>();
    syncObserver->OnTresholdReached.AddListener(Bind<&Service::OnTresholdReached>(this));
    ServiceLogger().LogDebug("Listening to Hashcode Mismatch!");
    GetSignal<match::HandshakeHashMismatchOccuredSignal>().AddListener(
        Bind(this, [this](const match::HashcodeMismatch&) { OnHashCodeMismatch(); }));
    // The timer runs only against a remote peer, and `EndPvP` stops it as soon as that peer is
    // given up.
    if (isPvPMatch) firstHandshakeTimer.Start(firstHandshakeTimeout, Bind<&Service::OnFirstHandshakeOverdue>(this));

    // The first handshake is sent, and perhaps compared, before this listener is called.
    if (GetModel<match::HandshakeModel>()->hasUnhandledMismatches) return OnHashCodeMismatch();
    if (!IsConnected()) {
        ServiceLogger().LogWarning("Unfortunately lost connection to game server! Trying to reconnect!");
        return Recover(&Service::Rejoin);
    }
    ServiceLogger().LogDebug("Connected! Continue Match Start!");
    if (!GetRoomClient().IsInRoom()) {
        ServiceLogger().LogWarning("Unfortunately lost connection to room during match start! Creating own room!");
        // The link is still up at this point, so `Connect` has nothing to do within `CreateRoom`
        // and only the room has to be made.
        return Recover(&Service::CreateRoom);
    }
    ServiceLogger().LogDebug("In Room! Continue Match Start!");
    if (isPvPMatch && GetRoomClient().CurrentRoom()->PlayerCount() == 1) {
        ServiceLogger().LogWarning("Other Player left before Match started! Replacing Player with bot");
        return OnPlayerLeft();
    }
    ServiceLogger().LogDebug("Match is Ready! Continue Match Start!");
    ContinueMatch();
}

void RoomMatchService::OnConnectionLost() {
    ServiceLogger().LogWarning("Lost Connection!");
    GetSignal<MatchConnectionLostSignal>().Dispatch();
    // The synchronization observer exists here, because `OnMatchStarted` creates it before
    // `ContinueMatch` starts the observer that reports the loss.
    syncObserver->Start(false);
    Recover(&Service::Rejoin);
}

void RoomMatchService::OnPlayerLeft() { Recover(&Service::ReplacePlayerWithBot, "Failed to replace player with bot!"); }

void RoomMatchService::OnHashCodeMismatch() {
    ServiceLogger().LogWarning("HASHCODE MISMATCH!");
    // Cleared so that the flag stands only for mismatches that come later. Against a bot nothing
    // else happens, as there is no peer to part from.
    GetModel<match::HandshakeModel>()->hasUnhandledMismatches = false;
    if (isPvPMatch) Recover(&Service::CreateRoom, "Failed to create own game!");
}

// Called by the synchronization observer and by the timeout of the first handshake. It has no
// effect once the match has stopped being PvP.
void RoomMatchService::OnTresholdReached() {
    if (!isPvPMatch) return;
    ServiceLogger().LogWarning("OnTrasholdReached!");
    Recover(&Service::CreateRoom, "Failed to create own game!");
}

// The synchronization observer only counts after the first turn. Without this timeout, a peer that never sends its
// first handshake would block the match forever.
void RoomMatchService::OnFirstHandshakeOverdue() {
    // One reported hash is enough to show that the peer has started, and from then on giving up is
    // left to the synchronization observer.
    if (Opponent().reportedGameHashes.empty()) OnTresholdReached();
}

// The old task is cancelled first, so its outcome can't end the new recovery. The network
// observers stay stopped until `ContinueMatch`, because a step may itself leave the room or the
// server, which they could take for another loss. The text is held as a view until the step ends,
// so pass a literal. After the end of the match no new recovery starts.
void RoomMatchService::Recover(Step step, std::string_view failureText) {
    if (!isObserving) return;
    CancelTask();
    conObserver.Stop();
    pvpObserver.Stop();
    isRecovering = true;
    Promise<>::Resolved()
        .Then([this, step] { return (this->*step)(); })
        .Done(Bind<&Service::ContinueMatch>(this), Bind(this, [this, failureText](const std::exception& failure) {
                  ServiceLogger().LogError(failureText);
                  FailedToConnect(failure);
              }));
}

// If a task is cancelled, its promise is never settled, so the steps after it don't run.
Promise<> RoomMatchService::Run(std::shared_ptr<PhotonTask> newTask, const TaskTexts& texts) {
    const Promise<> promise;
    // Stored before `Execute`: if the task ended at once and its follow-up ran another one,
    // storing it afterwards would overwrite the newer task.
    task = newTask;
    newTask->Execute([promise] { promise.Resolve(); },
                     [promise, texts](EMatchmakingAbortedReason reason) {
                         ServiceLogger().LogWarning(texts.aborted, reason);
                         // The detailed reason goes only to the log; for the steps that follow,
                         // all aborts are the same. Failures are converted below instead, because
                         // `IsSeatGone` and `ReportResultAgain` distinguish them.
                         promise.Reject(MatchConnectionException(EMatchConnectionLossReason::Aborted));
                     },
                     [promise, texts](EMatchmakingFailedReason reason) {
                         ServiceLogger().LogWarning(texts.failed, reason);
                         promise.Reject(MatchConnectionException(Convert(reason)));
                     });
    return promise;
}

void RoomMatchService::CancelTask() {
    // The member is emptied before `Cancel`, so a call that leads back here finds nothing to
    // cancel a second time.
    if (const auto last = std::exchange(task, nullptr); last && last->IsRunning()) last->Cancel();
}

// Uses a promise of its own because success has two routes: the old room, or an own room once the
// seat is gone. Callers can't tell them apart, except that `isPvPMatch` is false after the second.
Promise<> RoomMatchService::Rejoin() {
    const Promise<> promise;
    const auto reject = [promise](const std::exception&) { promise.Reject(std::current_exception()); };
    Run(std::make_shared<Match_RejoinTask>(ConfiguredMode()->MatchType()),
        {"Connection Task aborted, This should never Abort!",
         "Rejoin Failed! Looking for other possibilities to start match! Reason: {0}"})
        .Done(
            [promise] {
                const bool isStart = GetModel<match::MatchStateModel>()->currentTurn == 0;
                ServiceLogger().LogInfo("Reconnected and Rejoined Room! Continue Match{0}!", isStart ? " Start" : "");
                promise.Resolve();
            },
            Bind(this, [this, promise, reject](const std::exception& failure) {
                // Once there is a result, no own room is created for a lost seat. The rejection
                // takes the caller back to reporting.
                if (!IsSeatGone(failure) || result) return reject(failure);
                ServiceLogger().LogInfo("Trying to connect since cannot join old game! Reason: {0}", failure.what());
                CreateRoom().Done(
                    [promise] {
                        ServiceLogger().LogInfo("Continue Match with own room after loss of connection");
                        promise.Resolve();
                    },
                    [reject](const std::exception& reason) {
                        ServiceLogger().LogError("Failed to create own game, after lost connection!");
                        reject(reason);
                    });
            }));
    return promise;
}

Promise<> RoomMatchService::Connect() {
    if (IsConnected()) return Promise<>::Resolved();
    constexpr TaskTexts texts{"Aborted connect task with reason {0}, Failing Task as Aborted!",
                              "Failed connect task with reason {0}!"};
    // `IsConnected` also requires the client to be ready, so false can mean a half-open link. That
    // one is closed before a new connection is made.
    return Run(std::make_shared<Match_DisconnectTask>(), texts).Then(Bind(this, [this, texts] {
        return Run(std::make_shared<Matchmaking_ConnectTask>(app::GameVersion::PhotonVersion(),
                                                             PhotonGameObject::Instance().viewId),
                   texts);
    }));
}

// The match no longer waits for the opponent, and finding a room can take long. Therefore, the bot plays at once.
Promise<> RoomMatchService::CreateRoom() {
    // Remembered because `EndPvP` clears the flag. A match that already has a bot skips the block
    // below, so its opponent isn't disconnected and replaced again.
    const bool hadPeer = isPvPMatch;
    EndPvP();
    if (hadPeer) {
        QuintaraPlayer& opponent = Opponent();
        GetSignal<match::PlayerDisconnectedSignal>().Dispatch(&opponent);
        GetSignal<match::AttachBotToPlayerSignal>().Dispatch(&opponent, BotFor(opponent));
    }
    if (syncObserver) syncObserver->Start(false);
    return Connect()
        .Then(Bind(this,
                   [this] {
                       ServiceLogger().LogInfo("Connected! Creating Room now!");
                       return Run(
                           std::make_shared<Match_GetOwnRoomTask>(ConfiguredMode(), Opponent(), BotFor(Opponent())),
                           {"Aborted current get own room task with reason {0}, Failing Task as Aborted!",
                            "Failed get own room task with reason {0}!"});
                   }))
        .Then([] {
            ServiceLogger().LogInfo("Created Own Room!");
            // The ids are changed only after the room exists. A local player who was actor 2 in
            // the shared room becomes 1 here, and the opponent gets the bot's id.
            NumberForOwnRoom(*LocalMatchPlayer());
            NumberForOwnRoom(Opponent());
        });
}

Promise<> RoomMatchService::ReplacePlayerWithBot() {
    // Comes first, so that `ContinueMatch` doesn't start watching for an opponent who has already
    // left.
    EndPvP();
    QuintaraPlayer& opponent = Opponent();
    // This can be the case when a match against a bot falls back to offline play; nothing is left
    // to replace then.
    if (opponent.playerType == match::EPlayerTypes::Bot) {
        ServiceLogger().LogInfo("Player already replaced with Bot!");
        return Promise<>::Resolved();
    }
    GetSignal<match::PlayerDisconnectedSignal>().Dispatch(&opponent);
    const auto* const bots = ConfiguredMode()->GetGameModule<match::BotModule>();
    if (!bots || !bots->replaceWithBot) {
        ServiceLogger().LogInfo("Player will not be replaced with Bot!");
        // Neither a peer nor a bot will report turns for this opponent any more, so he is marked
        // as having reached the current one.
        opponent.reportedTurn = GetModel<match::MatchStateModel>()->currentTurn;
        return Promise<>::Resolved();
    }
    ServiceLogger().LogInfo("Replacing Player with Bot!");
    if (IsOfflineMode(*ConfiguredMode())) ServiceLogger().LogInfo("Attaching Bot to offline game!");
    return Run(std::make_shared<Match_ReplacePlayerWithBotTask>(opponent, BotFor(opponent)),
               {"Replacing Player Aborted with reason: {0}, Failing Task!",
                "Replacing Player failed with reason: {0}!"})
        .Then([] { ServiceLogger().LogInfo("Replaced Player! Playing against Bot now!"); });
}

// There is no way back from here. Mismatching hashes and a reached threshold no longer start a
// recovery, because both handlers test this flag.
void RoomMatchService::EndPvP() {
    isPvPMatch = false;
    firstHandshakeTimer.Stop();
}

void RoomMatchService::ContinueMatch() {
    isRecovering = false;
    // The match ended during the recovery, and `OnMatchFinished` left the report to this call. The
    // check has to come before the next line, because `StopObserving` has given the
    // synchronization observer away by then.
    if (result) return ReportResult();
    syncObserver->Stop();
    conObserver.Start();
    if (isPvPMatch) pvpObserver.Start();
}

void RoomMatchService::FailedToConnect(const std::exception& failure) {
    isRecovering = false;
    ServiceLogger().LogWarning("Lost Connection with reason: {0}", failure.what());
    if (GetRoomClient().Disconnect()) ServiceLogger().LogInfo("Disconnecting Photon!");
    GetService<match::MatchLogger>()->Log(match::ReconnectFailedEvent(), LocalMatchPlayer());
    // A finished match needs no offline mode. `ReportResult` makes its own attempts to connect
    // again.
    if (result) return ReportResult();
    EndPvP();
    if (!CanPlayOffline(*ConfiguredMode())) return ShowConnectionFailedPopUp();
    Promise<>::Resolved()
        .Then([this] {
            ServiceLogger().LogInfo("Switchting to offline game!");
            // A copy, because the signal below reconfigures the model that holds the list.
            const match::MatchParticipants participants = GetModel<match::MatchConfigurationModel>()->matchParticipants;
            // Has to precede the replacement, which reads the configured mode again and should
            // find the offline one.
            GetSignal<match::ConfigureMatchSignal>().Dispatch(BuildOfflineGameMode(ConfiguredMode()), participants);
            return ReplacePlayerWithBot();  // does nothing on the server outside a room
        })
        .Done(Bind<&Service::ContinueOffline>(this), Bind(this, [this](const std::exception& exception) {
                  ServiceLogger().LogException("Failed to start offline match!", exception);
                  ShowConnectionFailedPopUp();
              }));
}

// The network observers, stopped by `Recover`, are not started again, since an offline match has
// no link to lose.
void RoomMatchService::ContinueOffline() {
    ServiceLogger().LogInfo("Starting offline match!");
    syncObserver->Stop();
    if (!result) backend::LastMatchResult::KeepRunning(matchId);
}

// The match stops while the popup is open, because nobody plays for the opponent.
void RoomMatchService::ShowConnectionFailedPopUp() {
    isPaused = true;
    // Observing ends before the match is stopped, so a finish signal that still arrives is ignored
    // by `OnMatchFinished`.
    StopObserving();
    GetSignal<match::StopMatchSignal>().Dispatch();
    GetService<app::ErrorService>()->ShowError(app::ErrorCodes::NoMatchServerConnection,
                                               {{ui::DefaultPopUpButtonLabels::Ok, Bind<&GiveUpMatch>()}});
}

// Lets a running recovery finish first: it may be creating the match under whose id the result has to be reported, or
// rejoining a peer who needs the last handshakes to reach the same result. Only a rejoin without a peer is cancelled.
void RoomMatchService::OnMatchFinished(const match::MatchResultVO& matchResult) {
    if (!isObserving) return;
    result = matchResult;
    StopObserving();
    backend::LastMatchResult::Keep(*result, matchId);
    // An offline match has no room to finish, so the game mode gets the result at once.
    if (IsOfflineMode(*result->gameMode)) return FinishGameMode();
    // When this returns, `ContinueMatch` or `FailedToConnect` reports the result later. For
    // example, an own room still being created is awaited, while a rejoin in a match against a bot
    // is cancelled below and the report starts immediately.
    if (isRecovering && (isPvPMatch || !dynamic_cast<Match_RejoinTask*>(task.get()))) return;
    CancelTask();
    isRecovering = false;
    ReportResult();
}

// Sets the deadline once for all attempts: a report started at game time 300 begins no new attempt
// after 420. Retries therefore call `RunFinishTask` directly, as coming through here would extend
// the deadline each time.
void RoomMatchService::ReportResult() {
    reportDeadline = GameTimeNow() + reportPatience;
    isPeerOwedHandshakes = isPvPMatch;
    RunFinishTask();
}

void RoomMatchService::RunFinishTask() {
    const auto finish = std::make_shared<Match_FinishMatchTask>(*result);
    // Captures a plain pointer, because a task that owned itself through its own callbacks would
    // never be freed. `task` keeps it alive until then.
    const auto onFinished = [this, finish = finish.get()] {
        // The finish may bring a different id; an empty one leaves the known id in place.
        if (!finish->MatchId().empty()) matchId = finish->MatchId();
        FinishGameMode();
    };
    Run(finish, {"Aborted match finish! Reason: {0}", "Failed to finish Match! Reason: {0}"})
        .Done(Bind(this, onFinished), Bind<&Service::ReportResultAgain>(this));
}

// The server pays a player by his own report, so a connection that breaks in the last second would cost him the
// victory. The match's own room is tried first, because the peer may lack the last handshakes if the connection was
// broken unnoticed. When that fails, the request for the reward reports the result. It waits for a connection, because
// its failure would show an error.
void RoomMatchService::ReportResultAgain(const std::exception& failure) {
    // `Error` is treated as the server's refusal, which another attempt wouldn't change.
    const bool isRefused = ReasonOf(failure) == EMatchConnectionLossReason::Error;
    if (isRefused || GameTimeNow() > reportDeadline) {
        ServiceLogger().LogError("Failed to finish Match! Reason: {0}, still trying to get reward!", failure.what());
        return FinishGameMode();
    }
    // The exchange allows only one rejoin per report. If it succeeds, the finish task runs again;
    // if it fails, the next pass takes the plain connection below.
    if (std::exchange(isPeerOwedHandshakes, false)) {
        return Rejoin().Done(Bind<&Service::RunFinishTask>(this), Bind(this, [this](const std::exception&) {
                                 // A lost connection is not a refusal by the server, whatever the original reason.
                                 ReportResultAgain(MatchConnectionException(EMatchConnectionLossReason::NotConnected));
                             }));
    }
    // Closes even a link that looks intact. Otherwise `Connect` would resolve at once on the
    // connection over which the finish has just failed.
    GetRoomClient().Disconnect();
    // Each failure comes back to this function, so connecting is repeated until it succeeds, is
    // refused or the deadline has passed.
    Connect().Done(Bind<&Service::FinishGameMode>(this), Bind<&Service::ReportResultAgain>(this));
}

void RoomMatchService::FinishGameMode() {
    // Needs a result and empties the member before the game mode runs. The failure signal below
    // leads to `Leave` in this same service, which would otherwise finish the game mode a second
    // time.
    const match::MatchResultVO finished = *std::exchange(result, std::nullopt);
    ServiceLogger().LogInfo("Finishing Match {0}", matchId);
    try {
        finished.gameMode->FinishMatch(finished, matchId);
    } catch (const std::exception& exception) {
        ServiceLogger().LogException("Exception during Match Finish", exception);
        GetSignal<match::MatchFailedSignal>().Dispatch();
    }
}

// Whoever leaves a running match for the menu has lost it. After a reload, the login settles the match instead, and
// says so to the player.
void RoomMatchService::OnSceneChanged(const std::string& scene) {
    // Read before `Leave`, which clears the flag. A change of scene after the end of the match
    // thus doesn't count as leaving it.
    const bool isRunning = isObserving;
    if (isRunning) ServiceLogger().LogWarning("Changing scene before Match was finished!");
    Leave();
    if (isRunning && scene == app::Scenes::Menu.sceneName) backend::LeftMatchBackendRequest::SendRequest(false);
}

// If the player leaves before the result is reported, the request for the reward reports it.
void RoomMatchService::Leave() {
    StopObserving();
    if (result) FinishGameMode();
    // A finish task may still be running. Cancelling it keeps its callbacks from calling
    // `FinishGameMode` again after the result has been taken.
    CancelTask();
    if (GetRoomClient().Disconnect()) ServiceLogger().LogInfo("Disconnecting Photon!");
}

void RoomMatchService::StopObserving() {
    // Only the first call cleans up. The cleared flag also keeps `Recover`, `OnMatchStarted` and
    // `OnMatchFinished` from doing anything afterwards.
    if (!std::exchange(isObserving, false)) return;
    ServiceLogger().LogInfo("Cleaning up MatchService!");
    conObserver.Stop();
    pvpObserver.Stop();
    firstHandshakeTimer.Stop();
    if (syncObserver) syncObserver->Stop();
    engine::The<engine::Leftovers>().Keep(std::move(syncObserver));  // the observer may be calling this function
}

}
