/*
 * Runs the game from its loading screen, first through two matches played automatically and then
 * through loads that find no match. Listeners count the matches that start, finish or are aborted,
 * and the scenes left at the end show whether the loader came back to the menu. Time passes in
 * simulated frames, so the tests call Frames to let a dispatched signal take its full effect.
 */
#include "pvp/match_loader.h"

#include <gmock/gmock.h>

#include "app/context/application_signals.h"
#include "app/scenes/game_load_parameters.h"
#include "app/scenes/game_scenes.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "engine/recorded_log.h"
#include "engine/test_world.h"
#include "game_classes.h"
#include "match/engine/match_signals.h"
#include "match/modes/entry_modules.h"
#include "match/modes/game_mode.h"
#include "meta/menu/autoplay.h"
#include "player/game_database.h"

namespace quintara::pvp {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using engine::The;

// The game as it is, on its way to the menu.
class Game : public TestWorld {
public:
    // Autoplay is set up before the first scene loads; with zero matches the game stops in the
    // menu.
    explicit Game(int matchesToPlay) {
        RegisterGameClasses();
        The<app::TutorialSkipping>().SkipAll();
        if (matchesToPlay > 0) meta::StartAutoplay(matchesToPlay);
        The<engine::SceneSystem>().Load("LoadingScreen");
    }
    static std::vector<std::string> Scenes() {
        std::vector<std::string> names;
        for (const auto* scene : The<engine::SceneSystem>().LoadedScenes()) names.push_back(scene->Name());
        return names;
    }
};

TEST(MatchLoader, LeadsFromOneMatchToTheNext) {
    // Created before the game, so that it records the start as well.
    const RecordedLog log;
    Game game(2);
    int started = 0, finished = 0;
    GetSignal<match::MatchStartedSignal>().AddListener([&] { ++started; });
    GetSignal<match::MatchFinishedSignal>().AddListener([&](const match::MatchResultVO&) { ++finished; });
    const int minutes = 2 * 5;
    // At most 600 rounds of ten frames at 0.1 seconds, which is ten minutes of game time; quitting
    // ends it sooner.
    for (int i = 0; i < minutes * 60 && !The<engine::Application>().IsQuitting(); ++i) game.Frames(10, 0.1);
    EXPECT_EQ(started, 2);
    EXPECT_EQ(finished, 2);
    EXPECT_THAT(Game::Scenes(), testing::ElementsAre("Menu"));
    // The missing first letter lets this find both "Error" and "error".
    EXPECT_THAT(log.Lines(), testing::Not(testing::Contains(testing::HasSubstr("rror"))));
}

void LoadMatchWithoutIntro() {
    const auto& definition = *GetModel<player::GameDatabaseModel>()->Database().gameModeDatabase->pvpGameMode;
    // Gets a mode but neither players nor a bot, so no match can come of it.
    MatchLoadParameters match;
    match.gameMode = match::GameModeBuilder(1, match::EMatchTypes::BotMatch)
                         .With(definition)
                         .RemoveAll<match::MatchLoaderModule>()
                         .Build();
    GetSignal<LoadMatchSignal>().Dispatch(match);
}

TEST(MatchLoader, StaysWhereItWasWhenThereIsNoMatch) {
    Game game(0);
    game.Frames(60);
    int aborted = 0;
    GetSignal<app::MatchLoadingAbortedSignal>().AddListener([&] { ++aborted; });
    LoadMatchWithoutIntro();
    game.Frames(300);
    EXPECT_EQ(aborted, 1);
    EXPECT_FALSE(MatchLoader::IsLoading());
    EXPECT_THAT(Game::Scenes(), testing::ElementsAre("Menu"));

    GetSignal<app::ReloadGameSignal>().Dispatch();
    // No frame has run since the reload was dispatched, so the two requests meet.
    LoadMatchWithoutIntro();
    game.Frames(300);
    EXPECT_EQ(aborted, 1) << "the reload had already ended the match";
    EXPECT_FALSE(MatchLoader::IsLoading());
    EXPECT_THAT(Game::Scenes(), testing::ElementsAre("Menu"));
}

}
}
