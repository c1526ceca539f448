/*
 * Checks when a popup, a tooltip and the keyboard dialog close. The first two are opened by a tap
 * on a shared button whose listener calls Show, and are judged by the alpha of their Body after a
 * wait. The dialog is opened through a context, whose callback collects the answers that are
 * compared at the end.
 */
#include "app/assets/asset_loading_service.h"
#include "meta/widgets/buttons.h"
#include "meta/widgets/keyboard_input_dialog.h"
#include "meta/widgets/popup_widget.h"
#include "meta/widgets/tooltip_widget.h"
#include "meta/widgets/widget_test.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {
namespace {

class PopupsTest : public WidgetTest {
protected:
    // Runs the world for 24 frames before it looks, so that a fade has time to end. A call
    // therefore moves the test forward as well.
    bool IsSeen(const engine::Component& widget) {
        Wait(0.4);
        return Child(widget, "Body").Get<engine::CanvasGroup>()->Alpha() > 0;
    }

    LabelButton& opener = Show<LabelButton>("label_button", {0, -600});
};

TEST_F(PopupsTest, APopupClosesWithTheNextTouchThatIsWhollyOutside) {
    auto& popup = Show<PopupWidget>("popup");
    EXPECT_FALSE(IsSeen(popup));
    opener.AddListener([&] { popup.Show(&opener, {100, 200}); });
    finger.Tap(opener.Object());
    EXPECT_TRUE(IsSeen(popup));
    const engine::Vector2 inside = engine::Finger::MiddleOf(Child(popup, "Body/Panel")), outside{20, 20};
    // Each drag has one end inside the panel, first its start and then its end, so neither may
    // close the popup.
    finger.Drag(inside, outside, 3);
    finger.Drag(outside, inside, 3);
    EXPECT_TRUE(IsSeen(popup));
    TapElsewhere();
    EXPECT_FALSE(IsSeen(popup));
}

TEST_F(PopupsTest, ATooltipPointsAtItsPlaceUntilTheNextTouch) {
    auto& tooltip = Show<TooltipWidget>("tooltip");
    opener.AddListener([&] { tooltip.Show({300, 200}); });
    const auto rightClickElsewhere = [&] {
        for (const bool isDown : {true, false}) {
            engine::The<engine::Input>().Add(engine::OtherButtonEvent{3, isDown, {20, 20}});
            world.Frames(1);
        }
    };
    for (const auto& touch :
         {std::function<void()>([&] { TapElsewhere(); }), std::function<void()>(rightClickElsewhere)}) {
        finger.Tap(opener.Object());
        EXPECT_TRUE(IsSeen(tooltip));
        // Only the height moves the tooltip itself: for {300, 200} its x stays 0, and the tip
        // below it goes to 300.
        EXPECT_EQ(tooltip.GetTransform().Position(), (engine::Vector3{0, 200, 0}));
        EXPECT_EQ(Child(tooltip, "Body/Tip").GetTransform().Position(), (engine::Vector3{300, 200, 0}));
        touch();
        EXPECT_FALSE(IsSeen(tooltip));
    }
}

TEST_F(PopupsTest, TheKeyboardDialogAnswersOnceHoweverItIsClosed) {
    BindService(std::make_shared<ui::DialogControllerService>());
    BindService(std::make_shared<app::AssetLoadingService>());
    auto& view = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("dialogs/keyboard_input"), &screen);
    screen.Add<ui::DialogController>();
    world.Frames(1);
    const std::function<void()> ways[] = {[&] { finger.Tap(*view.Find("Panel/Buttons/Confirm")); },
                                          [&] { finger.Tap(*view.Find("Panel/Buttons/Cancel")); },
                                          [&] { view.Get<ui::ADialog>()->RequestClose(); }};
    std::vector<std::string> answers;
    for (const auto& close : ways) {
        const auto context = std::make_shared<KeyboardInputDialogContext>(
            [&](bool isConfirmed, const std::string& text) { answers.push_back((isConfirmed ? "+" : "-") + text); });
        context->charLimit = 4;
        ui::OpenDialog(context);
        Wait(0.5);
        auto& field = *view.GetBelow<engine::InputField>();
        EXPECT_TRUE(field.IsSelected());
        // From the second round on, this also shows that the text typed in the round before is
        // gone.
        EXPECT_EQ(field.Text(), "");
        field.Insert("Odalys");
        close();
        Wait(0.5);
        EXPECT_FALSE(view.Get<ui::ADialog>()->IsOpen());
    }
    // The limit of 4 cuts Odalys to Odal. Cancel and RequestClose drop the typed text, and each
    // closing adds exactly one answer.
    EXPECT_THAT(answers, testing::ElementsAre("+Odal", "-", "-"));
}

}
}
