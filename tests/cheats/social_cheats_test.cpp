/*
 * Makes two logged in users friends and then runs cheats as the second one. One cheat must show
 * the friend in a fight against that user, and two others must remove friends depending on whether
 * they come from the social network.
 */
#include "backend/devices.h"
#include "backend/requests/social_requests.h"
#include "cheats/game_cheater.h"
#include "social/chat/chat_model.h"

namespace quintara::cheats {
namespace {

TEST(SocialCheats, ShowAFriendInAFightAndRemoveHimWhenTheSocialNetworkIsLeft) {
    Devices devices;
    const player::User& ann = devices.Login();
    const std::string tag = ann.playerTag, token = ann.friendToken;
    devices.Add();
    const player::User& bob = devices.Login();
    devices.Await(backend::AddFriendBackendRequest::SendRequest(tag, token, false));

    GameCheater cheater(player::EAccountLevels::DEVELOPER);
    cheater.FindCheats("DEBUG Start Fight").front()->execute();
    const auto status = core::GlobalContext::GetModel<social::IChatModel>()->GetOnlineStatus(tag).status;
    EXPECT_EQ(dynamic_cast<const player::MatchPlayerStatus&>(*status).opponentTag, bob.playerTag);

    // The name marks the friend as one from the social network, so the next cheat has to spare
    // her.
    bob.GetFriend(tag)->facebookName = "Ann";
    cheater.FindCheats("Remove Non-FB Friends").front()->execute();
    // Lets pending requests finish first, so that a wrong removal would already be visible in the
    // check.
    devices.Settle();
    EXPECT_TRUE(bob.GetFriend(tag));
    cheater.FindCheats("Remove FB Friends").back()->execute();  // the first removes all others
    // The removal comes with a delay, and waiting for it is the check itself.
    devices.RunUntil([&] { return !bob.GetFriend(tag); });
}

}
}
