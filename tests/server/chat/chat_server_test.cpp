/*
 * Runs a chat server and several bare clients in one process and compares what each client heard
 * as a string. Each ChatUser dials the server over a LocalNetwork of his own, which a test can cut
 * and restore, and notes his callbacks as words. Pass moves the clock and lets server and clients
 * work in turn, so answers are there only after Pass or Heard. The data lies in a scratch folder,
 * which lets a test restart the server or open a second one on the same data.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <list>
#include <optional>
#include <utility>

#include "engine/main_thread.h"
#include "engine/recorded_log.h"
#include "engine/world.h"
#include "scratch_folder.h"
#include "sdk/chat/chat_client.h"
#include "sdk/chat/chat_messages.h"
#include "sdk/rooms/local_link.h"
#include "sdk/rooms/wire.h"
#include "server/test_server.h"

namespace quintara::server {
namespace {

// An account with a bare chat client, which notes what it hears.
struct ChatUser : sdk::IChatListener {
    explicit ChatUser(Server& server) : account(server), tag(account.Login().friendObject.tag) {}

    // The server takes its end of the link through the callback. With any status but 200 the
    // client gets a link that has already ended as refused.
    std::unique_ptr<sdk::ILink> Dial(const std::string& version) {
        // The route serves only to get a request in the name of this account; its path is replaced
        // by that of the chat.
        backend::HttpRequest request = account.RawRequest(routes.getUser, "");
        request.path = backend::NetworkTypes::PATH_CHAT;
        request.headers.emplace_back(backend::NetworkTypes::CUSTOMHEADER_GAME_VERSION, version);
        auto ends = network.Connect();
        const int status = account.server->OpenLink(request, [&] { return std::move(ends.server); });
        return status == 200 ? std::move(ends.device) : sdk::MakeEndedLink(sdk::ELinkState::Refused);
    }
    // The other user's friendToken goes along, so this one request makes them friends without an
    // answer from the other side.
    void Befriend(ChatUser& other) {
        account.Send(routes.addFriend, {other.tag, other.account.User().friendToken}).Check();
    }

    sdk::IChatClient* operator->() const { return client.get(); }
    std::string Take() { return std::exchange(story, ""); }  // "Connected Subscribed", since it was last taken

    void Note(const std::string& what) { story += (story.empty() ? "" : " ") + what; }
    static std::string TextOf(const sdk::AnyValue& value) {
        return std::holds_alternative<std::string>(value) ? std::get<std::string>(value) : "-";
    }
    void OnConnected() override { Note("Connected"); }
    void OnDisconnected() override { Note("Disconnected"); }
    void OnSubscribed(const std::string&, bool isAllowed) override { Note(isAllowed ? "Subscribed" : "Refused"); }
    void OnGetMessage(const std::string&, const sdk::ChatPost& post) override {
        Note(post.sender + ":" + TextOf(post.content));
    }
    void OnPrivateMessage(const std::string& sender, const std::string& text, const std::string&) override {
        Note(sender + ">" + text);
    }
    // Code and message are run together: code 10 with "menu" reads "=10menu", and code 0 without a
    // text reads "=0-".
    void OnStatusUpdate(const std::string& user, int code, const sdk::AnyValue& message) override {
        Note(user + "=" + std::to_string(code) + TextOf(message));
    }

    // Has to stand before the tag, whose initializer logs this account in.
    TestClient account;
    const std::string tag;
    sdk::LocalNetwork network{engine::The<engine::Clock>()};
    std::unique_ptr<sdk::IChatClient> client =
        sdk::MakeChatClient(*this, [this](const std::string& version) { return Dial(version); });
    std::string story;
};

struct ChatServerTest : testing::Test {
    static constexpr double frameSeconds = 0.02;

    // Rounds to whole frames, so 0.1 seconds make 5. In each frame the server works before the
    // users do, so what a user sends while being serviced is handled in the next frame at the
    // earliest.
    void Pass(double seconds = 0.1) {
        for (long left = std::lround(seconds / frameSeconds); left > 0; --left) {
            engine::The<engine::Clock>().Advance(frameSeconds);
            server->SetTime(engine::The<engine::Clock>().UtcNow());
            server->Update();
            engine::The<engine::MainThread>().Deliver();
            for (ChatUser& user : users) user->Service();
        }
    }
    // Lets only 0.1 seconds pass; for anything slower, call Pass with a longer time and then Take.
    std::string Heard(ChatUser& user) {
        Pass();
        return user.Take();
    }

    // Takes the greeting out of the log, so that tests begin with an empty one.
    ChatUser& Connected(const std::string& version = "1") {
        ChatUser& user = users.emplace_back(*server);
        user->Connect(version);
        Heard(user);
        return user;
    }

    // The former server is gone before the new one opens the folder, so whatever is still known
    // must have been stored there.
    void RestartServer() {
        server.reset();
        server.emplace(folder.path);
        for (ChatUser& user : users) user.account.server = &*server;
    }

    // The order of these members matters: the users are destroyed first, then the server, then its
    // folder, and last the world in which they all run.
    engine::World world;
    engine::World::Use inside{world};
    RecordedLog log;
    ScratchFolder folder;
    std::optional<Server> server{std::in_place, folder.path};
    // A list, because tests keep references to the users and each client keeps the address of its
    // user; a vector would move them as it grows.
    std::list<ChatUser> users;
};

TEST_F(ChatServerTest, OnlyThePlayerWritesInHisChannelsAndOnlyFriendsReadThem) {
    ChatUser &ann = Connected(), &bob = Connected(), &eve = Connected();
    ann.Befriend(bob);
    for (const std::string prefix : {"UserFeed_", "UserEvent_"}) {
        const std::string channel = prefix + ann.tag;
        for (ChatUser* user : {&ann, &bob, &eve}) (*user)->Subscribe(channel, 20);
        Pass();
        for (ChatUser* user : {&ann, &bob, &eve}) (*user)->Publish(channel, user->tag);
        Pass();
        // One post only, the owner's. Bob published too, but neither he nor Ann hears it.
        const std::string allowed = "Subscribed " + ann.tag + ":" + ann.tag;
        EXPECT_EQ(ann.Take(), allowed);
        EXPECT_EQ(bob.Take(), allowed);
        EXPECT_EQ(eve.Take(), "Refused");
    }
    // None of these names a channel of a player or clan: the owner is left out, the prefix is in
    // the wrong case, or a quote would end an SQL text.
    for (const std::string channel : {"", "UserFeed_", "Clan_", "userfeed_", "UserFeed_' OR ''='"}) {
        eve->Subscribe(channel, 20);
        eve->Publish(channel, eve.tag);
        EXPECT_EQ(Heard(eve), "Refused") << channel;
    }

    // Bob stays subscribed, yet the next post no longer reaches him: friendship counts at each
    // post and not just when subscribing.
    ann.account.Send(routes.removeFriend, {bob.tag}).Check();
    ann->Publish("UserFeed_" + ann.tag, "secret");
    EXPECT_EQ(Heard(bob), "");
    bob->Subscribe("UserFeed_" + ann.tag, 20);
    EXPECT_EQ(Heard(bob), "Refused");
}

TEST_F(ChatServerTest, AFormerClanMemberIsToldWhenSomebodyWrites) {
    ChatUser &ann = Connected(), &bob = Connected(), &eve = Connected();
    // Changes the account directly, so nothing tells the chat about it and the server has to
    // notice when somebody writes.
    const auto setClan = [&](ChatUser& user, const std::string& clan) {
        server->WithAccount(user.account.userId, [&](Call& call) { call.Caller().clan.tag = clan; });
    };
    for (ChatUser* user : {&ann, &bob, &eve}) {
        setClan(*user, "owls");
        (*user)->Subscribe("Clan_owls", 20);
    }
    Pass();
    setClan(bob, "");
    setClan(eve, "");
    bob->Publish("Clan_owls", "hello?");
    EXPECT_EQ(Heard(bob), "Subscribed Refused");
    // Eve does nothing herself; it is Ann's post that makes the server check the subscribers and
    // tell her that she is out.
    ann->Publish("Clan_owls", "hoo");
    EXPECT_EQ(Heard(eve), "Subscribed Refused");
    EXPECT_EQ(ann.Take(), "Subscribed " + ann.tag + ":hoo");
    // Bob was told already, and is not told a second time.
    EXPECT_EQ(bob.Take(), "");
}

TEST_F(ChatServerTest, HistoryOutlastsARestartAndAReconnectBringsOnlyWhatWasMissed) {
    ChatUser &ann = Connected(), &bob = Connected();
    ann.Befriend(bob);
    const std::string channel = "UserEvent_" + ann.tag;
    // Spells out what a subscriber hears: posts(13, 13) is "Subscribed" and the one post "13".
    const auto posts = [&](int first, int last) {
        std::string story = "Subscribed";
        for (int i = first; i <= last; ++i) story += " " + ann.tag + ":" + std::to_string(i);
        return story;
    };
    ann->Publish(channel, "0");
    for (int i = 1; i <= 12; ++i) ann->Publish(channel, std::to_string(i));
    Pass();
    bob->Subscribe(channel, 20);
    // Of the thirteen posts from 0 to 12 only the last ten come, although 20 were asked for.
    EXPECT_EQ(Heard(bob), posts(3, 12));

    bob.network.Cut();
    ann->Publish(channel, "13");
    Pass();
    RestartServer();
    bob.network.Restore();
    EXPECT_EQ(Heard(bob), "Disconnected");
    bob->Connect("1");
    Pass(2.1);
    EXPECT_EQ(bob.Take(), "Connected");
    bob->Subscribe(channel, 20);
    // The client had seen everything up to 12, so it gets just the post made while it was cut off,
    // even from a restarted server.
    EXPECT_EQ(Heard(bob), posts(13, 13));
    bob->Unsubscribe({channel});
    bob->Subscribe(channel, 5);
    // Unsubscribing forgets what was seen, so the newest five posts come again, 9 to 13.
    EXPECT_EQ(Heard(bob), posts(9, 13));
}

TEST_F(ChatServerTest, FriendsWithTheSameVersionSeeEachOthersStatus) {
    ChatUser &ann = Connected(), &bob = Connected(), &eve = Connected(), &old = Connected("0");
    ann.Befriend(bob);
    ann.Befriend(old);
    ann->SetStatus(10, "menu");
    for (ChatUser* user : {&bob, &eve, &old}) (*user)->Watch({ann.tag});
    Pass();
    ann->SetStatus(11, "match");
    Pass();
    ann.network.Cut();
    Pass();
    // The first status was set before Bob began to watch and is told to him at once; the cut link
    // then shows as code 0.
    EXPECT_EQ(bob.Take(), ann.tag + "=10menu " + ann.tag + "=11match " + ann.tag + "=0-");
    // For a player with another version Ann is offline from the start, so neither her statuses nor
    // her leaving bring anything new.
    EXPECT_EQ(old.Take(), ann.tag + "=0-");
    EXPECT_EQ(eve.Take(), "");

    // After this, neither Ann's return nor her new status may reach Bob.
    bob->Unwatch({ann.tag});
    ann.network.Restore();
    ann->Connect("1");
    Pass(2.1);
    ann->SetStatus(10, "menu");
    EXPECT_EQ(Heard(bob), "");
}

TEST_F(ChatServerTest, ALinkThatEndsLateLeavesThePlayerOnlineOnTheNewerOne) {
    ChatUser &bob = Connected(), &ann = users.emplace_back(*server);
    ann.Befriend(bob);
    // An older link of the same account, held by the test and not by Ann's client, so that it can
    // be ended on its own.
    auto former = ann.Dial("1");
    ann->Connect("1");
    Pass();
    ann->SetStatus(10, "menu");
    Pass();
    bob->Watch({ann.tag});
    // A status sent over the older link must not replace the one from the newer link; Bob hears of
    // code 10 only.
    former->Send(sdk::Encode(sdk::chat::ToServer(sdk::chat::SetStatus{1})));
    Pass();
    // Ending the older link must not show Ann as offline or keep private messages from her. Only
    // the cut of the newer one does.
    former.reset();
    EXPECT_EQ(Heard(bob), ann.tag + "=10menu");
    bob->SendPrivate(ann.tag, "hi");
    EXPECT_EQ(Heard(ann), "Connected " + bob.tag + ">hi");
    ann.network.Cut();
    EXPECT_EQ(Heard(bob), ann.tag + "=0-");
}

TEST_F(ChatServerTest, AFullDiskLosesMessagesButNoLinks) {
    ChatUser& ann = Connected();
    const std::string channel = "UserFeed_" + ann.tag;
    ann->Subscribe(channel, 20);
    const auto run = [&](Store::Sql sql) {
        // SQLite keeps this limit for a connection and not in the file, so it has to be set
        // through the server's own store.
        server->WithAccount(ann.account.userId, [&](Call& call) { call.store.Run(sql); });
    };
    run("PRAGMA max_page_count = 1");  // as many as there are
    // Too long for the space left, so it cannot be stored. The message is lost, but Ann stays
    // connected and can write again.
    ann->Publish(channel, std::string(7000, 'x'));
    Pass();
    run("PRAGMA max_page_count = 1000000");
    ann->Publish(channel, "kept");
    EXPECT_EQ(Heard(ann), "Subscribed " + ann.tag + ":kept");
}

TEST_F(ChatServerTest, TheOwnerOfTheServerEndsLinksFromAnotherProcess) {
    ChatUser &banned = Connected(), &forgotten = Connected(), &other = Connected();
    forgotten.account.Send(routes.updateAccount, {"googleId", std::string(32, 'x')}).Check();
    Pass(1.1);
    // A second server on the same folder stands for the other process. The two share nothing but
    // the stored data, so the first has to find the changes there by itself.
    Server owner(folder.path);
    owner.SetBanned(banned.tag, true);
    owner.ForgetDevices(forgotten.tag);
    Pass(1.1);
    EXPECT_FALSE(banned->IsConnected());
    EXPECT_FALSE(forgotten->IsConnected());
    EXPECT_TRUE(other->IsConnected());
}

TEST_F(ChatServerTest, AFloodIsCutOffAndABrokenRecordEndsTheLink) {
    ChatUser &ann = Connected(), &eve = Connected();
    for (int i = 0; i < 100; ++i) eve->SendPrivate(ann.tag, "hi");
    eve->SendPrivate(ann.tag, std::string(300, 'x'));
    const std::string heard = Heard(ann);
    // Each private message that arrives adds one '>', so 60 were let through in this short time.
    EXPECT_EQ(std::ranges::count(heard, '>'), 60);
    EXPECT_TRUE(heard.starts_with(eve.tag + ">hi "));

    const auto link = eve.Dial("1");
    // Bytes that make no message end the link they came on, while Eve's own client stays
    // connected.
    link->Send({250, 1, 2});
    Pass();
    // Takes off whatever was sent earlier, so that only the end is left to see.
    while (link->Receive()) {}
    EXPECT_TRUE(link->HasEnded());
    // After a pause Eve may write again, so the flood has cost her messages but not her link.
    Pass(10);
    eve->SendPrivate(ann.tag, "again");
    EXPECT_EQ(Heard(ann), eve.tag + ">again");

    eve->Watch(std::vector<std::string>(1000));  // nobody has so many friends
    Pass(1.1);                                   // until the next ping
    EXPECT_FALSE(eve->IsConnected());
}

}
}
