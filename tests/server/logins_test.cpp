/*
 * Checks who may open an account and how it passes between devices, then the rules for names and
 * tutorial progress. Two clients share one server and stand for two devices. To move an account, a
 * device first asks getByAccount with a secret, takes over the id from the answer and then logs
 * in, which shuts out the device that held it before. In these tests status 440 is the answer to a
 * device that does not hold the account.
 */
#include <gmock/gmock.h>

#include "engine/secrets.h"
#include "server/test_server.h"

namespace quintara::server {
namespace {

struct Accounts : testing::Test {
    // Must stay the first member: the clients take a reference to it, and members are built in
    // this order and destroyed in reverse.
    Server server;
    TestClient phone{server}, tablet{server};
    const std::string platformSecret = engine::RandomHex(32);
};

TEST_F(Accounts, AnIdAloneOpensNothing) {
    tablet.userId = phone.Login().id;
    EXPECT_EQ(tablet.Send(routes.login, {.userId = phone.userId}).status, 440);
    // The tablet's failed attempt must not cost the phone its login.
    EXPECT_EQ(phone.User().id, phone.userId);
}

TEST_F(Accounts, AnIdOfAnotherServerGivesTheDevicesLastAccountOrANewOne) {
    phone.userId = "from elsewhere";
    const std::string first = phone.Login().id;
    phone.userId = "";
    const std::string second = phone.Login().id;
    EXPECT_NE(second, first);
    phone.userId = "from elsewhere";
    // The device now has two accounts, and an unknown id leads to the latest one, not to the
    // first.
    EXPECT_EQ(phone.Login().id, second);
}

TEST_F(Accounts, ThePlatformsSecretRestoresAnAccountAndTheLastDeviceHoldsIt) {
    phone.Login();
    phone.Send(routes.updateAccount, {"googleId", platformSecret}).Check();
    // What the user reads back is not the secret that was sent, and cannot be used in its place.
    const std::string publicId = phone.User().googleId;
    EXPECT_EQ(tablet.Send(routes.getByAccount, {publicId, "", ""})->id, "");
    EXPECT_EQ(tablet.Send(routes.getByAccount, {"", platformSecret, ""})->id, "");

    // Unlike the bare id in the first test, this one can be logged in with, because the tablet
    // obtained it with the secret.
    tablet.userId = tablet.Send(routes.getByAccount, {platformSecret, "", ""})->id;
    EXPECT_EQ(tablet.Login().id, phone.userId);
    EXPECT_EQ(phone.Send(routes.getUser).status, 440);
    // The phone gets the account back by a plain login, without the secret, and now the tablet is
    // shut out. Only the latest login holds.
    phone.Login();
    EXPECT_EQ(tablet.Send(routes.getUser).status, 440);
}

TEST_F(Accounts, ForgottenDevicesAndTheirPlatformAccountsOpenNothingButFriendsAreStillFound) {
    const std::string socialSecret = engine::RandomHex(32), friendsSecret = engine::RandomHex(32);
    const auto link = [&](TestClient& client) {
        client.Send(routes.updateAccount, {"googleId", platformSecret}).Check();
        client.Send(routes.updateAccount, {"facebookEmail", socialSecret}).Check();
    };
    const std::string tag = phone.Login().tag;
    link(phone);
    const std::string newSecret = server.ForgetDevices(tag);
    // Both the running login and a new one with the known id must fail.
    EXPECT_EQ(phone.Send(routes.getUser).status, 440);
    EXPECT_EQ(phone.Send(routes.login, {.userId = phone.userId}).status, 440);

    // The new secret goes in the same field as a platform's secret.
    tablet.userId = tablet.Send(routes.getByAccount, {newSecret, "", ""})->id;
    EXPECT_EQ(tablet.Login().tag, tag);
    // Linking the same platform accounts again must not make their old secrets valid, which the
    // next check shows. The new secret goes on working.
    link(tablet);
    EXPECT_EQ(phone.Send(routes.getByAccount, {platformSecret, "", socialSecret})->id, "");
    EXPECT_EQ(phone.Send(routes.getByAccount, {newSecret, "", ""})->id, tablet.userId);

    TestClient other{server};
    other.Login();
    other.Send(routes.updateAccount, {"facebookEmail", friendsSecret}).Check();
    // Friends are named by the SHA-256 of their secret, so finding someone does not need the
    // secret itself.
    other.Send(routes.addFacebookFriends, {{engine::Sha256Hex(socialSecret)}}).Check();
    // The friendship exists already from the other side, so adding it again must leave one entry,
    // not two.
    EXPECT_EQ(tablet.Send(routes.addFacebookFriends, {{engine::Sha256Hex(friendsSecret)}})->friendList.size(), 1u);
}

TEST_F(Accounts, ASecondLinkOfAPlatformAccountLosesNeitherGame) {
    for (TestClient* client : {&phone, &tablet}) {
        client->Login();
        client->Send(routes.updateAccount, {"googleId", platformSecret}).Check();
    }
    const auto offeredTo = [&](TestClient& client) {
        return client.Send(routes.getByAccount, {platformSecret, "", ""})->id;
    };
    // A device that already plays one of the two accounts is offered the other one.
    EXPECT_EQ(offeredTo(phone), tablet.userId);
    EXPECT_EQ(offeredTo(tablet), phone.userId);

    TestClient newDevice{server};
    // With equal progress a device that has neither gets the tablet's account, which was linked
    // last. A single stage point more then decides for the phone's.
    EXPECT_EQ(offeredTo(newDevice), tablet.userId);
    server.WithAccount(phone.userId, [](Call& call) { ++call.Caller().progress.stagePoints; });
    EXPECT_EQ(offeredTo(newDevice), phone.userId) << "it has come further";

    EXPECT_TRUE(phone.Send(routes.updateAccount, {"googleId", ""}).IsRefused());
    EXPECT_TRUE(phone.Send(routes.updateAccount, {"other", platformSecret}).IsRefused());
}

TEST_F(Accounts, OnlyTheFirstNameOfTheGameIsFreeAndTheRulesAlwaysHold) {
    phone.Login();
    server.WithAccount(phone.userId, [](Call& call) { call.Caller().wallet.renamingTokens = 1; });
    // Without the space this is the name that a new account starts with.
    EXPECT_EQ(phone.Send(routes.setName, {" You", false}).errorCode, "Invalid") << "the next login would replace it";
    std::string thirtyLetters;
    // The letter takes two bytes in UTF-8, so this name has 30 letters but 60 bytes. It is
    // accepted below, and with one letter more it is not: the limit counts letters.
    for (int i = 0; i < 30; ++i) thirtyLetters += "ä";
    // The steps build on each other. Refused names cost nothing, the first accepted one is free,
    // and repeating it costs nothing either, as spaces at the ends and double ones are removed
    // before comparing. The thirty letters then use up the one token, so the last step fails.
    const struct {
        std::string name;
        const char* errorCode;
        int tokensLeft;
    } steps[] = {
        {"   ", "Empty", 1},
        {"\u00a0\u00a0\u00a0", "Empty", 1},
        {" ab ", "Invalid", 1},
        {thirtyLetters + "x", "Invalid", 1},
        {"two\nlines", "InvalidCharacters", 1},
        {" Anna  der Grosse ", "", 1},
        {"Anna der Grosse", "", 1},  // that is her name already
        {thirtyLetters, "", 0},
        {"Another", "NoTokensLeft", 0},
    };
    for (const auto& step : steps) {
        EXPECT_EQ(phone.Send(routes.setName, {step.name, true}).errorCode, step.errorCode) << step.name;
        EXPECT_EQ(phone.User().renamingTokens, step.tokensLeft) << step.name;
    }
    EXPECT_EQ(phone.User().scoreObject.name, thirtyLetters);
}

TEST_F(Accounts, KeepsTheTutorialsProgressAndEachSideTutorialOnce) {
    EXPECT_EQ(phone.Login().tutorialProgress, -1);
    // The -1 stands for no side tutorial and is not stored, and the second 7 adds nothing.
    for (const int side : {7, -1, 7, 9}) phone.Send(routes.updateTutorialProgress, {4, side}).Check();
    EXPECT_EQ(phone.Login().tutorialProgress, 4);
    EXPECT_THAT(phone.User().asynchronousTutorialProgress, testing::ElementsAre(7, 9));
}

}
}
