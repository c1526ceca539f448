#pragma once

#include "engine/ui/input/button.h"

namespace quintara::ui {

// Does its work again and again while it is held.
class LongPressButton : public engine::Selectable {
public:
    static void Describe(engine::Description<LongPressButton>& d) {
        d.Base<Selectable>().Field<&LongPressButton::OnTick>("onTick");
    }

    void OnPointerUp(const engine::Pointer& pointer) override {
        const bool isMeant = IsPressed() && IsInteractable();
        Selectable::OnPointerUp(pointer);
        if (isMeant) OnTick();
    }

    engine::Event<> OnTick;
};

}
