/*
 * Answers the questions on which the driver makes ticks, turns and the end of a match depend. Most
 * answers are read from the shared state or the players. Those about online play look up their
 * service or model on each call and let the match go on if it is not bound, with the exception of
 * a missing configuration, which holds it back. `ArePlayersInSync` also switches the observer that
 * watches the waiting.
 */
#include "match/engine/match_conditions.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "match/engine/handshake_model.h"
#include "match/engine/match_service.h"
#include "match/engine/match_state_model.h"
#include "match/modes/game_mode.h"
#include "match/modes/match_configuration_model.h"
#include "match/players/player_model.h"
#include "match/records/replay_source.h"
#include "player/player_profile.h"

namespace quintara::match {

// A bot that takes over does not change the profile.
bool CanDevelopersChange(const PlayerModel& players) {
    const auto mode = core::GlobalContext::GetModel<MatchConfigurationModel>()->gameMode;
    // A replay is ruled out first, whoever its players are.
    if (mode->GetGameModule<IReplaySource>()) return false;
    return std::ranges::all_of(players.GetPlayers(), [](const QuintaraPlayer* player) {
        return player->IsLocalPlayer() || player->PlayerProfile().PlayerType() == EPlayerTypes::Bot;
    });
}

}

namespace quintara::match::MatchConditions {

// While waiting for a peer who is ahead, his turn counts only after this many seconds.
constexpr double aheadTolerance = 0.25;

template<class T> static T* FindModel() {
    return core::GlobalContext::Models().HasBinding<T>() ? core::GlobalContext::GetModel<T>().Get() : nullptr;
}
static MatchService* FindMatchService() {
    if (!core::GlobalContext::Services().HasBinding<MatchService>()) return nullptr;
    return core::GlobalContext::GetService<MatchService>().Get();
}
// Looks at the type of the player in the match, not at that of the profile as
// `CanDevelopersChange` does. A player whose match type is now a bot is not waited for.
static bool IsRemoteHuman(const QuintaraPlayer& player) {
    return player.playerType == EPlayerTypes::Human && !player.IsLocalPlayer();
}

bool EnoughParticipantsAlive(const PlayerModel& players, int neededAliveCount) {
    return std::ranges::count(players.GetPlayers(), false, &QuintaraPlayer::IsKilled) >= neededAliveCount;
}

bool IsTimeOut(const MatchStateModel& state, int matchPhaseDrawTick) {
    // With a draw tick of 1800, tick 1799 is still in time and tick 1800 is not, provided the
    // time-out is enabled.
    return state.timeOutEnabled && matchPhaseDrawTick >= 1 && state.currentTick >= matchPhaseDrawTick;
}

bool IsGameUnpaused() {
    const auto* service = FindMatchService();
    return !service || !service->IsPaused();
}

bool HasNoHashCodeMismatch() {
    const auto* handshakes = FindModel<HandshakeModel>();
    return !handshakes || !handshakes->hasUnhandledMismatches;
}

bool IsFirstHandshakeReceived(const PlayerModel& players) {
    const auto* configuration = FindModel<MatchConfigurationModel>();
    if (!configuration || !configuration->IsConfigured()) return false;
    const auto* service = FindMatchService();
    if (!service || !service->IsPvPMatch()) return true;
    return std::ranges::none_of(players.GetPlayers(), [](const QuintaraPlayer* player) {
        // A remote human who has reported no hash yet keeps the first turn waiting.
        return IsRemoteHuman(*player) && player->reportedGameHashes.empty();
    });
}

// Whether the match has to wait for this player. If the local player has reported turn 7, a remote
// one at 6 is waited for and one at 7 is not. One at 8 matters only while already synchronizing,
// and then until his report is 0.25 seconds old. Killed players never hold up the others.
static bool IsSyncingWithPlayer(const QuintaraPlayer& player, const QuintaraPlayer& local,
                                const MatchStateModel& state) {
    if (!IsRemoteHuman(player) || player.IsKilled()) return false;
    if (player.reportedTurn < local.reportedTurn) return true;
    if (!state.isSynching || player.reportedTurn == local.reportedTurn) return false;
    return engine::The<engine::Clock>().GameTime() - player.reportedTurnTime < aheadTolerance;
}

bool ArePlayersInSync(const PlayerModel& players, const MatchStateModel& state) {
    const auto* service = FindMatchService();
    if (!service) return true;

    const auto* local = players.GetLocalPlayer();
    const bool isInSync =
        !service->IsPvPMatch() ||
        (service->IsConnected() && local && std::ranges::none_of(players.GetPlayers(), [&](const auto* player) {
             return IsSyncingWithPlayer(*player, *local, state);
         }));
    // Told on each call, so the observer follows the latest answer.
    if (auto* observer = service->GetSynchronizationObserver()) {
        if (isInSync)
            observer->Stop();
        else
            observer->Start(true);
    }
    return isInSync;
}

}
