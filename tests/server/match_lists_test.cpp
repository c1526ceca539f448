/*
 * Plays matches through the fixture, gives some of them a replay, and checks what the server then
 * lists, hands out and deletes. The fixture's client is the player; a second client, and once a
 * third, asks for the results as opponent, viewer or friend. Order and age come from the test
 * clock, so the sequence of plays, passes and requests is part of what the tests expect.
 */
#include "server/match_lists.h"
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

using testing::ElementsAre;

struct MatchLists : PlayerFixture {
    // The pass of 60 seconds gives each match an age of its own, on which the newest-first lists
    // rest. It is also the 60'000 milliseconds that a later test expects as timeSince.
    std::string PlayWithReplay(const TestClient* opponent = nullptr) {
        const std::string id = Open(match::EMatchTypes::PvPMatch, opponent);
        Tell(client, id, victory);
        SetReplay(id, "replay of " + id);
        Pass(60);
        return id;
    }

    static std::vector<std::string> Ids(const std::vector<backend::BackendMatch>& matches) {
        std::vector<std::string> ids;
        for (const auto& match : matches) ids.push_back(match.id + match.replay);  // a list carries no replays
        return ids;
    }

    TestClient other{server};
};

TEST_F(MatchLists, HoldTheMatchesWithAReplayOfThisVersion) {
    other.Login();
    const std::string first = PlayWithReplay(&other), second = PlayWithReplay(), third = PlayWithReplay();
    Play(victory);
    const std::string outdated = PlayWithReplay();
    Edit([&](Call& call, Account&) { call.store.Run("UPDATE matches SET version = '0' WHERE id = ?", {outdated}); });
    // The second match gets three views from one viewer, the first gets one view each from two
    // viewers. A viewer counts once per match, so the first leads by 2 to 1 and the third, never
    // watched, comes last.
    for (int repeat = 0; repeat < 3; ++repeat) other.Send(routes.matchWatched, {second}).Check();
    for (TestClient* const viewer : {&client, &other}) viewer->Send(routes.matchWatched, {first}).Check();

    const auto login = *other.Send(routes.login, {.userId = other.userId});
    EXPECT_THAT(Ids(other.Send(routes.getRecentMatches)->value), ElementsAre(third, second, first));
    EXPECT_THAT(Ids(login.recentMatches), ElementsAre(third, second, first));
    EXPECT_THAT(Ids(other.Send(routes.getPopularMatches)->value), ElementsAre(first, second, third));
    EXPECT_EQ(login.popularMatches.at(1).viewCount, 1);
    EXPECT_THAT(Ids(login.user.publicProfile.matchList), ElementsAre(first));
    EXPECT_THAT(Ids(client.Login().publicProfile.matchList), ElementsAre(third, second, first));

    TestClient admirer{server};
    admirer.Login();
    const backend::BackendUser player = client.User();
    admirer.Send(routes.addFriend, {player.tag, player.friendToken}).Check();
    EXPECT_THAT(Ids(admirer.Send(routes.login, {.userId = admirer.userId})->friendMatches),
                ElementsAre(third, second, first));
}

TEST_F(MatchLists, AnybodyOfTheSameVersionGetsAReplay) {
    other.Login();
    const std::string id = PlayWithReplay();
    const backend::BackendMatch foreign = *other.Send(routes.getMatch, {id, "0"});
    EXPECT_EQ(foreign.replay, "");
    const backend::BackendMatch match = *other.Send(routes.getMatch, {id, foreign.version});
    EXPECT_EQ(match.replay, "replay of " + id);
    EXPECT_EQ(match.timeSince, 60'000);
    EXPECT_EQ(match.matchResult, "PlayerOne");

    const std::string withoutReplay = Open();
    // A match without a replay is refused just like an unknown one, even if the version asked for
    // is the right one.
    ExpectRefused(routes.getMatch, {{"unknown", match.version}, {withoutReplay, match.version}});
    ExpectRefused(routes.matchWatched, {{"unknown"}, {withoutReplay}});
}

TEST_F(MatchLists, TheServerKeepsOnlyWhatAGameCanStillAskFor) {
    other.Login();
    const auto stored = [this] {
        std::vector<std::string> ids;
        Edit([&](Call& call, Account&) {
            for (const auto& row : call.store.Run("SELECT id FROM matches ORDER BY rowid")) ids.push_back(row.Text(0));
        });
        return ids;
    };
    const std::string watchable = PlayWithReplay(), openForOther = Open(match::EMatchTypes::PvPMatch, &other);
    Play(victory);
    Pass(2 * 86400);
    const std::string current = Open();
    // The match played without a replay is gone after two days, while the other player's open
    // match waits until that player logs in.
    EXPECT_THAT(stored(), ElementsAre(watchable, openForOther, current));
    other.Login();
    Pass(2 * 86400);
    // The comma makes Open() finish before the ids are read; the wildcard stands for the match it
    // has just added.
    EXPECT_THAT((Open(), stored()), ElementsAre(watchable, current, testing::_));

    Pass(90 * 86400);
    Open();
    EXPECT_THAT(stored(), testing::Not(testing::Contains(watchable)));
}

}
}
