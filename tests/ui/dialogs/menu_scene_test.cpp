/*
 * Runs the dialog stack in the game's real menu scene, with its authored dialogs and key handling.
 * The fixture loads the menu and empties the stack; the tests then open dialogs, send keys or
 * scene loads, step frames and compare the stack as text. Frame counts matter, since dialogs below
 * are hidden only when an opening is over and scene changes take many frames.
 */
#include "app/context/application_signals.h"
#include "app/scenes/game_load_parameters.h"
#include "app/scenes/game_scenes.h"
#include "engine/scenes.h"
#include "engine/ui/finger.h"
#include "engine/ui/stage.h"
#include "game_classes.h"
#include "meta/settings/language_selection_dialog.h"
#include "ui/dialogs/dialog_test.h"
#include "ui/dialogs/popup.h"
#include "ui/dialogs/toast.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetSignal;
using meta::LanguageSelectionDialog;

// The game's own menu with its authored dialogs, and one that fills the screen.
class MenuSceneTest : public testing::Test {
protected:
    MenuSceneTest() {
        RegisterGameClasses();
        engine::Classes::Register<TestHome>();
        // Has to come before the menu loads, so that no tutorial steps in while the tests run.
        engine::The<app::TutorialSkipping>().SkipAll();
        engine::The<engine::SceneSystem>().Load("Menu");
        // The main dialog opens during these frames. Closing everything earlier would miss it and
        // leave it in the stack.
        world.Frames(4);
        GetSignal<CloseAllDialogsSignal>().Dispatch();  // the main dialog
    }

    static DialogController& Controller() {
        return *core::GlobalContext::GetService<DialogControllerService>()->Controller();
    }
    static std::string Shown() { return ShownDialogs(Controller()); }
    template<class T> static void Open(ContextOf<T> context = nullptr) {
        GetSignal<OpenDialogSignal>().Dispatch<T>(std::move(context));
    }
    static void Ask(const char* question) {
        auto popup = std::make_shared<PopUpDialogContext>("MenuSceneTest");
        popup->messageText = FixedLocalizedText(question);
        popup->AddButton(DefaultPopUpButtonLabels::Ok);
        Open<PopupDialog>(popup);
    }
    std::string PressBack() {
        // Goes in as a key event and not as a signal, so the menu's own listener takes part; it
        // needs the frame to see the key.
        engine::The<engine::Input>().Add(engine::KeyEvent{"Escape", true, false, true, false, false});
        world.Frames(1);
        return Shown();
    }
    // What lies in front at the middle of the screen.
    static std::string Foremost() {
        // The first hit is the foremost. It may be a label or an image, so the search climbs to
        // the dialog around it. Without a hit or a dialog the result is empty, and the name keeps
        // its "Test", unlike in Shown().
        const auto hit = engine::The<engine::Stage>().HitTest(engine::The<engine::Screen>().Size() * 0.5f);
        const ADialog* const dialog = hit.empty() ? nullptr : hit.front()->Object().GetAbove<ADialog>();
        return dialog ? std::string(dialog->DialogType().Name()) : "";
    }

    TestWorld world;
};

TEST_F(MenuSceneTest, DialogsOpenStackHideAndCloseFrameByFrame) {
    EXPECT_EQ(Shown(), "");
    Open<TestHome>();
    EXPECT_EQ(Shown(), "Home*");
    // With true, GetDialog also yields a dialog that is not open yet, so it can be made
    // full-screen before it opens.
    FromJson(*Controller().GetDialog<LanguageSelectionDialog>(true), R"({"isFullscreen": true})");
    Open<LanguageSelectionDialog>(std::make_shared<meta::LanguageSelectionDialogContext>(engine::Vector2()));
    world.Frames(5);
    EXPECT_EQ(Shown(), "Home LanguageSelectionDialog*") << "it is still opening";
    world.Frames(20);
    EXPECT_EQ(Shown(), "Home- LanguageSelectionDialog*");
    // The popup doesn't fill the screen, so the language dialog below stays visible while Home
    // remains hidden.
    Ask("Really?");
    world.Frames(1);
    EXPECT_EQ(Shown(), "Home- LanguageSelectionDialog PopupDialog*");
    EXPECT_EQ(Foremost(), "PopupDialog");

    EXPECT_EQ(PressBack(), "Home- LanguageSelectionDialog*");
    EXPECT_EQ(PressBack(), "Home*");
    EXPECT_EQ(Foremost(), "TestHome");
    // The stack must still read the same when more frames have passed after the closing.
    world.Frames(30);
    EXPECT_EQ(Shown(), "Home*");
}

TEST_F(MenuSceneTest, TheStackComesBackAfterAnotherScene) {
    Open<TestHome>();
    // A new TestHome starts with tab 0, so finding 3 later shows that its state was saved and
    // recovered.
    Controller().GetDialog<TestHome>(false)->tab = 3;
    Ask("Shall we go?");
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = {"Controls"}});
    world.Frames(3);
    // The service itself remains, but without the menu it has no controller, so the Controller()
    // helper must not be used at this point.
    EXPECT_FALSE(core::GlobalContext::GetService<DialogControllerService>()->Controller());
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
    world.Frames(60);
    EXPECT_EQ(Shown(), "Home*") << "a question is not asked again";
    EXPECT_EQ(Controller().GetDialog<TestHome>(false)->tab, 3);
    EXPECT_NE(engine::The<engine::SceneSystem>().FindScene("SceneLoading"), nullptr) << "the curtain is still closed";
    // The curtain still stood after 60 frames and must be gone after 360, although the menu never
    // reports that it is ready.
    world.Frames(300);  // without a main dialog the menu is never ready
    EXPECT_EQ(engine::The<engine::SceneSystem>().FindScene("SceneLoading"), nullptr);
    EXPECT_FALSE(core::GlobalContext::GetModel<app::ISceneModel>()->IsLoadingScene());
}

TEST_F(MenuSceneTest, ASceneThatIsNotThereLeavesTheMenuAsItIs) {
    Open<TestHome>();
    // Even with a curtain asked for, the failed load has to end the loading state and leave the
    // open dialogs alone.
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = {"Nowhere"}, .showCurtain = true});
    world.Frames(60);
    EXPECT_EQ(Shown(), "Home*");
    EXPECT_FALSE(core::GlobalContext::GetModel<app::ISceneModel>()->IsLoadingScene());
}

}
}
