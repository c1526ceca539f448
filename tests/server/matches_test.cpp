/*
 * Takes matches through their life on the server: opened, played for a turn, reported by a room or
 * by the game itself, then paid by a reward request or settled at the next login. The tests
 * compare the account before and after through counters, currencies or its whole stored document,
 * which shows that repeated or late requests change nothing. Edit reaches into the store and the
 * account where a test needs a state that its requests do not produce. In lastMatchState, 0 means
 * nothing to tell, 1 a lost match and 2 a won one.
 */
#include "backend/answers/match_parser.h"
#include "backend/shared/rules.h"
#include "match/modes/game_mode.h"
#include "match/records/match_replay.h"
#include "player/area_definitions.h"
#include "server/map.h"
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

using match::EMatchTypes;

struct ServerMatches : PlayerFixture {
    // The result's match id stays empty, so the report belongs to no match that the server has
    // opened, and the same report can be paid again as long as tickets last. A test that needs the
    // server to recognise a repeat sets the id itself.
    backend::BackendOfflineMatchResult Offline(std::string winnerId, std::string opponent = "Bot", float hp = 0.5f) {
        return {opponent, database->gameModeDatabase->pvpGameMode->Id(), {.heroLevel = 1}, {"", winnerId, hp}};
    }

    // The noted turn makes the match count: at the login, an opened match without a turn vanishes
    // without a loss, while one with a turn is lost unless a result arrives.
    std::string OpenAndPlay(const TestClient* opponent = nullptr) {
        const std::string id = Open(opponent ? EMatchTypes::PvPMatch : EMatchTypes::BotMatch, opponent);
        Edit([&](Call& call, Account& account) { NoteTurnPlayed(call, id, account); });
        return id;
    }

    // Of a match that ended at once.
    match::MatchReplay ReplayOf(const std::string& matchId) {
        match::MatchReplay replay;
        Edit([&](Call& call, Account&) {
            const auto& mode = *database->gameModeDatabase->pvpGameMode;
            const auto built = match::GameModeBuilder(mode.Id(), EMatchTypes::PvPMatch).With(mode).Build();
            replay.version = app::GameVersion::ReplayVersion();
            replay.gameModules = match::ReplayableModuleIds(*built);
            replay.arenaAssetPath = database->firstArea->arenas.at(0).RuntimeKey();
            Match match;
            engine::FromJson(match, call.store.Text("SELECT document FROM matches WHERE id = ?", {matchId}));
            for (const Seat& seat : match.seats) {
                const auto player = backend::NetworkParser::ParseBackendMatchPlayer(seat.player);
                auto& recorded = replay.participants.emplace_back();
                // Assigns just the profile part of the participant. The seed, the id and the hit
                // points are not covered by it and are set one by one.
                static_cast<player::PlayerProfileRecord&>(recorded) = player;
                recorded.seed = player.seed;
                recorded.matchPlayerId = static_cast<int>(replay.participants.size());
                recorded.startHitPoints = recorded.startMaxHitPoints = 100;
            }
        });
        return replay;
    }
};

TEST_F(ServerMatches, AMatchPaysOnceAndEachPlayerByTheOwnReport) {
    TestClient rival{server}, stranger{server};
    rival.Login();
    stranger.Login();
    const std::string id = Open(EMatchTypes::PvPMatch, &rival);
    Tell(client, id, victory);
    Tell(rival, id, defeat);
    // This second report contradicts the rival's first and must not replace it: the rival is still
    // paid for a defeat below.
    Tell(rival, id, victory);
    EXPECT_TRUE(stranger.Send(routes.matchReward, {id}).IsRefused());
    EXPECT_TRUE(stranger.Send(routes.uploadReplay, {id, match::MatchReplay::Serialize(ReplayOf(id))}).IsRefused());

    const auto before = client.User();
    const auto won = *client.Send(routes.matchReward, {id});
    EXPECT_TRUE(won.consumedKey);
    EXPECT_EQ(won.opponentRewardDefinitionId, -1);
    EXPECT_GT(won.rewards.softCurrency, 0);
    EXPECT_EQ(won.rewards.user->softCurrency, before.softCurrency + won.rewards.softCurrency);
    EXPECT_EQ(won.rewards.user->heroList[0].keys, before.heroList[0].keys - 1);
    EXPECT_EQ(won.rewards.user->winCountRewardVictoryCount, 1);
    EXPECT_EQ(Counter(*won.rewards.user, "MatchPvpWon"), 1);
    EXPECT_EQ(Counter(*rival.Send(routes.matchReward, {id})->rewards.user, "MatchPvpLost"), 1);

    const std::string paid = client.Document();
    EXPECT_EQ(client.Send(routes.matchReward, {id})->rewards.softCurrency, 0);
    client.Send(routes.matchLeft).Check();
    EXPECT_EQ(client.Login().lastMatchState, 0);
    EXPECT_EQ(client.Document(), paid);
}

TEST_F(ServerMatches, TheFirstReplayThatShowsTheMatchIsKept) {
    TestClient rival{server};
    rival.Login();
    const std::string id = Open(EMatchTypes::PvPMatch, &rival);
    using R = match::MatchReplay&;
    void (*const forgeries[])(R) = {
        [](R r) { r.version += "0"; },
        [](R r) { r.gameModules.clear(); },
        [](R r) { r.participants[1].playerTag = r.participants[0].playerTag; },
        [](R r) { ++r.participants[1].seed; },
        [](R r) { r.participants[1].deck.Remove(r.participants[1].deck.GetCard(0)); },
    };
    for (const auto& forge : forgeries) {
        // A fresh replay for each forgery keeps the earlier change out of the next one, so each
        // refusal is owed to a single altered property.
        match::MatchReplay forged = ReplayOf(id);
        forge(forged);
        ExpectRefused(routes.uploadReplay, {{id, match::MatchReplay::Serialize(forged)}});
    }

    match::MatchReplay replay = ReplayOf(id);
    const std::string first = match::MatchReplay::Serialize(replay);
    client.Send(routes.uploadReplay, {id, first}).Check();
    // Makes the rival's replay differ from the first while still being accepted. Without the
    // difference, the check below could not tell which of the two was stored.
    replay.matchEndTick = 1;
    rival.Send(routes.uploadReplay, {id, match::MatchReplay::Serialize(replay)}).Check();
    Edit([&](Call& call, Account&) { EXPECT_EQ(call.store.Text("SELECT replay FROM matches"), first); });
}

TEST_F(ServerMatches, PointsFollowRankAndTeamBonusAndADefeatKeepsTheStage) {
    Cheat("unlockEndgame");
    Cheat("changeHeroRank", StartHero().Id(), 3);
    Cheat("setVictoryBonus", 2);
    Cheat("clearKeys");
    const auto before = client.User();
    const auto won = Play(victory);
    // At rank 3 the victory gives 4 * 3 = 12 points. The draw and the friend match leave 12, and
    // the defeat takes 4 / 2 = 2, which leaves 10.
    EXPECT_EQ(won.rewards.stagePoints, 4 * 3);
    EXPECT_GT(won.consumedTeamBonus, 0);
    EXPECT_EQ(won.rewards.user->teamBonus, 2 - won.consumedTeamBonus);
    EXPECT_FALSE(won.consumedKey);
    EXPECT_EQ(won.rewards.softCurrency, 0);

    EXPECT_EQ(Play(draw).rewards.user->stagePoints, 12);
    EXPECT_EQ(Play(victory, EMatchTypes::FriendMatch).rewards.user->stagePoints, 12);
    const auto lost = *Play(defeat).rewards.user;
    EXPECT_EQ(lost.stagePoints, 12 - 4 / 2);
    EXPECT_EQ(lost.heroList[0].elo, before.heroList[0].elo);
    // Thirty more defeats, far more than the 10 remaining points can pay for, bring elo to 0 and
    // leave the score where it began.
    for (int i = 0; i < 30; ++i) Play(defeat);
    EXPECT_EQ(client.User().scoreObject.score, before.scoreObject.score);
    EXPECT_EQ(client.User().heroList[0].elo, 0);
}

TEST_F(ServerMatches, TheTeamBonusIsKeptWhenTheBossStopsItsPoints) {
    Cheat("setVictoryBonus", 2);
    // Leaves the account one point short of the boss. The first victory can then give 1 point and
    // the second 0, and neither uses any of the bonus.
    Edit([](Call& call, Account& account) {
        backend::BackendRewardResult untold;
        AddStagePoints(call, account, PointsToBoss(call, account) - 1, untold);
    });
    for (const int points : {1, 0}) {
        const auto won = Play(victory);
        EXPECT_EQ(won.rewards.stagePoints, points);
        EXPECT_EQ(won.consumedTeamBonus, 0);
        EXPECT_GE(won.rewards.user->teamBonus, 2);
        Edit([](Call& call, Account& account) { EXPECT_TRUE(IsReadyForBoss(call, account)); });
    }
}

TEST_F(ServerMatches, TheOpponentRewardIsTheOneThatTheGamePredicts) {
    Cheat("unlockEndgame");
    const auto* const expected =
        backend::rules::OpponentReward(*database->GetAreaDefinition(client.User().areaDefinitionId), 1, 3);
    ASSERT_TRUE(expected);
    auto report = Offline(client.userId);
    report.opponentInfo.heroLevel = 3;
    const auto answer = *client.Send(routes.offlineMatchReward, report);
    EXPECT_EQ(answer.opponentRewardDefinitionId, expected->Id());
    // The user in the opponent's reward must already be the final state of the account, so its
    // JSON is compared as a whole with that of a later read.
    EXPECT_EQ(engine::ToJson(*answer.opponentReward.user), engine::ToJson(client.User()));
}

TEST_F(ServerMatches, AnOpenMatchIsSettledAtTheLoginAndToldOnce) {
    enum Then { Nothing, Abort, Leave };
    // Each row gives what happens before the login, then the expected notice and the change of the
    // two counters. Row 1, counted from 0 as in the trace, has a turn but no report and is told as
    // a loss: 1, 0, 1. Leaving before a turn also counts a loss, but the login has nothing to
    // tell: 0, 0, 1.
    const struct {
        bool wasTurnPlayed;
        std::optional<Report> report;
        Then then;
        int notice, won, lost;
    } cases[] = {
        {false, {}, Nothing, 0, 0, 0},   {true, {}, Nothing, 1, 0, 1}, {true, victory, Nothing, 2, 1, 0},
        {false, {}, Abort, 0, 0, 0},     {true, {}, Abort, 1, 0, 1},   {false, {}, Leave, 0, 0, 1},
        {true, victory, Leave, 0, 1, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        const auto before = client.User();
        const std::string id = Open();
        if (c.wasTurnPlayed) Edit([&](Call& call, Account& account) { NoteTurnPlayed(call, id, account); });
        if (c.report) Tell(client, id, *c.report);
        if (c.then == Abort) client.Send(routes.abortMatch).Check();
        if (c.then == Leave) client.Send(routes.matchLeft).Check();
        EXPECT_EQ(client.Login().lastMatchState, c.notice);
        const auto after = client.Login();
        EXPECT_EQ(after.lastMatchState, 0);
        EXPECT_EQ(Counter(after, "MatchWon") - Counter(before, "MatchWon"), c.won);
        EXPECT_EQ(Counter(after, "MatchLost") - Counter(before, "MatchLost"), c.lost);
    }
}

TEST_F(ServerMatches, AResultThatTheRoomNeverHeardCountsWithTheRewardOrTheLoginForItsOwnMatchOnly) {
    const auto result = [&](const std::string& id, float hp = 1) {
        return backend::BackendMatchResult{.matchId = id, .winnerId = client.userId, .winnerHp = hp};
    };
    const auto wins = [&] { return Counter(client.User(), "MatchWon"); };
    const std::string first = Open();
    EXPECT_GT(client.Send(routes.matchReward, {first, result(first)})->rewards.softCurrency, 0);
    EXPECT_EQ(wins(), 1);

    const std::string second = Open();
    Edit([&](Call& call, Account& account) { NoteTurnPlayed(call, second, account); });
    const auto login = [&](const backend::BackendMatchResult& last) {
        return client.Send(routes.login, {.userId = client.userId, .lastMatch = last})->user.lastMatchState;
    };
    EXPECT_EQ(login(result(second)), 2);
    EXPECT_EQ(wins(), 2);
    // None of these may count: the first match is already paid, two ids name no match, and a
    // winnerHp of 7 is not accepted. The last match was opened without a turn, so closing it costs
    // nothing either.
    for (const auto& useless : {result(first), result(""), result("unknown"), result(Open(), 7)}) {
        EXPECT_EQ(login(useless), 0);
        EXPECT_EQ(wins(), 2);
    }
}

TEST_F(ServerMatches, WhoeverLeavesADuelLosesItEvenIfItsLastRoomHasNotHeardOfATurn) {
    const auto login = [&](const std::string& matchId) {
        return client
            .Send(routes.login, {.userId = client.userId, .lastMatch = {{.matchId = matchId, .isRunning = true}}})
            ->user.lastMatchState;
    };
    // No turn has been noted for this match, but the game says that it is running, which is enough
    // to make it a loss.
    EXPECT_EQ(login(Open()), 1);
    OpenAndPlay();
    Open();  // the same duel, because the bot has the same seed
    // The login names no match, yet the turn noted in the first room still makes the duel a loss.
    EXPECT_EQ(login(""), 1);
    EXPECT_EQ(login(Open(EMatchTypes::FriendMatch)), 0);
    EXPECT_EQ(Counter(client.User(), "MatchLost"), 2);
}

TEST_F(ServerMatches, AReportOfAnOfflineMatchMayComeLateOrAgainAndClosesNoOtherMatch) {
    TestClient rival{server};
    rival.Login();
    const std::string older = OpenAndPlay(), open = OpenAndPlay(&rival);
    int wins = 0;
    auto report = Offline(client.userId);
    // The three ids stand for a match followed by a newer one, one that the server never opened,
    // and the one still open. Each pays once; the repeat gives 0 and leaves the document as it
    // was.
    for (const std::string& id : {older, std::string("a match without a room"), open}) {
        report.matchResult.matchId = id;
        EXPECT_GT(client.Send(routes.offlineMatchReward, report)->rewards.softCurrency, 0);
        const std::string paid = client.Document();
        EXPECT_EQ(client.Send(routes.offlineMatchReward, report)->rewards.softCurrency, 0);
        EXPECT_EQ(client.Document(), paid);
        EXPECT_EQ(Counter(client.User(), "MatchWon"), ++wins);
    }
    for (int i = 0; i < 50; ++i) {
        const std::string id = OpenAndPlay();
        Tell(client, id, victory);
        client.Send(routes.matchReward, {id}).Check();
    }
    // Fifty further matches later, the oldest report is still known as paid: 3 + 50 = 53 matches
    // played, not 54.
    report.matchResult.matchId = older;
    client.Send(routes.offlineMatchReward, report).Check();
    EXPECT_EQ(Counter(client.Login(), "MatchPlayed"), wins + 50);
}

TEST_F(ServerMatches, OnlyTheDeviceThatPlaysAMatchTellsHowItEnds) {
    TestClient tablet{server}, rival{server};
    rival.Login();
    const std::string secret = engine::RandomHex(32);
    client.Send(routes.updateAccount, {"googleId", secret}).Check();
    tablet.userId = tablet.Send(routes.getByAccount, {secret, "", ""})->id;
    const struct {
        bool isFinished;
        int notice, won, lost;
    } cases[] = {{true, 2, 2, 0}, {false, 1, 1, 1}};
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        const auto before = client.Login();
        const std::string id = OpenAndPlay(&rival);
        Tell(rival, id, victory);  // he has stayed, and beaten nobody
        SetReplay(id, "replay");
        EXPECT_EQ(tablet.Login().lastMatchState, 0);
        // Meanwhile the tablet is paid for another match of the same account, which adds one win
        // in both cases. The duel adds the second win if the client's login brings its result, and
        // otherwise one loss.
        const std::string other = OpenAndPlay();
        Tell(client, other, victory);
        tablet.Send(routes.matchReward, {other}).Check();
        EXPECT_EQ(tablet.Login().lastMatchState, 0);

        backend::BackendLoginRequestData login{.userId = client.userId};
        if (c.isFinished) login.lastMatch = {.matchId = id, .winnerId = client.userId, .winnerHp = 1};
        const auto after = client.Send(routes.login, login)->user;
        EXPECT_EQ(after.lastMatchState, c.notice);
        EXPECT_EQ(Counter(after, "MatchWon") - Counter(before, "MatchWon"), c.won);
        EXPECT_EQ(Counter(after, "MatchLost") - Counter(before, "MatchLost"), c.lost);
        // The match's own record keeps the result of the rival's report in both cases, even when
        // the client is credited with a win. The replay set above puts this match into the list;
        // the other match has none.
        EXPECT_EQ(after.publicProfile.matchList.at(0).matchResult, "PlayerTwo");
        EXPECT_EQ(client.Send(routes.login, login)->user.lastMatchState, 0);
        EXPECT_EQ(Counter(client.User(), "MatchPlayed"), Counter(after, "MatchPlayed"));
    }
}

TEST_F(ServerMatches, AnOfflineMatchPaysOnlyWithOneOfTheDaysTickets) {
    Cheat("unlockEndgame");
    const int tickets = client.User().offlineMatchTickets;
    // The clock moves on by a day after each round. The second round starts with the full number
    // of tickets again, and its first check sees one day since the last offline match.
    for (int day = 0; day < 2; ++day, Pass(86400)) {
        EXPECT_EQ(client.User().daysSinceLastOfflineMatch, day);
        for (int i = 0; i < tickets; ++i) {
            const auto paid = client.Send(routes.offlineMatchReward, Offline(client.userId))->rewards;
            ASSERT_GT(paid.stagePoints, 0);
            ASSERT_EQ(paid.user->offlineMatchTickets, tickets - i - 1);
        }
        const std::string before = client.Document();
        // Without a ticket the request is still answered with the user, but nothing in the account
        // changes.
        EXPECT_TRUE(client.Send(routes.offlineMatchReward, Offline(client.userId))->rewards.user);
        EXPECT_EQ(client.Document(), before);
    }
}

TEST_F(ServerMatches, ADuelThatBeganOnlineNeedsNoTicketAlsoAfterTheNextOneHasBegun) {
    TestClient rival{server};
    rival.Login();
    const std::string older = OpenAndPlay();
    const int tickets = client.User().offlineMatchTickets;
    for (int i = 0; i < tickets; ++i) client.Send(routes.offlineMatchReward, Offline(client.userId)).Check();
    // With another duel opened, the older one is no longer the latest, and with the tickets used
    // up it can count only because it began online. Its report is sent twice but adds one win.
    OpenAndPlay(&rival);
    auto report = Offline(client.userId);
    report.matchResult.matchId = older;
    for (int i = 0; i < 2; ++i) client.Send(routes.offlineMatchReward, report).Check();
    EXPECT_EQ(Counter(client.User(), "MatchWon"), tickets + 1);
}

TEST_F(ServerMatches, AnOfflineMatchPaysTheHeroWhoPlayedItOrElseTheActiveOne) {
    const auto payWith = [&](int heroId) {  // returns the hero whose key was used
        auto report = Offline(client.userId);
        report.heroDefinitionId = heroId;
        const auto before = client.User().heroList;
        const auto after = client.Send(routes.offlineMatchReward, report)->rewards.user->heroList;
        // Finds the paid hero by the key that is missing, comparing the two lists by position; -1
        // means that no key was used.
        for (std::size_t i = 0; i < after.size(); ++i) {
            if (after[i].keys < before[i].keys) return after[i].heroDefinitionId;
        }
        return -1;
    };
    const int active = StartHero().Id(), other = OtherHero().Id();
    EXPECT_EQ(payWith(other), active) << "the other one is locked";
    Cheat("unlockHeroes");
    EXPECT_EQ(payWith(other), other);
    EXPECT_EQ(payWith(0), active) << "an earlier version does not name the hero";
}

TEST_F(ServerMatches, ALostBossFightKeepsTheBestDamageAndAWonOneOpensTheNextArea) {
    Cheat("unlockBossStage");
    Cheat("changeHeroRank", StartHero().Id(), 3);
    const int points = client.User().stagePoints;
    EXPECT_EQ(Play(defeat).rewards.user->stagePoints, points) << "the boss still waits";
    client.Send(routes.updateBossDamage, {0.8f}).Check();
    const auto before = client.User();
    EXPECT_EQ(before.areaBossDamage, 0) << "there was no fight";

    // A defeat that leaves the boss 0.75 does 1 - 0.75 = 0.25 damage. The plain defeat after it
    // does not lower that best, and a lost fight with the boss at 0 is held at 0.999, so the
    // damage stays below 1 without a victory.
    const struct {
        Report report;
        float best;
    } fights[] = {{{defeat.result, 0.75f}, 0.25f}, {defeat, 0.25f}, {draw, 0.9f}, {{defeat.result, 0}, 0.999f}};
    for (const auto& fight : fights) {
        const auto user = *Play(fight.report, EMatchTypes::BossMatch).rewards.user;
        EXPECT_EQ(user.areaBossDamage, fight.best);
        EXPECT_EQ(user.areaBossAttackCount, &fight - fights + 1);
        EXPECT_EQ(user.stagePoints, before.stagePoints);
    }
    ExpectRefused(routes.updateBossDamage, {{-0.1f}, {1.5f}});
    client.Send(routes.updateBossDamage, {1}).Check();
    EXPECT_LT(client.User().areaBossDamage, 1);

    const auto won = Play(victory, EMatchTypes::BossMatch).rewards;
    EXPECT_GT(won.hardCurrency, 0);
    EXPECT_EQ(won.user->areaDefinitionId, database->firstArea->nextArea->Id());
    EXPECT_EQ(won.user->areaBossDamage, 0);
    EXPECT_EQ(won.user->heroList[0].elo, before.heroList[0].elo);
    EXPECT_EQ(won.user->heroList[0].keys, before.heroList[0].keys);

    // The account is at the next area's boss when the report about the earlier area's boss
    // arrives. Being late, it must not open yet another area.
    Cheat("unlockBossStage");
    auto late = Offline(client.userId, "AreaBoss");
    late.opponentInfo.areaDefinitionId = before.areaDefinitionId;
    EXPECT_EQ(client.Send(routes.offlineMatchReward, late)->rewards.user->areaDefinitionId, won.user->areaDefinitionId);
}

TEST_F(ServerMatches, RefusesWhatAnHonestGameNeverSends) {
    auto unknownMode = Offline("Bot");
    unknownMode.gameModeId = -1;
    // Each report differs from a valid one in a single value: the mode, the winner, the opponent,
    // or a winnerHp of 2.
    ExpectRefused(routes.offlineMatchReward,
                  {unknownMode, Offline("somebody"), Offline("Bot", "Dragon"), Offline("Bot", "Bot", 2)});
    ExpectRefused(routes.matchReward, {{""}, {"unknown"}});
    ExpectRefused(routes.updateBossDamage, {{0.5f}});
    ExpectRefused(routes.uploadReplay, {{"unknown", "replay"}, {Open(), ""}, {Open(), "replay"}});
    EXPECT_THROW(Open(EMatchTypes::BossMatch), Refusal);
    EXPECT_THROW(Open(EMatchTypes::PvPMatch, &client), Refusal);
}

}
}
