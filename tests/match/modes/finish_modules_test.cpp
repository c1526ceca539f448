/*
 * Ends matches through the finish modules on a started device with a server beside it, and checks
 * the completions, the popups and what the account holds afterwards. Finish makes up a result,
 * hands it to a module and returns the completions heard by then; Open first creates the match on
 * the server when a module has to refer to one. The tests take the network down or tamper with
 * answers between these steps, then let frames pass. A completion that comes late is therefore
 * read from the list itself and not from the return value of Finish.
 */
#include "match/modes/finish_modules.h"

#include <gmock/gmock.h>

#include "backend/shared/room_events.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_state_model.h"
#include "match/modes/match_configuration_model.h"
#include "match/players/player_model.h"
#include "meta/world/map_transition.h"
#include "player/game_database.h"
#include "player/shared/reward.h"
#include "pvp/match/network_modules.h"
#include "pvp/matchmaking/matchmaking_dialog_context.h"
#include "server/matches.h"
#include "startup/started_devices.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;

// A new account in a match against a bot. The test determines the result.
class FinishModulesTest : public testing::Test, public StartedDevices {
protected:
    FinishModulesTest() {
        StartGame();
        ui::OpenDialog<pvp::DefaultMatchmakingDialog>();
        AwaitScene("Game");
        // Tests compare the whole list of popups, so those from the way into the match are dropped
        // here.
        Current().popups.clear();
        GetSignal<MatchCompletedSignal>().AddListener(
            [this](const MatchResultVO&, const std::shared_ptr<player::MatchReward>& reward) {
                // Just the presence of a reward is kept; a null pointer means that the match
                // completed without one.
                completions.push_back(reward != nullptr);
            });
    }

    // Returns an entry for each completion: whether it came with a reward.
    std::vector<bool> Finish(const IGameModule& module, EMatchResults outcome, const std::string& matchId = "",
                             std::shared_ptr<const GameMode> mode = nullptr) {
        // Without a mode of its own, a test finishes the match in the mode that the fixture has
        // started.
        if (!mode) mode = core::GlobalContext::GetModel<MatchConfigurationModel>()->gameMode;
        // In a draw, winner and loser stay unset.
        MatchResultVO result{.isDraw = outcome == EMatchResults::Draw, .gameMode = mode};
        if (!result.isDraw) {
            result.winner = GetService<PlayerService>()->GetLocalPlayer();
            result.loser = GetService<PlayerService>()->GetOpponent(result.winner);
            // The result is built as a victory of the local player, so a defeat is the same pair
            // the other way round.
            if (outcome == EMatchResults::Defeat) std::swap(result.winner, result.loser);
        }
        core::GlobalContext::GetModel<MatchStateModel>()->isMatchRunning = false;
        module.FinishMatch(result, matchId);
        Settle();
        // Emptying the list here keeps a completion from being counted again by the next call.
        return std::exchange(completions, {});
    }

    // As the room server does.
    std::string Open(EMatchTypes type, std::optional<EMatchResults> reported = std::nullopt) {
        std::string matchId;
        server->WithAccount(player::LocalUser().playerId.id, [&](server::Call& call) {
            const server::Account& account = call.Caller();
            server::Match match{.type = type};
            match.seats[0] = {account.id, server::ToMatchPlayer(call, account), std::nullopt, true};
            match.seats[1].player.seed = ++opponents;  // with the same one, the last match would go on
            matchId = server::OpenMatch(call, match);
            // With a reported outcome, the server knows the result before the device finishes its
            // match.
            if (reported) server::EnterReport(call, matchId, account, {*reported});
        });
        return matchId;
    }

    // Tuples compare from left to right: the stage decides first, then its points, then the
    // currency. So (2, 0, 50) counts as more than (1, 9, 50), although the points have dropped.
    static auto Progress() {
        const player::User& user = player::LocalUser();
        return std::tuple(user.stageDefinitionId.Value(), user.stagePoints, user.softCurrency.Amount());
    }

    std::vector<bool> completions;
    int opponents = 0;
};

TEST_F(FinishModulesTest, WhatAnOfflineVictoryPaidIsThereAfterARestart) {
    const auto atFirst = Progress();
    EXPECT_THAT(Finish(OfflineMatchFinishModule(), EMatchResults::Defeat), ElementsAre(false));
    EXPECT_THAT(Finish(DefaultPvPMatchFinishModule(), EMatchResults::Draw), ElementsAre(false));
    EXPECT_EQ(Progress(), atFirst);
    EXPECT_THAT(Finish(DefaultPvPMatchFinishModule(), EMatchResults::Victory), ElementsAre(true));
    const auto paid = Progress();
    EXPECT_GT(paid, atFirst);
    EXPECT_THAT(Current().popups, testing::IsEmpty());
    // After this, the progress can no longer come from the memory of the running game.
    Restart();
    Login();
    EXPECT_EQ(Progress(), paid);
}

TEST_F(FinishModulesTest, AnOfflineVictoryWaitsForTheServerOrForTheNextLogin) {
    const auto atFirst = Progress();
    Current().network->isDown = true;
    // An empty list, not a false: without the server, an offline victory is held back instead of
    // completing without a reward.
    EXPECT_THAT(Finish(OfflineMatchFinishModule(), EMatchResults::Victory), testing::IsEmpty());
    Frames(60, 1);
    Current().network->isDown = false;
    Frames(10, 1);
    EXPECT_THAT(completions, testing::IsEmpty()) << "a failure would interrupt the next match, which has begun";
    // The held victory is let through once the phase says that no match is being played.
    core::GlobalContext::GetModel<MatchStateModel>()->matchPhase = EMatchPhases::GAME_OVER;
    Frames(10, 1);
    EXPECT_THAT(std::exchange(completions, {}), ElementsAre(true));
    EXPECT_THAT(Current().popups, testing::IsEmpty());
    EXPECT_GT(Progress(), atFirst);

    // Once the server is away for long, and once it vanishes as soon as it has answered the check.
    Current().network->isDown = true;
    Finish(OfflineMatchFinishModule(), EMatchResults::Victory);
    Frames(600, 1);
    Current().network->isDown = false;
    // Takes the network down again after the first answer, so the request that follows the check
    // is the one that fails.
    Current().network->intercept = [&](auto&, auto&) { Current().network->isDown = true; };
    Frames(20, 1);
    EXPECT_THAT(completions, testing::IsEmpty());
    // The hook has to go before the network returns, or the next answer would cut it off again.
    Current().network->intercept = nullptr;
    Current().network->isDown = false;
    Frames(20, 1);
    EXPECT_THAT(std::exchange(completions, {}), ElementsAre(true));
    EXPECT_THAT(Current().popups, testing::IsEmpty());

    // Here it fails after it has paid.
    Current().network->intercept = [&](const backend::HttpRequest& request, backend::TransferResult& result) {
        if (request.path.ends_with(backend::routes.offlineMatchReward.path)) result.answer.status = 500;
    };
    EXPECT_THAT(Finish(OfflineMatchFinishModule(), EMatchResults::Victory), ElementsAre(false));
    Restart();
    Login();
    Settle();
    server->WithAccount(player::LocalUser().playerId.id, [](server::Call& call) {
        // Three victories were finished in this test. The last one was entered although its answer
        // failed, and neither the restart nor the login may count it a second time.
        EXPECT_EQ(call.Caller().statistics[player::EPlayerStatTypes::MatchWon].counter, 3);
    });
}

TEST_F(FinishModulesTest, ALateVictoryCountsForTheHeroWhoHasWonIt) {
    Cheat("unlockHeroes");
    const player::UserDefinition& setup = *player::Database().userSetup;
    server->WithAccount(player::LocalUser().playerId.id, [](server::Call& call) {
        // The value is set on the server, whose account decides the rank when the victory finally
        // arrives.
        call.Caller().heroes.at(0).elo = 99;  // the next victory brings the second rank
    });
    std::vector<int> news;
    GetSignal<player::NewHighestSkillRankReachedSignal>().AddListener([&](int heroId, int rankBefore, int rank) {
        news = {heroId, rankBefore, rank};
    });
    // Otherwise the victory would be held back further, as if another match were being played.
    core::GlobalContext::GetModel<MatchStateModel>()->matchPhase = EMatchPhases::GAME_OVER;
    Current().network->isDown = true;
    Finish(OfflineMatchFinishModule(), EMatchResults::Victory);
    // No frame passes between here and the change of hero, so the victory is still waiting when
    // the other hero becomes active.
    Current().network->isDown = false;
    const auto& heroes = player::LocalUser().heroStorage.GetHeroes();
    // Relies on the cheat above: with a single hero the search would find nothing, and its end
    // must not be dereferenced.
    const auto other = *std::ranges::find_if(heroes, [](const auto& hero) { return !hero->IsActive(); });
    player::LocalUser().heroStorage.SetActiveHero(other.get());
    // The server has to know the new hero too; otherwise it could credit the right one by
    // accident.
    Await(backend::SetSelectedHeroBackendRequest::SendRequest(other->id, false));
    Frames(10, 1);
    // The start hero was active when the match was won, so it is the one that rises from rank 1 to
    // 2.
    EXPECT_THAT(news, ElementsAre(setup.startHero->Id(), 1, 2));
}

TEST_F(FinishModulesTest, ARewardThatFailsShowsOneErrorAndTheMatchStillCompletes) {
    EXPECT_THAT(Finish(DefaultPvPMatchFinishModule(), EMatchResults::Victory, "unknown"), ElementsAre(false));
    // Leaves time for a second error to show up before the popups are compared.
    Frames(50, 0.1);
    EXPECT_THAT(Current().popups, ElementsAre(testing::StartsWith("ErrorService-Error-")));
}

TEST_F(FinishModulesTest, AFriendlyResultReachesTheServerAlsoWhenTheNextMatchHasBegun) {
    const GameModeDatabase& modes = *player::Database().gameModeDatabase;
    std::vector<std::string> results;
    for (const auto& [type, mode] : {std::pair(EMatchTypes::FriendMatch, modes.friendGameMode),
                                     std::pair(EMatchTypes::ClanTrainingMatch, modes.clanGameMode)}) {
        const std::string matchId = Open(type);
        // The server lists a duel under the first part of the match id, so that part is what the
        // test remembers.
        results.push_back(matchId.substr(0, backend::duelIdLength));
        Current().network->isDown = true;
        // Unlike an offline victory, a friendly match completes at once while the network is down;
        // its result follows later.
        EXPECT_THAT(Finish(DefaultPvPMatchFinishModule(), EMatchResults::Victory, matchId,
                           GameModeBuilder(mode->Id(), type).With(*mode).Build()),
                    ElementsAre(false));
        // By the time the result arrives, the account is already in another match on the server.
        Open(EMatchTypes::BotMatch);
        Current().network->isDown = false;
        core::GlobalContext::GetModel<MatchStateModel>()->matchPhase = EMatchPhases::GAME_OVER;
        Frames(10, 1);
        server->WithAccount(player::LocalUser().playerId.id, [&](server::Call& call) {
            // The list grows over both rounds, so the second one also shows that the first duel is
            // still there.
            EXPECT_THAT(call.Caller().playing.friendlyDuels, testing::ElementsAreArray(results));
        });
    }
    EXPECT_THAT(Current().popups, testing::IsEmpty());
}

TEST_F(FinishModulesTest, ABossFightCompletesOnceAndKeepsTheBestDamage) {
    Cheat("unlockBossStage");
    int transitions = 0;
    GetSignal<meta::ScheduleMapTransitionSignal>().AddListener([&](const meta::MapTransition&) { ++transitions; });
    const auto fight = [&](EMatchResults outcome) {
        return Finish(AreaBossFinishGameModule(), outcome, Open(EMatchTypes::BossMatch, outcome));
    };
    const player::User& user = player::LocalUser();
    // A copy, because user refers to the live object, whose area changes with the victory.
    const int areaId = user.areaDefinitionId.Value();
    EXPECT_THAT(fight(EMatchResults::Draw), ElementsAre(false));
    EXPECT_THAT(fight(EMatchResults::Defeat), ElementsAre(false));
    // The draw and the defeat schedule one transition between them.
    EXPECT_EQ(transitions, 1);
    FetchUser();
    EXPECT_EQ(user.areaBossAttacks.Value(), 2);
    EXPECT_FLOAT_EQ(user.areaBossDamage.Value(), 0.9f);

    EXPECT_THAT(fight(EMatchResults::Victory), ElementsAre(true));
    EXPECT_NE(user.areaDefinitionId.Value(), areaId);
}

TEST_F(FinishModulesTest, ABossFightThatWentOnOfflineCompletesOnceAndIsPaid) {
    Cheat("unlockBossStage");
    const int areaId = player::LocalUser().areaDefinitionId.Value();
    const GameModeDefinition& boss = *player::Database().gameModeDatabase->bossGameMode;
    const auto mode = pvp::BuildOfflineGameMode(GameModeBuilder(boss.Id(), EMatchTypes::BossMatch).With(boss).Build());
    QuintaraPlayer* const winner = GetService<PlayerService>()->GetLocalPlayer();
    // Calls the mode itself and not a single module, with an id that the server has not given out.
    // The completion therefore has to come from the way the offline mode was built.
    mode->FinishMatch({winner, GetService<PlayerService>()->GetOpponent(winner), false, mode}, "a lost room's match");
    Settle();
    EXPECT_THAT(completions, ElementsAre(true));
    EXPECT_NE(player::LocalUser().areaDefinitionId.Value(), areaId);
}

}
}
