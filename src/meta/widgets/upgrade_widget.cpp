/*
 * Controls two upgrade markers, a badge with a number and an arrow, through their animations. Both
 * keep their last state in members and apply it again when they are enabled.
 */
#include "meta/widgets/upgrade_widget.h"

namespace quintara::meta {

void UpgradeWidget::Describe(engine::Description<UpgradeWidget>& d) {
    using D = UpgradeWidget;
    d.Base<AWidget>().Fields<&D::amountTxt, &D::animator>().Call<&D::SetVisible>("SetVisible");
}

void UpgradeWidget::SetVisible(bool value) {
    isVisible = value;
    animator->SetBool("IsVisible", value);
}

void UpgradeWidget::SetAnimated(bool value) {
    isAnimated = value;
    animator->SetBool("IsAnimated", value);
}

void UpgradeWidget::SetUpgradeAmount(int amount, bool updateVisibility) {
    amountTxt->SetText(ui::LocalizedNumber(amount));
    // An amount of 3 shows the badge, while 0 or less hides it. Without the flag the visibility
    // stays as it was.
    if (updateVisibility) SetVisible(amount > 0);
}

// An animator forgets its parameters while its object is inactive.
void UpgradeWidget::OnEnabled() {
    SetVisible(isVisible);
    SetAnimated(isAnimated);
}

void UpgradeArrow::Describe(engine::Description<UpgradeArrow>& d) {
    d.Base<Component>().Fields<&UpgradeArrow::animator, &UpgradeArrow::isAnimated>();
}

void UpgradeArrow::SetAnimated(bool value) {
    // Kept for OnEnabled, which passes it back to this method.
    isAnimated = value;
    if (value)
        animator->Play();
    else
        animator->Stop();
}

}
