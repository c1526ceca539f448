/*
 * Turns a held press into repeated ticks. A press starts the routine `Hold`, which counts down
 * frame by frame, and the release stops it. Both share `ticks`, which tells the release whether
 * the press has already had an effect.
 */
#include "ui/widgets/long_press_button.h"

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::ui {

void LongPressButton::Describe(engine::Description<LongPressButton>& d) {
    using D = LongPressButton;
    d.Base<Selectable>().Field<&D::OnTick>("onTick").Fields<&D::activationDelay, &D::stepDelay>();
}

void LongPressButton::OnPointerDown(const engine::Pointer& pointer) {
    Selectable::OnPointerDown(pointer);
    StopRoutine(hold);
    ticks = 0;
    if (IsInteractable()) hold = StartRoutine(Hold());
}

void LongPressButton::OnPointerUp(const engine::Pointer& pointer) {
    // Read before the base class handles the release, since that may change the pressed state.
    // After a tick from `Hold`, the release adds no further one.
    const bool isTap = IsPressed() && IsInteractable() && ticks == 0;
    Selectable::OnPointerUp(pointer);
    StopRoutine(hold);
    if (isTap) InformListeners();
}

void LongPressButton::OnPointerEnter(const engine::Pointer& pointer) {
    Selectable::OnPointerEnter(pointer);
    isInsideArea = true;
}

void LongPressButton::OnPointerExit(const engine::Pointer& pointer) {
    Selectable::OnPointerExit(pointer);
    isInsideArea = false;
}

engine::Routine LongPressButton::Hold() {
    float remainingDelay = activationDelay;
    // Once the button is disabled the routine ends, and only a new press starts it again.
    while (IsInteractable()) {
        if (isInsideArea) remainingDelay -= engine::The<engine::Clock>().DeltaTime();
        if (isInsideArea && remainingDelay <= 0) {
            // The delay starts afresh and the overshoot is lost: with frames of 0.03 s, a step of
            // 0.1 s takes four frames, or 0.12 s. There is at most one tick per frame.
            remainingDelay = stepDelay;
            InformListeners();
        }
        co_await engine::NextFrame();
    }
}

void LongPressButton::InformListeners() {
    ++ticks;
    OnTick();
}

}
