/*
 * Checks the rankings by score, in the world, in a country and in the hall of fame. Players are
 * added with scores written straight into their accounts, and the lists that the routes return are
 * compared by name. The country comes from the language a client sends at login, so it has to be
 * set before that.
 */
#include <gmock/gmock.h>

#include <deque>

#include "server/player_fixture.h"
#include "server/timers.h"

namespace quintara::server {
namespace {

using testing::ElementsAre;

struct Rankings : PlayerFixture {
    // The reference stays valid while more players are added, because a deque does not move its
    // elements when it grows at the end.
    TestClient& AddPlayer(const std::string& name, int stagePoints, int hallOfFameScore = 0,
                          const std::string& language = "") {
        TestClient& added = others.emplace_back(server);
        added.language = language;
        added.Login();
        server.WithAccount(added.userId, [&](Call& call) {
            Account& account = call.Caller();
            account.identity.name = name;
            account.progress.stagePoints = stagePoints;
            account.progress.hallOfFameScore = hallOfFameScore;
        });
        return added;
    }

    static std::vector<std::string> Names(const backend::BackendPlayerScoreList& ranking) {
        std::vector<std::string> names;
        for (const auto& player : ranking.value) names.push_back(player.name);
        return names;
    }
    // The route expects the country before the limit, and both as text.
    std::vector<std::string> Top(const std::string& board, const std::string& limit = "100",
                                 const std::string& country = "") {
        return Names(*client.Send(routes.getTopPlayerList, {{board, country, limit}}));
    }

    // Reads the stored account directly, because loading it would update it.
    std::string Stored(const TestClient& player) {
        std::string document;
        Edit([&](Call& call, Account&) {
            document = call.store.Text("SELECT document FROM accounts WHERE id = ?", {player.userId});
        });
        return document;
    }

    std::deque<TestClient> others;
};

TEST_F(Rankings, HoldWhoHasAScoreTheBestFirst) {
    // The fixture's own player has no score yet and is therefore not listed.
    EXPECT_THAT(Top("global"), ElementsAre());
    AddPlayer("Third", 3);
    const TestClient& first = AddPlayer("First", 9, 5);
    AddPlayer("Later third", 3, 700);
    AddPlayer("Fifth", 1);

    // On equal points the player added first stands first: both thirds have 3.
    EXPECT_THAT(Top("global"), ElementsAre("First", "Third", "Later third", "Fifth"));
    EXPECT_THAT(Top("global", "2"), ElementsAre("First", "Third"));
    // Ordered by its own score, 700 before 5, and without the players who have 0 there.
    EXPECT_THAT(Top("hallOfFame"), ElementsAre("Later third", "First"));
    // Both bounds belong to the range: from 1 to 3 it takes the scores 3, 3 and 1, and leaves out
    // 9.
    EXPECT_THAT(Names(*client.Send(routes.getPlayerListByScore, {10, "1", "3", "global"})),
                ElementsAre("Third", "Later third", "Fifth"));

    // The third player added is "Later third", who now disappears from every board asked below.
    server.SetBanned(others[2].User().tag, true);
    EXPECT_THAT(Top("global"), ElementsAre("First", "Third", "Fifth"));
    EXPECT_THAT(Top("local", "9", "US"), ElementsAre("First", "Third", "Fifth"));
    EXPECT_THAT(Top("hallOfFame"), ElementsAre("First"));

    const std::string before = Stored(first);
    // A month passes so that loading the account would have something to update, which the
    // comparison of the stored text would reveal.
    Pass(daySeconds * 30);
    EXPECT_THAT(Top("global", "1"), ElementsAre("First"));
    EXPECT_EQ(Stored(first), before) << "looking at a ranking must not write a hundred accounts";
}

TEST_F(Rankings, KnowThePlayersOfEachCountry) {
    // The country is the region of the first language, and counts only in capitals: "de-AT" gives
    // AT, while "de", "de-at" and a region with other text behind it fall back to US.
    const struct {
        const char *name, *language, *country;
    } cases[] = {
        {"Ann", "de-AT", "AT"}, {"Ben", "en-AT,en;q=0.5", "AT"}, {"Cem", "de", "US"},
        {"Dan", "de-at", "US"}, {"Eva", "en-US", "US"},          {"Fay", "en-'; DROP TABLE accounts", "US"},
    };
    // Falls by one for each player, from 9 for Ann to 4 for Fay, so the order in the table is also
    // the order in the rankings.
    int points = 9;
    for (const auto& c : cases) {
        EXPECT_EQ(AddPlayer(c.name, points--, 0, c.language).User().scoreObject.country, c.country) << c.language;
    }
    EXPECT_THAT(Top("local", "9", "AT"), ElementsAre("Ann", "Ben"));
    EXPECT_THAT(Top("local", "9", "US"), ElementsAre("Cem", "Dan", "Eva", "Fay"));
    // Without a country in the request, the list is the one for US. Scores up to 6 leave out Cem,
    // who has 7.
    EXPECT_THAT(Names(*client.Send(routes.getPlayerListByScore, {10, "1", "6", "local"})),
                ElementsAre("Dan", "Eva", "Fay"));

    others[0].language = "en-US";  // she has moved
    // The new language takes effect with a login. Ann brings her 9 points along and leads the
    // other country.
    others[0].Login();
    EXPECT_THAT(Top("local", "1", "US"), ElementsAre("Ann"));
}

TEST_F(Rankings, RefuseWhatIsNoQuestion) {
    // Covers missing parameters, an empty or unknown board, and limits that are zero, negative,
    // followed by other text or too large for a 32-bit number.
    ExpectRefused(routes.getTopPlayerList, {{},
                                            {{"global", ""}},
                                            {{"", "", "10"}},
                                            {{"clan", "", "10"}},
                                            {{"global", "", "0"}},
                                            {{"global", "", "-5"}},
                                            {{"global", "", "10; DROP TABLE accounts"}},
                                            {{"global", "", "99999999999"}}});
    ExpectRefused(routes.getPlayerListByScore, {{10, "", "5", "global"}, {0, "1", "5", "global"}});
}

}
}
