#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "backend/shared/match_records.h"
#include "backend/shared/room_events.h"
#include "sdk/rooms/room.h"

namespace quintara::match {
enum class EMatchTypes;
}

namespace quintara::server {

class Call;
class HostedRoom;
class Server;

// The server's part in a room's match: it opens the match in the store, fixes the decks and enters each player's
// report. The events stand in backend/shared/room_events.h. It never passes one of them on, so no player can forge an
// answer, and it takes every record from the account of the sender's link.
class MatchPlugin {
public:
    static bool Serves(const std::string& pluginName);

    // The lobby and the properties at the room's creation say what is played; later changes do not count.
    MatchPlugin(Server& server, HostedRoom& room, std::string_view lobby, const sdk::Properties& properties);

    bool Takes(const sdk::RoomEvent& event, const std::string& accountId, double now);  // false: the room passes it on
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

    Players ready;        // who waits for the others
    std::string matchId;  // empty until a match is open
    match::EMatchTypes matchType{};
    Players players;
    std::optional<double> decksDueAt;  // while some have chosen and others have not
    bool areDecksFixed = false;
};

}
