/*
 * Polls the room client on timers to notice a lost connection, a lone player or a successful
 * rejoin, and keeps a score of how long the match waits. Each observer only dispatches signals and
 * leaves the reaction to its listeners. The synchronization observer also announces the start and
 * end of each wait to the rest of the match.
 */
#include "pvp/match/match_observers.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "match/engine/match_signals.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"
#include "pvp/connection/photon_plugin.h"

namespace quintara::pvp {

using backend::GetRoomClient;
using core::Logger;

void ConnectionObserver::Start() {
    if (timer.IsRunning()) return;
    Logger<ConnectionObserver>().LogInfo("Starting ConnectionObserver!");
    timer.Repeat(0.3f, engine::Bind<&ConnectionObserver::CheckConnection>(this));
}

void ConnectionObserver::Stop() {
    if (timer.IsRunning()) Logger<ConnectionObserver>().LogInfo("Stopping ConnectionObserver!");
    timer.Stop();
}

void ConnectionObserver::CheckConnection() {
    if (GetRoomClient().IsConnectedAndReady()) return;
    Logger<ConnectionObserver>().LogInfo("Lost Connection!");
    OnConnectionLost.Dispatch();
}

void PvPMatchObserver::Start() {
    if (timer.IsRunning()) return;
    Logger<PvPMatchObserver>().LogInfo("Starting PvPMatchObserver!");
    timer.Repeat(1, engine::Bind<&PvPMatchObserver::CheckPlayers>(this));
}

void PvPMatchObserver::Stop() {
    if (timer.IsRunning()) Logger<PvPMatchObserver>().LogInfo("Stopping PvPMatchObserver!");
    timer.Stop();
}

void PvPMatchObserver::CheckPlayers() {
    const sdk::Room* const room = GetRoomClient().CurrentRoom();
    // A count of 1 means that only the local player is left. Having no room at all is a matter of
    // the own connection, so it is not reported as a player leaving.
    if (!room || room->PlayerCount() != 1) return;
    Logger<PvPMatchObserver>().LogInfo("Player Left Match!");
    OnPlayerLeft.Dispatch();
}

// The signal goes out in any case, but the log entry needs the local player, whose model may
// already be unbound.
static void AnnounceSynchronization(bool isSynchronizing) {
    using namespace core::GlobalContext;
    GetSignal<match::UpdateMatchStateSynchronizationSignal>().Dispatch(isSynchronizing);
    if (!Models().HasBinding<match::PlayerModel>()) return;  // the match is being destroyed
    GetService<match::MatchLogger>()->Log(match::SyncingEvent(isSynchronizing),
                                          GetModel<match::PlayerModel>()->GetLocalPlayer());
}

void SynchronizationObserver::Start(bool updateScore) {
    isCounting = updateScore;
    if (timer.IsRunning()) return;
    const double now = engine::The<engine::Clock>().SecondsSinceStart();
    // The first start finds no earlier stop and subtracts nothing. The cast drops the fraction
    // before the multiplication: 2.9 seconds after the last stop, 4 * 2 = 8 is subtracted, so a
    // score of 50 resumes at 42.
    const int decay = 4 * static_cast<int>(now - lastStopTime.value_or(now));
    score = std::max(score - decay, 0);
    timer.Repeat(0.1f, engine::Bind<&SynchronizationObserver::Update>(this));
    AnnounceSynchronization(true);
    Logger<SynchronizationObserver>().LogInfo("Started! before: {0}, after: {1}", decay, score);
}

void SynchronizationObserver::Stop() {
    // Without this, a second stop would move `lastStopTime` forward and so shrink the next decay.
    if (!timer.IsRunning()) return;
    lastStopTime = engine::The<engine::Clock>().SecondsSinceStart();
    timer.Stop();
    AnnounceSynchronization(false);
    Logger<SynchronizationObserver>().LogInfo("Stopped.");
}

void SynchronizationObserver::Update() {
    if (isCounting) ++score;
    // Counting from 0 without a break gets here after about 10 seconds. With counting off the
    // score stands still, but one that is already at 100 still dispatches.
    if (score >= 100) OnTresholdReached.Dispatch();
}

void ReconnectionObserver::Start() {
    if (timer.IsRunning()) return;
    Logger<ReconnectionObserver>().LogInfo("Starting ReconnectionObserver!");
    timer.Repeat(0.3f, engine::Bind<&ReconnectionObserver::TryReconnect>(this));
    // Added and removed together with the timer; the checks at the top of `Start` and `Stop` keep
    // the two paired.
    PhotonGameObject::Instance().AddListener(*this);
}

void ReconnectionObserver::Stop() {
    if (!timer.IsRunning()) return;
    Logger<ReconnectionObserver>().LogInfo("Stopping ReconnectionObserver!");
    timer.Stop();
    PhotonGameObject::Instance().RemoveListener(*this);
}

void ReconnectionObserver::TryReconnect() {
    // Looks for the success of an earlier attempt before making a new one.
    if (GetRoomClient().IsConnectedAndReady()) {
        Logger<ReconnectionObserver>().LogError("Photon reconnection successful");
        // Stops before dispatching, here and in `Fail`, so that a listener can start the observer
        // again.
        Stop();
        return OnReconnected.Dispatch();
    }
    Logger<ReconnectionObserver>().LogDebug("New attempt");
    GetRoomClient().Rejoin();
    // As the count survives a restart, a run that follows 5 failed tries gives up at its third.
    if (++failedTries >= 8) Fail(EMatchConnectionLossReason::TooManyRetries);
}

void ReconnectionObserver::OnPhotonJoinRoomFailed(const sdk::RoomFailure& failure) {
    Logger<ReconnectionObserver>().LogWarning("OnPhotonJoinRoomFailed: {0} - {1}", failure.code, failure.message);
    // Only these two codes end the attempts at once. After any other, the timer goes on until the
    // limit.
    if (failure.code == sdk::RoomFailure::userNotInRoom) Fail(EMatchConnectionLossReason::UserDoesNotExistInRoom);
    if (failure.code == sdk::RoomFailure::roomDoesNotExist) Fail(EMatchConnectionLossReason::RoomDoesNotExist);
}

void ReconnectionObserver::Fail(EMatchConnectionLossReason reason) {
    Stop();
    OnFailedToReconnect.Dispatch(reason);
}

}
