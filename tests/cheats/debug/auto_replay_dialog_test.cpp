/*
 * Opens the auto replay dialog with a recorded match at hand, lets the match play to its end, and
 * checks that the dialog returns by itself and starts no second match.
 */
#include "cheats/debug/auto_replay_dialog.h"

#include "replays/watching.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::cheats {
namespace {

TEST(AutoReplay, GoesOnWhenAReplayHasEnded) {
    replays::RecordedMatch game;
    const app::RunFaults faults;
    engine::The<engine::SceneSystem>().Load("Menu");
    game.Pass(3);
    ui::OpenDialog<AutoReplayDialog>();
    // The start has to be awaited first, as "not running" is also true before the match begins.
    ASSERT_TRUE(game.PassUntil(replays::IsMatchRunning));
    ASSERT_TRUE(game.PassUntil([] { return !replays::IsMatchRunning(); }));
    const auto isOpenAgain = [] {
        // The controller can be missing, so it is tested before use.
        const auto dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
        return dialogs && dialogs->IsDialogOpen<AutoReplayDialog>();
    };
    EXPECT_TRUE(game.PassUntil(isOpenAgain));
    game.Pass(5);
    EXPECT_FALSE(replays::IsMatchRunning()) << "the player has seen the only match";
    EXPECT_THAT(faults.Exceptions(), testing::IsEmpty());
}

}
}
