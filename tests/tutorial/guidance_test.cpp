/*
 * Drives the guided hints and dialogues of a tutorial with a simulated finger on a small screen
 * and checks where a tap ends up. `GuidanceTest` puts two buttons with tap counters on a canvas
 * next to a tutorial controller; a test starts one step, lets time pass in frames and then looks
 * at the counters and at whether the controller still runs. Tests of that fixture also fail when
 * exceptions or errors were recorded during the run. The last two tests cover whether the texts
 * fit their panels and how a pling is scaled to its target.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "app/context/application_signals.h"
#include "app/services/run_faults.h"
#include "engine/scenes.h"
#include "engine/ui/finger.h"
#include "engine/ui/input/button.h"
#include "game_classes.h"
#include "tutorial/dialogue_tutorial_panel.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/guided_ui_tutorial_step.h"
#include "tutorial/tutorial_controller.h"
#include "tutorial/tutorial_pling.h"
#include "tutorial/tutorial_ui_panel.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup_dialog.h"
#include "ui/localization/localization_service.h"
#include "ui/localization/text_table.h"
#include "ui/misfits.h"

namespace quintara::tutorial {
namespace {

using core::GlobalContext::GetService;
using engine::The;
using testing::IsEmpty;

constexpr const char* linePath = "Scene/Safe/Box/Line";

// A small screen with a notch.
struct SmallDevice {
    SmallDevice() {
        RegisterGameClasses();
        The<engine::Screen>().Set({720, 1280}, 300, {0, 48, 720, 1144});
        The<engine::SceneSystem>().Load("Dialogs");
        world.Frames(3);
    }

    // As a base of the fixture this is built before the canvas, controller and finger and
    // destroyed after them, so the world outlives what lives in it.
    TestWorld world;
    const app::RunFaults faults;
};

// Two buttons, and a tutorial's controller.
class GuidanceTest : public testing::Test, protected SmallDevice {
protected:
    GuidanceTest() { canvas.Add<engine::Canvas>().SetSorting({engine::ESortingLayer::UI, 1}); }
    ~GuidanceTest() override {
        EXPECT_THAT(faults.Exceptions(), IsEmpty());
        EXPECT_THAT(faults.Errors(), IsEmpty());
    }

    // Frames last 0.05 s, 20 to the second. Adding 0.5 rounds the count, as the cast alone would
    // drop a frame whenever the product came out just below a whole number; 1.2 s makes 24 frames.
    void Wait(double seconds) { world.Frames(static_cast<int>(seconds * 20 + 0.5), 0.05); }
    void Tap(engine::Vector2 place) {
        finger.Down(place);
        finger.Up();
        world.Frames(3);
    }
    void Tap(const engine::SceneObject& object) { Tap(engine::Finger::MiddleOf(object)); }
    template<class Step> void Start(auto&&... arguments) {
        TutorialSteps steps;
        steps.Add<Step>(std::forward<decltype(arguments)>(arguments)...);
        controller->RegisterSteps(steps);
        controller->StartTutorial();
    }
    // The click handler keeps a reference to `taps`, which must live as long as the button can be
    // tapped.
    engine::SceneObject& AddButton(const char* name, float y, int& taps) {
        engine::SceneObject& button = engine::NewObject(name, &canvas);
        button.GetTransform().SetAnchoredPosition({0, y});
        button.GetTransform().SetSizeDelta({300, 150});
        button.Add<engine::Image>();
        button.Add<engine::Button>().OnClick.Add(engine::Bind(&button, [&taps] { ++taps; }));
        return button;
    }

    engine::SceneObject& canvas = engine::NewObject("Canvas");
    const engine::Ref<TutorialController> controller =
        engine::Instantiate(The<engine::Assets>().LoadTemplate("tutorial/controller")).Get<TutorialController>();
    engine::Finger finger{world};

    int playTaps = 0, shopTaps = 0;
    engine::SceneObject& play = AddButton("Play", -300, playTaps);
    engine::SceneObject& shop = AddButton("Shop", 300, shopTaps);
};

TEST_F(GuidanceTest, OnlyTheTargetCanBeTapped) {
    Start<GuidedUiTutorialStep>(GuidedUi{.targets = {"Play"}});
    Wait(0.3);
    Tap(play);
    EXPECT_EQ(playTaps, 0) << "It was too early";
    Wait(1);
    Tap(shop);
    EXPECT_EQ(shopTaps, 0);
    const engine::Rect target = ScreenRect(play);
    // Lands 3 beyond the edge of the button, where a tap must neither count nor end the step.
    Tap({target.Center().x, target.Max().y + 3});
    EXPECT_TRUE(controller->IsRunning()) << "That was the frame";
    Tap(play);
    EXPECT_EQ(playTaps, 1);
    EXPECT_FALSE(controller->IsRunning());
}

TEST_F(GuidanceTest, ATapThatGoesOnReachesNothingInTheDark) {
    for (const bool isDark : {true, false}) {
        GuidedUi ui{.hint = "tutorial_lvl3_hint3"};
        // Replaces the whole `ui`, hint included. With a context panel even a tap on the target
        // just ends the step; with the hint alone it also reaches the button.
        if (isDark) ui = {.targets = {"Play"}, .contextPanel = app::AssetReference("tutorial/notice")};
        Start<GuidedUiTutorialStep>(ui);
        Wait(1.2);
        Tap(play);
        EXPECT_EQ(playTaps, isDark ? 0 : 1);
        EXPECT_FALSE(controller->IsRunning());
    }
}

TEST_F(GuidanceTest, ATapCountsAsSoonAsItHasLedToWhatIsAwaited) {
    bool isDone = false;
    Start<GuidedUiTutorialStep>(GuidedUi{.targets = {"Play"}, .userActionValid = [&] { return isDone; }});
    Wait(1.2);
    isDone = true;
    Wait(0.5);
    EXPECT_TRUE(controller->IsRunning()) << "Nobody has tapped";
    isDone = false;
    // The tap comes too early but is remembered: once the condition holds, 2 s later, the step
    // ends without a second one.
    Tap(play);
    Wait(2);
    EXPECT_TRUE(controller->IsRunning());
    isDone = true;
    Wait(0.2);
    EXPECT_FALSE(controller->IsRunning());
}

TEST_F(GuidanceTest, NobodyIsLockedIn) {
    ui::ShowNotice("NoConnection", ui::EmptyText(), ui::EmptyText());
    Start<GuidedUiTutorialStep>(GuidedUi{.targets = {"Play"}});
    Wait(1.2);
    Tap(The<engine::SceneSystem>().FindActive<ui::PopUpButton>()->Object());
    Wait(1);
    EXPECT_FALSE(GetService<ui::DialogControllerService>()->Controller()->GetForegroundDialog())
        << "The hint steps aside for the popup";

    play.SetActive(false);
    Wait(1);
    // The target has been gone for about 1 s. Taps elsewhere stay blocked until it has been
    // missing longer, and by the next try, after about 4 s, they get through.
    Tap(shop);
    EXPECT_EQ(shopTaps, 0) << "The target may come back";
    Wait(3);
    Tap(shop);
    EXPECT_EQ(shopTaps, 1);
    play.SetActive(true);
    Wait(0.5);
    Tap(shop);
    EXPECT_EQ(shopTaps, 1);
    play.GetTransform().SetAnchoredPosition({2000, -300});  // swiped away
    // The button stays active here, so a target outside the screen has to release the other
    // buttons just like a hidden one.
    Wait(4);
    Tap(shop);
    EXPECT_EQ(shopTaps, 2);
}

TEST_F(GuidanceTest, ADialogueIsReadWithTapsAndTheBackKey) {
    TutorialDialogue dialogue;
    engine::FromJson(dialogue, R"({"dialogueEntries": [
        {"text": ["tutorial_lvl1_1", "tutorial_lvl1_2"], "rightCharacter": "heroes/odalys/hero"},
        {"text": [], "leftCharacter": "heroes/bram/hero"}]})");
    bool mayBegin = false;
    Start<DialogueTutorialStep>(dialogue, [&] { return mayBegin; });
    Wait(1.5);
    const auto& line = *controller->Object().GetBelow<DialogueTutorialPanelScript>()->Object().Find(linePath);
    const auto lineText = [&] { return line.Get<engine::Label>()->Text(); };
    EXPECT_EQ(lineText(), "");
    mayBegin = true;
    Wait(0.5);
    const std::string first = lineText();
    EXPECT_NE(first, "");
    // The label already holds its full text, which is why this tap leaves `lineText` unchanged and
    // the next one changes it.
    Tap(shop);  // shows the whole line
    Wait(0.3);
    EXPECT_EQ(lineText(), first);
    Tap(shop);
    Wait(0.1);
    EXPECT_NE(lineText(), first);
    Wait(4);
    EXPECT_TRUE(controller->IsRunning());
    core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
    Wait(2);
    EXPECT_FALSE(controller->IsRunning());
    EXPECT_EQ(shopTaps, 0);
}

TEST_F(GuidanceTest, ADialogueOpensWithItsBackground) {
    The<engine::PictureCache>().SetDefersRasterizing(false);  // as in a window: another thread reads it
    TutorialDialogue dialogue;
    engine::FromJson(dialogue, R"({"dialogueEntries": [], "background": "art/arena/harbour_sky.svg"})");
    Start<DialogueTutorialStep>(dialogue);
    const engine::SceneObject& panel = controller->Object().GetBelow<DialogueTutorialPanelScript>()->Object();
    const auto& background = *panel.Find("Background");
    const auto isVisible = [&] { return panel.Find("Shade")->Get<engine::CanvasGroup>()->Alpha() > 0; };
    int frames = 0;
    // Frames advance the simulated time alone; the thread that reads the picture needs real time,
    // hence the sleep. The limit of 1000 frames ends the loop if the panel does not appear.
    do {
        world.Frames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    } while (++frames < 1000 && !isVisible());
    // No frame passes after the panel has become visible, so the background has to be there at
    // that very moment.
    EXPECT_TRUE(isVisible() && background.IsActive());
    EXPECT_TRUE(background.Get<engine::Image>()->GetSprite().picture);
}

// What the mentor says, in all languages, each text in the panel that shows it.
TEST_F(GuidanceTest, EveryTextFits) {
    const auto localization = GetService<ui::LocalizationService>();
    auto& assets = The<engine::Assets>();
    auto& hint = *engine::Instantiate(assets.LoadTemplate("tutorial/panel"), &canvas).Get<TutorialUIPanelScript>();
    engine::SceneObject& dialogue = engine::Instantiate(assets.LoadTemplate("tutorial/dialogue"), &canvas);
    auto& line = *dialogue.Find(linePath)->Get<ui::LocalizedTextComponent>();
    // Brings the dialogue to an open entry first, so that the line is measured in the layout in
    // which it is read.
    for (const char* const trigger : {"Open", "ShowNextEntry"}) {
        dialogue.Get<engine::Animator>()->SetTrigger(trigger);
        Wait(0.5);
    }
    for (const char* const language : {"en", "de"}) {
        localization->ChangeLanguage(localization->GetLanguage(language));
        for (const auto& [key, text] : ui::ReadTextTable(language)) {
            if (!key.starts_with("tutorial_") || key.ends_with("_title")) continue;
            SCOPED_TRACE(key);
            const bool isHint = key.ends_with("_text");
            // `ShowText` takes the key without its ending: `tutorial_lvl3_hint3_text`, for
            // example, loses the 5 characters of `_text`.
            if (isHint)
                hint.ShowText(key.substr(0, key.size() - 5));
            else
                line.SetKey(key);
            world.Frames(2, 0.5);
            EXPECT_THAT(ui::FindMisfits(isHint ? hint.Object() : line.Object()), IsEmpty());
        }
    }
}

TEST(Plings, FitTheirTarget) {
    using enum EPlingScalingModes;
    // The target is twice as wide as the pling and equally high, so the ratios are 2 and 1: `Max`
    // and `Min` use one of them for both axes, `Separated` keeps each for its own.
    const auto scale = [](auto mode) { return TutorialPlingController::GetScale({50, 50}, {100, 50}, mode); };
    EXPECT_EQ(scale(Max), (engine::Vector2{2, 2}));
    EXPECT_EQ(scale(Min), (engine::Vector2{1, 1}));
    EXPECT_EQ(scale(Separated), (engine::Vector2{2, 1}));
}

}
}
