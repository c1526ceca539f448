/*
 * Checks how timed events count points, lives and teams, and how they pay, also when rounds end,
 * clocks jump or the schedule changes. A test usually passes time until a round starts, scores
 * through a route or directly on the server, and reads the state back from the list of active
 * events. What was not collected in a round arrives as a message at a later login and is paid when
 * that message is read. Clock and schedule are common to the players of a test, so the order of
 * passing time, logging in and rescheduling decides what each of them gets.
 */
#include "server/game_events.h"

#include "meta/events/game_event_definition.h"
#include "meta/events/game_event_state.h"
#include "meta/events/reward_journey.h"
#include "player/reward_definitions.h"
#include "server/offers.h"
#include "server/player_fixture.h"

namespace quintara::server {
namespace {

using meta::SerializedGameEventState;
using player::GameAction;
using testing::ElementsAre;

struct GameEvents : PlayerFixture {
    GameEvents() { EnterEvents(client); }
    // Moves up one area at a time and stops only at exactly this one, so the player must not be
    // beyond it already.
    static void EnterEvents(TestClient& player) {
        constexpr int quarry = 3000;  // the first area that sees all events
        while (player.User().areaDefinitionId != quarry) player.Send(routes.cheat, {"nextArea", {}}).Check();
    }

    static std::vector<backend::BackendEvent> AllOf(TestClient& player) {
        return player.Send(routes.getActiveEvents, {{"GameEvent"}})->value;
    }
    std::vector<backend::BackendEvent> All() { return AllOf(client); }
    // The list also holds events that are only announced or already over, so being listed is not
    // enough. A running one has no time left until its start, but some until its end.
    bool IsRunning(const std::string& eventId) {
        return std::ranges::any_of(All(), [&](const auto& event) {
            return event.eventId == eventId && event.leftScheduleTime <= 0 && event.leftRunningTime > 0;
        });
    }
    // Stops at most an hour into a fresh round, even if one is running at the call. The first loop
    // passes at least one hour and then waits until no round is running, so a round that starts
    // within that hour is skipped too. The second loop looks for the next start and gives up after
    // 8 days, or 192 hours. The assertion leaves only this helper, not the test.
    void PassUntilStart(const std::string& eventId) {
        for (int hours = 0; IsRunning(eventId) || hours == 0; ++hours) Pass(3600);
        for (int hours = 0; !IsRunning(eventId); ++hours) {
            ASSERT_LT(hours, 24 * 8) << eventId;
            Pass(3600);
        }
    }
    // The state travels as JSON text in the parameter "state". Without that parameter, the result
    // is a default state.
    static SerializedGameEventState StateOf(const backend::BackendEvent& event) {
        SerializedGameEventState state;
        for (const auto& [key, value] : event.customParams) {
            if (key == "state") engine::FromJson(state, value);
        }
        return state;
    }
    static SerializedGameEventState State(const std::string& eventId, TestClient& player) {
        for (const auto& event : AllOf(player)) {
            if (event.eventId == eventId) return StateOf(event);
        }
        // No listed event is expected to have this score, so it tells an event that is not listed
        // from one with 0 points. One test waits for it to learn when a round has left the list.
        return {.score = -1};
    }
    SerializedGameEventState State(const std::string& eventId) { return State(eventId, client); }
    // Scores on the server itself, past the route for reports of the game, which refuses actions
    // such as victories or earned gold.
    void Score(const GameAction& action) {
        Edit([&](Call& call, Account& account) { ScoreAction(call, account, action); });
    }
    void Capture(int casts) {
        client.Send(routes.captureGameAction, {{{"CLIENT", casts, {{"actionType", "SpellCast"}}}}}).Check();
    }
    // As when the owner of the server edits the schedule and starts the server again.
    void Reschedule(const std::function<void(std::vector<ScheduleDefinition::Entry>&)>& change) {
        // The entries are changed in place and stay so for the rest of the test, unless another
        // call changes them back.
        Edit([&](Call&, Account&) { change(const_cast<ScheduleDefinition&>(Schedule()).entries); });
    }
    // The id of the message with the rewards of a past round, or an empty text.
    static std::string MessageAbout(TestClient& player, const std::string& eventId) {
        // Messages come with the answer to a login, so each call is also a real login with its
        // effects, such as closing past rounds. Only the first match is returned.
        const auto answer = *player.Send(routes.login, {.userId = player.userId});
        for (const auto& message : answer.messages.userMessages) {
            if (message.messageId.starts_with(eventId)) return message.messageId;
        }
        return "";
    }
    void SetGems(int amount) {
        Edit([&](Call&, Account& account) { account.wallet.hardCurrency = amount; });
    }
};

TEST_F(GameEvents, PayEachRewardOnceAndOnlyForItsScore) {
    PassUntilStart("forge_night");
    ExpectRefused(routes.collectGameEventReward, {{"forge_night", 0, 0}});
    // The first level needs 30 points, so 29 casts are one short. The victory adds 10 and makes it
    // 39.
    Capture(29);
    ExpectRefused(routes.collectGameEventReward, {{"forge_night", 0, 0}});
    Play(victory);
    EXPECT_EQ(State("forge_night").score, 39);
    const auto collected = client.Send(routes.collectGameEventReward, {"forge_night", 0, 0});
    EXPECT_EQ(collected->valueTwo.softCurrency, 60);
    EXPECT_EQ(StateOf(collected->valueOne).collectedRewards.size(), 1u);
    Pass(120);  // the same request sooner is taken for a repeat
    // In this order: a reward already collected, a level not reached yet, a reward that level 0
    // does not have, a negative level and an event without a name.
    ExpectRefused(
        routes.collectGameEventReward,
        {{"forge_night", 0, 0}, {"forge_night", 1, 0}, {"forge_night", 0, 1}, {"forge_night", -1, 0}, {"", 0, 0}});

    // A level costs 20 gems, as the purchase below leaves 5 of 25, so 19 are one too few.
    SetGems(19);
    ExpectRefused(routes.buyGameEventLevel, {{"forge_night", 1}, {"forge_night", 0}, {"forge_night", 2}});
    SetGems(25);
    const auto bought = client.Send(routes.buyGameEventLevel, {"forge_night", 1});
    EXPECT_EQ(bought->valueOne.hardCurrency, 5);
    // Buying lifts the score from 39 to the 80 points the second level needs, whatever was
    // missing.
    EXPECT_EQ(StateOf(bought->valueTwo).score, 80);
    ExpectRefused(routes.collectGameEventReward, {{"forge_night", 1, 1}});  // needs the event pass
    Edit([&](Call& call, Account& account) { account.wallet.eventPassEndsAt = call.now + 1000; });
    client.Send(routes.collectGameEventReward, {"forge_night", 1, 1}).Check();
}

// In the first area the shop sells 7.5 gold for a gem.
TEST_F(GameEvents, AreFairWhenTheirLevelsCostNoMoreThanTheShop) {
    using enum player::ERewardType;
    // At 7.5 gold for a gem, 75 gold are worth 10 gems, so a price of 10 passes and 11 does not.
    // Content that needs the pass counts as worth 0, which makes even a price of 1 too high. Gems
    // in return for as many gems are refused with or without the pass.
    const struct {
        int price;
        player::ERewardType type;
        float amount;
        bool requiresPass;
        const char* fault;
    } cases[] = {
        {10, SOFT_CURRENCY, 75, false, ""},
        {11, SOFT_CURRENCY, 75, false, "the shop sells the content of level 1 for 10 gems"},
        {1, SOFT_CURRENCY, 75, true, "the shop sells the content of level 1 for 0 gems"},
        {5, HARD_CURRENCY, 5, false, "level 1 brings as many gems as it costs"},
        {5, HARD_CURRENCY, 5, true, "level 1 brings as many gems as it costs"},
        {60, HERO_KEYS, 1, false, ""},  // the shop has no price for keys
    };
    for (const auto& c : cases) {
        // The journey only holds a pointer to this reward, so it has to live until the check is
        // done.
        player::RewardDefinition reward;
        reward.rewardList = {{c.type, c.amount, c.amount}};
        meta::RewardJourney journey{.purchasableWhileRunning = true, .levels = {{.purchasePrice = c.price}}};
        journey.levels[0].rewards = {{.requiresPass = c.requiresPass, .reward = &reward}};
        // Stays empty if the check throws nothing, which is what the cases without a fault compare
        // with.
        std::string fault;
        try {
            CheckLevelPrices(*database, *database->firstArea, journey);
        } catch (const engine::DataError& error) {
            fault = error.what();
        }
        EXPECT_EQ(fault, c.fault);
    }
}

TEST_F(GameEvents, NeedIdsOfTheirOwn) {
    Edit([&](Call&, Account&) {
        auto& events = const_cast<meta::GameEventDatabase*>(database->gameEventDatabase)->definitions;
        // Adds the first definition a second time, so its id appears twice. Exactly one complaint
        // is expected, and it names the path of the definition.
        events.push_back(events[0]);
        EXPECT_THAT(CheckServerData(), ElementsAre(events[0]->Path() + ": a game event needs an id of its own, not 1"));
    });
}

TEST_F(GameEvents, SendWhatWasNotCollectedAsAMessage) {
    PassUntilStart("forge_night");
    // 80 points reach two levels. The first one is collected by hand, so the message may hold only
    // the second: it brings spells and no gold, since the 60 gold belonged to the first.
    Capture(80);
    client.Send(routes.collectGameEventReward, {"forge_night", 0, 0}).Check();
    Pass(7 * 24 * 3600);
    const auto messages = client.Send(routes.login, {.userId = client.userId})->messages.userMessages;
    ASSERT_EQ(messages.size(), 1u);
    const auto paid = client.Send(routes.readMessage, {messages[0].messageId});
    EXPECT_FALSE(paid->spellSlotRewardsList.empty());
    EXPECT_EQ(paid->softCurrency, 0);
    Pass(120);
    ExpectRefused(routes.readMessage, {{messages[0].messageId}, {""}});
    EXPECT_TRUE(client.Send(routes.login, {.userId = client.userId})->messages.userMessages.empty());
}

TEST_F(GameEvents, PayTheRewardsOfThePassToWhoeverHadOneAtTheirEnd) {
    constexpr int length = 72 * 3600, hour = 3600;
    // A round lasts 72 hours. With a pass that ends an hour before that, the message brings no
    // gems, and with one that ends an hour after it, 8.
    const struct {
        int passEndsAt, gems;  // both after the start
    } cases[] = {{length - hour, 0}, {length + hour, 8}};
    for (const auto& [passEndsAt, gems] : cases) {
        PassUntilStart("forge_night");
        Edit([&](Call& call, Account& account) {
            RaiseEventScore(call, "forge_night", 80);  // two levels
            account.wallet.eventPassEndsAt = call.now + passEndsAt;
        });
        Pass(5 * 24 * hour);
        const std::string message = MessageAbout(client, "forge_night");
        // By now the round has been over for about two days. The new pass must not turn the 0 gems
        // of the first case into 8.
        Edit([](Call& call, Account& account) { account.wallet.eventPassEndsAt = call.now + hour; });  // too late
        EXPECT_EQ(client.Send(routes.readMessage, {message})->hardCurrency, gems);
    }
}

TEST_F(GameEvents, CountEachReportOfSpellsOnceForUpToADay) {
    // Each id stands for one entry of 5 casts, so the score tells how many entries were counted.
    const auto capture = [&](std::initializer_list<const char*> reportIds) {
        backend::BackendGameActionList body;
        for (const char* id : reportIds) body.value.push_back({"CLIENT", 5, {{"actionType", "SpellCast"}}, id});
        client.Send(routes.captureGameAction, body).Check();
        return State("forge_night").score;
    };
    PassUntilStart("forge_night");
    EXPECT_EQ(capture({"first"}), 5);
    // "first" is known from the request before and adds nothing. The two entries named "second"
    // come in one request and both count: 5 + 5 + 5 = 15.
    EXPECT_EQ(capture({"first", "second", "second"}), 15) << "the second one has two kinds of spells";
    // The round of 72 hours has been over for 20 hours, but it still takes late reports. "second"
    // is still remembered, so only "third" adds its 5 points to the 15.
    Pass((72 + 20) * 3600);
    EXPECT_EQ(capture({"second", "third"}), 20);
}

TEST_F(GameEvents, CountAVictoryThatIsReportedOrPaidAfterTheirEnd) {
    constexpr int length = 72 * 3600, hour = 3600;
    const auto playOffline = [&](std::int64_t endedAt) {
        client
            .Send(routes.offlineMatchReward, {.opponentType = "Bot",
                                              .gameModeId = database->gameModeDatabase->pvpGameMode->Id(),
                                              .matchResult = {.winnerId = client.userId, .endedAt = endedAt}})
            .Check();
        return State("forge_night").score;
    };
    PassUntilStart("forge_night");
    Pass(length - hour);
    // Taken an hour before the end, so that a match can be reported later with a time that lies
    // within the round.
    const auto before = static_cast<std::int64_t>(now.UnixSeconds());
    Tell(client, Open(), victory);
    // The round ended 19 hours ago. The login brings the 10 points of the victory that was told in
    // time.
    Pass(20 * hour);
    client.Login();
    EXPECT_EQ(State("forge_night").score, 10);
    EXPECT_EQ(playOffline(before), 20);
    EXPECT_EQ(playOffline(0), 30) << "by an earlier version";
    // Two hours after "before" is one hour after the end, so this match adds nothing, although it
    // is reported in the same way as the others.
    EXPECT_EQ(playOffline(before + 2 * hour), 30) << "when the event was over";
}

TEST_F(GameEvents, CountAFriendlyVictoryOnceWheneverItIsReported) {
    using enum match::EMatchTypes;
    TestClient rival(server);
    rival.Login();
    PassUntilStart("forge_night");
    int score = 0;
    // Four combinations: the room of the match may or may not have heard of the victory, and the
    // next match may or may not have begun. Each combination is worth exactly 10 points, so the
    // score ends at 40.
    for (const bool hasRoomHeard : {false, true}) {
        for (const bool hasNextBegun : {false, true}) {
            const std::string id = Open(FriendMatch, &rival);
            if (hasRoomHeard) Tell(client, Open(FriendMatch), victory);  // under a new id, since a bot has taken over
            if (hasNextBegun) Open(FriendMatch, &rival);
            score += 10;
            // The second, identical report must be accepted, but must not add points again.
            for (int i = 0; i < 2; ++i) {
                client
                    .Send(routes.offlineMatchReward, {.opponentType = "Bot",
                                                      .gameModeId = database->gameModeDatabase->friendGameMode->Id(),
                                                      .matchResult = {.matchId = id, .winnerId = client.userId}})
                    .Check();
                EXPECT_EQ(State("forge_night").score, score) << hasRoomHeard << hasNextBegun;
            }
        }
    }
}

TEST_F(GameEvents, PayWhatATeamHasReachedManyRoundsLater) {
    constexpr int rounds = 7;
    for (int round = 0; round < rounds; ++round) {
        Pass(4 * 24 * 3600);
        PassUntilStart("lantern_regatta");
        // Ten victories at 5 points each bring the team 50, enough for a reward in each round.
        for (int i = 0; i < 10; ++i) Score(GameAction::Match(0, match::EMatchResults::Victory, 0));
    }
    // The first explicit login since the rounds began has to bring the messages of the six
    // finished rounds at once, not just that of the last one.
    const auto messages = client.Send(routes.login, {.userId = client.userId})->messages.userMessages;
    const auto isOfRegatta = [](const auto& message) { return message.messageId.starts_with("lantern_regatta"); };
    EXPECT_EQ(std::ranges::count_if(messages, isOfRegatta), rounds - 1) << "the last one is still running";
}

TEST_F(GameEvents, TakeALifeForADefeatAndGiveItBack) {
    PassUntilStart("frostbite_gauntlet");
    // The number of lives is sent as text, hence the comparisons with strings.
    const auto lives = [&] { return State("frostbite_gauntlet").limitation.at(0).valueTwo; };
    for (int life = 3; life > 0; --life) {
        EXPECT_EQ(lives(), std::to_string(life));
        Play(defeat);
    }
    Play(victory);
    EXPECT_EQ(State("frostbite_gauntlet").score, 0) << "without a life";
    // A life comes back every four hours, so the victory after this wait counts, while the one
    // before it did not.
    Pass(4 * 3600);
    EXPECT_EQ(lives(), "1");
    Play(victory);
    EXPECT_EQ(State("frostbite_gauntlet").score, 1);
    // Sixteen hours after the defeats, four lives would have come back, but there are never more
    // than three.
    Pass(12 * 3600);
    EXPECT_EQ(lives(), "3");

    // The defeat gets a time that lies a day ahead once the clock is set back. Counted from that
    // time, the life would return only after 28 hours. It has to be back four hours after the
    // correction.
    constexpr int ahead = 24 * 3600;
    Pass(ahead);
    Play(defeat);
    Pass(-ahead);
    EXPECT_EQ(lives(), "2");
    Pass(4 * 3600);
    EXPECT_EQ(lives(), "3") << "the clock was ahead when it was taken";
}

TEST_F(GameEvents, CountALateVictoryFromBeforeTheLastLifeWent) {
    using enum match::EMatchResults;
    const auto report = [&](match::EMatchResults result, int hoursLate, int gameModeId = 0) {
        Edit([&](Call& call, Account& account) {
            // The last argument is the time at which the match ended, so a report can arrive later
            // than the match it is about.
            ScoreAction(call, account, GameAction::Match(gameModeId, result, 0), call.now - hoursLate * 3600);
        });
    };
    PassUntilStart("frostbite_gauntlet");
    // Leaves room for a match of three hours ago to lie within the round.
    Pass(4 * 3600);
    // Reported out of order, the defeats took place 3, 2 and 0 hours ago, so the last life went
    // just now. The victory of an hour ago still had a life and counts. The one of this moment had
    // none.
    for (const int hoursLate : {3, 0, 2}) report(Defeat, hoursLate);
    for (const int hoursLate : {1, 0}) report(Victory, hoursLate);
    EXPECT_EQ(State("frostbite_gauntlet").score, 1);
    Pass(3600);
    EXPECT_EQ(State("frostbite_gauntlet").limitation.at(0).valueTwo, "1") << "four hours after the first defeat";

    PassUntilStart("quicksand_cup");
    Pass(4 * 3600);
    // Ten victories at 3 points use up the ten tries. One more adds nothing, even with an earlier
    // time, since tries do not come back like lives: the score stays 30.
    for (int tries = 0; tries < 10; ++tries) report(Victory, 0, 15);
    report(Victory, 1, 15);
    EXPECT_EQ(State("quicksand_cup").score, 10 * 3) << "each match uses a try";
}

// They are reported after the match.
TEST_F(GameEvents, CountTheHitsOfTheMatchThatTookTheLastLife) {
    PassUntilStart("topsy_turvy");
    // The five lives are gone before the report arrives, as after the match that cost the last
    // one. Its 16 hits must count nevertheless.
    Edit([](Call& call, Account&) {
        for (int life = 5; life > 0; --life) LoseInEvent(call, "topsy_turvy");
    });
    client.Send(routes.captureGameAction, {{{"CLIENT", 16, {{"actionType", "DamageDealt"}, {"gameMode", "12"}}}}})
        .Check();
    EXPECT_EQ(State("topsy_turvy").score, 16);
}

TEST_F(GameEvents, TellWhereThePlayerStandsBelowTheBestWhoAreListed) {
    PassUntilStart("lantern_regatta");
    for (int i = 0; i < 55; ++i) TestClient(server).Login();
    // Must come before the insert below, which copies event and team from rows that are already in
    // event_scores.
    Score(GameAction::Match(0, match::EMatchResults::Victory, 0));
    Edit([](Call& call, Account& account) {
        call.store.Run(
            "INSERT INTO event_scores SELECT event, team, id, 1000 FROM accounts, event_scores WHERE id != ?",
            {account.id});
    });
    const auto state = State("lantern_regatta");
    // The list holds the 50 best and, after them, the player himself with his true rank: 55 others
    // have more than his 5 points. The team has 55 * 1000 + 5.
    EXPECT_EQ(state.members.size(), 51u);
    EXPECT_EQ(state.members.back().rank, 56);
    EXPECT_EQ(state.score, 55'005);

    server.SetBanned(state.members[0].tag, true);
    const auto later = State("lantern_regatta");
    // The banned player leaves the list, but nobody moves up into it: 49 of the best and the
    // player remain. His rank still improves from 56 to 55.
    EXPECT_EQ(later.members.size(), 50u);
    EXPECT_EQ(later.members.back().rank, 55);
    EXPECT_EQ(later.score, 55'005) << "what the team has earned stays";
}

TEST_F(GameEvents, AddUpTheScoreOfATeam) {
    TestClient other(server);
    other.language = "de-AT";
    other.Login();
    // Afterwards the client is the new player from the other country, and "other" is the one of
    // the fixture, who has entered the events already. The helpers that work on the client
    // therefore see the newcomer.
    std::swap(client, other);
    EnterEvents(client);
    // Each event forms its teams differently: by country, by clan or by friendship. For the
    // regatta nothing is needed, since both are in one team from the start.
    const auto join = [&](const std::string& eventId) {
        if (eventId == "quicksand_cup") {
            other.language = client.language;
            other.Login();
        } else if (eventId == "golden_harvest") {
            Edit([](Call&, Account& account) { account.wallet.softCurrency = 10'000; });
            const auto clan =
                client.Send(routes.createClan, {"Night Owls", {.status = 0, .icon = {{101, 201, 301, 1}}}})->valueTwo;
            other.Send(routes.joinClan, {clan.tag, ""}).Check();
        } else if (eventId == "star_vigil") {
            const auto user = other.User();
            client.Send(routes.addFriend, {user.tag, user.friendToken}).Check();
        }
    };
    // Both score once, the team is formed, and then the other one scores again. In the clan, his
    // earlier points come along: 7 + 7 + 7 = 21. In the cup, the 3 from his former country stay
    // behind: 3 + 3 = 6, not 9. A second login on the same day adds nothing, so the vigil stays at
    // 1 + 1.
    const struct {
        const char* eventId;
        GameAction action;
        int scoreAlone, scoreTogether;
    } cases[] = {{"lantern_regatta", GameAction::Match(0, match::EMatchResults::Victory, 0), 10, 15},
                 // What the other player has scored in his former country stays there.
                 {"quicksand_cup", GameAction::Match(15, match::EMatchResults::Victory, 0), 3, 6},
                 {"golden_harvest", GameAction::CurrencyEarned(player::ECurrency::SOFT, 7), 7, 21},
                 {"star_vigil", {player::EGameActionType::LOGIN, 1}, 1, 2}};  // one login a day
    for (const auto& [eventId, action, scoreAlone, scoreTogether] : cases) {
        const auto score = [&](const TestClient& player) {
            server.WithAccount(player.userId, [&](Call& call) { ScoreAction(call, call.Caller(), action); });
        };
        PassUntilStart(eventId);
        score(client);
        score(other);
        EXPECT_EQ(State(eventId).score, scoreAlone) << eventId;
        join(eventId);
        score(other);
        EXPECT_EQ(State(eventId).score, scoreTogether) << eventId;
        EXPECT_EQ(State(eventId).members.size(), 2u) << eventId;
    }
}

TEST_F(GameEvents, KeepThePointsOfAPlayerWithComputersInTwoCountries) {
    PassUntilStart("quicksand_cup");
    for (const char* language : {"de-AT", "en-US", "de-AT", "en-US"}) {
        client.language = language;
        client.Login();
        Score(GameAction::Match(15, match::EMatchResults::Victory, 0));
    }
    // Four victories at 3 points make 12 for the player, whichever country they were counted for.
    // The list shows only the present country, where two of them were won: 6.
    const auto state = State("quicksand_cup");
    EXPECT_EQ(state.score, 12);
    ASSERT_EQ(state.members.size(), 1u);
    EXPECT_EQ(state.members[0].score, 6);
}

TEST_F(GameEvents, KeepAClansScoreWithTheClanAndItsRewardsWithEachMember) {
    TestClient scorer(server), other(server), away(server);
    for (TestClient* player : {&scorer, &other, &away}) {
        player->Login();
        EnterEvents(*player);
    }
    PassUntilStart("golden_harvest");
    // The gold is set first because founding a clan has its price.
    const auto found = [&](TestClient& player) {
        server.WithAccount(player.userId, [](Call& call) { call.Caller().wallet.softCurrency = 10'000; });
        return player.Send(routes.createClan, {"Night Owls", {.status = 0, .icon = {{101, 201, 301, 1}}}})
            ->valueTwo.tag;
    };
    const std::string clan = found(client), otherClan = found(other);
    const auto join = [&](const std::string& tag) { scorer.Send(routes.joinClan, {tag, ""}).Check(); };
    const auto score = [&](int gold) {
        server.WithAccount(scorer.userId, [&](Call& call) {
            ScoreAction(call, call.Caller(), GameAction::CurrencyEarned(player::ECurrency::SOFT, gold));
        });
    };
    const auto collect = [&](int level) {
        return scorer.Send(routes.collectGameEventReward, {"golden_harvest", level, 0});
    };
    // In the order founder of the first clan, scorer, founder of the second clan. Of these, only
    // the scorer changes clans.
    const auto scores = [&] {
        std::vector<int> all;
        for (TestClient* player : {&client, &scorer, &other}) all.push_back(State("golden_harvest", *player).score);
        return all;
    };

    join(clan);
    away.Send(routes.joinClan, {clan, ""}).Check();
    score(450);
    collect(0).Check();
    // A level of -1 removes the member from the clan. The clan keeps the 450 points, and those who
    // were removed keep seeing them as their own.
    for (TestClient* removed : {&scorer, &away}) client.Send(routes.setMemberLevel, {-1, removed->User().tag}).Check();
    EXPECT_THAT(scores(), ElementsAre(450, 450, 0));
    EXPECT_EQ(State("golden_harvest", away).score, 450) << "who has not seen the event yet";
    // The scorer brings his own standing along but no points for the new clan. What he has
    // collected stays collected, while level 1, reached with the old clan, is still open to him.
    join(otherClan);
    EXPECT_TRUE(collect(0).IsRefused()) << "a second time";
    collect(1).Check();
    score(10);
    // The 10 new points count for the scorer and his new clan only. Back in the first clan,
    // another 400 make 850 for it and 860 for him.
    EXPECT_THAT(scores(), ElementsAre(450, 460, 10));
    scorer.Send(routes.leaveClan).Check();
    join(clan);
    score(400);
    EXPECT_THAT(scores(), ElementsAre(850, 860, 10));

    Pass(30 * 24 * 3600);
    // Both leave after the end but before they log in, so the messages must go by the team of the
    // round, not by the present one.
    scorer.Send(routes.leaveClan).Check();
    client.Send(routes.leaveClan).Check();
    // The scorer has collected the first two levels himself, so their 60 gold are missing from his
    // message. The founder has collected nothing and gets both amounts.
    for (const auto& [player, gold] : {std::pair(&scorer, 60), std::pair(&client, 60 + 60)}) {
        const auto messages = player->Send(routes.login, {.userId = player->userId})->messages.userMessages;
        const auto isOfHarvest = [](const auto& message) { return message.messageId.starts_with("golden_harvest"); };
        const auto message = std::ranges::find_if(messages, isOfHarvest);
        ASSERT_NE(message, messages.end());
        EXPECT_EQ(player->Send(routes.readMessage, {message->messageId})->softCurrency, gold);
    }
}

TEST_F(GameEvents, PayWhatTheTeamHasReachedToThoseAloneWhoWereInItAtTheEnd) {
    TestClient late(server);
    late.Login();
    EnterEvents(late);
    Edit([](Call&, Account& account) { account.wallet.softCurrency = 10'000; });
    const std::string clan =
        client.Send(routes.createClan, {"Night Owls", {.status = 0, .icon = {{101, 201, 301, 1}}}})->valueTwo.tag;
    const auto user = late.User();
    // Lets the client score 1000 in a new round and then passes its end. The round is still listed
    // for a while, which is why its state can be read afterwards.
    const auto endRound = [&](const std::string& eventId) {
        PassUntilStart(eventId);
        Edit([&](Call& call, Account&) { RaiseEventScore(call, eventId, 1000); });
        while (IsRunning(eventId)) Pass(3600);
    };
    endRound("golden_harvest");
    // Joining after the end must not give a share in the result, neither through a clan nor,
    // further below, through a friendship.
    late.Send(routes.joinClan, {clan, ""}).Check();
    EXPECT_EQ(State("golden_harvest", late).score, 0);
    endRound("star_vigil");
    client.Send(routes.addFriend, {user.tag, user.friendToken}).Check();
    EXPECT_EQ(State("star_vigil", late).score, 0);

    // Now the latecomer belongs to the clan during the whole round. Leaving it after the end no
    // longer costs him the 1000 points.
    endRound("golden_harvest");
    late.Send(routes.leaveClan).Check();
    for (TestClient* player : {&client, &late}) EXPECT_EQ(State("golden_harvest", *player).score, 1000);
}

TEST_F(GameEvents, KeepWhatFriendsHaveReachedWhenTheyPart) {
    TestClient other(server);
    other.Login();
    EnterEvents(other);
    PassUntilStart("star_vigil");
    const auto user = other.User();
    client.Send(routes.addFriend, {user.tag, user.friendToken}).Check();
    // Each login is worth one point a day, so the two friends have 2 together. Both keep that sum
    // when the friendship ends.
    client.Login();
    other.Login();
    client.Send(routes.removeFriend, {user.tag}).Check();
    for (TestClient* player : {&client, &other}) EXPECT_EQ(State("star_vigil", *player).score, 2);
}

TEST_F(GameEvents, GoOnWhereTheyWereWhenTheScheduleHasThemAgain) {
    TestClient mate(server);
    mate.Login();
    EnterEvents(mate);
    const std::string harvest = "golden_harvest";
    PassUntilStart(harvest);
    for (TestClient* player : {&client, &mate}) {
        server.WithAccount(player->userId, [&](Call& call) {
            call.Caller().wallet.softCurrency = 10'000;
            RaiseEventScore(call, harvest, 450);  // two levels
        });
    }
    // Starts empty, so the first swap takes the whole schedule away, the second brings it back,
    // and the third takes it away again.
    std::vector<ScheduleDefinition::Entry> otherEntries;
    const auto swap = [&](auto& entries) { std::swap(entries, otherEntries); };

    Reschedule(swap);
    const std::string message = MessageAbout(client, harvest);
    // Without a schedule the round counts as over, and its first two levels are paid by message.
    EXPECT_EQ(client.Send(routes.readMessage, {message})->softCurrency, 60);
    EXPECT_EQ(MessageAbout(client, harvest), "");
    const std::string clan =
        client.Send(routes.createClan, {"Night Owls", {.status = 0, .icon = {{101, 201, 301, 1}}}})->valueTwo.tag;

    // At this moment otherEntries holds the real schedule. Its rounds become a day longer before
    // it returns, so that this one is still running 48 hours later.
    for (auto& entry : otherEntries) entry.lengthHours += 24;
    Reschedule(swap);
    Pass(48 * 3600);  // the former length
    // What the message has paid counts as collected when the event is back, so it cannot be had a
    // second time.
    EXPECT_EQ(State(harvest).collectedRewards.size(), 2u);
    mate.Send(routes.joinClan, {clan, ""}).Check();
    // The clan was founded while the event was away. With the mate in it, the two scores of 450
    // are added up for both.
    for (TestClient* player : {&client, &mate}) EXPECT_EQ(State(harvest, *player).score, 900);

    Reschedule(swap);
    Pass(30 * 24 * 3600);
    EXPECT_NE(MessageAbout(mate, harvest), "") << "an event that never comes back";
}

TEST_F(GameEvents, PayOnceWhenAClockWasAheadOrARoundIsMadeLongerAfterItsEnd) {
    for (const std::string eventId : {"forge_night", "lantern_regatta"}) {  // alone and as a team
        SCOPED_TRACE(eventId);
        PassUntilStart(eventId);
        // 35 points are enough for the first level, which pays 60 gold.
        Edit([&](Call& call, Account&) { RaiseEventScore(call, eventId, 35); });
        const auto expectPaid = [&] {
            EXPECT_EQ(State(eventId).score, 35);
            EXPECT_FALSE(State(eventId).collectedRewards.empty());
        };
        constexpr double ahead = 5 * 24 * 3600;
        // Five days lead past the end of the round, as if the clock were wrong. The message is
        // paid at that time.
        Pass(ahead);
        EXPECT_EQ(client.Send(routes.readMessage, {MessageAbout(client, eventId)})->softCurrency, 60);
        EXPECT_EQ(MessageAbout(client, eventId), "");
        Edit([](Call& call, Account& account) { account.wallet.eventPassEndsAt = call.now + 60; });
        EXPECT_EQ(MessageAbout(client, eventId), "") << "a new pass is not for an event that is over";
        // Once the clock is set back, a pass that ended a minute from now would run for about five
        // more days and be valid within the round.
        Edit([](Call&, Account& account) { account.wallet.eventPassEndsAt = 0; });
        Pass(-ahead);
        expectPaid();
        // The end is passed for the second time, but the payment made under the wrong clock is
        // remembered, so no message comes.
        Pass(ahead);
        EXPECT_EQ(MessageAbout(client, eventId), "");
        // Only the entries of this event grow, by 36 hours. Its changed end must not make the
        // server forget the score or the payment.
        Reschedule([&](auto& entries) {
            for (auto& entry : entries) entry.lengthHours += entry.eventId == eventId ? 36 : 0;
        });
        expectPaid();
    }
}

TEST_F(GameEvents, KeepPointsAndRewardsWhenAClockWasWrong) {
    const std::string forge = "forge_night", vigil = "star_vigil";
    PassUntilStart(forge);
    Capture(50);
    client.Send(routes.collectGameEventReward, {forge, 0, 0}).Check();
    constexpr double day = 24 * 3600;
    // The login takes place under the wrong clock, once before the round and twice after it. When
    // the clock is right again, neither the 50 points nor the collected reward may be missing.
    for (const double days : {-7, 7, 14}) {
        Pass(days * day);
        client.Login();
        Pass(-days * day);
        EXPECT_EQ(State(forge).score, 50) << days;
        EXPECT_EQ(State(forge).collectedRewards.size(), 1u) << days;
    }

    Edit([&](Call& call, Account&) { RaiseEventScore(call, vigil, 1); });
    Pass(6.5 * day);  // the next round is announced
    // Reads the messages one after the other until a login brings none about this event. A message
    // that has been read must therefore vanish, or the loop would not end.
    for (std::string id; !(id = MessageAbout(client, vigil)).empty();) client.Send(routes.readMessage, {id}).Check();
    // Back in the time before the next round was announced, the old round must still know that it
    // was paid.
    Pass(-3 * day);
    EXPECT_FALSE(State(vigil).collectedRewards.empty());
}

TEST_F(GameEvents, PayWhatTheTeamReachesAfterThePlayerHasLookedInVain) {
    const std::string regatta = "lantern_regatta";
    TestClient other(server);
    other.Login();
    EnterEvents(other);
    PassUntilStart(regatta);
    client.Login();
    std::vector<ScheduleDefinition::Entry> otherEntries;
    const auto swap = [&](auto& entries) { std::swap(entries, otherEntries); };
    Reschedule(swap);
    // The login finds the round closed and nothing earned. That must not settle the round for
    // good, because the schedule returns and the team scores only then.
    EXPECT_EQ(MessageAbout(client, regatta), "");
    Reschedule(swap);
    server.WithAccount(other.userId, [&](Call& call) { RaiseEventScore(call, regatta, 35); });
    Pass(6 * 24 * 3600);
    const std::string message = MessageAbout(client, regatta);
    // The player has scored nothing himself. The 35 points of his teammate reach the first level
    // for both.
    EXPECT_EQ(client.Send(routes.readMessage, {message})->softCurrency, 60);
    Pass(120);  // the same request sooner is taken for a repeat
    ExpectRefused(routes.readMessage, {{message}});
}

TEST_F(GameEvents, PayForTheFriendsOfTheirTimeWhateverTheScheduleSaysLater) {
    const std::string vigil = "star_vigil";
    // The friend alone scores, so the player is paid only if the friendship began before the round
    // had left the list. Halved or doubled periods move the rounds to other times, which must not
    // change that answer, and neither must a round stored without its definition and end.
    const struct {
        bool areFriendsInTime;
        float laterPeriod;    // as a factor
        bool isOfOldVersion;  // which stored nothing of the schedule
    } cases[] = {{true, 0.5f, false}, {false, 2, false}, {true, 1, true}, {false, 1, true}};
    for (const auto& c : cases) {
        // New players for each case, so that no friendship or payment of the case before has an
        // influence.
        TestClient player(server), other(server);
        for (TestClient* each : {&player, &other}) {
            each->Login();
            EnterEvents(*each);
        }
        const auto befriend = [&] {
            const auto user = other.User();
            player.Send(routes.addFriend, {user.tag, user.friendToken}).Check();
        };
        const auto scalePeriods = [&](float factor) {
            Reschedule([&](auto& entries) {
                for (auto& entry : entries) entry.periodHours *= factor;
            });
        };
        PassUntilStart(vigil);
        server.WithAccount(other.userId, [&](Call& call) { RaiseEventScore(call, vigil, 5); });
        if (c.areFriendsInTime) befriend();
        while (State(vigil, player).score >= 0) Pass(3600);
        if (!c.areFriendsInTime) befriend();
        if (c.isOfOldVersion) {
            server.WithAccount(player.userId, [](Call& call) {
                // Clears what was stored about the schedule, so the server has to do without it.
                for (auto& [uid, round] : call.Caller().gameEvents) round.definitionId = round.endsAt = 0;
            });
        }
        scalePeriods(c.laterPeriod);
        EXPECT_EQ(!MessageAbout(player, vigil).empty(), c.areFriendsInTime) << c.laterPeriod;
        // Undoes the scaling, since the next case starts from the schedule as it is.
        scalePeriods(1 / c.laterPeriod);
    }
}

TEST_F(GameEvents, FollowTheCheatsOfDevelopers) {
    PassUntilStart("forge_night");
    const auto cheat = [&](const char* name, std::vector<std::string> parameters) {
        return client.Send(routes.cheat, {name, std::move(parameters)})->json;
    };
    backend::BackendEvent changed;
    // Exactly the points the first level needs, so its reward can be collected right away. The
    // cheat answers with the changed event as JSON.
    engine::FromJson(changed, cheat("increaseEventScore", {"forge_night", "30", "False"}));
    EXPECT_EQ(StateOf(changed).score, 30);
    client.Send(routes.collectGameEventReward, {"forge_night", 0, 0}).Check();
    backend::BackendEventList all;
    engine::FromJson(all, cheat("resetEventRewards", {"forge_night"}));
    EXPECT_EQ(all.value.size(), client.Send(routes.getActiveEvents)->value.size());
    EXPECT_THAT(State("forge_night").collectedRewards, testing::IsEmpty());
    cheat("captureGameAction", {"CLIENT", "actionType=SpellCast"});
    // Resetting the rewards has left the 30 points alone, and the captured spell adds one.
    EXPECT_EQ(State("forge_night").score, 31);
    cheat("clearEvents", {});
    // A score of 0, not -1: the event is still listed and only its progress is gone.
    EXPECT_EQ(State("forge_night").score, 0);
}

TEST_F(GameEvents, CountEachDayOnceAlsoIfTheGameStaysOpenOverMidnight) {
    PassUntilStart("star_vigil");
    for (int day = 1; day <= 4; ++day) {
        for (int visit = 0; visit < 2; ++visit) {
            // On even days there is no login, as if the game had stayed open overnight. The match
            // alone has to count the day then, and the second visit must not count it again.
            if (day % 2) client.Login();
            Play(defeat);
        }
        EXPECT_EQ(State("star_vigil").score, day);
        Pass(24 * 3600);
    }
}

TEST_F(GameEvents, BelieveTheGameOnlyWhatItAloneCanSee) {
    PassUntilStart("forge_night");
    // Victories and earned gold are not accepted from the game, whatever their amount. Reports of
    // its own kind are refused too if their count is 0 or a million.
    ExpectRefused(routes.captureGameAction, {{{{"MATCH", 1, {{"result", "Victory"}}}}},
                                             {{{"CURRENCY_EARNED", 100, {{"currency", "SOFT"}}}}},
                                             {{{"CLIENT", 0, {}}}},
                                             {{{"CLIENT", 1000000, {{"actionType", "SpellCast"}}}}}});
}

TEST_F(GameEvents, AreAlwaysThereFromTheSecondAreaOn) {
    TestClient other(server);
    other.Login();
    // The client is now a player who is still in the first area and sees no events. A single step
    // to the next area has to be enough.
    std::swap(client, other);
    EXPECT_THAT(All(), testing::IsEmpty());
    Cheat("nextArea");
    for (int hour = 0; hour < 24 * 7; hour += 6, Pass(6 * 3600)) EXPECT_FALSE(All().empty()) << hour;
}

TEST_F(GameEvents, AreHiddenWhereTheirMatchesAreLockedButPayWhatWasReached) {
    const auto unlockFrom = [&](int area) {
        Edit([&](Call&, Account&) {
            // Both limits are set, because an entry with a higher first area of its own would hide
            // the event regardless of the setting under test.
            const_cast<RemoteConfigDefinition&>(RemoteConfig()).features.events = area;
            for (auto& entry : const_cast<ScheduleDefinition&>(Schedule()).entries) entry.firstArea = 0;
        });
    };
    TestClient newcomer(server);
    newcomer.Login();
    unlockFrom(0);
    PassUntilStart("forge_night");
    // The newcomer scores while the events are open to him. Afterwards they are hidden from him
    // only, since the client is further ahead.
    server.WithAccount(newcomer.userId, [](Call& call) { RaiseEventScore(call, "forge_night", 100); });
    unlockFrom(1);
    EXPECT_THAT(AllOf(newcomer), testing::IsEmpty());
    EXPECT_FALSE(All().empty());
    Pass(5 * 24 * 3600);
    const auto messages = newcomer.Send(routes.login, {.userId = newcomer.userId})->messages.userMessages;
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_GT(newcomer.Send(routes.readMessage, {messages[0].messageId})->softCurrency, 0);
}

// Some events require certain matches. At any time, at least one must be possible without them.
TEST_F(GameEvents, AlwaysHoldOneForALonePlayer) {
    // Looks at a week far in the future, so that the schedule has to hold there as well. Steps of
    // three hours give 56 checks.
    Pass(365.0 * 24 * 3600);
    for (int hour = 0; hour < 24 * 7; hour += 3, Pass(3 * 3600)) {
        const auto events = All();
        const bool hasOne = std::ranges::any_of(events, [&](const auto& event) {
            // These two need an opponent, and star_vigil is left out below as well, so the
            // remaining events have to cover the week without a gap.
            const bool needsOpponent = event.eventId == "quicksand_cup" || event.eventId == "topsy_turvy";
            return event.leftScheduleTime <= 0 && event.leftRunningTime > 0 && !needsOpponent &&
                   event.eventId != "star_vigil";
        });
        EXPECT_TRUE(hasOne) << hour;
    }
}

}
}
