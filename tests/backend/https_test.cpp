/*
 * Runs the server as a program of its own and lets one or two games reach it over real HTTPS and
 * sockets. ServerProgram supplies the process, its data folder and the client file that Devices
 * reads; it is declared first so that it outlives the games. Since the server keeps its own time,
 * each frame also sleeps briefly, and the tests wait for conditions instead of counting frames.
 * They cover restarts, commands, certificates, size limits, rooms and chat, and connections that
 * break or stay silent.
 */
#include <arpa/inet.h>
#include <sys/socket.h>

#include <algorithm>

#include "app/context/application_signals.h"
#include "backend/devices.h"
#include "backend/links.h"
#include "backend/server_program.h"
#include "engine/recorded_log.h"
#include "sdk/rooms/room_messages.h"
#include "sdk/rooms/room_recorder.h"
#include "sdk/rooms/socket_link.h"
#include "sdk/rooms/wire.h"
#include "server/key_files.h"
#include "social/chat/chat_model.h"

namespace quintara::backend {
namespace {

TEST(Https, AnAccountOutlivesARestartOfServerAndGame) {
    ServerProgram program;
    Devices devices(program.clientJson);
    const std::string tag = devices.Login().playerTag;
    for (const auto& file : std::filesystem::directory_iterator(program.folder.path)) {
        // Masks out the owner's rights; whatever remains would let the group or others at the
        // server's files.
        EXPECT_EQ(file.status().permissions() & ~std::filesystem::perms::owner_all, std::filesystem::perms::none)
            << file;
    }

    EXPECT_EQ(program.Stop(), 0);
    EXPECT_EQ(devices.AwaitFailure(Send(routes.getUser)).httpErrorCode, EHttpErrorCode::ServerNotReachable);
    program.Start();
    // The game was not restarted and still uses the keys and the certificate it read at the
    // beginning, so the server must have taken both from its folder again.
    EXPECT_EQ(devices.Await(Send(routes.getUser)).tag, tag) << "the keys and the certificate are the same";
    Send(routes.updateTutorialProgress, {5, 0});
    Send(routes.setName, {"Maren", false});  // waits for the answer before it
    // No frame runs between the signal and the restart, which destroys the game's world. Both
    // requests have to be delivered while the signal is being dispatched, although the second
    // would normally wait for the first answer.
    core::GlobalContext::GetSignal<app::ApplicationQuitSignal>().Dispatch();
    devices.Restart();
    EXPECT_EQ(devices.Login().PlayerName(), "Maren") << "what the game sent as it closed has arrived";
}

TEST(Https, ACommandThatNamesTwoPlayersChangesNeither) {
    const ServerProgram program;
    Devices devices(program.clientJson);
    const std::string tag = devices.Login().playerTag;
    // Starts the server program a second time on the folder of the running one and returns the
    // shell's status, 0 for success. Its output is appended to the file that Errors reads.
    const auto run = [&](const std::string& options) {
        return std::system((ServerProgram::Path() + " --data " + program.folder.path.string() + options + " >> " +
                            program.errors.string() + " 2>&1")
                               .c_str());
    };
    EXPECT_NE(run(" --ban " + tag + " --ban " + tag), 0);
    EXPECT_THAT(program.Errors(), testing::HasSubstr("Change one player at a time"));
    // The account can still be used, so the refused command did not ban even the first player it
    // named. The single ban below then takes effect on the running server.
    EXPECT_NO_THROW(devices.Await(Send(routes.getUser)));
    EXPECT_EQ(run(" --ban " + tag), 0);
    devices.AwaitFailure(Send(routes.getUser));
}

TEST(Https, TheGameTrustsOnlyItsCertificateAndOnlyForItsHost) {
    const ServerProgram program, other;
    // Both start as valid settings for the first server, and each spoils one thing: the
    // certificate expected, or the host name, where "localhost" is not what the certificate was
    // made for.
    ClientConfig otherCertificate = program.Config(), otherHost = program.Config();
    otherCertificate.certificate = other.Config().certificate;
    otherHost.address = "https://localhost:" + program.port;
    for (const ClientConfig& config : {otherCertificate, otherHost}) {
        // The file of the other server merely serves as a place to write to. Its certificate was
        // read before the loop, so overwriting it does no harm.
        server::WritePrivateFile(other.clientJson, engine::ToJson(config));
        Devices devices(other.clientJson);
        // Sends a single request instead of calling Login, which would wait for a user that cannot
        // arrive.
        const BackendException failure = devices.AwaitFailure(Send(routes.login, {}));
        EXPECT_EQ(failure.httpErrorCode, EHttpErrorCode::ServerNotReachable);
        EXPECT_THAT(failure.what(), testing::HasSubstr("certificate"));
    }
}

TEST(Https, TooLargeARequestIsRefused) {
    const RecordedLog log;
    const ServerProgram program;
    {
        ClientConfig config = program.Config();
        config.keys.api = "guess";
        const auto file = program.folder.path / "stranger.json";
        server::WritePrivateFile(file, engine::ToJson(config));
        Devices strangers(file);
        // The body is above the limit for replays too, as the 413 below shows. Getting 403 instead
        // means that the key is checked before the size.
        const auto failure =
            strangers.AwaitFailure(Send(routes.uploadReplay, {"no match", std::string(4'000'000, 'x')}));
        EXPECT_EQ(failure.httpStatusCode, 403) << "a stranger's body is not even read";
    }
    Devices devices(program.clientJson);
    devices.Login();
    const auto statusOf = [&](const auto& request) { return devices.AwaitFailure(request).httpStatusCode; };
    const std::string large(100'000, 'x');
    // The same 100,000 bytes are too many for an ordinary route but not for a replay, which is
    // refused for its content with 400. Only at 4,000,000 does the replay route answer 413 as
    // well.
    EXPECT_EQ(statusOf(Send(routes.updateCorvalAttributes, {large})), 413);
    EXPECT_EQ(statusOf(Send(routes.uploadReplay, {"no match", large})), 400) << "a replay may be that large";
    EXPECT_EQ(statusOf(Send(routes.uploadReplay, {"no match", std::string(4'000'000, 'x')})), 413);
    // Here the path is too long and not the body, hence another status. The request after it shows
    // that the server still serves this game.
    EXPECT_EQ(statusOf(Send(routes.version, {.pathSuffix = std::string(9000, 'x')})), 431);
    EXPECT_NO_THROW(devices.Await(Send(routes.getUser)));
}

TEST(Https, TwoGamesMeetInARoomAndReachTheChat) {
    ServerProgram program;
    Devices devices(program.clientJson);
    // Has to be created before the second device is added, because GetRoomClient belongs to the
    // current device.
    sdk::RoomRecorder first(GetRoomClient());
    devices.Login();
    first.client.Connect("1");
    devices.RunUntil([&] { return first.client.IsConnected(); });
    first.client.CreateRoom("lobby", {});
    devices.RunUntil([&] { return first.client.IsInRoom(); });
    const engine::Bytes large(60'000, 7);
    // The room has no other player yet. The call must be kept and handed to the second player on
    // joining, with its 60,000 bytes unchanged.
    first.client.Call(1, "Hello", {large});

    devices.Add();
    sdk::RoomRecorder second(GetRoomClient());
    // Listens before joining, since the stored call can arrive as soon as the player is in the
    // room.
    second.ListenToCalls(1);
    const std::string tag = devices.Login().playerTag;
    auto& chat = core::GlobalContext::GetModel<social::IChatModel>()->ChatClient();
    devices.RunUntil([&] { return chat.IsConnectedAndReady(); });
    second.client.Connect("1");
    devices.RunUntil([&] { return second.client.IsConnected(); });
    second.client.JoinRandomRoom("lobby", 2, "");
    devices.RunUntil([&] { return !second.calls.empty() && first.client.CurrentRoom()->PlayerCount() == 2; });
    EXPECT_EQ(second.calls[0].arguments, std::vector<sdk::AnyValue>{large});
    EXPECT_EQ(first.client.CurrentRoom()->players[1].userId, tag);

    // The event and the farewell follow each other without a frame between them, so closing must
    // not discard what is still waiting to be sent.
    second.client.RaiseEvent(50, 1);
    second.client.Disconnect();
    devices.RunUntil([&] { return first.client.CurrentRoom()->PlayerCount() == 1; });
    EXPECT_EQ(first.events.size(), 1u) << "what was sent before the closing arrives";

    // Empties the record, so that the text compared below holds just what the end of the server
    // causes.
    first.Take();
    EXPECT_EQ(program.Stop(), 0);
    devices.RunUntil([&] { return !first.client.IsConnected(); });
    EXPECT_EQ(first.Take(), "ConnectionFail:ClosedByServer Disconnected");
}

TEST(Https, ALinkEndsForAnUnknownAccountAnotherCertificateOrTooLargeAMessage) {
    const ServerProgram program, other;
    Devices devices(program.clientJson);
    const std::string tag = devices.Login().playerTag;
    // A reference, so that the change near the end of the test alters the id with which the next
    // link introduces itself.
    std::string& id = player::LocalUser().playerId.id;
    // Reads away what still arrives before it looks at the end, because a link may hold messages
    // after it was closed.
    const auto endOf = [&](sdk::ILink& link) {
        devices.RunUntil([&] { return !link.Receive() && link.HasEnded(); });
        return link.State();
    };

    const auto link = MakeDialer("/rooms")("1");
    // The first message from the server shows that the link was accepted, so its later end is due
    // to the message that is too large.
    devices.RunUntil([&] { return link->Receive().has_value(); });
    // The text alone is as long as a whole message may be, so the encoding around it takes it over
    // the limit.
    const sdk::messages::ToServer tooLarge = sdk::messages::Rejoin{std::string(sdk::maxMessageBytes, 'x')};
    link->Send(sdk::Encode(tooLarge));
    devices.RunUntil([&] { return link->Receive() ? throw engine::Error("It was answered") : link->HasEnded(); });

    const auto broken = MakeDialer("/rooms")("1");
    broken->Send({250});
    endOf(*broken);
    // The pattern ends at the end of the log, so this warning must be the last line, and it must
    // name the player.
    EXPECT_THAT(program.Errors(), testing::ContainsRegex("Warning: The link of " + tag + " is closed.*\n$"));

    id += "0";
    EXPECT_EQ(endOf(*MakeDialer("/rooms")("1")), sdk::ELinkState::Refused);
    // The id is still the unknown one. Had the server been asked, the state would be Refused as
    // above; Closed shows that the certificate ended the attempt first.
    EXPECT_EQ(endOf(*sdk::DialSocket({program.Config().address, "/rooms", other.Config().certificate})),
              sdk::ELinkState::Closed)
        << "a server that is not trusted is not even asked";
}

TEST(Https, ARequestIsRepeatedWhenTheConnectionIsResetDuringTheHandshake) {
    const ServerProgram program;
    // Plays a server that breaks each connection. It does not block, because it is served from the
    // same thread that runs the game's frames.
    const int listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(listener, reinterpret_cast<const sockaddr*>(&address), size), 0);
    ASSERT_EQ(listen(listener, 8), 0);
    // The port was left at 0, so the system chose one, which is read back here for the address in
    // the client file.
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    ClientConfig config = program.Config();
    config.address = "https://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    server::WritePrivateFile(program.clientJson, engine::ToJson(config));

    Devices devices(program.clientJson);
    // Asks for two repeats, which makes the three attempts counted below.
    const auto request = Send(routes.version, {.retryCount = 2});
    int attempts = 0, connection = -1;
    devices.RunUntil([&] {
        if (connection < 0) connection = accept(listener, nullptr, nullptr);
        char byte = 0;
        // One byte proves that the game has begun the handshake. The connection is then closed and
        // forgotten, so that a later frame can accept the next attempt.
        if (connection >= 0 && recv(connection, &byte, 1, MSG_DONTWAIT) == 1) {
            close(std::exchange(connection, -1));  // resets the connection, because the rest was not read
            ++attempts;
        }
        return !request.IsPending();
    });
    EXPECT_EQ(attempts, 3);
    close(listener);
}

// Strangers need no client.json to open connections.
TEST(Https, SilentConnectionsGiveWayToThoseThatSpeak) {
    const ServerProgram program;
    const sockaddr_in address{.sin_family = AF_INET,
                              .sin_port = htons(static_cast<std::uint16_t>(std::stoi(program.port))),
                              .sin_addr = {htonl(INADDR_LOOPBACK)}};
    // Kept in the order of opening, so the first ten are the oldest connections.
    std::vector<int> sockets;
    for (int i = 0; i < 60; ++i) {
        sockets.push_back(socket(AF_INET, SOCK_STREAM, 0));
        ASSERT_EQ(connect(sockets.back(), reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    }
    Devices devices(program.clientJson);
    // Succeeds only if the server makes room for a game that speaks while the 60 silent
    // connections are there.
    devices.Login();
    const auto isClosed = [](int socket) {
        char byte = 0;
        // A result of 0 means that the other side has closed. An open but silent connection gives
        // -1 at once, because the call does not wait.
        return recv(socket, &byte, 1, MSG_DONTWAIT) == 0;
    };
    // The oldest connections had to give way, while the newest is still open, so the server did
    // not simply drop them all.
    EXPECT_TRUE(std::all_of(sockets.begin(), sockets.begin() + 10, isClosed));
    EXPECT_FALSE(isClosed(sockets.back()));
    std::ranges::for_each(sockets, close);
}

}
}
