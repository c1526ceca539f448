/*
 * Switches automatic layout on and off and shows or hides canvas groups. SetAutoLayouting keeps
 * the layout group and the size fitter in step, and RebuildLayout turns them on just for the
 * rebuild.
 */
#include "toolbox/views/ui_layouter.h"

namespace quintara::toolbox {

void UILayouter::Describe(engine::Description<UILayouter>& d) {
    using D = UILayouter;
    d.Base<Component>().Fields<&D::autoLayouting, &D::layoutGroup, &D::contentSizeFitter>();
}

void UILayouter::SetAutoLayouting(bool value) {
    autoLayouting = value;
    layoutGroup->SetEnabled(value);
    if (contentSizeFitter) contentSizeFitter->SetEnabled(value);
}

void UILayouter::RebuildLayout() {
    // Remembered here because SetAutoLayouting overwrites the field.
    const bool before = autoLayouting;
    SetAutoLayouting(true);
    engine::RebuildNow(Object());
    SetAutoLayouting(before);
}

void SetVisible(engine::CanvasGroup* canvasGroup, bool isVisible) {
    if (!canvasGroup) return;
    canvasGroup->SetAlpha(isVisible ? 1 : 0);
    canvasGroup->SetBlocksTouches(isVisible);
    canvasGroup->SetInteractable(isVisible);
}

}
