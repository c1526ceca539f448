/*
 * Runs the exchanges with the Photon room once matchmaking is over, from the choice of decks to
 * the report of the result. A task starts in `Execute`, which sends an event or changes the
 * connection, and later ends through `OnFinished` or `OnFailed` when a network callback or the
 * timer arrives. If a match has to move, the task stops its own listener, lets an inner
 * `Matchmaking_RequestBotMatch` open the new room, and then selects the deck there. The seed of
 * the replaced player goes along, which links the new room to the running match.
 */
#include "pvp/match/room_tasks.h"

#include "backend/answers/match_parser.h"
#include "backend/requests/match_requests.h"
#include "backend/shared/room_events.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_model.h"
#include "match/bots/bot_participants.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "pvp/connection/photon_plugin.h"
#include "pvp/match_config_model.h"
#include "pvp/matchmaking/matchmaking_service.h"
#include "pvp/matchmaking/request_tasks.h"
#include "pvp/matchmaking/room_infos.h"

namespace quintara::pvp {

using backend::GetRoomClient;
using core::Logger;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using Failure = EMatchmakingFailedReason;
namespace RoomEvents = backend::RoomEvents;

// Shared by deck selection, bot replacement and the finish report. When it runs out, the first and
// the last fail, while the bot replacement counts as finished.
constexpr float pluginAnswerTimeout = 15;  // seconds

// The bot gets the name, rating, level and deck of the player it replaces, but keeps its own hero.
static std::shared_ptr<match::BotConfig> BotConfigFor(const match::QuintaraPlayer& player,
                                                      const match::BotDefinition& bot) {
    const player::IPlayerProfile& profile = player.PlayerProfile();
    const auto config = std::make_shared<match::BotConfig>();
    // Only the address is stored, so the definition has to outlive the config.
    config->botDefinition = &bot;
    config->playerName = profile.PlayerName();
    // One rating fills both fields: a player with 1200 gives a bot with `elo` 1200 and
    // `botPowerElo` 1200.
    config->botPowerElo = config->elo = profile.Elo();
    config->areaId = profile.AreaId();
    config->characterDefinitionId = bot.botCharacter->Id();
    config->characterLevel = profile.CharacterLevel();
    // The skin id comes from the player but is looked up on the bot's character, because the bot
    // keeps its own hero.
    config->skinId = bot.botCharacter->GetSkin(profile.SkinId(), true)->Id();
    config->seed = player.Seed();
    config->deck = profile.Deck();
    config->emoteDeck = profile.EmoteDeck();
    return config;
}

Match_SelectDeckTask::Match_SelectDeckTask(int selectedDeckIndex,
                                           std::shared_ptr<const player::IPlayerProfile> opponentProfile,
                                           std::shared_ptr<const match::GameMode> gameMode,
                                           std::shared_ptr<Players> players)
    : PhotonTask("Match_SelectDeckTask"),
      selectedDeckIndex(selectedDeckIndex),
      opponentProfile(std::move(opponentProfile)),
      gameMode(std::move(gameMode)),
      players(std::move(players)) {
    IsAbortable.SetValue(false);
}

void Match_SelectDeckTask::Execute() {
    // Outside a room no plugin can answer, so the task fails at once instead of waiting for the
    // timeout. Only the log tells a missing room from a missing connection; the reason is
    // `NotConnected` for both.
    if (!GetRoomClient().IsInRoom()) {
        Logger<Match_SelectDeckTask>().LogWarning("{0}, cannot select decks!",
                                                  GetRoomClient().IsConnected() ? "Not in a room" : "Not Connected");
        return OnFailed(Failure::NotConnected);
    }
    // Kept because a later room may number this device differently. After a loss, this old number
    // is what tells the own record from the opponent's.
    ownActorNumber = GetRoomClient().LocalPlayer().actorNumber;
    timeout.Start(pluginAnswerTimeout, [this] {
        Logger<Match_SelectDeckTask>().LogError("Timeout during Deck Selection");
        OnFailed(Failure::Timeout);
    });
    PhotonGameObject::Instance().RaiseEvent(RoomEvents::selectDeck, backend::DeckChoice{selectedDeckIndex}.ToObject());
}

void Match_SelectDeckTask::OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) {
    auto& logger = Logger<Match_SelectDeckTask>();
    logger.LogInfo("EventCode: {0}, senderId: {1}, content: {2}", int{code}, senderId, ToLogText(content));
    // An error does not fail the task here. It closes the connection, and
    // `OnDisconnectedFromPhoton` then reports the failure.
    if (code == RoomEvents::error) {
        logger.LogError("Photon Error: {0}", ToLogText(content));
        GetRoomClient().Disconnect();
    }
    if (code != RoomEvents::decks) return;
    try {
        // Without `players` there is nothing to fill in, and the answer merely confirms the
        // choice. `Match_GetOwnRoomTask` uses the task this way.
        if (players) ApplyDecks(content);
    } catch (const engine::DataError& error) {
        logger.LogError("Photon Error: {0}", error.what());
        return OnFailed(Failure::Error);
    }
    OnFinished();
}

void Match_SelectDeckTask::ApplyDecks(const EventContent& content) {
    backend::BackendMatchDecks decks;
    engine::FromJson(decks, TextOf(content) ? *TextOf(content) : "");
    for (const auto& [actorNumber, cards] : decks.value) {
        // `players` is a sequence of pairs, so the actor number is searched for. Numbers without a
        // record are skipped, and a player missing from the answer keeps the deck he had.
        const auto player = std::ranges::find(*players, actorNumber, &Players::value_type::first);
        if (player != players->end()) player->second->deck = backend::NetworkParser::ParseBackendSpellDeck(cards);
    }
}

void Match_SelectDeckTask::OnPhotonPlayerDisconnected(const sdk::RoomPlayer&) {
    // The opponent's leaving does not end the task: the plugin's answer may still come, and
    // otherwise the timer ends the wait.
    Logger<Match_SelectDeckTask>().LogInfo("Opponent Disconnected during Deck Selection");
}

void Match_SelectDeckTask::OnDisconnectedFromPhoton() {
    Logger<Match_SelectDeckTask>().LogInfo("OnDisconnectedFromPhoton");
    Logger<Match_SelectDeckTask>().LogError("Photon Error: {0}", "OnDisconnectedFromPhoton");
    // A closed connection is final here. The move to a bot room starts only from
    // `OnConnectedToMaster`, while the client is still online.
    OnFailed(Failure::Disconnected);
}

void Match_SelectDeckTask::OnConnectedToMaster() {
    // Being back on the master server means that the room is gone. With a profile the match can go
    // on against a bot, and then `players` and `gameMode` must be set too, as both are
    // dereferenced below.
    if (!opponentProfile) return OnFailed(Failure::NotConnected);
    // The inner request causes room callbacks of its own, which this task must not take for
    // another lost room. `OnBotRoomReady` listens again.
    StopListener();
    // Otherwise the timer of the lost request could fail the task while the new room is being
    // opened.
    timeout.Stop();
    const auto bots = GetService<match::BotDefintionService>();
    const int elo = opponentProfile->Elo();
    const auto* const hero =
        player::Database().characterDatabase.GetCharacter(opponentProfile->CharacterDefinitionId());
    const auto bot = bots->CreateBotConfig(*opponentProfile, bots->GetAppropriateBotByCharacter(hero, elo), elo, 0);
    for (const auto& [actorNumber, data] : *players) {
        // The equal seed tells the server that the match continues.
        if (actorNumber != ownActorNumber) bot->seed = data->seed;
    }
    // The first callback captures `bot` by value, which keeps the config alive until the room is
    // ready. An aborted request counts as a failure, so the owner still hears of an end.
    ExecuteInner(
        std::make_shared<Matchmaking_RequestBotMatch>(2, GetService<MatchmakingService>()->CreateRoomInfo(*gameMode),
                                                      "Lobby_" + engine::EnumName(gameMode->MatchType()), bot),
        Bind(this, [this, bot] { OnBotRoomReady(*bot); }),
        Bind(this, [this](EMatchmakingAbortedReason) { OnFailed(Failure::Error); }));
}

// The players still have their actor numbers of the lost room, where this device may not have been number 1.
void Match_SelectDeckTask::OnBotRoomReady(const match::BotConfig& bot) {
    Listen();
    for (auto& [actorNumber, data] : *players) {
        // Must be decided before the number is overwritten. If this device was 2 in the lost room
        // and is 1 in the new one, record 2 becomes 1 and record 1 becomes `BotMatchPlayerId`.
        const bool isOwn = actorNumber == ownActorNumber;
        actorNumber = isOwn ? GetRoomClient().LocalPlayer().actorNumber : match::BotMatchPlayerId;
        if (!isOwn) data->deck = bot.deck;
    }
    // Sends the same deck choice to the new room. This has to follow the renumbering, since
    // `Execute` replaces `ownActorNumber` with the new number, and the answer is matched against
    // the new numbers.
    Execute();
}

Match_RejoinTask::Match_RejoinTask(match::EMatchTypes matchType)
    : PhotonTask("Match_RejoinTask"),
      reconnectionTime(core::GlobalContext::GetModel<MatchConfigModel>()->GetMatchConfig(matchType).reconnectionTime) {}

void Match_RejoinTask::Execute() {
    sdk::IRoomClient& client = GetRoomClient();
    // No join callback would follow for a room the client is already in, so the task finishes
    // here.
    if (client.IsInRoom()) return OnFinished();
    // The server has already given the seat away.
    if (client.IsConnected()) return OnFailed(Failure::UserDoesNotExistInRoom);
    // The time was read in the constructor, so a config that arrives later does not change a
    // running attempt.
    timeout.Start(reconnectionTime, [this] {
        Logger<Match_RejoinTask>().LogWarning("On Reconnect Timeout!");
        GiveUp();
    });
    if (!client.Rejoin() && !client.IsConnecting()) GiveUp();  // the client may already be rejoining
}

void Match_RejoinTask::OnPhotonJoinRoomFailed(const sdk::RoomFailure& failure) {
    // These two codes mean that trying again is pointless, and each keeps its own reason for the
    // owner. For other codes `GiveUp` closes the connection, and the task ends as `Disconnected`.
    if (failure.code == sdk::RoomFailure::userNotInRoom) return OnFailed(Failure::UserDoesNotExistInRoom);
    if (failure.code == sdk::RoomFailure::roomDoesNotExist) return OnFailed(Failure::RoomDoesNotExist);
    GiveUp();
}

void Match_RejoinTask::GiveUp() {
    // Stopped first, so that the timer cannot call `GiveUp` again while the client is
    // disconnecting.
    timeout.Stop();
    // Otherwise `OnDisconnectedFromPhoton` fails the task.
    if (!GetRoomClient().Disconnect()) OnFailed(Failure::Disconnected);
}

Match_GetOwnRoomTask::Match_GetOwnRoomTask(std::shared_ptr<const match::GameMode> gameMode,
                                           match::QuintaraPlayer& playerToReplace, const match::BotDefinition& bot)
    : PhotonTask("Match_GetOwnRoomTask"),
      gameMode(std::move(gameMode)),
      playerToReplace(playerToReplace),
      bot(bot) {}

void Match_GetOwnRoomTask::Execute() {
    auto& logger = Logger<Match_GetOwnRoomTask>();
    if (!GetRoomClient().IsConnected()) {
        logger.LogWarning("Cannot create room when not connected!");
        return OnFailed(Failure::NotConnected);
    }
    // If there is a room to leave, the task waits, and `OnConnectedToMaster` creates the new one.
    // Otherwise that callback would not come, so the room is created directly below.
    if (GetRoomClient().LeaveRoom()) return logger.LogInfo("Leaving room in order to create a new one!");
    logger.LogInfo("Creating own room, since current room is already null!");
    CreateRoom();
}

// Too early for a new room: the client first has to return to the master server.
void Match_GetOwnRoomTask::OnLeftRoom() { Logger<Match_GetOwnRoomTask>().LogInfo("OnLeftRoom"); }

void Match_GetOwnRoomTask::OnConnectedToMaster() {
    // An abort requested while the room was being left takes effect here, before a new room is
    // opened.
    if (!AbortIfRequested()) CreateRoom();
}

void Match_GetOwnRoomTask::OnDisconnectedFromPhoton() {
    // A pending abort takes precedence, so a wanted end is not reported as a failure.
    if (!AbortIfRequested()) OnFailed(Failure::NotConnected);
}

void Match_GetOwnRoomTask::CreateRoom() {
    Logger<Match_GetOwnRoomTask>().LogInfo("OnLeftRoom, starting to create a new room");
    const auto roomInfo = std::make_shared<ArenaMatchRoomInfo>(*gameMode);
    // Room and bot carry the same seed, as `BotConfigFor` copies it from the same player.
    roomInfo->seed.UpdateValue(playerToReplace.Seed());
    roomInfo->playerLifeTime = 1000;
    // Otherwise a connection callback during the inner request could call `CreateRoom` a second
    // time. From here on the inner tasks' callbacks lead the way.
    StopListener();
    const int playerCount = gameMode->GetGameModule<match::IMatchSettingsModule>()->RequiredPlayerCount();
    ExecuteInner(
        std::make_shared<Matchmaking_RequestBotMatch>(playerCount, roomInfo, "Lobby_" + std::to_string(gameMode->Id()),
                                                      BotConfigFor(playerToReplace, bot)),
        Bind<&Match_GetOwnRoomTask::OnBotRoomReady>(this));
}

void Match_GetOwnRoomTask::OnBotRoomReady() {
    const int deckIndex = player::LocalUser().heroStorage.ActiveHero()->ActiveDeck().DeckIndex();
    // The match is already running with its decks, so no records are passed to be filled. The null
    // profile makes the inner task fail if this room is lost too, instead of opening yet another.
    ExecuteInner(std::make_shared<Match_SelectDeckTask>(deckIndex, nullptr, gameMode, nullptr),
                 Bind(this, [this] { OnFinished(); }));
}

Match_ReplacePlayerWithBotTask::Match_ReplacePlayerWithBotTask(match::QuintaraPlayer& player,
                                                               const match::BotDefinition& bot)
    : PhotonTask("Match_ReplacePlayerWithBotTask"),
      player(player),
      bot(bot) {}

void Match_ReplacePlayerWithBotTask::Execute() {
    Logger<Match_ReplacePlayerWithBotTask>().LogInfo("REPLACING PLAYER WITH BOT!");
    // Comes before the room check, so the bot takes over even when there is no room to inform. In
    // that case no new match id is dispatched.
    GetSignal<match::AttachBotToPlayerSignal>().Dispatch(&player, bot);
    if (!GetRoomClient().IsInRoom()) return OnFinished();
    const auto config = BotConfigFor(player, bot);
    // `BotConfigFor` leaves the tag out; only this request adds it.
    config->playerTag = player.PlayerProfile().PlayerTag();
    // The bot is already playing, so a missing answer is no failure.
    timeout.Start(pluginAnswerTimeout, [this] { OnFinished(); });
    // Addressed to the own actor number, so the other clients do not receive it. The answer comes
    // back under the same event code.
    PhotonGameObject::Instance().RaiseEvent(RoomEvents::replaceWithBot,
                                            engine::ToJson(backend::NetworkParser::ParseMatchBotInfo(*config)),
                                            {.targetActors = {GetRoomClient().LocalPlayer().actorNumber}});
}

void Match_ReplacePlayerWithBotTask::OnPhotonEvent(std::uint8_t code, const EventContent& content, int) {
    if (code == RoomEvents::error) {
        Logger<Match_ReplacePlayerWithBotTask>().LogError("Photon Error: {0}", ToLogText(content));
        return OnFailed(Failure::Error);
    }
    if (code != RoomEvents::replaceWithBot) return;
    // The text of the answer is the new match id. It is dispatched before the task finishes, so
    // the owner continues with the id already set.
    GetSignal<match::SetMatchIdSignal>().Dispatch(TextOf(content) ? *TextOf(content) : "");
    OnFinished();
}

void Match_ReplacePlayerWithBotTask::Abort(EMatchmakingAbortedReason reason) {
    PhotonTask::Abort(reason);
    OnAborted(reason);
}

void Match_DisconnectTask::Execute() {
    GetRoomClient().Disconnect();
    // A client that was already disconnected sends no callback, so the task finishes here.
    // Otherwise `OnDisconnectedFromPhoton` does it.
    if (GetRoomClient().State() == sdk::EClientState::Disconnected) OnFinished();
}

Match_FinishMatchTask::Match_FinishMatchTask(match::MatchResultVO result)
    : PhotonTask("Match_FinishMatchTask"),
      result(std::move(result)) {}

void Match_FinishMatchTask::Execute() {
    auto& logger = Logger<Match_FinishMatchTask>();
    if (!GetRoomClient().IsConnectedAndReady()) {
        logger.LogWarning("Not Connected, cannot finish match!");
        return OnFailed(Failure::NotConnected);
    }
    if (!GetRoomClient().IsInRoom()) {
        logger.LogWarning("Not in a room, cannot finish match!");
        return OnFailed(Failure::NotInRoom);
    }
    backend::FinishReport report;
    // A draw has no winner to read, so the report then keeps its default values.
    if (!result.isDraw) {
        report.winner = result.winner->MatchParticipant().ResultMatchPlayerId();
        report.winnerHealth = backend::ToBackendMatchResult(result).winnerHp;
    }
    timeout.Start(pluginAnswerTimeout, [this] {
        Logger<Match_FinishMatchTask>().LogError("Timeout during match finish");
        OnFailed(Failure::Timeout);
    });
    PhotonGameObject::Instance().RaiseEvent(RoomEvents::finishMatch, report.ToObject());
}

void Match_FinishMatchTask::OnPhotonEvent(std::uint8_t code, const EventContent& content, int senderId) {
    auto& logger = Logger<Match_FinishMatchTask>();
    logger.LogDebug("EventCode: {0}, senderId: {1}, content: {2}", int{code}, senderId, ToLogText(content));
    if (code == RoomEvents::error) {
        logger.LogError("Photon Error: {0}", ToLogText(content));
        return OnFailed(Failure::Error);
    }
    if (code != RoomEvents::finishMatch) return;
    logger.LogInfo("PHOTON FINISHED MATCH!!!");
    // Stored before `OnFinished`, so that whoever is told of the end can already read `MatchId()`.
    matchId = TextOf(content) ? *TextOf(content) : "";
    OnFinished();
}

}
