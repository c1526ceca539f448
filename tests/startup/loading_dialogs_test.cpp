/*
 * Opens the two loading dialogs in the test world of the base class and drives them by frames,
 * taps and signals. The fixture registers both dialog classes and binds the timer service before a
 * dialog is opened. One test follows the number that the progress dialog shows, and the other
 * records the scenes that the reload dialog requests through a signal.
 */
#include "startup/loading_dialogs.h"

#include "app/context/application_signals.h"
#include "app/scenes/game_scenes.h"
#include "engine/application.h"
#include "toolbox/classes.h"
#include "ui/dialogs/dialog_test.h"

namespace quintara::startup {
namespace {

using core::GlobalContext::GetSignal;
using testing::ElementsAre;

class LoadingDialogsTest : public ui::DialogTest {
protected:
    LoadingDialogsTest() {
        toolbox::RegisterClasses();
        engine::Classes::Register<SceneLoadingDialog, SceneReloadDialog>();
        BindService(app::TimerService::Instance());
    }
};

TEST_F(LoadingDialogsTest, ProgressIsApproachedStepByStep) {
    bool isVisible = false;
    const auto context = std::make_shared<SceneLoadingDialogContext>();
    context->dialogVisibleCallback = [&] { isVisible = true; };
    Open<SceneLoadingDialog>(context);
    EXPECT_TRUE(isVisible);
    auto& dialog = Dialog<SceneLoadingDialog>();
    const auto watch = [&](int frames) {
        std::vector<int> shown;
        for (int i = 0; i < frames; ++i) {
            world.Frames(1);
            shown.push_back(dialog.ShownProgress());
        }
        return shown;
    };
    dialog.SetLoadingProgress(50, false);
    dialog.SetLoadingProgress(20, false);
    // In these frames the number grows by a tenth of what is left, rounded down: 50 left adds 5,
    // then 45 adds 4, 41 adds 4 and 37 adds 3. The later report of 20 does not lower the target of
    // 50.
    EXPECT_THAT(watch(13), ElementsAre(5, 9, 13, 16, 19, 22, 24, 26, 28, 30, 32, 33, 34));
    EXPECT_EQ(watch(20).back(), 50);
    dialog.SetLoadingProgress(0, true);
    EXPECT_EQ(watch(1).back(), 0);
    dialog.SetLoadingProgress(100, false);
    EXPECT_EQ(watch(60).back(), 99) << "only an instant report completes it";
    GetSignal<app::BackButtonPressedSignal>().Dispatch();
    EXPECT_TRUE(dialog.IsOpen());
}

TEST_F(LoadingDialogsTest, TheMenuReloadsUnlessItIsStopped) {
    std::vector<std::string> scenes;
    GetSignal<app::LoadSceneSignal>().AddListener(
        [&](const app::LoadSceneVO& vo) { scenes.push_back(vo.scene.sceneName); });
    // The waiting time arrives through this signal, so one dispatch passes 60 without running any
    // frames.
    const auto wait = [] { GetSignal<app::UnityUpdateSignal>().Dispatch(60); };
    const auto& application = engine::The<engine::Application>();
    Open<SceneReloadDialog>();
    EXPECT_FALSE(application.MaySleep());
    world.Frames(1);
    engine::Finger(world).Tap(Dialog<SceneReloadDialog>().Object().GetBelow<engine::Button>()->Object());
    EXPECT_FALSE(Dialog<SceneReloadDialog>().IsOpen());
    EXPECT_TRUE(application.MaySleep());
    wait();
    EXPECT_THAT(scenes, ElementsAre());
    // This dialog is left alone, so the same wait that requested nothing after the tap now
    // requests the menu.
    Open<SceneReloadDialog>();
    wait();
    EXPECT_THAT(scenes, ElementsAre("Menu"));
}

}
}
