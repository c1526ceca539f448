/*
 * Keeps the state of a switch apart from its look: SetState and UpdateState store the value, then
 * SetIsActivated hands it to the animator.
 */
#include "ui/widgets/toggle_widget.h"

namespace quintara::ui {

void ToggleWidget::Describe(engine::Description<ToggleWidget>& d) {
    using D = ToggleWidget;
    d.Base<AWidget>()
        .Fields<&D::animator>()
        .Field<&D::OnChanged>("onChanged")
        .Call<&D::UserActionToggle>("UserActionToggle")
        .Call<&D::UserActionActivate>("UserActionActivate")
        .Call<&D::UserActionDeactivate>("UserActionDeactivate");
}

void ToggleWidget::SetState(bool value) {
    isActivated = value;
    SetIsActivated(value, true);
}

void ToggleWidget::UpdateState(bool value) {
    // Activating a switch that is already on neither animates nor raises the event again.
    if (value == isActivated) return;
    isActivated = value;
    SetIsActivated(value, false);
    OnChanged(value);
}

void ToggleWidget::SetIsActivated(bool value, bool instant) {
    // Set first, so that it is already in place when IsActivated changes.
    animator->SetBool("Instant", instant);
    animator->SetBool("IsActivated", value);
}

// An inactive animator resets its parameters, so they are set again.
void ToggleWidget::OnEnabled() {
    if (animator) SetIsActivated(isActivated, true);
}

}
