/*
 * Opens the language dialog at two points of the screen, reads its cells and taps two of them, to
 * show that a language that is not ready is listed but cannot be chosen. The world is built by
 * hand in a fixed order: classes are registered, services bound, the language service initialized,
 * and then the dialog's view is placed below a screen with a controller. Taps come from a
 * simulated finger, and their effect is read back from the service and the controller.
 */
#include "meta/settings/language_selection_dialog.h"

#include <gmock/gmock.h>

#include "app/assets/asset_loading_service.h"
#include "engine/ui/finger.h"
#include "meta/classes.h"
#include "meta/settings/language_list_widget.h"
#include "toolbox/classes.h"
#include "ui/classes.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/localization/localized_world.h"

namespace quintara::meta {
namespace {

TEST(LanguageSelectionDialog, ChangesToALanguageThatIsReady) {
    StoringWorld world;
    toolbox::RegisterClasses();
    ui::RegisterClasses();
    RegisterClasses();
    BindService(std::make_shared<app::GameOptionsService>("gameOptions"));
    BindService(std::make_shared<ui::DialogControllerService>());
    BindService(std::make_shared<app::AssetLoadingService>());
    auto& assets = engine::The<engine::Assets>();
    auto& languages = assets.Load<ui::LocalizationDefinition>("texts/languages");
    // This language gets a name and nothing else, and a tap on it is expected to leave the dialog
    // open.
    auto& future = assets.Create<ui::LanguageDefinition>();
    future.languageName = "Afrikaans";
    languages.languages = {&future, languages.defaultLanguage, &assets.Load<ui::LanguageDefinition>("texts/de")};
    const auto service = BindService(std::make_shared<ui::LocalizationService>(languages));
    // Set before Initialize, so that the language does not depend on the locale of the machine.
    // English is expected to be the active one below.
    setenv("LC_ALL", "C", 1);
    service->Initialize();

    auto& screen = engine::NewObject("screen");
    screen.Add<engine::Canvas>();
    auto& view = Instantiate(assets.LoadTemplate("dialogs/language_selection"), &screen);
    auto& controller = screen.Add<ui::DialogController>();
    world.Frames(1);
    ui::OpenDialog(std::make_shared<LanguageSelectionDialogContext>(engine::Vector2{100, 200}));
    world.Frames(3);
    EXPECT_EQ(view.Find("Panel")->GetTransform().Position(), (engine::Vector3{100, 200, 0}));

    engine::The<engine::Screen>().Set({540, 1920}, 160, {0, 0, 540, 1920});  // the window becomes slimmer
    world.Frames(1);
    ui::OpenDialog(std::make_shared<LanguageSelectionDialogContext>(engine::Vector2{100, 1200}));
    EXPECT_EQ(view.Find("Panel")->GetTransform().Position(), (engine::Vector3{100, 1200, 0}));

    // Cells and names are gathered in the same order, so index 0 is Deutsch and index 2 is
    // Afrikaans, which stands first in the definition but is shown last.
    std::vector<engine::SceneObject*> cells;
    std::string names;
    for (auto* const cell : view.GetAllBelow<LanguageCellRenderer>(false)) {
        cells.push_back(&cell->Object());
        names += cell->Object().Find("Name")->Get<engine::Label>()->Text();
        names += cell->Object().Find("Active")->IsActive() ? "* " : " ";
    }
    EXPECT_EQ(names, "Deutsch English* Afrikaans ");

    engine::Finger finger(world);
    finger.Tap(*cells.at(2));
    EXPECT_TRUE(controller.IsDialogOpen<LanguageSelectionDialog>());
    finger.Tap(*cells.at(0));
    EXPECT_EQ(service->GetCurrentLanguage()->languageName, "Deutsch");
    EXPECT_FALSE(controller.IsDialogOpen<LanguageSelectionDialog>());
}

}
}
