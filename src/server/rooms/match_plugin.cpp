/*
 * Acts as the referee of a room: it opens matches in the store, exchanges decks and records
 * results. Takes decrypts an event, hands it to a handler, and turns a failure into an error for
 * the sender. A match begins through OnReady or OnBotMatch, and both use Open to store it and fill
 * `players`, which the later handlers need. Deck choices are collected until Update fixes them.
 * NoteCall counts the calls that pass through the room, to learn who has really played.
 */
#include "server/rooms/match_plugin.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include "engine/log.h"
#include "server/heroes.h"
#include "server/matches.h"
#include "server/rooms/hosted_room.h"
#include "server/server.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using match::EMatchTypes;

namespace {

constexpr double deckChoiceSeconds = 12;  // a game waits for 15 seconds after its own choice
constexpr std::size_t maxBotRecordBytes = 4096;

// A game sends one call at the start of the match, and one per turn.
constexpr int callsOfFirstTurn = 2;

// Bots are created by games, and shown to other players in lists of matches. The record is changed so that it can't
// impersonate a player.
BackendMatchPlayer ReadBot(const std::string* json) {
    // Refuses a missing record as well as a long one, and does so before any JSON is parsed.
    Require(json && json->size() <= maxBotRecordBytes);
    BackendMatchPlayer bot;
    engine::FromJson(bot, *json);
    Require(bot.heroLevel >= 0 && bot.playerName.size() <= sdk::maxNameBytes);
    bot.playerTag = "Bot";
    bot.clanName.clear();
    bot.clanIcon.reset();
    return bot;
}

}

bool MatchPlugin::Serves(const std::string& pluginName) {
    return pluginName == RoomPlugins::friendMatch || pluginName == RoomPlugins::clanMatch;
}

MatchPlugin::MatchPlugin(Server& server, HostedRoom& room, std::string_view lobby, const sdk::Properties& properties)
    : server(server),
      room(room),
      envelope(server.Keys().roomEvents) {
    // A property that is absent or of another type leaves the member's default.
    if (const auto* const id = sdk::FindProperty<int>(properties, RoomKeys::gameModeId)) gameModeId = *id;
    if (const auto* const name = sdk::FindProperty<std::string>(properties, RoomKeys::matchType)) namedType = *name;

    // A mode in the lobby's name overrides the property. Otherwise a host could lure players who search for a ranked
    // match into one without rewards.
    constexpr std::string_view prefix = "Lobby_";
    // from_chars stops at the first character that isn't a digit, so "Lobby_12_X" gives 12. If no
    // number follows the prefix, the mode from the property stays.
    if (lobby.starts_with(prefix))
        std::from_chars(lobby.data() + prefix.size(), lobby.data() + lobby.size(), gameModeId);
}

const PlainObject& MatchPlugin::Request::Content() const {
    Require(content.has_value(), EBackendErrorCode::Empty);
    return *content;
}

// Returns true if the event was meant for the plugin, even if it failed. The room passes on only
// the events for which this returns false.
bool MatchPlugin::Takes(const sdk::RoomEvent& event, const Guest& sender, double now) {
    static constexpr struct Handler {
        std::uint8_t code;
        void (MatchPlugin::*handle)(const Request&);
    } handlers[] = {
        {RoomEvents::pvpMatchRequest, &MatchPlugin::OnReady},
        {RoomEvents::friendMatchRequest, &MatchPlugin::OnReady},
        {RoomEvents::botMatchRequest, &MatchPlugin::OnBotMatch},
        {RoomEvents::bossMatchRequest, &MatchPlugin::OnBotMatch},
        {RoomEvents::nobodyCame, &MatchPlugin::OnNobodyCame},
        {RoomEvents::selectDeck, &MatchPlugin::OnDeck},
        {RoomEvents::replaceWithBot, &MatchPlugin::OnBotTakesOver},
        {RoomEvents::finishMatch, &MatchPlugin::OnResult},
        {RoomEvents::decks, nullptr},  // only the plugin may send this and the next two
        {RoomEvents::matchId, nullptr},
        {RoomEvents::error, nullptr},
    };
    const Handler* const handler = std::ranges::find(handlers, event.code, &Handler::code);
    if (handler == std::end(handlers)) return false;
    // Swallowed without an answer, so that members can't send each other messages that look like
    // the plugin's.
    if (!handler->handle) return true;

    const auto fail = [&](EBackendErrorCode code) { Answer(event.sender, RoomEvents::error, engine::EnumName(code)); };
    // The content is decrypted inside the try block, so an event that can't be opened gets an
    // answer too.
    try {
        (this->*handler->handle)({event.code, event.sender, sender.accountId, envelope.Open(event.content), now});
    } catch (const Refusal& refusal) {
        // A refusal has a code meant for the player, unlike the errors below.
        fail(refusal.code);
    } catch (const std::exception& failure) {
        // The answer is the same for all errors, so that it reveals nothing about the decrypted text.
        engine::Log::Warning("Event {0} of {1} in a room has failed: {2}", static_cast<int>(event.code), sender.tag,
                             failure.what());
        fail(EBackendErrorCode::Invalid);
    }
    return true;
}

void MatchPlugin::OnReady(const Request& request) {
    Require(matchId.empty() && room.MaxPlayers() == 2);
    // Forgets players who have lost their seats. They would otherwise count towards a full room,
    // and their kind of request would bind those who came later.
    std::erase_if(ready, [&](const auto& entry) { return !IsMember(entry.first); });
    // All players must have sent the same kind of request, so that nobody who wanted a friendly match gets a ranked
    // one.
    Require(ready.empty() || ready.begin()->second.requestCode == request.code);
    // Sending the request again replaces the earlier entry, for example after choosing another
    // hero.
    ready[request.actor] = PlayerFor(request, MatchRequest::From(request.Content()));
    const bool areAllThere = std::ranges::all_of(room.Members(), &HostedRoom::Member::guest);
    // A member without a connection delays the start. If Begin fails, `ready` is still filled and
    // matchId still empty, so another request can try again.
    if (std::ssize(ready) == room.MaxPlayers() && areAllThere) Begin(ready, std::nullopt, request.code);
}

void MatchPlugin::OnBotMatch(const Request& request) {
    // An inactive member still counts as company, because he may come back until his seat is
    // removed.
    Require(IsSenderAlone());
    const auto asked = MatchRequest::From(request.Content());
    Begin({{request.actor, PlayerFor(request, asked)}}, ReadBot(asked.bot ? &*asked.bot : nullptr), request.code);
}

// If somebody has joined meanwhile, the match will begin instead.
void MatchPlugin::OnNobodyCame(const Request& request) {
    Require(MatchRequest::From(request.Content()).playerId == request.accountId);
    if (!IsSenderAlone()) return;
    // Closed before the answer, so that nobody is led into a room whose only player has been told
    // that he is alone.
    room.Close();
    Answer(request.actor, RoomEvents::nobodyCame, std::nullopt);
}

void MatchPlugin::OnDeck(const Request& request) {
    Player& player = PlayerOfMatch(request);
    const int deckIndex = DeckChoice::From(request.Content()).deckIndex;
    // Too late to choose: the sender just gets the decks as they were fixed.
    if (areDecksFixed) return SendDecks(request.actor);

    std::vector<BackendSpellCard> deck;
    server.WithAccount(request.accountId, [&](Call& call) {
        Account& account = call.Caller();
        const BackendHero* const hero = FindUnlockedHero(account, player.record.heroDefinitionId);
        // The first deck is open to everyone, the others need the feature.
        Require(hero && (deckIndex == 0 || HasFeature(call, account, app::EFeatures::MULTI_DECKS)));
        deck = ToMatchPlayer(call, account, *hero, deckIndex).spellDeck;
        EnterDeck(call, matchId, account, deck);
    });
    // The record is changed only after the deck has been entered in the match. If that throws, the
    // player can choose again.
    player.record.spellDeck = std::move(deck);
    player.hasChosenDeck = true;
    // The first choice starts the clock, and later ones don't extend it: after a choice at 100,
    // the decks are fixed at 112 at the latest, give or take an update.
    if (!decksDueAt) decksDueAt = request.now + deckChoiceSeconds;
    // Doesn't wait for the next update. If this was the last choice missing, the decks go out at
    // once, as they do in a match against a bot.
    Update(request.now);
}

// Players who don't choose in time keep the deck with which the match was opened.
void MatchPlugin::Update(double now) {
    if (!decksDueAt) return;
    // A member without a connection is still awaited until his seat is removed or the time is
    // over. Bots are not in `players`, so nobody waits for them.
    const auto isAwaited = [&](const auto& entry) { return !entry.second.hasChosenDeck && IsMember(entry.first); };
    if (now < *decksDueAt && std::ranges::any_of(players, isAwaited)) return;
    decksDueAt.reset();
    areDecksFixed = true;
    for (const auto& [actor, player] : players) {
        // The others receive the decks when they send their own choice, through the early return
        // in OnDeck.
        if (player.hasChosenDeck) SendDecks(actor);
    }
}

void MatchPlugin::OnBotTakesOver(const Request& request) {
    // A copy, because Open replaces `players`. It keeps the number of calls, so the new match
    // knows whether this player has already played.
    const Player player = PlayerOfMatch(request);
    Require(IsSenderAlone());
    // Uses Open and not Begin: the game is already running, so it needs no new match data and no
    // new choice of decks, just the new match id. Content that isn't a text gives a null pointer,
    // which ReadBot refuses.
    Open({{request.actor, player}}, ReadBot(std::get_if<std::string>(&request.Content())), request.code);
    Answer(request.actor, RoomEvents::replaceWithBot, matchId);
}

void MatchPlugin::OnResult(const Request& request) {
    // Called for its check alone: only a player of the match may report a result.
    PlayerOfMatch(request);
    const auto told = FinishReport::From(request.Content());
    using enum match::EMatchResults;
    // Each player's report is seen from his own side. If the winner is 2, the report of actor 2 is
    // a Victory and that of actor 1 a Defeat.
    const Report report{told.winner == request.actor        ? Victory
                        : told.winner == FinishReport::draw ? Draw
                                                            : Defeat,
                        std::clamp(told.winnerHealth, 0.0f, 1.0f)};
    server.WithAccount(request.accountId, [&](Call& call) { EnterReport(call, matchId, call.Caller(), report); });
    Answer(request.actor, RoomEvents::finishMatch, matchId);
}

// If storing fails, the call isn't counted, so that the next call tries again.
void MatchPlugin::NoteCall(int actor) {
    const auto entry = players.find(actor);
    // Calls before the match aren't counted, as `players` is still empty then. After the second
    // call, counting stops.
    if (entry == players.end() || entry->second.calls == callsOfFirstTurn) return;
    Player& player = entry->second;
    // The first call only raises the count to 1. The second shows that a turn was played, and is
    // the only one that is stored.
    if (player.calls + 1 == callsOfFirstTurn) {
        server.WithAccount(player.accountId, [&](Call& call) { NoteTurnPlayed(call, matchId, call.Caller()); });
    }
    ++player.calls;
}

MatchPlugin::Player MatchPlugin::PlayerFor(const Request& request, const MatchRequest& asked) const {
    // Nobody can enter a match in the name of another account.
    Require(asked.playerId == request.accountId);
    Player player{.accountId = request.accountId, .requestCode = request.code};
    server.WithAccount(request.accountId, [&](Call& call) {
        Account& account = call.Caller();
        const BackendHero* const hero = FindUnlockedHero(account, asked.heroId);
        // Determined here only for the checks below, and again in Open. A mode that doesn't exist
        // is thus refused before the player counts as ready.
        const EMatchTypes type = TypeOfMatch(call, request.code);
        Require(!account.identity.isBanned, EBackendErrorCode::Banned);
        Require(hero != nullptr, EBackendErrorCode::NotExisting);
        Require(type != EMatchTypes::ClanTrainingMatch || HasFeature(call, account, app::EFeatures::CLANS));
        Require(type != EMatchTypes::EventMatch || HasFeature(call, account, app::EFeatures::EVENTS));
        player.record = ToMatchPlayer(call, account, *hero);
        player.record.seed = call.random.Int(0, std::numeric_limits<int>::max());
    });
    return player;
}

MatchPlugin::Player& MatchPlugin::PlayerOfMatch(const Request& request) {
    Require(players.contains(request.actor), EBackendErrorCode::NotExisting);
    // The check above ensures that the operator finds an entry and doesn't insert an empty one.
    return players[request.actor];
}

// The type depends on the game mode, not on the plugin's name, because matches that continue in a new room always use
// the default plugin.
EMatchTypes MatchPlugin::TypeOfMatch(const Call& call, std::uint8_t requestCode) const {
    using enum EMatchTypes;
    // A match that goes on against a bot keeps the type with which it was opened.
    if (requestCode == RoomEvents::replaceWithBot) return matchType;
    const match::GameModeDatabase& modes = *call.database.gameModeDatabase;
    const match::GameModeDefinition* const mode = modes.GetGameModeDefinition(gameModeId);
    Require(mode != nullptr, EBackendErrorCode::NotExisting);
    // The order decides: the clan and friend modes win over the kind of request, so a request for
    // a bot match in the friend mode still gives a FriendMatch.
    if (mode == modes.clanGameMode) return ClanTrainingMatch;
    if (mode == modes.friendGameMode || requestCode == RoomEvents::friendMatchRequest) return FriendMatch;
    if (mode == modes.bossGameMode || requestCode == RoomEvents::bossMatchRequest) {
        // Boss matches can't be entered with a request for a match between players.
        Require(requestCode != RoomEvents::pvpMatchRequest);
        return BossMatch;
    }
    // The host's property is believed only for an event, or for a bot match that was also
    // requested as one. Any other name counts as PvPMatch.
    const auto named = engine::EnumFromName<EMatchTypes>(namedType);
    if (named == EventMatch) return EventMatch;
    return named == BotMatch && requestCode == RoomEvents::botMatchRequest ? BotMatch : PvPMatch;
}

// Changes the plugin's state only after the match has been stored successfully.
void MatchPlugin::Open(Players humans, std::optional<BackendMatchPlayer> bot, std::uint8_t requestCode) {
    Match match{.gameModeId = gameModeId};
    auto seat = match.seats.begin();
    for (const auto& [actor, player] : humans) {
        *seat++ = {
            .accountId = player.accountId, .player = player.record, .hasPlayed = player.calls >= callsOfFirstTurn};
    }
    // The iterator stands behind the last human, so the bot gets the next seat.
    if (bot) seat->player = std::move(*bot);
    std::string id;
    server.WithAccount(match.seats[0].accountId, [&](Call& call) {
        match.type = TypeOfMatch(call, requestCode);
        id = OpenMatch(call, match);
    });
    // Takes over the seed that the first seat has after OpenMatch, so that the games receive the
    // same one as the stored match.
    humans.begin()->second.record.seed = match.seats[0].player.seed;
    matchId = std::move(id);
    matchType = match.type;
    players = std::move(humans);
}

void MatchPlugin::Begin(Players humans, std::optional<BackendMatchPlayer> bot, std::uint8_t requestCode) {
    // Opened first: if storing fails, the room stays open and no game is told about a match.
    Open(std::move(humans), std::move(bot), requestCode);
    decksDueAt.reset();
    areDecksFixed = false;
    room.Close();

    BackendMatchUserData data{matchId};
    for (const auto& [actor, player] : players) data.matchPlayerList.push_back({actor, player.record});
    // All players get the same data, built once. A bot isn't listed in it.
    const std::string json = engine::ToJson(data);
    for (const auto& [actor, player] : players) Answer(actor, RoomEvents::matchData, json);
}

void MatchPlugin::SendDecks(int actor) const {
    BackendMatchDecks decks;
    // Contains the decks of all human players, including the receiver's own.
    for (const auto& [owner, player] : players) decks.value.push_back({owner, player.record.spellDeck});
    Answer(actor, RoomEvents::decks, engine::ToJson(decks));
}

void MatchPlugin::Answer(int actor, std::uint8_t code, const std::optional<PlainObject>& content) const {
    // The content is sealed even if there is none, so every answer can be opened in the same way.
    room.SendTo(actor, sdk::RoomEvent{code, envelope.Seal(content), sdk::pluginActor});
}

bool MatchPlugin::IsMember(int actor) const {
    // A seat is enough, with or without a connection.
    return std::ranges::count(room.Members(), actor, &HostedRoom::Member::actor) > 0;
}

bool MatchPlugin::IsSenderAlone() const { return room.Members().size() == 1; }

}
