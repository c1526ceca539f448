/*
 * Checks the popup dialog from the player's side: what can be read on it, what its buttons, the
 * back key and the tick box do, and in which order its callbacks come. Question() builds a context
 * whose callbacks append words to happened, Press() taps a button by its text, and the tests
 * compare the collected words and the open stack. One popup dialog serves all questions, so a new
 * one replaces what is shown.
 */
#include "ui/dialogs/popup.h"

#include "app/context/application_signals.h"
#include "engine/ui/input/button.h"
#include "ui/dialogs/dialog_test.h"

namespace quintara::ui {
namespace {

class PopupTest : public DialogTest {
protected:
    // The callbacks hold this and write to happened. In the destructor's body the members still
    // exist; later they would be gone.
    ~PopupTest() override { core::GlobalContext::GetSignal<CloseAllDialogsSignal>().Dispatch(); }  // they tell us

    // The text should start with "Test", because Texts() filters by that. Question("TestA", 2)
    // gets the buttons "TestA1" and "TestA2".
    std::shared_ptr<PopUpDialogContext> Question(const std::string& text, int buttons) {
        auto popup = std::make_shared<PopUpDialogContext>("Test-" + text);
        popup->messageText = FixedLocalizedText(text);
        popup->closeCallback = [this] { happened += "closed "; };
        for (int i = 1; i <= buttons; ++i) {
            const std::string label = text + std::to_string(i);
            // The label is captured by value, since the callback runs long after this loop.
            popup->AddButton(FixedLocalizedText(label), [this, label] { happened += label + " "; });
        }
        return popup;
    }

    // All texts of the popup that can be read, and its buttons among them.
    std::vector<std::string> Texts() {
        std::vector<std::string> texts;
        for (const auto* label : Dialog<PopupDialog>().Object().GetAllBelow<engine::Label>(false)) {
            // Skips the labels that the popup's template brings along.
            if (label->Text().find("Test") == 0) texts.push_back(label->Text());
        }
        return texts;
    }
    void Press(const std::string& text) {
        for (auto* const label : Dialog<PopupDialog>().Object().GetAllBelow<engine::Label>(false)) {
            if (label->Text() == text) return finger.Tap(label->Object());
        }
        // FAIL() returns from this function only, which therefore has to be void; the calling test
        // goes on.
        FAIL() << "there is no " << text;
    }

    engine::Finger finger{world};
    std::string happened;
};

TEST_F(PopupTest, AButtonClosesItAndThenCallsBack) {
    Open<PopupDialog>(Question("TestA", 3));
    world.Frames(1);
    EXPECT_THAT(Texts(), testing::ElementsAre("TestA", "TestA1", "TestA2", "TestA3"));
    Press("TestA2");
    // The popup is closed first and the button's own callback follows, so that callback can
    // already open something else.
    EXPECT_EQ(happened, "closed TestA2 ");
    EXPECT_EQ(Shown(), "");
    Open<PopupDialog>(Question("TestB", 1));
    EXPECT_THAT(Texts(), testing::ElementsAre("TestB", "TestB1"));
}

TEST_F(PopupTest, TheNextOneTakesItsPlace) {
    Open<PopupDialog>(Question("TestA", 2));
    const auto next = Question("TestB", 1);
    // The button then only calls back: "closed " is missing from the result, and the popup stays
    // open.
    next->closeAutomatically = false;
    next->messageText = {};
    Open<PopupDialog>(next);
    world.Frames(1);
    EXPECT_EQ(happened, "") << "nobody answered the first";
    EXPECT_THAT(Texts(), testing::ElementsAre("TestB1")) << "the old text is gone";
    Press("TestB1");
    EXPECT_EQ(happened, "TestB1 ");
    EXPECT_EQ(Shown(), "PopupDialog*");
}

TEST_F(PopupTest, TheNextErrorMayComeFromTheAnswerToTheFirst) {
    auto first = Question("TestA", 1);
    // Opens the next question in the middle of closing the first. The rest of that closing must
    // not take the new popup away.
    first->closeCallback = [this] { Open<PopupDialog>(Question("TestB", 1)); };
    Open<PopupDialog>(first);
    world.Frames(1);
    Press("TestA1");
    EXPECT_EQ(Shown(), "PopupDialog*");
    EXPECT_THAT(Texts(), testing::ElementsAre("TestB", "TestB1"));
    // Pressed without a frame in between, the new button must not react; after the longer frame
    // below, the same press counts.
    Press("TestB1");
    EXPECT_EQ(Shown(), "PopupDialog*") << "a double tap answers only the first";
    world.Frames(1, 0.5);
    Press("TestB1");
    EXPECT_EQ(Shown(), "");
}

TEST_F(PopupTest, TheBackKeyClosesItIfItMay) {
    const auto pressBack = [this] {
        // Dispatched directly, because this fixture adds no listener for keys.
        core::GlobalContext::GetSignal<app::BackButtonPressedSignal>().Dispatch();
        return Shown() + std::exchange(happened, "");
    };
    const auto popup = Question("TestA", 1);
    popup->allowBackButton = false;
    Open<PopupDialog>(popup);
    EXPECT_EQ(pressBack(), "PopupDialog*");
    Open<PopupDialog>(Question("TestB", 1));
    // Just one "closed " comes, from the second question. The first was replaced without an
    // answer, and its ban on the back key went with it.
    EXPECT_EQ(pressBack(), "closed ");
    Open<PopupDialog>();
    EXPECT_EQ(Shown(), "") << "without a question";
}

TEST_F(PopupTest, ThePlayerMaySayThatHeHasSeenItOften) {
    for (const bool isTicked : {false, true}) {
        const auto popup = Question("TestA", 1);
        popup->showOnceCallback = [this] { happened += "never again "; };
        Open<PopupDialog>(popup);
        auto* const toggle = Dialog<PopupDialog>().Object().GetBelow<ToggleWidget>(false);
        // Ends the test here if the tick box is missing, as the next line would dereference null.
        ASSERT_TRUE(toggle);
        if (isTicked) toggle->UserActionToggle();
        CloseCurrent();
        // The tick is reported before the closing, and only if it is set at that moment.
        EXPECT_EQ(std::exchange(happened, ""), isTicked ? "never again closed " : "closed ");
    }
    // Without a showOnceCallback the tick box of the earlier questions must no longer be shown.
    Open<PopupDialog>(Question("TestB", 1));
    EXPECT_EQ(Dialog<PopupDialog>().Object().GetBelow<ToggleWidget>(false), nullptr);
}

}
}
