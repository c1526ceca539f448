/*
 * Declares a dialog that takes a width and a height and keeps them between a fixed minimum and a
 * maximum found at run time.
 */
#pragma once

#include "engine/ui/input/input_field.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::cheats {

// A developer tool that changes the size of the screen.
//
//     ./run --open ResolutionSettingDialog
class ResolutionSettingDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ResolutionSettingDialog>& d);

protected:
    void InitializeView() override;
    void OnOpen() override;

private:
    void Confirm();

    engine::Ref<engine::Button> confirmButton;
    engine::Ref<engine::InputField> sizeXInput, sizeYInput;
    engine::Ref<ui::LocalizedTextComponent> maxSizeX, maxSizeY;
    // `maxRes` is set in InitializeView, and Confirm depends on it.
    engine::Vector2 minRes{320, 640}, maxRes;
};

}
