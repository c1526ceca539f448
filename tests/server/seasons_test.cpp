/*
 * Checks how monthly seasons rank the players of the endgame and pay them, also when the server's
 * clock was wrong for a while. Climb puts an account straight into the endgame, and the tests then
 * move the time past the end of a month. The result of an ended season shows when the player next
 * loads his account, but its reward must be requested with the season's id. That request puts a
 * chest on the map and takes the season's points off the score.
 */
#include "server/seasons.h"

#include <deque>

#include "server/map.h"
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

using backend::BackendSeasonResult;
using testing::ElementsAre;

struct Seasons : PlayerFixture {
    // The reference stays valid when more players are added, because a deque does not move its
    // elements when it grows at the end.
    TestClient& AddClimber(const std::string& name, int stagePoints) {
        TestClient& added = others.emplace_back(server);
        added.Login();
        Climb(added, name, stagePoints);
        return added;
    }
    // Walks through the real stages, so the account is in the state that play would have given it.
    // The points are set last, so that nothing on the way can alter them.
    void Climb(const TestClient& player, const std::string& name, int stagePoints) {
        server.WithAccount(player.userId, [&](Call& call) {
            Account& account = call.Caller();
            backend::BackendRewardResult untold;
            while (!AreaOf(call, account).isEndgame) EnterNextStage(call, account, untold);
            account.identity.name = name;
            account.progress.stagePoints = stagePoints;
        });
    }
    // No month is longer than 31 days, so at least one month's end is passed.
    void PassMonth() { Pass(31.0 * 24 * 3600); }

    static std::string RunningSeason(TestClient& player) {
        const auto seasons = player.Send(routes.getActiveEvents, {{"SeasonEvent"}})->value;
        return seasons.empty() ? "" : seasons.at(0).uid;
    }
    // Returns 0 if the map has no chest of this season, which differs from any place, as these
    // start at 1.
    int ChestOf(const backend::BackendUser& user, const std::string& season) const {  // its minPlayerPosition
        for (const auto& slot : user.mapSlotList) {
            if (slot.mapSlotReward.IsNull() || slot.mapSlotReward.seasonId != season) continue;
            const auto* chest = database->GetRewardDefinition(slot.mapSlotReward.rewardDefinitionId);
            return static_cast<int>(chest->seasonEndRewardDetails->minPlayerPosition);
        }
        return 0;
    }

    std::deque<TestClient> others;
};

TEST_F(Seasons, PayEachPlaceOnceAndStartTheSummitAgain) {
    EXPECT_EQ(RunningSeason(client), "") << "only the endgame has seasons";
    Climb(client, "Second", 10);
    TestClient& first = AddClimber("First", 30);
    TestClient& third = AddClimber("Third", 5);
    // Has an account but never climbs, so the season has nothing for this player.
    TestClient& elsewhere = others.emplace_back(server);
    elsewhere.Login();
    TestClient& cheater = AddClimber("Cheater", 90);
    const std::string cheaterTag = cheater.User().tag;
    server.SetBanned(cheaterTag, true);
    const std::string march = RunningSeason(client);
    // The score has a part that does not come from the stage points, so the later checks are
    // relative to it.
    const int start = client.User().scoreObject.score - 10;
    // The season is still running, so its reward is refused.
    EXPECT_EQ(client.Send(routes.generateEndgameReward, {march}).status, 417);

    PassMonth();
    EXPECT_NE(RunningSeason(client), march);
    const auto results = client.Login().scoreObject.seasonResults;
    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0].seasonId, march);
    EXPECT_EQ(results[0].rank, 2);
    EXPECT_EQ(results[0].score, start + 10);
    // Place 2 of 4. The banned player is counted but is placed behind the others in spite of 90
    // points, which is why the end of the test finds him fourth.
    EXPECT_FLOAT_EQ(results[0].topXPercent, 2.0f / 4);
    EXPECT_EQ(results[0].month, 3);
    EXPECT_FALSE(results[0].rewardGenerated);

    // These points belong to the new season. The reward must take away March's 10 and leave these
    // 4.
    Edit([](Call&, Account& account) { account.progress.stagePoints += 4; });  // in April
    const auto request = client.Request(routes.generateEndgameReward, {march});
    // The very same request is handled twice and must give the same account, with 10 points in the
    // hall of fame and not 20.
    for (int repeat = 0; repeat < 2; ++repeat) {  // the first answer was lost
        const auto user = client.Read<backend::BackendUser>(server.Handle(request));
        EXPECT_EQ(ChestOf(*user, march), 2);
        EXPECT_EQ(user->scoreObject.score, start + 4);
        EXPECT_EQ(user->scoreObject.hallOfFameScore, 10);
        EXPECT_GT(user->teamBonus, 0);
        EXPECT_TRUE(user->scoreObject.seasonResults.at(0).rewardGenerated);
    }
    EXPECT_EQ(ChestOf(*first.Send(routes.generateEndgameReward, {march}), march), 1);
    // A new request for the season already paid is refused, unlike the repeated one above. The
    // other ids are a past month, an empty one and one far in the future.
    for (TestClient* player : {&client, &elsewhere}) {
        for (const char* season : {march.c_str(), "season-2026-02", "", "season-9999-99"}) {
            EXPECT_EQ(player->Send(routes.generateEndgameReward, {season}).status, 404) << season;
        }
    }

    // The third player has not asked, and stands where he was. So he is in no ranking.
    for (const char* board : {"global", "local"}) {
        const auto ranking = client.Send(routes.getTopPlayerList, {{board, "US", "10"}})->value;
        ASSERT_EQ(ranking.size(), 2u) << board;
        EXPECT_EQ(ranking[0].name, "Second");
        EXPECT_EQ(ranking[1].name, "First");
    }
    // The second player has collected March, so he gets a result for April too. The third has not,
    // and keeps just the one for March.
    PassMonth();
    EXPECT_EQ(client.User().scoreObject.seasonResults.size(), 2u);
    EXPECT_EQ(third.User().scoreObject.seasonResults.size(), 1u);
    server.SetBanned(cheaterTag, false);
    EXPECT_EQ(cheater.User().scoreObject.seasonResults.at(0).rank, 4);
}

TEST_F(Seasons, AClockThatWasBehindSpoilsNone) {
    Climb(client, "Alone", 10);
    // Loads the account at an earlier time and leaves the clock there, so the caller must set it
    // right again.
    const auto visitBefore = [&](int days) {
        server.SetTime(now - engine::TimeSpan::FromSeconds(days * 86400.0));
        client.User();
    };
    for (std::size_t ended = 1; ended <= 4; ++ended) {
        const std::string season = RunningSeason(client);
        // The days reach back one month, two months and almost 55 years. None of these visits may
        // add a result or spoil the season that is running.
        for (const int days : {31, 62, 20000}) {
            visitBefore(days);
            server.SetTime(now);
            EXPECT_EQ(client.User().scoreObject.seasonResults.size(), ended - 1) << days;
        }
        PassMonth();
        const auto results = client.Login().scoreObject.seasonResults;
        ASSERT_EQ(results.size(), ended);
        // The newest result comes first, and the events of all the older ones can still be opened.
        EXPECT_EQ(results[0].seasonId, season);
        for (const auto& result : results) client.Send(routes.getEvent, {result.seasonId, "SeasonEvent"}).Check();
        client.Send(routes.generateEndgameReward, {season}).Check();
    }
    // The last visit, of 0 days, brings the clock back to the present. None of them may make a
    // collected reward claimable again.
    for (const int days : {93, 62, 0}) visitBefore(days);  // in seasons that have ended
    for (const auto& result : client.User().scoreObject.seasonResults) EXPECT_TRUE(result.rewardGenerated);
}

// Such a clock closes the season of its time too early, and sees the first days of others.
TEST_F(Seasons, AClockThatWasAheadCostsNoLaterOne) {
    Climb(client, "Alone", 10);
    int year = 2026;
    // Goes to the second day of the month, claims each reward that is open and returns how many
    // there were.
    const auto collectIn = [&](int month) {
        server.SetTime(engine::DateTime::FromParts(year, month, 2));
        int rewards = 0;
        for (const BackendSeasonResult& result : client.User().scoreObject.seasonResults) {
            if (result.rewardGenerated) continue;
            client.Send(routes.generateEndgameReward, {result.seasonId}).Check();
            ++rewards;
        }
        return rewards;
    };
    // Each list holds the months that the wrong clock shows before it returns to March.
    for (const std::vector<int>& seen : {std::vector{4}, {5}, {5, 6}, {4, 5, 6, 7}}) {
        for (const bool isPlaying : {false, true}) {
            SCOPED_TRACE(testing::PrintToString(seen) + (isPlaying ? " with its chests" : ""));
            // Each round gets a year of its own, and the first visit in March clears what the year
            // before has left.
            ++year;
            collectIn(3);
            for (const int month : seen) {
                server.SetTime(engine::DateTime::FromParts(year, month, 1));
                client.User();
                if (isPlaying) collectIn(month);
            }
            collectIn(3);
            EXPECT_EQ(client.Send(routes.getTopPlayerList, {{"global", "US", "10"}})->value.size(), 1u);
            // March was closed early and its reward is already collected, so April brings none.
            // From May on, each month must pay exactly one, for the season just before it.
            for (int month = 4; month <= 9; ++month) EXPECT_EQ(collectIn(month), month > 4) << month;
        }
    }
}

TEST_F(Seasons, PayPlayersWhoseSummitHasGotAnotherId) {
    Climb(client, "Alone", 10);
    const std::string march = RunningSeason(client);
    // The account is taken by value, so the new ids go into a copy that is written directly to the
    // database. The statement names no account and so writes to every row, which works here
    // because the test adds no second player.
    Edit([](Call& call, Account account) {
        account.progress.areaId = account.progress.stageId = -5;
        call.store.Run("UPDATE accounts SET area = ?, document = ?",
                       {account.progress.areaId, engine::ToJson(account)});
    });
    PassMonth();
    EXPECT_EQ(ChestOf(*client.Send(routes.generateEndgameReward, {march}), march), 1);
}

TEST_F(Seasons, PayAnOlderChestWhenTheNextOneTakesItsPlace) {
    Climb(client, "Alone", 10);
    int gold = client.User().softCurrency;
    for (int month = 0; month < 14; ++month) {
        const std::string season = RunningSeason(client);
        PassMonth();
        const auto user = *client.Send(routes.generateEndgameReward, {season});
        EXPECT_EQ(ChestOf(user, season), 1);
        // The first chest replaces none, so the gold stays the same. From the second month on, the
        // older chest is paid out when the new one takes its place.
        EXPECT_EQ(user.softCurrency > gold, month > 0);
        gold = user.softCurrency;

        const auto event = *client.Send(routes.getEvent, {season, "SeasonEvent"});
        EXPECT_EQ(event.leftFinishTime, 0);
        EXPECT_THAT(event.customParams.back().valueTwo, testing::HasSubstr("Alone"));
    }
    // After 14 seasons the account lists just 12 results, so the oldest have been dropped.
    EXPECT_EQ(client.User().scoreObject.seasonResults.size(), 12u);
    ExpectRefused(routes.getEvent, {{"season-2020-01", "SeasonEvent"}, {"", "SeasonEvent"}});
}

}
}
