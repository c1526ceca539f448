/*
 * Logs what is entered in the dialog. InitializeView connects the slider to the progress label and
 * the button to OnTest, which only writes to the log.
 */
#include "cheats/debug/achievement_test_dialog.h"

#include "core/logging/log_manager.h"

namespace quintara::cheats {

void AchievementTestDialog::Describe(engine::Description<AchievementTestDialog>& d) {
    using D = AchievementTestDialog;
    d.Base<ADialog>().Fields<&D::achievementId, &D::progressSlider, &D::progressTxt, &D::testButton>();
}

void AchievementTestDialog::InitializeView() {
    // Fills the label at the start, because the listener added below waits for a change of the
    // slider.
    progressTxt->SetText(ui::FixedLocalizedText(engine::Format("{0}", progressSlider->Value())));
    progressSlider->OnValueChanged.Add(engine::Bind<&AchievementTestDialog::OnProgressChanged>(this));
    testButton->OnClick.Add(engine::Bind<&AchievementTestDialog::OnTest>(this));
}

void AchievementTestDialog::OnTest() {
    // A slider value of 0.25 is logged as 25.
    core::Logger<AchievementTestDialog>().LogInfo("Testing achievement: {0} with progress = {1}", achievementId->Text(),
                                                  progressSlider->Value() * 100);
}

void AchievementTestDialog::OnCompleted(bool isSuccess, const std::string& error) {
    core::Logger<AchievementTestDialog>().LogInfo("Plugin returned: {0} with error message: {1}",
                                                  isSuccess ? "success" : "failure", error);
}

}
