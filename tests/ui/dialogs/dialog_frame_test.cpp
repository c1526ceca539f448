/*
 * Opens a small dialog inside the game's own frame templates and checks what the frame adds: a
 * title, a layout without misfits and ways to close by finger. Each case starts a new world,
 * changes the loaded template in place and lists it under the dialog's type name, so opening the
 * dialog by type builds it from that template.
 */
#include "ui/dialogs/dialog_frame.h"

#include "engine/scenes.h"
#include "game_classes.h"
#include "ui/dialogs/dialog_provider_definition.h"
#include "ui/dialogs/dialog_test.h"
#include "ui/misfits.h"

namespace quintara::ui {
namespace {

// With the game's own root templates.
TEST(DialogFrame, GivesItsDialogATitleAndWaysToClose) {
    const struct {
        const char *root, *frame, *shown;
        bool closesOutside;
    } cases[] = {
        {"dialogs/modal", "{}", "Home Shop*", true},
        {"dialogs/modal", R"({"closesOnShade": false})", "Home Shop*", false},
        {"dialogs/full_screen", "{}", "Home- Shop*", false},
    };
    for (const auto& [root, frame, shown, closesOutside] : cases) {
        SCOPED_TRACE(std::string(root) + frame);
        TestWorld world;
        RegisterGameClasses();
        engine::Classes::Register<TestHome, TestShop>();
        engine::The<engine::SceneSystem>().Load("Dialogs");
        world.Frames(3);
        auto& controller = *core::GlobalContext::GetService<DialogControllerService>()->Controller();
        engine::SceneObject& authored = engine::The<engine::Assets>().LoadTemplate(root);
        authored.Add<TestShop>();
        // The case's setting goes in first, then the title key. Each call changes only the fields
        // it names, so "{}" keeps the authored behaviour.
        FromJson(*authored.Get<DialogFrame>(), frame);
        FromJson(*authored.Get<DialogFrame>(), R"({"titleKey": "button_ok_popUp"})");
        engine::The<engine::Assets>()
            .Load<DialogProviderDefinition>("dialogs/all")
            .entries.push_back({"TestShop", root});

        // Thirty frames let the opening run out; a full-screen dialog hides the one below it only
        // after that.
        const auto open = [&] {
            OpenDialog<TestShop>();
            world.Frames(30);
        };
        OpenDialog<TestHome>();
        open();
        EXPECT_EQ(ShownDialogs(controller), shown);
        const engine::SceneObject& view = controller.GetForegroundDialog()->Object();
        EXPECT_EQ(view.GetBelow<engine::Label>()->Text(), "OK");
        EXPECT_THAT(FindMisfits(view), testing::IsEmpty());

        engine::Finger finger(world);
        // This point near the corner lies outside the modal's panel. In the full-screen case it
        // falls on the dialog itself and must close nothing.
        finger.Down({20, 20});
        finger.Up();
        EXPECT_EQ(controller.IsDialogOpen<TestShop>(), !closesOutside);
        // Brings the dialog back where the tap closed it. The reference in view is used again
        // afterwards, so the dialog's object has to outlive its closing.
        open();
        finger.Tap(view.GetAllBelow<engine::Button>().back()->Object());
        EXPECT_EQ(ShownDialogs(controller), "Home*");
    }
}

}
}
