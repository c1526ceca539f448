#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "backend/shared/match_records.h"
#include "backend/shared/room_events.h"
#include "sdk/rooms/room.h"
#include "server/guest.h"

namespace quintara::match {
enum class EMatchTypes;
}

namespace quintara::server {

class Call;
class HostedRoom;
class Server;

// The server's part in the match of a room: it stores the match, fixes the decks, and stores each player's report. The
// events are listed in backend/shared/room_events.h. They are never forwarded to other members, so no player can forge
// an answer. All player records come from the account of the sender's link.
class MatchPlugin {
public:
    static bool Serves(const std::string& pluginName);

    // The lobby and the initial properties decide which mode is played. Later changes are ignored.
    MatchPlugin(Server& server, HostedRoom& room, std::string_view lobby, const sdk::Properties& properties);

    // False: the room forwards the event.
    bool Takes(const sdk::RoomEvent& event, const Guest& sender, double now);
    void NoteCall(int actor);
    void Update(double now);

private:
    struct Request {
        std::uint8_t code;
        int actor;
        std::string accountId;
        std::optional<backend::PlainObject> content;
        double now;

        const backend::PlainObject& Content() const;
    };

    struct Player {
        std::string accountId;
        backend::BackendMatchPlayer record;
        std::uint8_t requestCode = 0;
        bool hasChosenDeck = false;
        int calls = 0;
    };
    using Players = std::map<int, Player>;  // by actor number

    void OnReady(const Request& request);
    void OnBotMatch(const Request& request);
    void OnNobodyCame(const Request& request);
    void OnDeck(const Request& request);
    void OnBotTakesOver(const Request& request);
    void OnResult(const Request& request);

    Player PlayerFor(const Request& request, const backend::MatchRequest& asked) const;
    Player& PlayerOfMatch(const Request& request);
    match::EMatchTypes TypeOfMatch(const Call& call, std::uint8_t requestCode) const;
    void Open(Players humans, std::optional<backend::BackendMatchPlayer> bot, std::uint8_t requestCode);
    void Begin(Players humans, std::optional<backend::BackendMatchPlayer> bot, std::uint8_t requestCode);
    void SendDecks(int actor) const;
    void Answer(int actor, std::uint8_t code, const std::optional<backend::PlainObject>& content) const;
    bool IsMember(int actor) const;
    bool IsSenderAlone() const;

    Server& server;
    HostedRoom& room;
    const backend::EventEnvelope envelope;
    int gameModeId = -1;
    std::string namedType;

    Players ready;        // players who wait for the others
    std::string matchId;  // empty until the match is stored
    match::EMatchTypes matchType{};
    Players players;
    std::optional<double> decksDueAt;  // set when some, but not all, players have chosen
    bool areDecksFixed = false;
};

}
