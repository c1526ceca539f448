/*
 * Runs three players against one server to check how clans are founded, found, joined, led and
 * left, and how members share spell points. The constructor prepares the players and lets the
 * first one found the clan; the tests then act through the routes. Where requests would not lead
 * to the state that a test needs, SetLevel and Edit write it straight into the accounts or the
 * server's data. Levels run from 0 for a plain member to 2 for a co-leader and 3 for the leader.
 */
#include "server/clans.h"

#include "backend/shared/rules.h"
#include "player/shared/spell_sharing_definition.h"
#include "server/map.h"
#include "server/player_fixture.h"
#include "server/settings.h"

namespace quintara::server {
namespace {

using backend::BackendClan;

// A leader, who has founded a clan, and two players who have reached the area in which clans are open.
struct ServerClans : PlayerFixture {
    // The gold is set after the login and the cheat, so each player has exactly 10,000 whatever
    // those have paid. Founding the clan then takes 5,000 from the first player.
    ServerClans() {
        for (TestClient* player : {&client, &second, &third}) {
            player->Login();
            player->Send(routes.cheat, {"nextArea", {}}).Check();
            server.WithAccount(player->userId, [](Call& call) { call.Caller().wallet.softCurrency = 10'000; });
        }
        tag = client.Send(routes.createClan, {" Night Owls ", open})->valueTwo.tag;
    }

    std::string TagOf(TestClient& player) { return player.User().tag; }
    void Join(TestClient& player) { player.Send(routes.joinClan, {tag, ""}).Check(); }
    // Writes the level without the checks of setMemberLevel, so a test can have two leaders or
    // none.
    void SetLevel(TestClient& player, int level) {
        server.WithAccount(player.userId, [&](Call& call) { call.Caller().clan.level = level; });
    }
    // Reads the member list that the founder's client receives. setMemberLevel also takes -1 for a
    // removal, so a test can compare the two directly.
    int LevelOf(TestClient& player) {  // -1 without a clan
        const BackendClan clan = *client.Send(routes.getClan, {tag, -1});
        for (const auto& member : clan.memberList) {
            if (member.tag == TagOf(player)) return member.level;
        }
        return -1;
    }

    const backend::BackendClanModifyData open{.status = 0, .icon = {{101, 201, 301, 1}}, .description = "Hoo"};
    TestClient second{server}, third{server};
    std::string tag;
};

TEST_F(ServerClans, AClanIsFoundedFoundJoinedAndLeft) {
    EXPECT_EQ(client.User().softCurrency, 5'000);
    // The search ignores case, doubled spaces and a space at the end. The name itself was stored
    // without the spaces around it.
    EXPECT_EQ(second.Send(routes.findClans, {.name = "night  owls "})->value.at(0).clanDisplayName, "Night Owls");
    // These signs are searched for as they are. If the underscore stood for any letter, _ight
    // would find the Night in the name.
    for (const char* name : {"ow%", "_ight", "'"})
        EXPECT_TRUE(second.Send(routes.findClans, {.name = name})->value.empty());
    third.Send(routes.createClan, {"Über uns", open}).Check();
    // Case is ignored beyond ASCII too, and the beginning of a name is enough.
    EXPECT_EQ(second.Send(routes.findClans, {.name = "über U"})->value.at(0).clanDisplayName, "Über uns");
    third.Send(routes.leaveClan).Check();

    const BackendClan joined = second.Send(routes.joinClan, {tag, ""})->valueTwo;
    EXPECT_EQ(joined.memberCount, 2);
    EXPECT_EQ(joined.memberList.at(0).level, backend::rules::clanLeaderLevel);
    EXPECT_EQ(joined.score, client.User().scoreObject.score + second.User().scoreObject.score);
    EXPECT_EQ(joined.description, "Hoo");
    EXPECT_EQ(joined.token.empty(), false);
    // third has left his own clan and belongs to none, so he sees the clan but not the token that
    // lets others in.
    EXPECT_EQ(third.Send(routes.getClan, {tag, -1})->token, "");

    EXPECT_TRUE(client.Send(routes.leaveClan).IsRefused()) << "a leader hands over first";
    second.Send(routes.leaveClan).Check();
    client.Send(routes.leaveClan).Check();
    EXPECT_EQ(third.Send(routes.getClan, {tag, -1}).errorCode, "NotExisting") << "nobody is left";
}

TEST_F(ServerClans, CostWhatTheLastLoginHasToldTheGame) {
    // The cost changes on the server after second has logged in. His first clan therefore still
    // costs 5,000 of his 10,000 and leaves 5,000; the login at the end of the round brings the new
    // cost, and the next clan leaves 3,000.
    Edit([](Call&, Account&) { const_cast<RemoteConfigDefinition&>(RemoteConfig()).clanConfig.creationCost = 7'000; });
    for (const int gold : {5'000, 3'000}) {
        EXPECT_EQ(second.Send(routes.createClan, {"Larks", open})->valueOne.softCurrency, gold);
        second.Send(routes.leaveClan).Check();
        server.WithAccount(second.userId, [](Call& call) { call.Caller().wallet.softCurrency = 10'000; });
        second.Login();
    }
}

TEST_F(ServerClans, AreLedBySomebodyWhoIsNotBanned) {
    Join(second);
    Join(third);
    std::string tags[3];
    std::ranges::transform(std::array{&client, &second, &third}, tags,
                           [&](TestClient* player) { return TagOf(*player); });
    // second has the same level 0, so this one point decides who follows the leader in the first
    // step.
    server.WithAccount(third.userId, [](Call& call) { ++call.Caller().progress.stagePoints; });
    // Reads the accounts themselves, in the order client, second, third. LevelOf would ask as
    // client, who is banned in some of the steps.
    const auto levels = [&] {
        std::vector<int> all;
        Edit([&](Call& call, Account&) {
            for (const std::string& player : tags) all.push_back(call.FindByTag(player)->clan.level);
        });
        return all;
    };
    const auto version = [&] { return third.Send(routes.getClan, {tag, -1})->memberVersion; };
    const int before = version();
    const struct {
        int player;
        bool isBanned;
        std::vector<int> levels;
    } steps[] = {
        {0, true, {2, 0, 3}},   // of equal members, the one with the higher score leads
        {0, false, {2, 0, 3}},  // the former leader stays a co-leader
        {1, true, {2, 0, 3}},   // a member's ban changes nothing
        {2, true, {3, 0, 2}},   // the co-leader is the only one left
        {0, true, {3, 0, 2}},   // nobody is left
        {1, false, {2, 3, 2}},  // the only one again, though he has the lowest level
        {2, false, {2, 3, 2}},  // there is a leader
    };
    // The bans add up from step to step. At step 3, counted from 0, client is free again and
    // second still banned, so the ban of third leaves client alone and he leads. At step 5 second
    // is the only one who is not banned and rises from 0 to 3.
    for (const auto& step : steps) {
        server.SetBanned(tags[step.player], step.isBanned);
        EXPECT_EQ(levels(), step.levels) << &step - steps;
    }
    EXPECT_GT(version(), before) << "or the games keep the members that they know";
    EXPECT_TRUE(second.Send(routes.setMemberLevel, {3, tags[0]}).IsRefused()) << "he is banned";

    // A clan that has lost its leader to a ban by an older server.
    SetLevel(second, 1);
    // Nobody has level 3 now. When third leaves, second is the only member who is not banned and
    // takes the lead from level 1, past the banned client with level 2.
    third.Send(routes.leaveClan).Check();
    EXPECT_EQ(levels(), (std::vector{2, 3, 0}));
}

TEST_F(ServerClans, WhoMayJoin) {
    // Status 0 is open to whoever has the score, 1 asks for the token, and 2 is closed even to
    // those who have it.
    const struct {
        int status, requiredScore;
        std::string_view token, error;
    } cases[] = {
        {2, 0, "right", "ClanClosed"}, {1, 0, "", "InvalidToken"},     {1, 0, "wrong", "InvalidToken"},
        {1, 0, "right", ""},           {0, 99'999, "", "ScoreTooLow"}, {0, 0, "", ""},
    };
    // Read once, before the settings change. The fourth case still joins with it, so modifyClan
    // keeps the token.
    const std::string token = client.Send(routes.getClan, {tag, -1})->token;
    for (const auto& c : cases) {
        client.Send(routes.modifyClan, {.status = c.status, .requiredScore = c.requiredScore}).Check();
        const auto joined = second.Send(routes.joinClan, {tag, c.token == "right" ? token : std::string(c.token)});
        EXPECT_EQ(joined.errorCode, c.error) << c.status << c.token;
        if (!joined.IsRefused()) second.Send(routes.leaveClan).Check();
    }
}

TEST_F(ServerClans, ARemovedMemberCannotComeBackWithTheOldInvitation) {
    // Asked for anew at each call, because the removal replaces the token.
    const auto token = [&] { return client.Send(routes.getClan, {tag, -1})->token; };
    client.Send(routes.modifyClan, {.status = 1}).Check();
    const std::string old = token();
    second.Send(routes.joinClan, {tag, old}).Check();
    client.Send(routes.setMemberLevel, {-1, TagOf(second)}).Check();
    EXPECT_EQ(second.Send(routes.joinClan, {tag, old}).errorCode, "InvalidToken");
    second.Send(routes.joinClan, {tag, token()}).Check();
}

TEST_F(ServerClans, OnlyLeadersEditAndOnlyThoseBelowThemselves) {
    Join(second);
    Join(third);
    // A co-leader may raise a member up to his own level 2 but not to 3, and may not touch another
    // co-leader. The last two rows lie outside the levels -1 to 3 and are refused even to a
    // leader.
    const struct {
        int ownLevel, memberLevel, newLevel;
        bool isAllowed;
    } cases[] = {
        {0, 0, -1, false}, {1, 0, 1, false}, {2, 0, 1, true},   {2, 1, 2, true},  {2, 2, 1, false},
        {2, 1, 3, false},  {2, 0, -1, true}, {3, 2, -2, false}, {3, 2, 4, false},
    };
    for (const auto& c : cases) {
        // An allowed change to -1 in the row before has removed third.
        if (LevelOf(third) < 0) Join(third);
        SetLevel(second, c.ownLevel);
        SetLevel(third, c.memberLevel);
        EXPECT_EQ(second.Send(routes.modifyClan, open).IsRefused(), c.ownLevel < 2);
        const auto change = second.Send(routes.setMemberLevel, {c.newLevel, TagOf(third)});
        EXPECT_EQ(change.IsRefused(), !c.isAllowed) << c.ownLevel << c.memberLevel << c.newLevel;
        EXPECT_EQ(LevelOf(third), c.isAllowed ? c.newLevel : c.memberLevel);
    }
    // The last row left second with level 3 beside the founder, and the lead can only be handed
    // over visibly if he starts below it.
    SetLevel(second, 2);
    client.Send(routes.setMemberLevel, {3, TagOf(second)}).Check();
    EXPECT_EQ(LevelOf(client), 2) << "the lead was handed over";
    EXPECT_EQ(client.Send(routes.setMemberLevel, {0, "NOBODY"}).errorCode, "NoClanMember");

    third.Send(routes.leaveClan).Check();
    EXPECT_EQ(third.Send(routes.setMemberLevel, {0, TagOf(client)}).errorCode, "NotExisting");
    EXPECT_EQ(third.Send(routes.modifyClan, open).errorCode, "NoClanMember");
}

TEST_F(ServerClans, ABannerMayHaveWhatTheBestScoreOfTheClanHasEarned) {
    const auto setScore = [&](int score) {
        Edit([&](Call&, Account& account) { account.progress.stagePoints = score * backend::rules::maxClanMembers; });
    };
    backend::BackendClanModifyData settings = open;
    settings.icon->gradientId = 17;
    EXPECT_TRUE(client.Send(routes.modifyClan, settings).IsRefused());
    setScore(10);
    // The clan is asked for while the score is high, and gradient 17 is earned. It stays allowed
    // after the score has dropped to 0, since the best score counts.
    EXPECT_EQ(client.Send(routes.getClan, {tag, -1})->iconStorage->gradients, std::vector{17});
    setScore(0);
    client.Send(routes.modifyClan, settings).Check();
    // Without prizes, the parts that the clan's banner already has may still be sent again, while
    // a new gem is refused.
    Edit([](Call&, Account&) { const_cast<EconomyDefinition&>(Economy()).bannerPrizes.clear(); });
    client.Send(routes.modifyClan, settings).Check();  // the game always sends the banner
    settings.icon->gemId = 202;
    EXPECT_TRUE(client.Send(routes.modifyClan, settings).IsRefused());
}

TEST_F(ServerClans, PointsAreAskedForGivenForGoldAndCollectedOnce) {
    Join(second);
    const backend::BackendHero hero = client.User().heroList.at(0);
    const int slot = hero.spellTree.spellDecks.at(0).spellSlotDefinitionIds.at(0);
    const auto points = [&](TestClient& player) -> int {
        const backend::BackendUser user = player.User();
        for (const auto& spell : user.heroList.at(0).spellTree.spellSlots) {
            if (spell.spellSlotDefinitionId == slot) return spell.spellPoints;
        }
        return -1;
    };
    // Three points are all that second can give: the offer of 4 is refused below, one point goes
    // to client and one to third in each of the two rounds at the end.
    server.WithAccount(second.userId, [&](Call& call) { FindSpell(call.Caller().heroes[0], slot)->spellPoints = 3; });

    EXPECT_TRUE(client.Send(routes.requestSpellPoints, {hero.id, -1}).IsRefused());
    const BackendClan asked = client.Send(routes.requestSpellPoints, {hero.id, slot})->valueTwo;
    EXPECT_GT(asked.memberList.at(0).spellPointRequest->requestedSpellPoints, 0);
    EXPECT_TRUE(client.Send(routes.requestSpellPoints, {hero.id, slot}).IsRefused());
    EXPECT_TRUE(client.Send(routes.collectSpellPoints).IsRefused()) << "it is still open";

    const std::string asker = TagOf(client);
    for (const int amount : {0, -1, 4, 10'000}) {
        EXPECT_TRUE(second.Send(routes.shareSpellPoints, {asker, slot, amount}).IsRefused()) << amount;
    }
    EXPECT_TRUE(third.Send(routes.shareSpellPoints, {asker, slot, 1}).IsRefused()) << "no member";
    EXPECT_TRUE(client.Send(routes.shareSpellPoints, {asker, slot, 1}).IsRefused()) << "to oneself";
    const auto shared = second.Send(routes.shareSpellPoints, {asker, slot, 1});
    EXPECT_GT(shared->valueTwo.softCurrency, 0);
    EXPECT_EQ(points(second), 2);

    // The gift only counts once it is collected, so this is still the number without it. A day
    // later the request takes no more gifts, but it can be collected.
    const int before = points(client);
    Pass(24 * 60 * 60);
    EXPECT_EQ(second.Send(routes.shareSpellPoints, {asker, slot, 1}).errorCode, "TimedOut");
    client.Send(routes.collectSpellPoints).Check();
    EXPECT_EQ(points(client), before + 1);
    EXPECT_EQ(second.User().spellSharingData->receivedIncome, 0) << "a new day";

    // Whoever leaves or is removed gets what he was given until then.
    Join(third);
    for (const bool isRemoved : {false, true}) {
        if (isRemoved) Join(third);
        const int had = points(third);
        third.Send(routes.requestSpellPoints, {third.User().heroList.at(0).id, slot}).Check();
        second.Send(routes.shareSpellPoints, {TagOf(third), slot, 1}).Check();
        isRemoved ? client.Send(routes.setMemberLevel, {-1, TagOf(third)}).Check()
                  : third.Send(routes.leaveClan).Check();
        // Leaving or being removed has paid out the gift without a collection.
        EXPECT_EQ(points(third), had + 1) << isRemoved;
        EXPECT_EQ(third.Send(routes.collectSpellPoints).errorCode, "NoClanMember");
        EXPECT_EQ(third.Send(routes.requestSpellPoints, {hero.id, slot}).errorCode, "NoClanMember");
        EXPECT_EQ(second.Send(routes.shareSpellPoints, {TagOf(third), slot, 1}).errorCode, "TimedOut");
        Pass(24 * 60 * 60);
    }
}

}
}
