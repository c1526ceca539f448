/*
 * Builds game modes from JSON and from code, and checks which modules they end up with, which
 * faults the checker names, and what the match configuration keeps. Tests that read JSON first
 * create a world and its assets and then register the classes, because an object names its class
 * in "type". Files are written before they are loaded and refer to one another by name without the
 * extension. The order of modules matters throughout: it decides which one a lookup finds and
 * whether a module has what it needs before it.
 */
#include "match/modes/game_mode.h"
#include "match/modes/entry_modules.h"

#include <gmock/gmock.h>

#include "match/modes/check_game_modes.h"
#include "match/modes/match_configuration.h"
#include "match/modes/match_modules.h"
#include "match/small_game.h"

namespace quintara::match {
namespace {

using testing::ElementsAre;

// Keeps the order of the modules, which is what the tests compare.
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
    // The mode lists its own modules 4 and 5 ahead of its collections, so the order in the file
    // differs from the order expected below.
    files.Write("mode.json", R"({"type": "GameModeDefinition", "modules": [)" + module(4) +
                                 R"(, {"type": "BotModule", "id": 5}], "moduleCollections": [
                                 {"type": "GameModuleCollectionDefinition", "baseCollection": "base",
                                 "gameModules": [)" +
                                 module(2) + R"(]}, {"type": "GameModuleCollectionDefinition", "gameModules": [)" +
                                 module(3) + "]}]}");
    const auto& definition = engine::The<engine::Assets>().Load<GameModeDefinition>("mode");
    const auto mode = GameModeBuilder(7, EMatchTypes::Offline).With(definition).Build();
    // Collections come before the mode's own modules, and a base collection before the modules
    // that build on it: 1 from the base, 2 and 3 from the collections, then 4 and 5.
    EXPECT_THAT(IdsOf(*mode), ElementsAre(1, 2, 3, 4, 5));
    // Modules 1 to 4 all fit this interface; the lookup returns the first.
    EXPECT_EQ(mode->GetGameModule<IMatchFinishModule>()->Id(), 1);
    EXPECT_EQ(mode->GetGameModule<IMatchConditionModule>(), nullptr);

    const auto settings = std::make_shared<QntMatchSettingsModule>();
    const auto other = GameModeBuilder(7, EMatchTypes::Offline)
                           .With(*mode)
                           .ReplaceModule<IMatchFinishModule>(std::make_shared<OfflineMatchSettingsModule>(settings))
                           .Build();
    // Replacing removes all four finish modules, not just the first, and puts the new one at the
    // end. It was made in code without an id and shows -1.
    EXPECT_THAT(IdsOf(*other), ElementsAre(5, -1));
    EXPECT_TRUE(other->GetGameModule<IMatchSettingsModule>()->CanPlayOffline());
}

TEST(GameMode, IsCheckedForWhatItsMatchesNeed) {
    // A mode without faults. The cases below change one piece of this text, so its exact spelling
    // and spacing are part of the test.
    const std::string sound = R"({"type": "GameModeDefinition", "id": 1, "modules": [
        {"type": "DefaultMatchModule"}, {"type": "QntMatchSettingsModule"}, {"type": "PvPMatchConditionModule"},
        {"type": "MatchTimerModule", "suddenDeathTick": 10, "matchPhaseDrawTick": 20},
        {"type": "DefaultMatchResultCreator"}, {"type": "GameGridModule"}, "bots", {"type": "MatchParticipantCreator"},
        {"type": "WaveSpawnerModule"}, {"type": "MatchLoaderModule"}, {"type": "DefaultMatchFinishModule"}]})";
    const struct {
        // The text to look for, what takes its place, and the first fault expected. Empty strings
        // leave the mode as it is and expect no fault.
        std::string before, after, fault;
    } cases[] = {
        {"", "", ""},
        {R"({"type": "DefaultMatchModule"},)", "", "DefaultMatchModule must be the first module"},
        {R"({"type": "PvPMatchConditionModule"},)", "", "DefaultMatchModule needs IMatchConditionModule"},
        {R"({"type": "MatchLoaderModule"},)", "", "has no MatchLoaderModule"},
        {R"({"type": "DefaultMatchResultCreator"},)", "", "has no IMatchResultCreator"},
        {R"({"type": "WaveSpawnerModule"},)", "", "has no WaveSpawnerModule"},
        {R"({"type": "GameGridModule"})", R"({"type": "GridForceModule"}, {"type": "GameGridModule"})",
         "GridForceModule needs GameGridModule before it"},
        {R"("bots")", R"("bots", {"type": "GridForceModule"})",
         "GridForceModule needs DefaultSpellSystemModuleDefinition before it"},
        {R"("bots",)", "", "MatchParticipantCreator needs BotModule before it"},
        {R"("bots")", R"("bots", "bots")", "has BotModule twice"},
        {R"("bots")", R"("bots", null)", "has an empty entry"},
        {R"(, "matchPhaseDrawTick": 20)", "", "needs a matchPhaseDrawTick"},
        {"PvPMatchCondition", "TutorialMatchCondition", "its conditions know no draw tick"},
        {"10", "20", "its suddenDeathTick comes too late"},
        {R"("bots")", R"("bots", {"type": "MatchLevelModule", "levelingConfig": {"requiredLevelUpXp": [5, 0]}})",
         "needs a levelingConfig in which each level takes experience"},
        {R"("bots")", R"("bots", {"type": "QntMatchInputModule", "ruleSet": {}})",
         "its ruleSet has no OnGridSpellChainRuleDefinition"},
    };
    for (const auto& c : cases) {
        // A new world for each case, so that no file or loaded asset of the previous one remains.
        TestWorld world;
        TestAssets files;
        RegisterClasses();
        files.Write("bots.json", R"({"type": "BotModule"})");
        // Replaces the first occurrence. "10" thus hits the suddenDeathTick and makes it 20, equal
        // to the matchPhaseDrawTick, which is already too late. A text that does not occur makes
        // replace throw, so a misspelt case cannot pass unnoticed.
        files.Write("mode.json", std::string(sound).replace(sound.find(c.before), c.before.size(), c.after));
        const auto faults = CheckGameModes();
        // One change can cause several faults; just the first is compared, with the name of the
        // file in front.
        EXPECT_EQ(faults.empty() ? "" : faults.front(), c.fault.empty() ? "" : "mode: " + c.fault);
    }
}

TEST(GameMode, IsCheckedInItsDatabase) {
    TestWorld world;
    TestAssets files;
    RegisterClasses();
    // The same mode is both the boss mode and the whole list, so the other required kinds are
    // missing.
    files.Write("all.json", R"({"type": "GameModeDatabase", "bossGameMode": "boss", "gameModeDefinitions": ["boss"]})");
    files.Write("boss.json", R"({"type": "GameModeDefinition", "modules": [
        {"type": "MatchTimerModule", "id": 3, "suddenDeathTick": 10}]})");
    // A superset, because so bare a mode has further faults that do not matter here.
    EXPECT_THAT(
        CheckGameModes(),
        testing::IsSupersetOf({"all: needs a pvp, friend, clan and boss mode among its gameModeDefinitions",
                               "all: EventMatch has no name", "all: there is no sudden death against a boss",
                               "all: boss needs an id of its own", "all: replays cannot find module 3 of boss"}));

    // A collection that names itself as its base would never come to an end when it is put
    // together. This has to surface as an exception and not as one more line in the list of
    // faults.
    files.Write("loop.json", R"({"type": "GameModuleCollectionDefinition", "baseCollection": "loop"})");
    files.Write("mode.json", R"({"type": "GameModeDefinition", "moduleCollections": ["loop"]})");
    EXPECT_THROW(CheckGameModes(), engine::DataError);
}

TEST(MatchConfiguration, IsWhatWasConfiguredLast) {
    TestWorld world;
    core::GameContext context("Core", {std::make_shared<MatchConfigurationConfig>()});
    // The global lookups below go to the installed context, which is a local object and has to
    // live until the end of the test.
    core::GlobalContext::InstallContext(context);
    const auto model = core::GlobalContext::GetModel<MatchConfigurationModel>();
    EXPECT_FALSE(model->IsConfigured());
    // Two rounds, so that anything left over from the first would show.
    for (const int id : {1, 2}) {
        core::GlobalContext::GetSignal<ConfigureMatchSignal>().Dispatch(
            GameModeBuilder(id, EMatchTypes::BotMatch).Build(), {std::make_shared<TestParticipant>(id)});
        core::GlobalContext::GetSignal<SetMatchIdSignal>().Dispatch(std::to_string(id));
    }
    EXPECT_EQ(model->gameMode->Id(), 2);
    // The participants are replaced and not added up; otherwise there would be two.
    EXPECT_EQ(model->matchParticipants.size(), 1u);
    EXPECT_EQ(model->matchId, "2");
}

}
}
