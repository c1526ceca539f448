#pragma once

#include "engine/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input/pointer.h"
#include "meta/widgets/page_selector_widget.h"

namespace quintara::meta {

// Lets the player swipe to the next page of a selector. The page follows the finger, and the next one comes in from the
// other side.
class PageSwipe : public engine::Component, public engine::IPointerDrag {
public:
    static void Describe(engine::Description<PageSwipe>& d);

    bool AcceptsDrag(engine::Vector2 way) const override;
    void OnBeginDrag(const engine::Pointer& pointer) override;
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer& pointer) override;

private:
    float CursorOf(const engine::Pointer& pointer) const;
    void Place(float distance);

    engine::Ref<PageSelectorWidget> pageSelector;
    engine::Ref<engine::CanvasGroup> page;  // moved by the swipe, so it must not be in a layout group

    int finger = -1;
    float dragStart = 0, moved = 0;
    engine::Tween motion;
};

}
