#pragma once

#include "engine/ui/input/button.h"

namespace quintara::ui {

// Raises OnTick repeatedly while it is held, and once on release after a short tap. The countdown to the next tick
// pauses while the finger is outside of the button.
class LongPressButton : public engine::Selectable {
public:
    static void Describe(engine::Description<LongPressButton>& d);

    bool IsInsideArea() const { return isInsideArea; }

    void OnPointerDown(const engine::Pointer& pointer) override;
    void OnPointerUp(const engine::Pointer& pointer) override;
    void OnPointerEnter(const engine::Pointer& pointer) override;
    void OnPointerExit(const engine::Pointer& pointer) override;

    engine::Event<> OnTick;

private:
    engine::Routine Hold();
    void InformListeners();

    float activationDelay = 0.4f;  // seconds to the first tick
    float stepDelay = 0.1f;        // seconds between the following ones

    bool isInsideArea = false;
    int ticks = 0;  // ticks during the current press
    engine::RoutineHandle hold;
};

}
