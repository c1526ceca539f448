/*
 * Keeps the pressed state of the panel and reports presses and releases.
 */
#include "ui/widgets/clickable_panel.h"

namespace quintara::ui {

using engine::Pointer;

void ClickablePanel::Describe(engine::Description<ClickablePanel>& d) { d.Base<Component>(); }

void ClickablePanel::OnPointerDown(const Pointer&) {
    // Set before the callback, which may ask `IsPointerDown`.
    isPointerDown = true;
    OnPointerDownEvent();
}

void ClickablePanel::OnPointerUp(const Pointer&) {
    isPointerDown = false;
    OnPointerUpEvent();
}

}
