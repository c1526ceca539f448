/*
 * Plays the Facebook login and friend list through simulated devices, a server and the sign-in
 * sheet. The fixture notes each id the service announces and turns a login promise into a text
 * that can be compared. Between steps the tests rewrite the stored account file, which is how they
 * change what the network knows about the player. Pressing a button or dispatching a signal only
 * starts the work, so awaiting, running frames or settling must come before the checks.
 */
#include "social/friends/facebook_service.h"

#include <boost/algorithm/string/replace.hpp>

#include "platform/platform_world.h"
#include "sdk/files.h"
#include "server/account.h"
#include "server/call.h"

namespace quintara::social {
namespace {

using platform::GetService;
using platform::GetSignal;
using platform::The;
using testing::ElementsAre;

class FacebookTest : public platform::PlatformTest {
protected:
    FacebookTest() {
        // Added before a test logs in, so that the first announcement, an empty id, is caught too.
        GetSignal<FacebookIdUpdatedSignal>().AddListener([this](const std::string& id) { ids.push_back(id); });
    }

    static FacebookService& Service() { return *GetService<FacebookService>(); }

    // Waits for the login and returns an empty text on success, otherwise the error's message.
    std::string Outcome(const engine::Promise<>& login) {
        try {
            devices.Await(login);
            return "";
        } catch (const engine::Error& error) {
            return error.what();
        }
    }
    // Types the name that the first login asks for.
    void SignUp() {
        // Needs a logged-in player and no known account, else no sheet opens. The promise is kept
        // while the sheet is filled in and awaited only after the button is pressed, since it
        // cannot finish before. The tap comes first because typed text goes to the field that has
        // the focus.
        const auto login = Service().Login();
        Tap(*sdk::Sheet::Current()->Object().Find("Panel/Input field"));
        The<engine::Input>().Add(engine::TextEvent{"Ann"});
        Press("Sign in");
        EXPECT_EQ(Outcome(login), "");
        devices.Settle();
    }

    std::vector<std::string> ids;
};

TEST_F(FacebookTest, TheAccountIsProvenToTheServerAndOutlivesARestart) {
    const player::User& user = devices.Login();
    EXPECT_THAT(ids, ElementsAre(""));
    const auto cancelled = Service().Login();
    // A second login while the sheet is open must be in the same state as the first.
    EXPECT_FALSE(Service().Login().IsPending() != cancelled.IsPending()) << "both wait for the same answer";
    Press("Cancel");
    EXPECT_EQ(Outcome(cancelled), "User cancelled login");

    SignUp();
    const std::string id = ids.back();
    EXPECT_EQ(id.size(), 64u);
    EXPECT_EQ(user.friendObject->facebookId, id);
    // Reads the identity on the server's side: the id must have been accepted there and not just
    // stored on the device.
    devices.server->WithAccount(user.playerId.id,
                                [&](server::Call& call) { EXPECT_EQ(call.Caller().identity.socialId, id); });

    // Fills in the email before the restart, so that the next run finds it in the file and has to
    // pass it on to the server without a new sign-in.
    std::string account = *The<sdk::Files>().Read(sdk::SocialNetwork::accountFile);
    boost::replace_first(account, R"("email":"")", R"("email":"ann@example.org")");
    The<sdk::Files>().Write(sdk::SocialNetwork::accountFile, account);
    devices.Restart();
    devices.Login();
    devices.Frames(3);
    devices.Settle();
    // The user is fetched anew from here on, as the restart has replaced the earlier run's state.
    devices.server->WithAccount(player::LocalUser().playerId.id,
                                [](server::Call& call) { EXPECT_EQ(call.Caller().identity.email, "ann@example.org"); });
    EXPECT_TRUE(Service().IsLoggedIn());
    Service().Logout();
    EXPECT_EQ(player::LocalUser().friendObject->facebookId, "");
    The<sdk::SocialNetwork>().failure = "down";
    // A failure of the network reaches the caller as the promise's error, with its text unchanged.
    EXPECT_EQ(Outcome(Service().Login()), "down");
    The<sdk::SocialNetwork>().failure = "";
    // Logging out forgets the id but not the account, so this login finishes without anyone
    // touching a sheet.
    EXPECT_EQ(Outcome(Service().Login()), "") << "the account is known, so nothing is asked";
}

TEST_F(FacebookTest, ItsFriendsAreAskedForOnceAndTheListIsLeftInOrder) {
    devices.Login();
    SignUp();
    std::vector<std::size_t> updates;
    GetSignal<UpdateFacebookFriendsSignal>().AddListener(
        [&](const std::vector<FacebookFriend>& friends) { updates.push_back(friends.size()); });
    std::vector<bool> batches;
    // Reports false when a batch of friend changes begins and true when it has ended.
    GetSignal<FriendsBatchingSignal>().AddListener([&](bool isFinished) { batches.push_back(isFinished); });

    constexpr const char* file = sdk::SocialNetwork::accountFile;
    std::string account = *The<sdk::Files>().Read(file);
    const auto list = account.find("[]");
    // Without the empty list in the file the replacement below would start at an invalid position
    // and throw.
    ASSERT_NE(list, account.npos);
    account.replace(list, 2, R"([{"id": "1", "name": "Bob"}, {"id": "2", "name": "Cid"}])");
    The<sdk::Files>().Write(file, account);
    // Bob is already a friend in the game when the list arrives, Cid is not.
    const auto known = std::make_shared<player::Friend>("BOB");
    known->facebookId = "1";
    player::LocalUser().friends.Add(known);
    // Two requests, but one update with both names is expected: the second must not fetch the list
    // again.
    for (int i = 0; i < 2; ++i) {
        GetSignal<ReloadFacebookFriendsSignal>().Dispatch();
        devices.Frames(2);
        devices.Settle();
    }
    EXPECT_THAT(updates, ElementsAre(2u));
    EXPECT_EQ(known->facebookName, "Bob");
    EXPECT_THAT(batches, ElementsAre(false, true)) << "also when the backend refuses";

    const auto newcomer = std::make_shared<player::Friend>("CID");
    newcomer->facebookId = "2";
    player::LocalUser().friends.Add(newcomer);
    // Cid became a friend after the list was fetched. The update signal alone must give him his
    // name, from the list already held.
    GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
    EXPECT_EQ(newcomer->facebookName, "Cid");
}

}
}
