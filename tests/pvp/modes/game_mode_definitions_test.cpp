/*
 * Checks what game mode definitions and the wrappers around them do when a match is set up or
 * finished. The fixture logs in and starts a real bot match, so the services and models that the
 * definitions look up exist. The tests then call the definitions directly: one finishes made-up
 * results and watches backend requests and completion signals, one runs a replay of an authored
 * definition on the fixture's match, and one walks the tutorial forward.
 */
#include "pvp/modes/game_mode_definitions.h"

#include <gmock/gmock.h>

#include "match/bots/bot_definition_service.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_driver.h"
#include "match/engine/match_input.h"
#include "match/engine/match_signals.h"
#include "match/players/player_model.h"
#include "player/game_database.h"
#include "player/match_data.h"
#include "pvp/match_loader_signals.h"
#include "pvp/matchmaking/local_controllers.h"
#include "pvp/modes/wrapper_game_modes.h"
#include "startup/started_devices.h"

namespace quintara::pvp {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using match::EMatchResults;
using match::EMatchTypes;

// A match against a bot is running, and the test asks the definitions about it.
class GameModeDefinitions : public testing::Test, public StartedDevices {
protected:
    GameModeDefinitions() {
        const player::UserProfile profile(Login());
        const auto& arena = *player::Database().gameModeDatabase->pvpGameMode;
        GetSignal<LoadMatchSignal>().Dispatch(
            {match::GameModeBuilder(arena.Id(), EMatchTypes::BotMatch).With(arena).Build(), LocalPlayerAlone(),
             GetService<match::BotDefintionService>()->CreateBotConfig(profile, 0)});
        // The dispatch sets the loading going, but the tests use the match and its state at once,
        // so the constructor waits for the scene.
        AwaitScene("Game");
    }

    // Creates the definition among the engine's assets and lays the JSON over it. The reference
    // must stay valid after the call, because cases and wrappers keep hold of the definition
    // itself.
    template<class D> static D& Author(const std::string& json = "{}") {
        auto& definition = engine::The<engine::Assets>().Create<D>();
        engine::FromJson(definition, json);
        return definition;
    }

    // Defeat alone swaps the seats. A Draw would come out as a win for the local player, so this
    // serves for victories and defeats.
    static match::MatchResultVO ResultOf(EMatchResults outcome) {
        match::MatchResultVO result{.winner = GetService<match::PlayerService>()->GetLocalPlayer(),
                                    .loser = GetService<match::PlayerService>()->GetOpponentOfLocalPlayer(),
                                    .gameMode = GetModel<match::MatchConfigurationModel>()->gameMode};
        if (outcome == EMatchResults::Defeat) std::swap(result.winner, result.loser);
        return result;
    }
};

TEST_F(GameModeDefinitions, EachKindFinishesWithItsOwnRequests) {
    using enum EMatchResults;
    const auto& routes = backend::routes;
    // The flag does not decide alone: the plain bot mode has it and requests nothing, whereas the
    // PvP mode goes without it and still requests its reward.
    const std::string paying = R"({"withRewards": true})";
    const auto& strongBot = Author<StrongBotGameModeDefinition>(paying);
    const auto& boss = Author<AreaBossGameModeDefinition>(paying);
    const auto& unpaidPvP = Author<PvPGameModeDefinition>();
    const PhotonOfflineGameMode offline(strongBot), unpaidOffline(unpaidPvP);
    const auto replay = std::make_shared<match::MatchReplay>();
    const ReplayGameMode watching(replay, "");
    const VideoRecordGameMode filming(replay, "");
    const std::string_view reward = routes.matchReward.path, upload = routes.uploadReplay.path;
    const struct {
        const IGameMode& mode;
        EMatchResults outcome;
        std::set<std::string_view> requests;
        int completions;
    } cases[] = {
        {Author<BotGameModeDefinition>(paying), Victory, {}, 0},
        {unpaidPvP, Defeat, {reward, upload}, 1},
        {Author<ClanTrainingGameModeDefinition>(paying), Victory, {upload}, 1},
        {strongBot, Victory, {reward, upload}, 1},
        {strongBot, Defeat, {routes.getUser.path, upload}, 1},
        {boss, Victory, {reward, upload}, 1},
        {boss, Defeat, {routes.updateBossDamage.path, upload}, 1},
        {offline, Victory, {routes.offlineMatchReward.path, upload}, 1},
        {unpaidOffline, Victory, {upload}, 0},
        {watching, Victory, {routes.matchWatched.path}, 0},
        {filming, Victory, {}, 0},
    };
    // Stopped before the listener and the intercept are in place, so that the counts come from the
    // direct FinishMatch calls. ResultOf still finds the players and the mode afterwards.
    GetSignal<match::StopMatchSignal>().Dispatch();
    int completions = 0;
    std::set<std::string_view> requests;
    GetSignal<match::MatchCompletedSignal>().AddListener([&](const auto&, const auto&) { ++completions; });
    // Collects the paths that some case names and ignores other traffic. The search covers the
    // whole table, so a request that belongs to another case is a mismatch too. A repeated request
    // counts once.
    Current().network->intercept = [&](const backend::HttpRequest& request, backend::TransferResult&) {
        for (const auto& c : cases) {
            std::ranges::copy_if(c.requests, std::inserter(requests, requests.end()),
                                 [&](std::string_view path) { return request.path.ends_with(path); });
        }
    };
    for (const auto& c : cases) {
        match::MatchResultVO result = ResultOf(c.outcome);
        result.replayData = std::make_shared<player::MatchData>();
        result.replayData->replay = replay;
        c.mode.FinishMatch(result, "match");
        Settle();
        // The exchange empties the findings for the next case, and the pointer difference prints
        // the index of the failing row.
        EXPECT_EQ(std::exchange(requests, {}), c.requests) << &c - cases;
        EXPECT_EQ(std::exchange(completions, 0), c.completions) << &c - cases;
    }
}

TEST_F(GameModeDefinitions, AReplayOfADefinitionRunsItsActionsUntilTheDrawTick) {
    const auto state = GetModel<match::MatchStateModel>();
    const int drawTick = state->currentTick + 12;
    // Doubled braces are literal ones for Format, and {0} takes the draw tick: a match at tick 30
    // gets 42.
    const auto& definition = Author<EventGameModeDefinition>(engine::Format(
        R"({{"id": 4, "gameModeName": "Cup", "withRewards": true, "matchPhaseDrawTick": {0}}})", drawTick));
    const auto replay = std::make_shared<match::MatchReplay>();
    // Due on the draw tick itself, so the test also shows that the last tick still runs its
    // actions.
    replay->SetActions(
        {{.id = 500, .matchPlayerId = 1, .executionTick = drawTick, .action = match::LockInSelectionAction()}});
    const ReplayGameMode mode(replay, "", &definition);
    const GameModeProperties properties = mode.Properties();
    EXPECT_EQ(properties.name, "Replay - Cup");
    EXPECT_EQ(properties.gridCreator, &definition);
    // The definition has rewards and a matchmaking controller, so it is the replay wrapper that
    // takes both away.
    EXPECT_FALSE(properties.withRewards || mode.MatchmakingController());
    EXPECT_TRUE(definition.MatchmakingController());

    mode.SetupMatch(*GetService<match::QntMatch>());
    RunUntil([&] { return state->matchResult.has_value(); });
    EXPECT_EQ(state->currentTick, drawTick);
    const auto* const local = GetService<match::PlayerService>()->GetLocalPlayer();
    EXPECT_TRUE(GetModel<match::MatchActionModel>()->players[local].executedActions.contains(500));
}

TEST_F(GameModeDefinitions, TheTutorialGoesOnOnlyAfterAVictory) {
    auto& definition = engine::The<engine::Assets>().Create<TutorialGameModeDefinition>();
    tutorial::TutorialLevelDefinition first, last;
    last.levelIndex = 2;
    definition.tutorialLevels = {&first, &last};
    const auto levelAfter = [&](EMatchResults outcome) {
        definition.FinishMatch(ResultOf(outcome), "");
        return std::pair(definition.CurrentTutorialLevel().levelIndex, definition.HasFinishedTutorial());
    };
    // The calls build on each other: a defeat stays on level 1, the first victory leads to level
    // 2, and the second finds no further level and finishes the tutorial.
    EXPECT_EQ(levelAfter(EMatchResults::Defeat), std::pair(1, false));
    EXPECT_EQ(levelAfter(EMatchResults::Victory), std::pair(2, false));
    EXPECT_EQ(levelAfter(EMatchResults::Victory), std::pair(2, true));
}

}
}
