/*
 * Finishes a tutorial match twice in a small game with three tutorial levels and checks that the
 * current level moves on with a win alone.
 */
#include <gmock/gmock.h>

#include "match/engine/match_signals.h"
#include "match/modes/participant_modules.h"
#include "match/small_game.h"
#include "toolbox/storage/preference_store.h"
#include "tutorial/tutorial_level_definition.h"

namespace quintara::match {
namespace {

TEST(TutorialModule, LeadsOnWhenItsLevelIsWon) {
    StoringWorld world;
    SmallGame game;
    auto& levels = MakeDefinition<player::UserDefinition>(1);
    game.database.userSetup = &levels;
    for (const int index : {1, 2, 3}) {
        auto& level = engine::The<engine::Assets>().Create<tutorial::TutorialLevelDefinition>();
        level.levelIndex = index;
        levels.tutorialLevels.push_back(&level);
    }
    MatchStore store;
    MatchResultVO result;
    const TutorialModule module;
    // The result has no winner yet, so the current level stays at 1.
    module.FinishMatch(result, "");
    EXPECT_EQ(tutorial::CurrentTutorialLevel()->levelIndex, 1);
    // With a winner in the result the same call leads from level 1 to level 2.
    result.winner = std::make_shared<TestParticipant>(1)->Create(store);
    module.FinishMatch(result, "");
    EXPECT_EQ(tutorial::CurrentTutorialLevel()->levelIndex, 2);
}

}
}
