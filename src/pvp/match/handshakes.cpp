/*
 * Sends the local handshake when the match starts and at each turn update, admits the handshakes
 * of the other device, and compares the state hashes of a turn. Sending and receiving both store
 * their handshake under its turn in the shared `HandshakeModel` and then dispatch
 * `ValidateHandshakeSignal`, so the comparison runs from either side. Input that is accepted goes
 * on through `ScheduleActionSignal`, whatever the comparison finds. A difference is stored in the
 * model, then logged, then announced by a signal. `BindHandshakes` connects all of this to the
 * match signals.
 */
#include "pvp/match/handshakes.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/bind_signal.h"
#include "engine/time.h"
#include "match/bots/bot_model.h"
#include "match/engine/handshake_model.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_hash_service.h"
#include "match/engine/match_service.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_types.h"
#include "match/modes/match_configuration_model.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"
#include "platform/firebase_controller.h"
#include "player/player_profile.h"
#include "pvp/match/match_rpc_handler.h"

namespace quintara::pvp {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using match::QuintaraPlayer;

namespace {

class HashcodeMismatchException : public std::runtime_error {  // only reported, never thrown
public:
    HashcodeMismatchException() : runtime_error("Match Hashcode Mismatch") {}
};

// Each action uses memory until the end of the match. No real player reaches these limits, not even after a stall.
constexpr int actionsAllowedAtOnce = 1000, actionsAllowedPerTurn = 50;

core::IBrendixLogger& HandshakeLogger() { return core::Logger<match::HandshakeModel>(); }
bool HasPeer() { return GetService<match::MatchService>()->IsPvPMatch(); }

int UsageCountOf(const QuintaraPlayer* player) {
    return GetModel<match::MatchRandomizeModel>()->GetRandomizer(player).UsageCount();
}

// Called for the local player on sending and for a remote one on acceptance, so both carry their
// latest turn and the game time at which it was reported.
void NoteReportedTurn(QuintaraPlayer& player, int turn) {
    player.reportedTurn = turn;
    player.reportedTurnTime = engine::The<engine::Clock>().GameTime();
}

void TransmitTurnHandshake(MatchRpcHandler& handler, match::HandshakeModel& model) {
    const std::int64_t hash = GetService<match::MatchHashService>()->GetGameHash();
    QuintaraPlayer* const local = GetModel<match::PlayerModel>()->GetLocalPlayer();
    const int turn = GetModel<match::MatchStateModel>()->currentTurn;
    NoteReportedTurn(*local, turn);
    match::TurnHandshakeVO handshake{local->MatchPlayerId(), turn, UsageCountOf(local), hash};
    // Input from before the first turn stays pending, and is sent with that turn's handshake.
    if (turn > 0) handshake.actions = GetModel<match::MatchActionModel>()->pendingActions;
    // Must come before the move below, which may take the actions out of `handshake`.
    handler.TransmitHandshake(handshake);
    // Without a peer, no second handshake would come to complete the entry, and it would stay in
    // the model.
    if (!HasPeer()) return;
    model.handshakes[turn].localHandshake = std::move(handshake);
    GetSignal<match::ValidateHandshakeSignal>().Dispatch(turn);
}

// Why the handshake breaks the protocol; null if it is valid.
const char* FindBreach(const match::TurnHandshakeVO& handshake, const match::HandshakeModel::Reports& reports) {
    using match::MatchTypes::GetFirstTickOfTurn;
    const int turn = handshake.turn;
    // `ReceiveTurnHandshake` has already turned away lower turns, so a difference here means a
    // gap. Accepting it would lose the input of the turns between.
    if (turn != reports.nextTurn) return "it skips a turn";
    // With the local match in turn 5, a handshake for turn 6 passes and one for turn 7 does not.
    if (turn > GetModel<match::MatchStateModel>()->currentTurn + 1) return "it is more than a turn ahead";
    // The limit covers the sum over all turns, not one handshake. At turn 2 it is 1000 + 50 * 2 =
    // 1100, so a player with 1040 accepted actions may send 60 more, and 61 break it.
    if (reports.actionCount + std::ssize(handshake.actions) > actionsAllowedAtOnce + actionsAllowedPerTurn * turn) {
        return "it has too many actions";
    }
    for (const match::MatchAction& action : handshake.actions) {
        // The handshake's own id names its sender, so this keeps a player from giving input for
        // someone else.
        if (action.matchPlayerId != handshake.matchPlayerId) return "it acts for another player";
        const int tick = action.executionTick;
        // Both ends are allowed: an action in the handshake for turn 4 may run from the first tick
        // of turn 5 up to and including the first tick of turn 6.
        if (tick < GetFirstTickOfTurn(turn + 1) || tick > GetFirstTickOfTurn(turn + 2)) return "a tick is out of range";
    }
    return nullptr;
}

// All checks come before the counters, the sender and the stored handshakes change. A dropped
// handshake therefore leaves `nextTurn` where it was: a valid one for the same turn can still be
// accepted, while later turns count as skipping until then.
void ReceiveTurnHandshake(match::HandshakeModel& model, const match::TurnHandshakeVO& handshake) {
    if (!HasPeer()) return;  // a bot has already taken over for the sender
    const int id = handshake.matchPlayerId, turn = handshake.turn;
    QuintaraPlayer* const sender = GetModel<match::PlayerModel>()->GetPlayer(id);
    if (!sender || sender->IsLocalPlayer()) return HandshakeLogger().LogError("Unknown player broadcasted turn!");
    // Creates the entry at a player's first handshake, so counting starts with turn 0 and no
    // actions. It follows the sender check, so that unknown ids add no entries.
    match::HandshakeModel::Reports& reports = model.reports[id];
    // Repeats are normal, because `MatchRpcHandler` sends its last handshakes again after a
    // rejoin. Going on here would schedule their actions a second time.
    if (turn < reports.nextTurn) {
        return HandshakeLogger().LogWarning("Handshake for turn {0} of player {1} was already reported!", turn, id);
    }
    if (const char* const breach = FindBreach(handshake, reports)) {
        return HandshakeLogger().LogWarning("Dropped the handshake for turn {0} of player {1}: {2}", turn, id, breach);
    }
    ++reports.nextTurn;
    reports.actionCount += static_cast<int>(handshake.actions.size());
    NoteReportedTurn(*sender, turn);
    // Turns are accepted from 0 upwards without gaps or repeats, so the hashes are appended in
    // turn order.
    sender->reportedGameHashes.push_back(handshake.gameStateHash);
    for (const match::MatchAction& action : handshake.actions)
        GetSignal<match::ScheduleActionSignal>().Dispatch(action);
    model.handshakes[turn].otherHandshakes.push_back(handshake);
    GetSignal<match::ValidateHandshakeSignal>().Dispatch(turn);
}

// `_rand` is the randomizer count at the time of this report, `_repRand` the one sent with the
// handshake. They can differ without a fault if the match has moved on since. The player is used
// without a null check, so the id must belong to a player of this match.
void SetPlayerState(const match::TurnHandshakeVO& handshake) {
    const QuintaraPlayer* const player = GetModel<match::PlayerModel>()->GetPlayer(handshake.matchPlayerId);
    const std::string prefix = player->IsLocalPlayer() ? "LocalPlayer_" : "Opponent_";
    const std::pair<const char*, std::string> values[] = {
        {"tag", player->PlayerProfile().PlayerTag()},      {"name", player->PlayerProfile().PlayerName()},
        {"hash", std::to_string(handshake.gameStateHash)}, {"type", engine::EnumName(player->playerType)},
        {"_rand", std::to_string(UsageCountOf(player))},   {"_repRand", std::to_string(handshake.randomizerCount)}};
    for (const auto& [key, value] : values) platform::FirebaseController::SetValue(prefix + key, value);
}

match::HandshakeEntry ToLogEntry(const match::TurnHandshakeVO& handshake) {
    return {handshake.matchPlayerId, handshake.randomizerCount, handshake.gameStateHash,
            static_cast<int>(handshake.actions.size())};
}

// Needs an entry with a local handshake, which `ValidateHandshake` ensures. The event is logged
// first, so that the serialized log and the saved file contain it. The Firebase values are set
// before `LogException`, so that they are in place when the exception is reported.
void LogMismatch(int turn, const match::HandshakeModel::HandshakeEntry& entry) {
    std::vector<match::HandshakeEntry> others;
    std::ranges::transform(entry.otherHandshakes, std::back_inserter(others), ToLogEntry);
    const auto matchLogger = GetService<match::MatchLogger>();
    matchLogger->Log(match::HashcodeMissmatchEvent(ToLogEntry(*entry.localHandshake), std::move(others)), nullptr);

    const std::string matchId = GetModel<match::MatchConfigurationModel>()->matchId.value_or("");
    platform::FirebaseController::SetValue("type", "Hashcode mismatch");
    platform::FirebaseController::SetValue("matchId", matchId);
    platform::FirebaseController::SetValue("turn", std::to_string(turn));
    HandshakeLogger().LogError("Hashcode mismatch in match '{0}' during turn {1}", matchId, turn);
    HandshakeLogger().LogError(matchLogger->GetSerializedLogAsString());
    // A failed save costs only a warning, so the player values and the exception below are still
    // reported.
    try {
        matchLogger->SaveLogFile();  // saved here because most players have the console log disabled
    } catch (const engine::DataError& error) {
        HandshakeLogger().LogWarning(error.what());
    }
    SetPlayerState(*entry.localHandshake);
    std::ranges::for_each(entry.otherHandshakes, SetPlayerState);
    HandshakeLogger().LogException("Match Hashcode mismatch", HashcodeMismatchException());
}

// Runs after each stored handshake and returns until the turn has both a local and a remote one,
// so the order in which they arrive does not matter.
void ValidateHandshake(match::HandshakeModel& model, int turn) {
    if (const auto& waiting = model.handshakes[turn]; !waiting.localHandshake || waiting.otherHandshakes.empty())
        return;
    // Takes the entry out of the map, so that a turn is compared once and finished turns don't
    // pile up. The entry is moved into a local value because the extracted node is gone after this
    // statement.
    const match::HandshakeModel::HandshakeEntry entry = std::move(model.handshakes.extract(turn).mapped());
    const match::TurnHandshakeVO& local = *entry.localHandshake;
    const auto agrees = [&](const match::TurnHandshakeVO& other) { return other.gameStateHash == local.gameStateHash; };
    if (std::ranges::all_of(entry.otherHandshakes, agrees)) return;

    // Lists every remote handshake of the turn, including any whose hash agrees with the local
    // one.
    match::HashcodeMismatch mismatch{turn, {local.matchPlayerId, local.gameStateHash}};
    for (const auto& other : entry.otherHandshakes) {
        mismatch.otherHandshakes.push_back({other.matchPlayerId, other.gameStateHash});
    }
    // The model is updated before the signal goes out, so its listeners find the mismatch stored
    // and the flag set.
    model.occuredMismatches.push_back(mismatch);
    model.hasUnhandledMismatches = true;
    LogMismatch(turn, entry);
    GetSignal<match::HandshakeHashMismatchOccuredSignal>().Dispatch(mismatch);
}

}

void BindHandshakes(core::ContextBinder& binder, std::shared_ptr<match::HandshakeModel> model,
                    std::shared_ptr<MatchRpcHandler> handler) {
    // The callbacks share ownership of the model and the handler, so both live at least as long as
    // the bindings.
    const auto transmit = [handler, model] { TransmitTurnHandshake(*handler, *model); };
    core::BindSignal<match::TurnHandshakeReceivedSignal>(
        binder, [model](const match::TurnHandshakeVO& handshake) { ReceiveTurnHandshake(*model, handshake); });
    core::BindSignal<match::ValidateHandshakeSignal>(binder, [model](int turn) { ValidateHandshake(*model, turn); });
    // Each turn needs its handshake, the first one included: receivers accept turns only in
    // sequence from 0, so after a missing one they would drop all that follow.
    core::BindSignal<match::MatchStartedSignal>(binder, transmit);
    core::BindSignal<match::TurnUpdatedSignal>(binder, transmit);
}

void PlayerReconnectedToMatchCommand::Execute(const sdk::RoomPlayer& roomPlayer) {
    if (!GetModel<match::MatchStateModel>()->isMatchRunning) return;
    HandshakeLogger().LogDebug("Player reconnected match :D");
    // The room's actor number serves as the match player id, as it does where `MatchRpcHandler`
    // compares a handshake with its sender. A number without a player is ignored.
    QuintaraPlayer* const player = GetModel<match::PlayerModel>()->GetPlayer(roomPlayer.actorNumber);
    if (player) GetSignal<match::DetachBotFromPlayerSignal>().Dispatch(player);
}

}
