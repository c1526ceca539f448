/*
 * Runs real room clients and hand-made links against one server on a simulated clock, and checks
 * what each party hears. A test acts, lets time pass with Pass, then compares the recorder's
 * words, such as "Came:2 Went:2", where the number is the actor number of the player concerned.
 * Take empties those words, so an expectation covers only what has happened since the last take or
 * helper call. Messages that a client would not send are encoded by hand and sent over a link from
 * Dial. A random join picks the oldest room that fits, so tests that host several rooms in turn
 * must make the earlier ones unjoinable first.
 */
#include <cstdlib>
#include <random>

#include "backend/shared/room_events.h"
#include "sdk/rooms/room_messages.h"
#include "sdk/rooms/wire.h"
#include "server/rooms/rooms_fixture.h"

namespace quintara::server {
namespace {

using namespace sdk;
using namespace sdk::messages;
using engine::Bytes;

struct Rooms : RoomsFixture {
    // Returns the answer as text instead of settling the user, which would throw the answer away.
    // The 2 is the number of seats looked for.
    std::string Join(RoomUser& user, const std::string& filter = "", const std::string& lobby = "lobby") {
        user->JoinRandomRoom(lobby, 2, filter);
        Pass();
        return user.heard.Take();
    }

    // A link without a client, which is in the host's room.
    std::unique_ptr<ILink> Intruder() {
        // The account never calls Connect, so its client holds no link that could compete with
        // this one for the seat.
        auto link = users.emplace_back(server).Dial();
        link->Send(Encode<ToServer>(JoinRandom{"lobby", 2}));
        Pass();
        return link;
    }

    // Throws away everything that is still queued, so a test that needs an answer must receive it
    // before asking this.
    bool IsClosed(ILink& link) {
        Pass();
        while (link.Receive()) continue;
        return link.HasEnded();
    }
};

TEST_F(Rooms, AJoinTakesTheOldestRoomThatFits) {
    // The lifetime is in milliseconds, so a seat left here stays taken for a minute, far longer
    // than the test runs.
    const RoomOptions fitting{.playerTtl = 60'000, .properties = {{"C0", 5}}, .lobbyKeys = {"C0"}};
    const auto hostWith = [&](const std::function<void(RoomOptions&)>& change) {
        RoomOptions options = fitting;
        change(options);
        Host(options);
    };
    // Each room up to the seeker's first join is unfit in its own way, so one that was matched
    // wrongly would turn the expected failure into "Joined".
    hostWith([](auto& o) { o.isVisible = false; });
    hostWith([](auto& o) { o.isOpen = false; });
    hostWith([](auto& o) { o.maxPlayers = 3; });
    hostWith([](auto& o) { o.lobbyKeys.clear(); });
    hostWith([](auto& o) { o.properties["C0"] = 6; });
    Host(fitting, "another lobby");
    // A client of game version "2" makes a room that fits in all other respects, which shows that
    // versions do not meet.
    Connected("2")->CreateRoom("lobby", fitting);
    // These rooms are created fitting and changed afterwards, so the search must go by their
    // present state. The changes need no wait of their own, because the next Host or Connected
    // lets time pass.
    Host(fitting)->SetRoomVisible(false);
    Host(fitting)->SetRoomOpen(false);
    Host(fitting)->SetRoomProperties({{"C0", {}}});
    Host(fitting)->LeaveRoom();
    Host(fitting);
    // This user finds the only room left that fits and then leaves it. The seat is still reserved,
    // so the room counts as full when the seeker comes.
    RoomUser& keepsSeat = Connected();
    ASSERT_EQ(Join(keepsSeat, "C0 = 5"), "Joined");
    keepsSeat->LeaveRoom();

    RoomUser& seeker = Connected();
    EXPECT_EQ(Join(seeker, "C0 = 5"), "RandomJoinFailed:32760");
    // Two equal rooms now fit. The "Came:2" heard in the first one shows that age decides.
    RoomUser& older = Host(fitting);
    Host(fitting);
    EXPECT_EQ(Join(seeker, "C0 = 5"), "Joined");
    EXPECT_EQ(older.heard.Take(), "Came:2");
}

TEST_F(Rooms, AnAccountHasOneSeatAndActorNumbersAreNotReused) {
    // The third seat stays free throughout, so the first refusal can only come from the seat that
    // the guest's account still holds.
    RoomUser& host = Host({.maxPlayers = 3, .playerTtl = 1000});
    RoomUser& guest = Joiner(host);
    guest->LeaveRoom();
    Settled(guest)->JoinRandomRoom("lobby", 3, "");
    // The join is answered within the first frames, while the seat lives. The full second, on top
    // of the tenth in Settled, then outlasts its 1000 ms, so the next join succeeds under the new
    // number 3.
    Pass(1);
    EXPECT_EQ(guest.heard.Take(), "RandomJoinFailed:32760");
    guest->JoinRandomRoom("lobby", 3, "");
    Pass();
    EXPECT_EQ(host.heard.Take(), "Went:2 Came:3");
}

TEST_F(Rooms, ASeatIsKeptForItsLifetime) {
    const struct {
        std::function<void(RoomUser&)> leave;
        // Seconds until the server takes the host for gone. Leaving, disconnecting and a cut
        // network show at once, but a link that merely falls silent is given about six seconds.
        double noticedAfter;
    } cases[] = {
        {[](RoomUser& u) { u->LeaveRoom(); }, 0},
        {[](RoomUser& u) { u->Disconnect(); }, 0},
        {[](RoomUser& u) { u.network.Cut(); }, 0},
        {[](RoomUser& u) { u->SetRoomOpen(false), u.network.SetDelay(1000); }, 6},
    };
    for (const auto& c : cases) {
        RoomUser& host = Host({.playerTtl = 3000});
        RoomUser& guest = Joiner(host);
        c.leave(host);
        // Stops just short of the 3000 ms lifetime: the guest is already master, yet the host's
        // seat still counts. The next 0.2 seconds cross the limit, for example from 2.9 to 3.1, or
        // from 8.9 to 9.1 for the silent link.
        Pass(c.noticedAfter + 2.9);
        EXPECT_EQ(guest.heard.Take(), "Master:2");
        EXPECT_EQ(guest->CurrentRoom()->PlayerCount(), 2);
        Pass(0.2);
        EXPECT_EQ(guest.heard.Take(), "Went:1");
        EXPECT_EQ(guest->CurrentRoom()->PlayerCount(), 1);
        // Leaves the room without an active player. Otherwise it would have a free seat and be the
        // oldest, and the next case's guest would land in it.
        guest->Disconnect();
    }
}

TEST_F(Rooms, ARejoinNeedsTheSeatAndTheRoom) {
    // The empty room's 2 seconds start only when the last seat has expired after 1 second. So at
    // 0.8 the seat is there, at 2.8 only the room is, and at 3.2, past 1 + 2, both are gone.
    const std::pair<double, const char*> cases[] = {
        {0.8, "Connected Joined"}, {2.8, "Connected JoinFailed:32748"}, {3.2, "Connected JoinFailed:32758"}};
    for (const auto& [away, story] : cases) {
        RoomUser& user = Host({.playerTtl = 1000, .emptyRoomTtl = 2000});
        user->Disconnect();
        Pass(away);
        user.heard.Take();
        user->Rejoin();
        Pass();
        EXPECT_EQ(user.heard.Take(), story);
        // A refused rejoin costs the user the room but not the connection.
        EXPECT_TRUE(user->IsConnectedAndReady());
    }
}

TEST_F(Rooms, ARejoinTakesTheSeatFromALinkThatLooksAliveButNotFromAnotherAccount) {
    RoomUser& host = Host();
    RoomUser& guest = Joiner(host);
    // The message holds just the room's name, so the server must tell from the link's account
    // whose seat is meant.
    const Bytes rejoin = Encode<ToServer>(messages::Rejoin{host->CurrentRoom()->name});
    const auto stranger = Connected().Dial(), own = guest.Dial();
    stranger->Send(rejoin);
    EXPECT_FALSE(IsClosed(*stranger));
    EXPECT_EQ(guest.heard.Take(), "");

    // The same message from the guest's own account takes over seat 2, and the client that held it
    // is disconnected.
    own->Send(rejoin);
    // Both links raise an event, but one arrives, from actor 2: the stranger got no seat. The host
    // hears no "Went" or "Came", as the seat changed its link without becoming empty.
    for (const auto& link : {stranger.get(), own.get()}) link->Send(Encode<ToServer>(Raise{50}));
    Pass();
    EXPECT_EQ(guest.heard.Take(), "ConnectionFail:ClosedByServer Disconnected");
    EXPECT_EQ(host.heard.Take(), "");
    ASSERT_EQ(host.heard.events.size(), 1u);
    EXPECT_EQ(host.heard.events[0].sender, 2);
}

TEST_F(Rooms, PropertiesReachTheOthersWithTheirTypes) {
    // Several entries hold the same number 2 in different types, so a type lost on the way would
    // make the comparison below fail.
    const Properties all = {
        {"flag", true},      {"byte", std::uint8_t{2}},      {"int", 2}, {"float", 2.0f}, {"text", std::string("2")},
        {"bytes", Bytes{2}}, {"custom", CustomValue{4, {2}}}};
    RoomUser& host = Host({.properties = all});
    RoomUser& guest = Connected();
    guest->SetPlayerProperties({{"level", 3}});
    guest->JoinRandomRoom("lobby", 2, "");
    // The name is not part of the join already sent, so it has to follow as a change of its own.
    // It is the first "Changed:2" that the host hears, and the "seed" property is the second.
    guest->SetNickName("Maren");  // while the join is under way
    Pass();
    EXPECT_EQ(guest->CurrentRoom()->properties, all);
    guest->SetPlayerProperties({{"seed", 4}});
    // An empty value removes the key, so "flag" must be gone at the end, while keys that are not
    // mentioned stay.
    guest->SetRoomProperties({{"int", 3}, {"flag", {}}});
    guest->SetRoomOpen(false);
    Pass();

    EXPECT_EQ(host.heard.Take(), "Came:2 Changed:2 Changed:2 RoomChanged");
    const Room& room = *host->CurrentRoom();
    // Comparing the encoded rooms covers every field that is sent, so host and guest must hold the
    // same state.
    EXPECT_EQ(Encode(room), Encode(*guest->CurrentRoom()));
    EXPECT_EQ(room.players[1].properties, (Properties{{"level", 3}, {"seed", 4}}));
    EXPECT_EQ(room.players[1].nickName + room.players[1].userId, "Maren" + guest.user.tag);
    EXPECT_TRUE(room.properties.at("int") == AnyValue(3) && !room.properties.contains("flag") && !room.isOpen);
}

TEST_F(Rooms, AnEventReachesItsReceivers) {
    RoomUser& first = Host({.maxPlayers = 3});
    // A braced list is evaluated from left to right, so the members are actors 1, 2 and 3 in this
    // order, and the texts below can list receivers in ascending order.
    RoomUser* const members[] = {&first, &Joiner(first), &Joiner(first)};
    // Actor 2 sends in each case. Target actors overrule the group, and in the last case the
    // doubled 3 gets the event once, while 9, who is not in the room, is passed over.
    const std::pair<RaiseEventOptions, const char*> cases[] = {{{EReceiverGroup::Others}, "13"},
                                                               {{EReceiverGroup::All}, "123"},
                                                               {{EReceiverGroup::MasterClient}, "1"},
                                                               {{EReceiverGroup::All, {3, 3, 9}}, "3"}};
    for (const auto& [options, expected] : cases) {
        (*members[1])->RaiseEvent(50, 7, options);
        Pass();
        std::string receivers;
        for (RoomUser* const member : members) {
            // The exchange empties the list, so that the next case does not count these events
            // again.
            for (const RoomEvent& event : std::exchange(member->heard.events, {})) {
                EXPECT_TRUE(event.code == 50 && event.content == AnyValue(7) && event.sender == 2);
                receivers += std::to_string((*member)->LocalPlayer().actorNumber);
            }
        }
        EXPECT_EQ(receivers, expected);
    }
}

TEST_F(Rooms, TheServerWritesTheSender) {
    RoomUser& host = Host();
    host.heard.ListenToCalls(1);
    RoomUser& liar = users.emplace_back(server);
    const auto link = liar.Dial();
    // The join claims actor number 1 and the host's tag, and the next two messages claim to come
    // from actor 1. The server must replace all of this with the link's own identity.
    link->Send(Encode<ToServer>(JoinRandom{"lobby", 2, "", {1, "", host.user.tag}}));
    link->Send(Encode<ToServer>(RoomCall{.receiver = 1, .sender = 1}));
    link->Send(Encode<ToServer>(PlayerChange{.nickName = "Fool", .actor = 1}));
    Pass();
    EXPECT_EQ(host.heard.Take(), "Came:2 Changed:2");
    // Index 1 is the second player. Under the claimed tag, the others would have taken him for the
    // host.
    EXPECT_EQ(host->CurrentRoom()->players.at(1).userId, liar.user.tag);
    EXPECT_EQ(host.heard.calls.at(0).sender, 2);
}

TEST_F(Rooms, ALinkPassesTheChecksOfARequest) {
    RoomUser& user = Connected();
    // Changes one header, by its position, in an otherwise valid request, so each status belongs
    // to that one change. The callback throws, because a refusal must come before the server asks
    // for its end of the link.
    const auto statusWith = [&](const std::string& path, std::size_t header, const std::string& value) {
        backend::HttpRequest request = user.account.RawRequest(routes.getUser, "");
        request.path = path;
        request.headers.at(header).second = value;
        return server.OpenLink(request, []() -> std::unique_ptr<ILink> { throw engine::Error("It was accepted"); });
    };
    EXPECT_EQ(statusWith("/rooms", 0, "another key"), 403);
    EXPECT_EQ(statusWith("/rooms", 1, Connected().user.id), 440);
    EXPECT_EQ(statusWith("/rooms", 2, std::string(32, 'x')), 440);
    // The header gets the value it had already, so only the path is wrong.
    EXPECT_EQ(statusWith("/halls", 1, user.user.id), 404);
    // After the ban even the unchanged request is refused.
    server.WithAccount(user.user.id, [](Call& call) { call.Caller().identity.isBanned = true; });
    EXPECT_EQ(statusWith("/rooms", 1, user.user.id), 400);
}

TEST_F(Rooms, ALinkThatBreaksTheRulesIsClosedAndHarmsNobody) {
    // Both messages are valid as they stand. The cases shorten one and lengthen the other by a
    // byte, since a message must be used up exactly.
    const Bytes ping = Encode<ToServer>(Ping{}), call = Encode<ToServer>(RoomCall{1, "Method", {1}});
    Bytes tooLong = ping;
    tooLong.push_back(0);
    // Each inner list is sent over one link. The pings in the last one are valid, and only their
    // number, with no time between them, breaks the rules. A content of maxMessageBytes is too
    // much because the rest of the message comes on top.
    const std::vector<Bytes> cases[] = {
        {{}},
        {{200}},
        {Bytes(call.begin(), call.end() - 1)},
        {tooLong},
        {{6, 0xFF, 0xFF, 0xFF, 0x7F}},  // a table that claims two billion entries
        {Encode<ToServer>(Raise{50, Bytes(maxMessageBytes)})},
        {Encode<ToServer>(Raise{50, std::string(30'000, '\xFF')})},  // three times as long once it is valid UTF-8
        std::vector<Bytes>(1000, ping),
    };
    for (const auto& messages : cases) {
        RoomUser& host = Host();
        const auto link = Intruder();
        for (const Bytes& message : messages) link->Send(message);
        EXPECT_TRUE(IsClosed(*link)) << &messages - cases;
        // The host sees the link come and go but gets nothing of what it sent.
        EXPECT_EQ(host.heard.Take(), "Came:2 Went:2");
        EXPECT_THAT(host.heard.events, testing::IsEmpty());
        // Empties the room, so that the next case's link joins the new host instead of this older
        // room.
        host->Disconnect();
    }
}

TEST_F(Rooms, ARoomKeepsToItsLimits) {
    Properties many;
    // The bound is inclusive, which makes 33 entries.
    for (int i = 0; i <= 32; ++i) many[std::to_string(i)] = i;
    const Properties large = {{"a", Bytes(9000)}};
    RoomUser& host = Connected();
    // Each set of options breaks one limit. The same client tries them all, so a refusal must
    // leave it connected and able to create a room afterwards.
    for (const RoomOptions& options : std::initializer_list<RoomOptions>{{.maxPlayers = 0},
                                                                         {.maxPlayers = 5},
                                                                         {.playerTtl = 60'001},
                                                                         {.emptyRoomTtl = -1},
                                                                         {.plugins = {"Unknown"}},
                                                                         {.properties = many},
                                                                         {.properties = large}}) {
        host->CreateRoom("lobby", options);
        Pass();
        EXPECT_EQ(host.heard.Take(), "CreateFailed:-2");
    }

    host->CreateRoom("lobby", {});
    const auto link = Intruder();
    // Both changes are over the limits and are dropped: the host hears no change, and the link
    // stays open for the calls that follow.
    link->Send(Encode<ToServer>(RoomChange{many}));
    link->Send(Encode<ToServer>(PlayerChange{"", large}));
    // That is 30 times 50,000 bytes, or 1.5 million. The room stores about a megabyte of calls and
    // gives up the oldest, so 20 are left, numbered 10 to 29.
    for (int i = 0; i < 30; ++i) link->Send(Encode<ToServer>(RoomCall{1, "", {i, Bytes(50'000)}}));
    // What was sent before the close still counts, and the stored calls outlive their sender.
    link->Close();
    Pass();
    EXPECT_EQ(host.heard.Take(), "Created Joined Came:2 Went:2");
    RoomUser& late = Joiner(host);
    // The listener is added after the join has settled, and the stored calls must still reach it.
    late.heard.ListenToCalls(1);
    Pass();
    ASSERT_EQ(late.heard.calls.size(), 20u) << "a megabyte";
    EXPECT_EQ(late.heard.calls.back().arguments[0], AnyValue(29));
}

TEST_F(Rooms, ALinkThatIsNotReadOrOneTooManyIsClosed) {
    RoomUser& host = Host();
    const auto deaf = Intruder();
    // Sends 80 times 60,000 bytes, 4.8 million in all, to a link that nobody reads. The pause of
    // one frame after each event spreads them over 1.6 seconds.
    for (int i = 0; i < 80; ++i, Pass(frameSeconds)) host->RaiseEvent(50, Bytes(60'000));
    EXPECT_EQ(host.heard.Take(), "Came:2 Went:2");

    std::vector<std::unique_ptr<ILink>> links;
    // With the client's own link the account now has five. The oldest, which is the client's, has
    // to go, while the first of the new ones stays.
    for (int i = 0; i < 4; ++i) links.push_back(host.Dial());
    EXPECT_FALSE(IsClosed(*links[0]));
    EXPECT_FALSE(host->IsConnected()) << "the oldest link";
}

TEST_F(Rooms, AnAccountCanNeitherPileUpRoomsNorEnterThemWithoutPause) {
    RoomUser& user = Connected();
    std::vector<std::string> names;
    // Each turn takes two tenths of a second, so 45 rooms need about 9 seconds and no seat expires
    // by age. The loop has to end because the server closes the link: if it ended at 45 names, the
    // user would still be connected.
    while (user->CreateRoom("lobby", {.playerTtl = 60'000}) && Settled(user)->IsInRoom() && names.size() < 45) {
        names.push_back(user->CurrentRoom()->name);
        user->LeaveRoom();
        Settled(user);
    }
    EXPECT_FALSE(user->IsConnected());

    // The first room was given up early to make place for later ones, and the newest can still be
    // rejoined.
    for (const auto& [name, isKept] : {std::pair(names.front(), false), {names.back(), true}}) {
        const auto link = user.Dial();
        link->Send(Encode<ToServer>(Rejoin{name}));
        Pass();
        link->Receive();  // the welcome
        EXPECT_EQ(std::holds_alternative<Joined>(Decode<ToClient>(link->Receive().value())), isKept);
    }
}

// FUZZ_ROUNDS=1000000 makes a long run of it.
TEST_F(Rooms, MutatedMessagesHarmNoOtherPlayer) {
    // Null unless the variable is set, and then 3000 rounds are run.
    const char* const wanted = std::getenv("FUZZ_ROUNDS");
    const Properties table = {{"C0", 1}, {"C1", std::string("a")}, {"C2", 1.5f}, {"gameModeId", 1}};
    const RoomOptions options{.properties = table, .lobbyKeys = {"C0", "C1", "C2"}};
    RoomUser& victim = Host(options);
    victim.heard.ListenToCalls(1);
    RoomUser& attacker = users.emplace_back(server);
    // Uses the server's own key, so that changed events can still be decrypted and get as far as
    // the code that reads their content.
    const backend::DefaultEncrypter encrypter(server.Keys().roomEvents);
    const backend::MatchRequest request{attacker.user.id, attacker.user.heroList[0].heroDefinitionId, "{\"seed\":1}"};
    const std::pair<std::uint8_t, backend::PlainObject> events[] = {
        {1, request.ToObject()},  {4, request.ToObject()},
        {22, request.ToObject()}, {7, backend::DeckChoice().ToObject()},
        {6, *request.bot},        {3, backend::FinishReport().ToObject()}};
    const ToServer samples[] = {
        Ping{},
        Create{"own", options},
        JoinRandom{"lobby", 2, "(C0 IN (1, 2) OR C1 = 'a''') AND C2 >= -1.5e1", {.properties = table}},
        messages::Rejoin{victim->CurrentRoom()->name},
        Leave{},
        FlagChange{.value = true},
        RoomChange{table},
        PlayerChange{"name", table},
        Raise{50, CustomValue{1, {2}}, {.targetActors = {1}}},
        RoomCall{1, "Method", {true, Bytes{1}, std::string("a")}}};

    // The fixed seed makes each run repeat the same messages, so a failure comes back in the same
    // round.
    std::mt19937 random(1);
    // Works on a copy, so the samples stay intact. About two thirds of the messages pass
    // unchanged, and each further change has a chance of one in three: a byte is removed,
    // inserted, or replaced by any value or by a small one from 0 to 7.
    const auto mutated = [&](auto bytes) {
        while (random() % 3 == 0 && !bytes.empty()) {
            const auto place = bytes.begin() + random() % bytes.size();
            const auto kind = random() % 4;
            if (kind == 0) bytes.erase(place);
            if (kind == 1) bytes.insert(place, random());
            if (kind >= 2) *place = kind == 2 ? random() : random() % 8;
        }
        return bytes;
    };
    auto link = attacker.Dial();
    for (int round = 0; round < (wanted ? std::atoi(wanted) : 3000); ++round) {
        if (link->HasEnded()) link = attacker.Dial();
        const auto& [code, content] = events[random() % std::size(events)];
        // This content is changed before it is encrypted, so the damage sits inside a well-formed
        // message. The sample below is changed after encoding, which damages the message itself.
        const std::string sealed = encrypter.Encrypt(mutated(backend::WriteObject(content)));
        link->Send(Encode<ToServer>(Raise{code, Bytes(sealed.begin(), sealed.end())}));
        link->Send(mutated(Encode(samples[random() % std::size(samples)])));
        // Messages that got through may have closed or hidden the room or changed its properties.
        // Restoring them lets later random joins find it again.
        if (round % 50 == 0) victim->SetRoomOpen(true), victim->SetRoomVisible(true), victim->SetRoomProperties(table);
        Pass(frameSeconds);
        while (const auto answer = link->Receive()) Decode<ToClient>(*answer);
        ASSERT_TRUE(victim->IsInRoom()) << round;
    }
    // Calls must have arrived, or the rounds would have tested nothing but refusals.
    EXPECT_FALSE(victim.heard.calls.empty());
}

}
}
