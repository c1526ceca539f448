#include "match/modes/contracts/game_mode.h"

#include <gmock/gmock.h>

#include "match/modes/check_game_modes.h"
#include "match/modes/contracts/match_modules.h"
#include "match/modes/match_configuration.h"
#include "match/small_game.h"

namespace quintara::match {
namespace {

using testing::ElementsAre;

std::vector<int> IdsOf(const GameMode& mode) {
    std::vector<int> ids;
    for (const auto& module : mode.GetGameModules()) ids.push_back(module->Id());
    return ids;
}

TEST(GameMode, IsPutTogetherFromCollectionsAndModules) {
    TestWorld world;
    TestAssets files;
    RegisterClasses();
    const auto module = [](int id) {
        return R"({"type": "DefaultMatchFinishModule", "id": )" + std::to_string(id) + "}";
    };
    files.Write("base.json", R"({"type": "GameModuleCollectionDefinition", "gameModules": [)" + module(1) + "]}");
    files.Write("mode.json", R"({"type": "GameModeDefinition", "modules": [)" + module(4) +
                                 R"(, {"type": "BotModule", "id": 5}], "moduleCollections": [
                                 {"type": "GameModuleCollectionDefinition", "baseCollection": "base",
                                 "gameModules": [)" +
                                 module(2) + R"(]}, {"type": "GameModuleCollectionDefinition", "gameModules": [)" +
                                 module(3) + "]}]}");
    const auto& definition = engine::The<engine::Assets>().Load<GameModeDefinition>("mode");
    const auto mode = GameModeBuilder(7, EMatchTypes::Offline).With(definition).Build();
    EXPECT_THAT(IdsOf(*mode), ElementsAre(1, 2, 3, 4, 5));
    EXPECT_EQ(mode->GetGameModule<IMatchFinishModule>()->Id(), 1);
    EXPECT_EQ(mode->GetGameModule<IMatchConditionModule>(), nullptr);

    const auto settings = std::make_shared<QntMatchSettingsModule>();
    const auto other = GameModeBuilder(7, EMatchTypes::Offline)
                           .With(*mode)
                           .ReplaceModule<IMatchFinishModule>(std::make_shared<OfflineMatchSettingsModule>(settings))
                           .Build();
    EXPECT_THAT(IdsOf(*other), ElementsAre(5, -1));
    EXPECT_TRUE(other->GetGameModule<IMatchSettingsModule>()->CanPlayOffline());
}

TEST(GameMode, IsCheckedForWhatItsModulesNeed) {
    TestWorld world;
    SmallGame game;
    game.files.Write("broken.json", R"({"type": "GameModeDefinition", "modules": [
        {"type": "DefaultMatchModule"}, {"type": "GridForceModule"}, {"type": "GameGridModule"}]})");
    EXPECT_THAT(
        CheckGameModes(),
        ElementsAre("broken: has no IMatchResultCreator", "broken: DefaultMatchModule needs IMatchConditionModule",
                    "broken: GridForceModule needs GameGridModule before it",
                    "broken: GridForceModule needs DefaultSpellSystemModuleDefinition before it"));
}

TEST(MatchConfiguration, IsWhatWasConfiguredLast) {
    TestWorld world;
    core::GameContext context("Core", {std::make_shared<MatchConfigurationConfig>()});
    core::GlobalContext::InstallContext(context);
    const auto model = core::GlobalContext::GetModel<MatchConfigurationModel>();
    EXPECT_FALSE(model->IsConfigured());
    for (const int id : {1, 2}) {
        core::GlobalContext::GetSignal<ConfigureMatchSignal>().Dispatch(
            GameModeBuilder(id, EMatchTypes::BotMatch).Build(), {std::make_shared<TestParticipant>(id)});
        core::GlobalContext::GetSignal<SetMatchIdSignal>().Dispatch(std::to_string(id));
    }
    EXPECT_EQ(model->gameMode->Id(), 2);
    EXPECT_EQ(model->matchParticipants.size(), 1u);
    EXPECT_EQ(model->matchId, "2");
}

}
}
