#pragma once

#include "cheats/debug/ui_toggler.h"
#include "engine/ui/input/dropdown.h"
#include "ui/dialogs/adialog.h"

namespace quintara::cheats {

// A developer tool that hides and shows parts of the screen by their tags.
class UIToggleDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<UIToggleDialog>& d);

protected:
    void InitializeView() override;

private:
    void Toggle(bool isVisible) const;

    engine::Ref<engine::Dropdown> uiTagDropdown;
    engine::Ref<engine::Button> showButton, hideButton;
};

}
