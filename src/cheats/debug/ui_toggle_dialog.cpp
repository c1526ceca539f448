/*
 * Fills a dropdown with the names of the UI tags and passes the chosen tag to the world's
 * UIToggler when a button is clicked.
 */
#include "cheats/debug/ui_toggle_dialog.h"

namespace quintara::cheats {

void UIToggleDialog::Describe(engine::Description<UIToggleDialog>& d) {
    using D = UIToggleDialog;
    d.Base<ADialog>().Fields<&D::uiTagDropdown, &D::showButton, &D::hideButton>();
}

void UIToggleDialog::InitializeView() {
    uiTagDropdown->SetOptions(engine::EnumNames<UITag>());
    showButton->OnClick.Add(engine::Bind(this, [this] { Toggle(true); }));
    hideButton->OnClick.Add(engine::Bind(this, [this] { Toggle(false); }));
}

void UIToggleDialog::Toggle(bool isVisible) const {
    // The dropdown gives a position in the list, not a tag's value: Map_Buttons is 16 but only the
    // fifth member. Names and members must therefore come in the same order.
    const auto& [value, name] = engine::EnumMembers<UITag>().at(uiTagDropdown->Value());
    engine::The<UIToggler>().ToggleUi(static_cast<UITag>(value), isVisible);
}

}
