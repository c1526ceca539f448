/*
 * Gives room tests a server and any number of users on a simulated clock. Nothing moves until Pass
 * is called: each frame advances the clock, updates the server and then delivers to the clients.
 * Users reach the server through Dial, which returns the device's end of a link.
 */
#pragma once

#include <gmock/gmock.h>

#include <cmath>
#include <list>

#include "engine/main_thread.h"
#include "engine/recorded_log.h"
#include "engine/world.h"
#include "sdk/rooms/local_link.h"
#include "sdk/rooms/room_recorder.h"
#include "server/test_server.h"

namespace quintara::server {

// An account with a bare room client, on a network of its own.
struct RoomUser {
    explicit RoomUser(Server& server) : account(server), user(account.Login()) {}

    // Turns an ordinary request of the account into one for a room link. A refusal gives an ended
    // link instead of null, so callers can use the result either way.
    std::unique_ptr<sdk::ILink> Dial(const std::string& version = "1") {
        backend::HttpRequest request = account.RawRequest(routes.getUser, "");
        request.path = backend::NetworkTypes::PATH_ROOMS;
        request.headers.emplace_back(backend::NetworkTypes::CUSTOMHEADER_GAME_VERSION, version);
        auto ends = network.Connect();
        const int status = account.server->OpenLink(request, [&] { return std::move(ends.server); });
        return status == 200 ? std::move(ends.device) : sdk::MakeEndedLink(sdk::ELinkState::Refused);
    }

    sdk::IRoomClient* operator->() const { return client.get(); }

    TestClient account;
    const backend::BackendUser user;
    sdk::LocalNetwork network{engine::The<engine::Clock>()};
    // The callback captures this, so a user must not move. The fixture keeps users in a std::list,
    // where adding one leaves the others in place.
    std::unique_ptr<sdk::IRoomClient> client = sdk::MakeRoomClient([this](const auto& v) { return Dial(v); });
    sdk::RoomRecorder heard{*client};
};

// Each helper lets a tenth of a second pass for the answers, and forgets what its users have heard.
struct RoomsFixture : testing::Test {
    static constexpr double frameSeconds = 0.02;

    RoomsFixture() { server.MakeEveryoneDeveloper(); }

    void Pass(double seconds = 0.1) {
        // Rounds to whole frames, so 0.1 seconds are 5 frames even if the division is slightly
        // off.
        for (long left = std::lround(seconds / frameSeconds); left > 0; --left) {
            engine::The<engine::Clock>().Advance(frameSeconds);
            server.SetTime(engine::The<engine::Clock>().UtcNow());
            server.Update();
            engine::The<engine::MainThread>().Deliver();
        }
    }

    RoomUser& Connected(const std::string& version = "1") {
        RoomUser& user = users.emplace_back(server);
        user->Connect(version);
        return Settled(user);
    }

    RoomUser& Host(sdk::RoomOptions options = {}, const std::string& lobby = "lobby") {
        RoomUser& user = Connected();
        user->CreateRoom(lobby, std::move(options));
        return Settled(user);
    }

    // The host's room must be the oldest that fits, as the check below only tells whether the user
    // is in some room.
    RoomUser& Joiner(RoomUser& host, const std::string& lobby = "lobby") {
        RoomUser& user = Connected();
        user->JoinRandomRoom(lobby, host->CurrentRoom()->maxPlayers, "");
        Settled(user);
        host.heard.Take();
        if (!user->IsInRoom()) throw engine::Error("There was no room to join");
        return user;
    }

    RoomUser& Settled(RoomUser& user) {
        Pass();
        user.heard.Take();
        return user;
    }

    engine::World world;
    engine::World::Use inside{world};
    RecordedLog log;
    Server server;
    // Declared last, so that users are destroyed before the server they refer to.
    std::list<RoomUser> users;
};

}
