/*
 * Declares a test dialog whose only state is in its widgets: the slider feeds the label, and the
 * button reads the id and the slider when pressed.
 */
#pragma once

#include <string>

#include "engine/ui/input/button.h"
#include "engine/ui/input/input_field.h"
#include "engine/ui/input/slider.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::cheats {

// For developers: only logs an achievement id and a progress.
class AchievementTestDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<AchievementTestDialog>& d);
    static void OnCompleted(bool isSuccess, const std::string& error);

protected:
    void InitializeView() override;

private:
    void OnProgressChanged(float progress) { progressTxt->SetText(ui::LocalizedPercentage(progress)); }
    void OnTest();

    // InitializeView uses the label, the slider and the button without a null check, so they must
    // be set before it runs.
    engine::Ref<engine::InputField> achievementId;
    engine::Ref<engine::Slider> progressSlider;
    engine::Ref<ui::LocalizedTextComponent> progressTxt;
    engine::Ref<engine::Button> testButton;
};

}
