/*
 * Prepares scenes that show a single dialog and loads them with the game's own classes and files.
 * The first test covers names and data that PrepareDialog refuses and a popup filled from JSON.
 * The second opens the dialogs of the provider definition without any context. Classes are
 * registered first in both tests, because dialogs are looked up by class name.
 */
#include "startup/open_dialog.h"

#include <gmock/gmock.h>

#include "app/services/run_faults.h"
#include "engine/scenes.h"
#include "engine/test_world.h"
#include "game_classes.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/dialog_provider_definition.h"
#include "ui/dialogs/popup_dialog.h"

namespace quintara::startup {
namespace {

// Uses the game's own files.
TEST(OpenDialog, ShowsOneDialogWithAContextFromData) {
    TestWorld world;
    RegisterGameClasses();
    // The three refusals differ: a name that is unknown, a class that is no dialog, and data for a
    // dialog that takes no context.
    EXPECT_THROW(PrepareDialog("NoSuchDialog", ""), engine::Error);
    EXPECT_THROW(PrepareDialog("Animator", ""), engine::Error);
    EXPECT_THROW(PrepareDialog("VibrationTestDialog", R"({"text": "it takes none"})"), engine::DataError);

    const std::string scene = PrepareDialog(
        "PopupDialog", R"({"headerText": "Hello there", "buttons": [{"buttonLabelKey": "button_ok_popUp"}]})");
    engine::The<engine::SceneSystem>().Load(scene);
    world.Frames(60);  // the player logs in first
    auto* const popup = engine::The<engine::SceneSystem>().FindActive<ui::PopupDialog>();
    // Stops the test before the popup is dereferenced below.
    ASSERT_TRUE(popup && popup->IsOpen());
    EXPECT_EQ(popup->Object().Find("Panel/Plate/Header")->Get<engine::Label>()->Text(), "Hello there");
    // The data lists one button, so one must exist.
    EXPECT_EQ(popup->Object().Find("Panel/Buttons")->GetAllBelow<ui::PopUpButton>(false).size(), 1u);
}

// Data cannot describe every context.
TEST(OpenDialog, NoDialogFailsWithoutAContext) {
    TestWorld world;
    const app::RunFaults faults;
    RegisterGameClasses();
    engine::The<engine::SceneSystem>().Load(PrepareDialog("QuestDetailsDialog", ""));
    world.Frames(60);
    EXPECT_THAT(faults.Errors(), testing::ElementsAre(testing::HasSubstr("QuestDetailsDialog has closed at once")));
    // Fetched after the prepared scene has run, and then used for every dialog in the loop.
    auto& dialogs = *core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    for (const auto& [name, path] :
         engine::The<engine::Assets>().Load<ui::DialogProviderDefinition>("dialogs/all").entries) {
        SCOPED_TRACE(name);
        dialogs.OpenDialog({engine::Classes::Find(name)->key, nullptr});
        world.Frames(3);
        // Closing comes before the check, so an exception thrown while closing counts as well.
        // Only exceptions are checked here: an error such as the one above is an accepted outcome
        // for a dialog without its context.
        dialogs.CloseAllDialogs();
        EXPECT_THAT(faults.Exceptions(), testing::IsEmpty());
    }
}

}
}
