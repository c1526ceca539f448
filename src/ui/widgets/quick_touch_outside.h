#pragma once

#include "engine/component.h"
#include "engine/event.h"
#include "engine/ui/input/pointer.h"

namespace quintara::ui {

// Raises events for touches outside of its object, for instance to close a menu.
class QuickTouchOutside : public engine::Component {
public:
    static void Describe(engine::Description<QuickTouchOutside>& d);

    engine::Event<> OnTapOutside, OnTouchStartOutside;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool IsOverMe(const engine::Pointer& pointer) const;
    void OnPressed(const engine::Pointer& pointer);
    void OnReleased(const engine::Pointer& pointer);
};

}
