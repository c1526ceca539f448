/*
 * Watches the presses and releases of the shared input while it is enabled, and raises an event
 * for those that do not belong to its object. `IsOverMe` makes this decision for both.
 */
#include "ui/widgets/quick_touch_outside.h"

#include "engine/ui/input/input.h"
#include "engine/world.h"

namespace quintara::ui {

using engine::Bind;
using engine::Pointer;
using engine::The;

void QuickTouchOutside::Describe(engine::Description<QuickTouchOutside>& d) {
    d.Base<Component>()
        .Field<&QuickTouchOutside::OnTapOutside>("onTapOutside")
        .Field<&QuickTouchOutside::OnTouchStartOutside>("onTouchStartOutside");
}

void QuickTouchOutside::OnEnabled() {
    The<engine::Input>().OnPressed.Add(Bind<&QuickTouchOutside::OnPressed>(this));
    The<engine::Input>().OnReleased.Add(Bind<&QuickTouchOutside::OnReleased>(this));
}

void QuickTouchOutside::OnDisabled() {
    // Mirrors `OnEnabled`. Without it, a disabled component would still raise its events.
    The<engine::Input>().OnPressed.Remove(Bind<&QuickTouchOutside::OnPressed>(this));
    The<engine::Input>().OnReleased.Remove(Bind<&QuickTouchOutside::OnReleased>(this));
}

bool QuickTouchOutside::IsOverMe(const Pointer& pointer) const {
    // A press that hit no object counts as outside.
    return pointer.pressed && pointer.pressed->IsBelow(Object());
}

void QuickTouchOutside::OnPressed(const Pointer& pointer) {
    if (!IsOverMe(pointer)) OnTouchStartOutside();
}

void QuickTouchOutside::OnReleased(const Pointer& pointer) {
    // Judged by the pressed object and not by the pointer's position, so dragging out of the
    // object before letting go does not by itself make a tap outside.
    if (!IsOverMe(pointer)) OnTapOutside();
}

}
