#pragma once

#include "engine/ui/input/input_field.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::cheats {

// Lets a developer try the game on screens of other sizes.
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
    engine::Vector2 minRes{320, 640}, maxRes;
};

}
