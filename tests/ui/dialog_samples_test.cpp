/*
 * Opens every dialog that has a sample and checks that it comes to the front, fits and causes no
 * faults. The rows come from the sample table, and a dialog type without a sample gets an empty
 * row, so that leaving one out fails a test instead of going unnoticed. Each row is shown on all
 * devices of the table above the tests, each time in a new world, and is saved as a picture if a
 * folder is given.
 */
#include "ui/dialog_samples.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>

#include "app/services/run_faults.h"
#include "core/common/assembly_helper.h"
#include "engine/draw/painter.h"
#include "engine/scenes.h"
#include "engine/test_world.h"
#include "game_classes.h"
#include "player/account_signals.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/localization/localization_service.h"
#include "ui/misfits.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetService;
using engine::The;
using testing::IsEmpty;

struct SampleDevice {
    const char *language, *screen;
    engine::Vector2 size;
    engine::Rect safeArea;
};
// The small screen has a notch and the device's own buttons, so what fits there fits on the usual one, too.
constexpr SampleDevice sampleDevices[] = {
    {"en", "usual", {1080, 1920}, {0, 0, 1080, 1920}},
    {"en", "small", {720, 1280}, {0, 48, 720, 1144}},
    {"de", "small", {720, 1280}, {0, 48, 720, 1144}},
};

// The result names the test and begins the picture's file name. googletest accepts only letters,
// digits and underscores there, hence the rule for variants: "Full" of PopupDialog gives
// "PopupDialog_Full", an empty variant the type's name alone.
std::string NameOf(const DialogSample& sample) {
    return std::string(sample.dialogType.Name()) + (sample.variant.empty() ? "" : "_" + sample.variant);
}

// The samples, and a row without one for each dialog that has none. It runs before all tests, some of which register
// dialogs of their own.
std::vector<DialogSample> SampleRows() {
    RegisterGameClasses();
    // A copy, so that the rows added below do not end up in the shared table.
    auto rows = DialogSamples::All();
    for (const engine::Class* type : core::AssemblyHelper::GetTypesOfBaseType<ADialog>()) {
        const bool hasSample = std::ranges::find(rows, type->key, &DialogSample::dialogType) != rows.end();
        // A type that cannot be made needs no sample. The added row sets only the key; its empty
        // makeContext is what the test's first assertion reports.
        if (type->make && !hasSample) rows.push_back({type->key});
    }
    return rows;
}

void SavePicture(TestWorld& world, const std::filesystem::path& file) {
    engine::Painter painter;
    // The painter is a local object, so the stage has to let go of it again before the function
    // returns. One frame in between is enough to fill it.
    The<engine::Stage>().SetPainter(&painter);
    world.Frames(1);
    The<engine::Stage>().SetPainter(nullptr);
    std::filesystem::create_directories(file.parent_path());
    painter.Pixels().SavePng(file.string());
}

void ShowSample(const DialogSample& sample, const SampleDevice& device) {
    const std::string name = NameOf(sample) + "-" + device.language + "-" + device.screen;
    SCOPED_TRACE(name);
    TestWorld world;
    // It is created before the scene loads, so that faults during loading count too.
    const app::RunFaults faults;
    The<engine::Screen>().Set(device.size, The<engine::Screen>().DotsPerInch(), device.safeArea);
    The<engine::SceneSystem>().Load("Dialogs");
    world.Frames(3);
    const auto localization = GetService<LocalizationService>();
    // The language is chosen before the dialog opens, so the dialog is measured with the texts of
    // that language.
    localization->ChangeLanguage(localization->GetLanguage(device.language));
    core::GlobalContext::GetSignal<player::LoadLocalPlayerDataSignal>().Dispatch();  // the server answers only players
    world.Frames(10, 0.1);

    DialogController& controller = *engine::Ref(GetService<DialogControllerService>()->Controller());
    controller.OpenDialog({sample.dialogType, sample.makeContext()});
    ADialog* const dialog = controller.GetDialog(sample.dialogType, false);
    // A failed ASSERT leaves only this function; the caller's loop still tries the other devices.
    ASSERT_TRUE(dialog && dialog->IsOpen()) << "It does not open";
    sample.whenOpen(*dialog);
    // Gives opening animations time to end before the picture is taken and the layout is measured.
    world.Frames(20, 0.1);
    if (const char* const folder = std::getenv("DIALOG_PICTURES")) {
        SavePicture(world, std::filesystem::absolute(folder) / (name + ".png"));
    }
    const ADialog* const front = controller.GetForegroundDialog();
    EXPECT_TRUE(front == dialog) << (front ? front->Object().name : "nothing") << " is in front";
    EXPECT_THAT(FindMisfits(dialog->Object()), IsEmpty());

    // The dialog is closed before the faults are read, so that those raised by closing are found
    // as well.
    controller.CloseAllDialogs();
    world.Frames(2);
    EXPECT_THAT(faults.Exceptions(), IsEmpty());
    EXPECT_THAT(faults.Errors(), IsEmpty());
}

using EveryDialog = testing::TestWithParam<DialogSample>;

TEST_P(EveryDialog, OpensAndFits) {
    ASSERT_TRUE(GetParam().makeContext) << "It has no row in a dialog_samples.cpp; see tests/ui/dialog_samples.h";
    for (const SampleDevice& device : sampleDevices) ShowSample(GetParam(), device);
}

// googletest calls SampleRows while it is being initialized from main, not while static objects
// are built. By then the samples of all linked files are in the table, whatever order they were
// built in.
INSTANTIATE_TEST_SUITE_P(, EveryDialog, testing::ValuesIn(SampleRows()),
                         [](const auto& row) { return NameOf(row.param); });

}
}
