/*
 * Drives room clients against a test server and compares the callbacks they log with expected
 * strings. A request returns at once whether it is accepted, while its outcome comes only as time
 * passes, so the tests call Pass before they take the log. Links are cut, stalled and delayed to
 * see which cause is reported, and what a rejoin brings back.
 */
#include "backend/devices.h"
#include "backend/links.h"
#include "server/rooms/rooms_fixture.h"

namespace quintara::sdk {
namespace {

using server::RoomUser;
using RoomClientTest = server::RoomsFixture;

TEST_F(RoomClientTest, TellsEachOutcomeLaterAndRefusesWhatItsStateForbids) {
    RoomUser user(server);
    // The || goes on only after a false, so this holds only if all three requests are refused.
    EXPECT_FALSE(user->Disconnect() || user->Rejoin() || user->CreateRoom("lobby", {}));
    // The argument is evaluated first, so the request is already made when the log is found empty.
    // This shows that no listener is called from within a request.
    const auto outcome = [&](bool isAccepted) {
        EXPECT_TRUE(isAccepted);
        EXPECT_EQ(user.heard.Take(), "");
        Pass();
        return user.heard.Take();
    };
    EXPECT_EQ(outcome(user->Connect("1")), "Connected Ready");
    EXPECT_FALSE(user->Connect("1") || user->LeaveRoom() || user->RaiseEvent(50, {}) || user->Call(1, "A", {}));
    // An empty lobby and an unfinished filter fail with different codes, so that a caller can tell
    // them apart.
    EXPECT_EQ(outcome(user->JoinRandomRoom("lobby", 2, "")), "RandomJoinFailed:32760");
    EXPECT_EQ(outcome(user->JoinRandomRoom("lobby", 2, "C0 <")), "RandomJoinFailed:-2");
    EXPECT_EQ(outcome(user->CreateRoom("lobby", {})), "Created Joined");
    EXPECT_TRUE(user->IsMasterClient());
    EXPECT_FALSE(user->CreateRoom("lobby", {}) || user->JoinRandomRoom("lobby", 2, ""));
    // A payload that takes up maxMessageBytes by itself is refused at once, and no callback
    // follows.
    EXPECT_FALSE(user->RaiseEvent(50, engine::Bytes(maxMessageBytes)));
    EXPECT_EQ(outcome(user->LeaveRoom()), "Left Ready");
    EXPECT_EQ(outcome(user->CreateRoom("lobby", {})), "Created Joined");

    EXPECT_TRUE(user->Disconnect());
    // The state changes within Disconnect, although the listeners are told only later.
    EXPECT_FALSE(user->IsConnected() || user->CurrentRoom() || user->LocalPlayer().actorNumber != noActor);
    // Until "Disconnected" has been told, the client takes neither another Disconnect nor a new
    // Connect.
    EXPECT_EQ(outcome(!user->Disconnect() && !user->Connect("1")), "Disconnected");
    // An attempt that is given up ends with "Disconnected" alone, without a failure.
    EXPECT_EQ(outcome(user->Connect("1") && user->Disconnect()), "Disconnected");
}

TEST_F(RoomClientTest, ReportsWhyALinkFailed) {
    const struct {
        std::function<void(RoomUser&)> harm;
        // The cause told when the harm hits a live connection, and the one told when a new attempt
        // is made with the harm still in place.
        const char *connected, *connecting;
    } cases[] = {
        {[](RoomUser& u) { u.network.Cut(); }, "ClosedByServer", "ServerNotReachable"},
        {[](RoomUser& u) { u.network.Stall(); }, "Timeout", "Timeout"},
        {[&](RoomUser& u) {  // a login on another device
             // The shared googleId leads the second client to the same account. Its login ends
             // this user's link and has his next attempt refused.
             server::TestClient other(server);
             const std::string secret(32, 's');
             u.account.Send(server::routes.updateAccount, {"googleId", secret}).Check();
             other.userId = other.Send(server::routes.getByAccount, {secret})->id;
             other.Login();
         },
         "ClosedByServer", "Refused"},
    };
    for (const auto& c : cases) {
        // A new host for each case, so that no harm carries over to the next.
        RoomUser& user = Host();
        c.harm(user);
        Pass(3.1);
        EXPECT_EQ(user.heard.Take(), "ConnectionFail:" + std::string(c.connected) + " Disconnected");
        user->Connect("1");
        Pass(3.1);
        EXPECT_EQ(user.heard.Take(), "FailedToConnect:" + std::string(c.connecting) + " Disconnected");
    }
}

TEST_F(RoomClientTest, OutlastsADelayAShortStallAndALongFrame) {
    RoomUser& user = Host();
    user.network.SetDelay(0.4);
    Pass(20);
    // Two trips of 0.4 seconds make 800 ms; values from 790 to 850 pass, which leaves some room
    // for the frames between.
    EXPECT_NEAR(user->RoundTripTime(), 820, 30);
    user.network.SetDelay(0);
    user.network.Stall();
    // Well below the 3.1 seconds after which the test above expects a stalled link to have timed
    // out.
    Pass(1.5);
    user.network.Restore();
    Pass();
    // The clock leaps a minute in one step, as in a frame that hung. The client must not take this
    // for silence of the server.
    engine::The<engine::Clock>().Advance(60);
    engine::The<engine::MainThread>().Deliver();
    Pass(5);
    EXPECT_EQ(user.heard.Take(), "");
}

TEST_F(RoomClientTest, GoesOnAfterAListenerThrowsAndStopsAfterOneDisconnects) {
    // Disconnects in the middle of a notification and then throws. The listener after it must
    // still hear "Created", but not the "Joined" that otherwise follows.
    struct Rude : IRoomListener {
        void OnCreatedRoom() override {
            client->Disconnect();
            throw engine::Error("rude");
        }
        IRoomClient* client = nullptr;
    } rude;
    RoomUser& user = Connected();
    rude.client = user.client.get();
    user->AddListener(rude);
    user->AddListener(user.heard);  // now the second one
    user->CreateRoom("lobby", {});
    Pass();
    EXPECT_EQ(user.heard.Take(), "Created Disconnected");
}

TEST_F(RoomClientTest, RejoinKeepsDiallingAndBringsTheCallsAgain) {
    // The playerTtl keeps the guest's place while he is away, so he returns with the same actor
    // number and the host hears nothing of it.
    RoomUser& host = Host({.playerTtl = 10'000});
    RoomUser& guest = Joiner(host);
    guest.heard.ListenToCalls(124);
    host->Call(124, "Turn", {1});
    guest->Call(124, "Own", {});
    Pass();
    guest.network.Cut();
    host->Call(124, "Turn", {2});
    Settled(guest);
    ASSERT_TRUE(guest->Rejoin());
    Pass(5);
    // Attempts that fail during a rejoin are not reported; the client just tries again.
    EXPECT_EQ(guest.heard.Take(), "");

    guest.network.Restore();
    guest.network.SetDelay(0.4);  // an answer takes longer than the pause between two attempts
    Pass(1.2);
    EXPECT_EQ(guest.heard.Take(), "Connected Joined");
    EXPECT_EQ(guest->LocalPlayer().actorNumber, 2);
    std::vector<AnyValue> turns;
    // The guest's own call has no arguments, so at(0) would throw if the rejoin brought it back to
    // him.
    for (const RoomCall& call : guest.heard.calls) turns.push_back(call.arguments.at(0));
    // The first turn was heard before the cut and comes again with the rejoin, together with the
    // second, which was missed.
    EXPECT_EQ(turns, (std::vector<AnyValue>{1, 1, 2}));
    // Waits on, so that a late departure of the guest's former link would still be noticed.
    Pass(10);
    EXPECT_EQ(host.heard.Take(), "");
}

TEST_F(RoomClientTest, ACallWaitsForItsReceiverButNotBeyondTheRoom) {
    RoomUser& host = Host();
    host->Call(124, "First", {});
    RoomUser& guest = Joiner(host);
    guest.heard.ListenToCalls(5);
    for (const int receiver : {124, 5, 6}) host->Call(receiver, "To" + std::to_string(receiver), {});
    Pass();
    guest.heard.ListenToCalls(124);
    // Only "To5" so far: calls that waited for receiver 124 are handed over in the next Pass, not
    // within ListenToCalls.
    EXPECT_EQ(guest.heard.calls.size(), 1u);
    Pass();
    guest->LeaveRoom();
    Pass();
    guest->CreateRoom("lobby", {});
    // "To6" was still waiting when the guest left its room, so this listener must get nothing.
    guest.heard.ListenToCalls(6);
    Pass();

    std::string story;
    for (const RoomCall& call : guest.heard.calls) story += call.method + " by " + std::to_string(call.sender) + ";";
    // "First" was called before the guest joined and still reaches him, ahead of the later call to
    // the same receiver.
    EXPECT_EQ(story, "To5 by 1;First by 1;To124 by 1;");
}

TEST(RoomClient, OfAGameReachesItsServerAndSharesItsDisturbances) {
    Devices devices;
    const std::string tag = devices.Login().playerTag;
    RoomRecorder heard(backend::GetRoomClient());
    heard.client.Connect("1");
    devices.Frames(10 * 60);
    EXPECT_EQ(heard.client.LocalPlayer().userId, tag);
    devices.Current().network->links.Cut();
    devices.Frames(1);
    EXPECT_EQ(heard.Take(), "Connected Ready ConnectionFail:ClosedByServer Disconnected");
}

struct Greeting {
    // The type offers nothing else to CustomTypes, so packing and unpacking both rely on this
    // function.
    static void Transfer(auto& bytes, auto& greeting) { bytes(greeting.text); }
    std::string text;
};

TEST(CustomTypes, GiveNothingForAValueThatTheyCannotRead) {
    CustomTypes types;
    EXPECT_TRUE(types.Register<Greeting>(4));
    // Both the code and the type must be new: 4 is taken, and Greeting has its code already.
    EXPECT_FALSE(types.Register<int>(4) || types.Register<Greeting>(5));
    EXPECT_EQ(types.Unpack<Greeting>(types.Pack(Greeting{"hi"}))->text, "hi");
    // A plain number that equals the code, a code that nobody registered, and the right code with
    // a byte that makes no Greeting.
    for (const AnyValue& value : {AnyValue(4), AnyValue(CustomValue{5, {0}}), AnyValue(CustomValue{4, {9}})}) {
        EXPECT_FALSE(types.Unpack<Greeting>(value));
    }
}

}
}
