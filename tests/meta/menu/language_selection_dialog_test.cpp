/*
 * Builds the language dialog from its template with just the services bound here, instead of
 * starting the whole game, and taps its cells. The services have to be bound and the controller
 * added before the signal asks for the dialog. The cells are then read into one string, in which a
 * star marks the active language.
 */
#include "meta/menu/language_selection_dialog.h"

#include <gmock/gmock.h>

#include "app/assets/asset_loading_service.h"
#include "engine/ui/finger.h"
#include "meta/classes.h"
#include "toolbox/classes.h"
#include "ui/classes.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/localization/localized_world.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetSignal;

TEST(LanguageSelectionDialog, ChangesToALanguageThatIsReady) {
    StoringWorld world;
    toolbox::RegisterClasses();
    meta::RegisterClasses();
    RegisterClasses();
    BindService(std::make_shared<app::GameOptionsService>("gameOptions"));
    BindService(std::make_shared<DialogControllerService>());
    BindService(std::make_shared<app::AssetLoadingService>());
    auto& assets = engine::The<engine::Assets>();
    auto& languages = assets.Load<LocalizationDefinition>("texts/languages");
    auto& future = assets.Create<LanguageDefinition>();
    future.languageName = "Afrikaans";
    // Put first in the definition but expected last among the cells, so the cells do not simply
    // follow the definition's order.
    languages.languages.insert(languages.languages.begin(), &future);
    const auto service = BindService(std::make_shared<LocalizationService>(languages));
    // Set before Initialize, so that the locale of the machine does not decide which language is
    // active at the start.
    setenv("LC_ALL", "C", 1);
    service->Initialize();

    auto& screen = engine::NewObject("screen");
    screen.Add<engine::Canvas>();
    auto& view = Instantiate(assets.LoadTemplate("dialogs/language_selection"), &screen);
    auto& controller = screen.Add<DialogController>();
    world.Frames(1);
    GetSignal<OpenDialogSignal>().Dispatch<LanguageSelectionDialog>(
        std::make_shared<meta::LanguageSelectionDialogContext>(engine::Vector2{100, 200}));
    world.Frames(3);
    EXPECT_EQ(view.Find("Pivot")->GetTransform().Position(), (engine::Vector3{100, 200, 0}));
    std::vector<engine::SceneObject*> cells;
    std::string names;
    for (auto* const cell : view.GetAllBelow<meta::LanguageCellRenderer>(false)) {
        cells.push_back(&cell->Object());
        names += cell->Object().Find("Name")->Get<engine::Label>()->Text();
        names += cell->Object().Find("Active")->IsActive() ? "* " : " ";
    }
    EXPECT_EQ(names, "Deutsch English* Afrikaans ");

    engine::Finger finger(world);
    // The added language has nothing but a name: tapping it leaves the dialog open, while a
    // language that is ready is switched to and closes it.
    finger.Tap(*cells.at(2));
    EXPECT_TRUE(controller.IsDialogOpen<LanguageSelectionDialog>());
    finger.Tap(*cells.at(0));
    EXPECT_EQ(service->GetCurrentLanguage()->languageName, "Deutsch");
    EXPECT_FALSE(controller.IsDialogOpen<LanguageSelectionDialog>());
}

}
}
