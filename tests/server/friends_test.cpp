/*
 * Checks friendships, the daily bonus they share and messages that carry a reward, by sending
 * requests to a test server. The fixture logs in a second player beside the client of its base,
 * and the tests act as one of the two and then read what the other sees, since a friendship or a
 * victory has to show on both sides. A friendship begins with the tag and token of the player to
 * be added, or with proven accounts on the social network.
 */
#include <gmock/gmock.h>

#include "server/economy.h"
#include "server/friends.h"
#include "server/player_fixture.h"
#include "server/timers.h"
#include "server/user_messages.h"

namespace quintara::server {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Friends : PlayerFixture {
    Friends() { other.Login(); }

    // Reads the tag and token of the added player afresh, so it still works after a token has
    // changed. The answer is returned unchecked, since some tests expect an error code.
    auto Add(TestClient& adder, TestClient& added) {
        const auto user = added.User();
        return adder.Send(routes.addFriend, {user.tag, user.friendToken});
    }
    static std::vector<std::string> TagsOf(const backend::BackendFriendList& list) {
        EXPECT_EQ(list.friendList.size(), list.scoreList.size());
        std::vector<std::string> tags;
        for (const auto& entry : list.friendList) tags.push_back(entry.tag);
        return tags;
    }
    int Bonus(TestClient& player) { return player.User().friendObject.friendBonusScore; }
    void Win(int times) {
        for (int i = 0; i < times; ++i) Play(victory);
    }

    TestClient other{server};
};

TEST_F(Friends, AreMutualUntilOneEndsIt) {
    // The token is copied while it is still valid. After the friendship has ended, this copy is
    // refused, whereas Add reads the new token and succeeds.
    const std::string ownTag = client.User().tag, tag = other.User().tag, oldToken = other.User().friendToken;
    const auto added = Add(client, other);
    EXPECT_EQ(added->valueOne.tag, tag);
    EXPECT_EQ(added->valueTwo.tag, tag);
    Add(other, client).Check();  // does nothing
    EXPECT_THAT(TagsOf(client.User().friendList), ElementsAre(tag));
    EXPECT_THAT(TagsOf(*other.Send(routes.getFriendList)), ElementsAre(ownTag));

    EXPECT_THAT(TagsOf(other.Send(routes.removeFriend, {ownTag})->friendList), IsEmpty());
    EXPECT_THAT(TagsOf(client.User().friendList), IsEmpty());
    EXPECT_EQ(client.Send(routes.addFriend, {tag, oldToken}).errorCode, "InvalidToken");
    Add(client, other).Check();
}

TEST_F(Friends, NeedTheOthersToken) {
    const auto user = client.User(), otherUser = other.User();
    // A wrong token and an unknown tag get the same code, so the answer does not reveal which of
    // the two was wrong. Only the player's own tag, sent with his own valid token, gets a
    // different one.
    const struct {
        backend::BackendFriendRequest request;
        std::string code;
    } cases[] = {
        {{otherUser.tag, "undefined"}, "InvalidToken"},      {{otherUser.tag, ""}, "InvalidToken"},
        {{otherUser.tag, user.friendToken}, "InvalidToken"}, {{"NOBODY", otherUser.friendToken}, "InvalidToken"},
        {{user.tag, user.friendToken}, "Invalid"},
    };
    for (const auto& [request, code] : cases) {
        EXPECT_EQ(client.Send(routes.addFriend, request).errorCode, code) << request.targetUserTag;
    }
    EXPECT_THAT(client.User().friendList.friendList, IsEmpty());
}

TEST_F(Friends, FillAList) {
    std::list<TestClient> many;
    for (int i = 0; i < 50; ++i) {
        many.emplace_back(server).Login();
        Add(many.back(), client).Check();
    }
    // The client has 50 friends now, and a full list blocks both directions, whether its owner
    // adds somebody or is added.
    EXPECT_EQ(Add(client, other).errorCode, "FriendListFull");
    EXPECT_EQ(Add(other, client).errorCode, "FriendListFull");
}

// Without this proof, anybody could claim to be a player's friend on the social network, and read his feed.
TEST_F(Friends, OfTheSocialNetworkHaveProvenTheirAccountsAndNameEachOther) {
    // The public id is the hash of the secret. Whoever sends the secret proves the account, while
    // the id alone can be known to others and proves nothing.
    const std::string secret(40, 'a'), otherSecret(40, 'b');
    const std::string id = engine::Sha256Hex(secret), otherId = engine::Sha256Hex(otherSecret);
    client.Send(routes.updateAccount, {"facebookEmail", secret}).Check();
    EXPECT_THAT(TagsOf(*client.Send(routes.addFacebookFriends, {{otherId}})), IsEmpty());

    other.Send(routes.updateFriend, {.facebookId = otherId}).Check();
    EXPECT_THAT(TagsOf(*other.Send(routes.addFacebookFriends, {{id}})), IsEmpty()) << "a mere claim";
    EXPECT_EQ(other.User().facebookId, "");

    // Both have named each other by now, but only the client was proven. This proof completes the
    // friendship without another addFacebookFriends request.
    other.Send(routes.updateAccount, {"facebookEmail", otherSecret}).Check();
    EXPECT_THAT(TagsOf(other.User().friendList), ElementsAre(client.User().tag));
    EXPECT_EQ(client.User().friendList.friendList.at(0).facebookId, otherId);

    // An empty id signs the account out. The friend stays in the list, and only his id disappears
    // from it.
    other.Send(routes.updateFriend, {}).Check();
    EXPECT_EQ(client.User().friendList.friendList.at(0).facebookId, "");
    other.Send(routes.updateFriend, {.facebookId = otherId}).Check();
    EXPECT_EQ(client.User().friendList.friendList.at(0).facebookId, otherId) << "a proven account may sign in again";
}

TEST_F(Friends, RaiseEachOthersBonus) {
    Add(client, other).Check();
    Win(3);
    EXPECT_EQ(Bonus(client), 3);
    EXPECT_EQ(Bonus(other), 3);
    EXPECT_TRUE(client.Send(routes.collectFriendBonus).IsRefused()) << "the day still runs";

    Win(2);
    // One second more than a day, so the day is surely over. The 3 + 2 points are still there, and
    // the next day starts with the collection, hence the full daySeconds left afterwards.
    Pass(daySeconds + 1);
    EXPECT_EQ(Bonus(other), 5) << "an earned bonus waits";
    const auto reward = client.Send(routes.collectFriendBonus);
    EXPECT_GT(reward->softCurrency, 0);
    EXPECT_EQ(Counter(*reward->user, "FriendBonusCollected"), 1);
    EXPECT_EQ(reward->user->friendObject.friendBonusScore, 0);
    EXPECT_EQ(reward->user->friendObject.friendBonusTimeLeft, daySeconds);
    EXPECT_FALSE(reward->user->friendObject.friendBonusCollected) << "the next day has begun";
}

TEST_F(Friends, BonusAtTheTopIsCollectedBeforeTheDayEnds) {
    Cheat("unlockFriendBonus");
    const auto user = *client.Send(routes.collectFriendBonus)->user;
    EXPECT_TRUE(user.friendObject.friendBonusCollected);
    EXPECT_GT(user.friendObject.friendBonusTimeLeft, 0);
    // After the collection a victory adds nothing, and the score stays visible until the day ends.
    // Then it falls to 0, unlike a bonus that nobody has collected.
    Win(1);
    EXPECT_EQ(Bonus(client), user.friendObject.friendBonusScore);
    Pass(user.friendObject.friendBonusTimeLeft);
    EXPECT_EQ(Bonus(client), 0);
}

TEST_F(Friends, AMessagePaysOnceWhenItIsRead) {
    Edit([&](Call& call, Account& account) {
        const auto* const reward = DrawReward(call, account, player::EConditionType::FRIENDBONUS_REWARD);
        SendMessage(call, account,
                    {.type = "Reward", .parameters = {{"headerLocaKey", "key"}}, .rewards = {reward->Id()}});
    });
    const auto login = *client.Send(routes.login, {.userId = client.userId});
    ASSERT_EQ(login.messages.userMessages.size(), 1u);
    const auto& message = login.messages.userMessages[0];
    EXPECT_EQ(message.customParams.at(0).valueTwo, "key");

    // Only the player who got the message can read it, and the attempt of the other one must not
    // use it up.
    EXPECT_TRUE(other.Send(routes.readMessage, {message.messageId}).IsRefused());
    const auto reward = *client.Send(routes.readMessage, {message.messageId});
    EXPECT_EQ(reward.user->softCurrency, login.user.softCurrency + reward.softCurrency);
    EXPECT_GT(reward.softCurrency, 0);
    EXPECT_TRUE(client.Send(routes.readMessage, {message.messageId}).IsRefused());
}

}
}
