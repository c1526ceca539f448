/*
 * Checks the toasts from the signal to their end: a signal shows a text at once, a repeated text
 * doesn't show twice, and a toast leaves when its animation is over. The fixture writes a toast
 * template and a menu scene with a controller as test files; Tell() sends the signal and Shown()
 * reads the labels that are visible. Time passes only through world.Frames().
 */
#include "ui/dialogs/toast.h"

#include <gmock/gmock.h>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "ui/dialogs/toast_controller.h"

namespace quintara::ui {
namespace {

class ToastTest : public testing::Test {
protected:
    ToastTest() {
        // These types are named in the files below and must be registered before the scene is
        // loaded.
        engine::Classes::Register<ToastController, ToastWidget, LocalizedTextComponent>();
        // The trigger leads from Idle to Show, whose clip has length 1 and then falls back to Idle
        // without a condition. That is what lets a toast end by itself.
        files.Write("toast.json", R"({"name": "Toast", "components": [
            {"type": "ToastWidget", "icon": "@Icon", "iconContainer": "@Icon", "messageLabel": "@Text", "animator": "@Toast"},
            {"type": "Animator", "graph": {"type": "AnimatorGraph", "parameters": {"Show": "trigger"}, "layers": [{"states": [
                {"name": "Idle", "transitions": [{"to": "Show", "when": "Show"}]},
                {"name": "Show", "clip": {"length": 1}, "transitions": [{"to": "Idle"}]}]}]}}],
            "children": [{"name": "Icon", "components": [{"type": "Image"}]},
                         {"name": "Text", "components": [{"type": "Label"}, {"type": "LocalizedTextComponent"}]}]})");
        // The controller's own object is the container, so toasts appear below the scene's first
        // root, where Shown() looks for them.
        files.Write("scenes/Menu.json", R"({"objects": [{"name": "Toasts", "components": [
            {"type": "ToastController", "widgetTemplate": "toast", "widgetContainer": "@Toasts"}]}]})");
        engine::The<engine::SceneSystem>().Load("Menu");
        world.Frames(1);
    }

    static void Tell(const char* text) {
        core::GlobalContext::GetSignal<ShowToastSignal>().Dispatch(ToastVO(FixedLocalizedText(text)));
    }
    std::vector<std::string> Shown() {
        std::vector<std::string> texts;
        auto* const toasts = engine::The<engine::SceneSystem>().FindScene("Menu")->Roots()[0].get();
        for (const auto* label : toasts->GetAllBelow<engine::Label>(false)) texts.push_back(label->Text());
        return texts;
    }

    TestWorld world;
    TestAssets files;
};

TEST_F(ToastTest, ToastsGoByThemselvesAndDontRepeat) {
    using testing::UnorderedElementsAre;
    Tell("cold");
    Tell("hot");
    // The text is still on show, so this must not add a third toast.
    Tell("cold");
    EXPECT_THAT(Shown(), UnorderedElementsAre("hot", "cold"));
    world.Frames(40);
    Tell("hot");
    world.Frames(40);
    // After 80 frames "cold" has run out. "hot" was told again at frame 40, so it has run only 40
    // frames since and goes by frame 120.
    EXPECT_THAT(Shown(), UnorderedElementsAre("hot")) << "it began anew";
    world.Frames(40);
    EXPECT_THAT(Shown(), UnorderedElementsAre());
    // A toast without a text is refused as soon as it is built, before any signal is sent.
    EXPECT_THROW(ToastVO{SharedText()}, engine::MissingArgumentError);
}

TEST_F(ToastTest, ADisabledControllerShowsNone) {
    auto* const controller = engine::The<engine::SceneSystem>().FindActive<ToastController>();
    Tell("cold");
    // Disabling removes the toast on show and ignores new ones. Neither "cold" nor "hot" is made
    // up for after enabling, only "warm" appears.
    controller->SetEnabled(false);
    Tell("hot");
    EXPECT_TRUE(Shown().empty());
    controller->SetEnabled(true);
    Tell("warm");
    EXPECT_THAT(Shown(), testing::ElementsAre("warm"));
}

TEST_F(ToastTest, ASceneEndsQuietlyWhileAToastIsShown) {
    Tell("cold");
    // The test reads errors from the console output, so the log has to write there, and the
    // capture must begin before the scene goes.
    core::LogManager::SetConsoleLogEnabled(true);
    testing::internal::CaptureStderr();
    auto& scenes = engine::The<engine::SceneSystem>();
    scenes.Unload(*scenes.FindScene("Menu"));
    // What is destroyed or reported late still falls within the capture.
    world.Frames(2);
    // The switch is static and would otherwise stay on for the tests that follow.
    core::LogManager::SetConsoleLogEnabled(false);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

}
}
