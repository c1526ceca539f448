#pragma once

#include "engine/ui/input/scroll_view.h"
#include "ui/tabs/tab_view.h"

namespace quintara::ui {

// Lets the player drag a tab view, and swipe to the next panel.
class TabViewInput : public engine::Component, public engine::IPointerDrag {
public:
    static void Describe(engine::Description<TabViewInput>& d);

    bool IsDraggable() const { return isDragable; }
    void SetDraggable(bool isDraggable);  // a drag that is in progress ends on the closest panel

    bool AcceptsDrag(engine::Vector2 way) const override;
    void OnBeginDrag(const engine::Pointer& pointer) override;
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer& pointer) override;

private:
    TabView& View() const { return *engine::Ref(Object().Get<TabView>()); }
    float Along(engine::Vector2 vector) const;  // the component in the view's direction
    void MoveBy(float way);

    float dragThreshold = 0;  // minimum distance from the press, in pixels
    engine::EScrollMovement movementType = engine::EScrollMovement::Elastic;
    float minimalSwipeDuration = 0.01f, maximalSwipeDuration = 0.25f;
    float elasticValue = 0.55f;  // how far the content can be pulled beyond its end, as a fraction of a page
    bool isDragable = true;

    int finger = -1;
    bool isDragging = false;
    float lastCursor = 0;
    double dragStartTime = 0;
    int dragStartTabIndex = -1;
};

}
