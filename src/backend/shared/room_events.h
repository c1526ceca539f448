#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "backend/shared/envelope.h"
#include "sdk/rooms/custom_value.h"

// The messages between a game and the match plugin of its room. The plugin answers as sdk::pluginActor, and never
// forwards a player's event with one of these codes. match_records.h has the records that are sent as JSON.
namespace quintara::backend {

namespace RoomEvents {
// From the game.
constexpr std::uint8_t pvpMatchRequest = 1, friendMatchRequest = 20;  // a MatchRequest; answered by matchData
constexpr std::uint8_t botMatchRequest = 4, bossMatchRequest = 5;     // like pvpMatchRequest, but against a bot
constexpr std::uint8_t selectDeck = 7;                                // a DeckChoice; answered by decks
// Sent by the game, and answered with the same code.
constexpr std::uint8_t nobodyCame = 22;     // a MatchRequest; the empty answer allows leaving the room
constexpr std::uint8_t replaceWithBot = 6;  // the JSON of a BackendMatchPlayer; the answer is the new match id
constexpr std::uint8_t finishMatch = 3;     // a FinishReport; the answer is the match id
// From the plugin.
constexpr std::uint8_t matchData = 7;  // the JSON of a BackendMatchUserData
constexpr std::uint8_t decks = 2;      // the JSON of BackendMatchDecks
constexpr std::uint8_t matchId = 21;   // a text
constexpr std::uint8_t error = 199;    // a text
}

// If a match loses a connection, it continues as a separate match on each device. The ids of these matches have the
// same beginning.
constexpr std::size_t duelIdLength = 16;
inline bool AreOfSameDuel(std::string_view matchId, std::string_view otherId) {
    return matchId.substr(0, duelIdLength) == otherId.substr(0, duelIdLength);
}

// The room properties that the plugin reads.
namespace RoomKeys {
constexpr char gameModeId[] = "gameModeId";  // an int32
constexpr char matchType[] = "match_type";   // the name of an EMatchTypes; friend and clan rooms have none
}

namespace RoomPlugins {
constexpr char friendMatch[] = "FriendMatchPlugin";
constexpr char clanMatch[] = "ClanMatchPlugin";
}

// The `From` functions throw a DataError if the content has another structure.

struct MatchRequest {
    static MatchRequest From(const PlainObject& content);
    PlainObject ToObject() const;

    std::string playerId;
    int heroId = 0;
    std::optional<std::string> bot;  // the JSON of a BackendMatchPlayer
};

struct DeckChoice {
    static DeckChoice From(const PlainObject& content);
    PlainObject ToObject() const;

    int deckIndex = 0;
};

struct FinishReport {
    static constexpr int draw = -1;

    static FinishReport From(const PlainObject& content);
    PlainObject ToObject() const;

    int winner = draw;       // an actor number, or the bot's id
    float winnerHealth = 0;  // as a fraction of the maximum
    std::string text;        // not read by the plugin
};

// Serializes and encrypts the content of an event. An event without content is sent as null.
class EventEnvelope {
public:
    explicit EventEnvelope(std::string key);  // Keys::roomEvents

    sdk::AnyValue Seal(const std::optional<PlainObject>& content) const;
    std::optional<PlainObject> Open(const sdk::AnyValue& content) const;  // throws a DataError

private:
    DefaultEncrypter encrypter;
};

}
