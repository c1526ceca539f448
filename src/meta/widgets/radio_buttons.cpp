/*
 * Keeps at most one button of a group active. Buttons get an index in the order they are added,
 * and activating one calls SelectOption with that index. The controller switches the old and new
 * buttons and then reports the index, which the group passes on to its own listeners.
 */
#include "meta/widgets/radio_buttons.h"

#include <algorithm>

namespace quintara::meta {

void RadioButton::Describe(engine::Description<RadioButton>& d) { d.Base<Component>(); }

void SimpleRadioButton::Describe(engine::Description<SimpleRadioButton>& d) {
    using D = SimpleRadioButton;
    d.Base<RadioButton>().Fields<&D::button>().OptionalFields<&D::activeVisuals, &D::inactiveVisuals>();
}

void SimpleRadioButton::SetActive(bool isActive) {
    if (activeVisuals) activeVisuals->SetActive(isActive);
    if (inactiveVisuals) inactiveVisuals->SetActive(!isActive);
}

void LabeledRadioButton::Describe(engine::Description<LabeledRadioButton>& d) {
    d.Base<SimpleRadioButton>().Fields<&LabeledRadioButton::labelTxt>();
}

int RadioButtonGroupController::AddButton(IRadioButton& button) {
    const auto index = static_cast<int>(std::find(buttons.begin(), buttons.end(), &button) - buttons.begin());
    // A button added twice keeps its first index. One not found yields the current size, which is
    // the index it gets below.
    if (IsValidIndex(index)) return index;
    buttons.emplace_back(&button);
    // An option may be selected before its button exists; the button then becomes active when it
    // is added.
    button.SetActive(index == selectedIndex);
    button.SetActivationCallback(engine::Bind(this, [=, this] { SelectOption(index); }));
    return index;
}

void RadioButtonGroupController::SelectOption(int index) {
    if (index == selectedIndex) return;
    if (IRadioButton* const previous = GetSelectedButton()) previous->SetActive(false);
    selectedIndex = index;
    if (IRadioButton* const selected = GetSelectedButton()) selected->SetActive(true);
    // Comes last, so listeners find both buttons already switched.
    OnOptionSelected(index);
}

void RadioButtonGroup::Describe(engine::Description<RadioButtonGroup>& d) { d.Base<AWidget>(); }

RadioButtonGroup::RadioButtonGroup() {
    controller.OnOptionSelected.Add([this](int index) { OnOptionSelected(index); });
}

int RadioButtonGroup::AddButton(RadioButton& button) {
    // A button that is already a child keeps its place in the row.
    if (button.Object().Parent() != &Object()) button.Object().SetParent(&Object());
    return controller.AddButton(button);
}

}
