#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/input/page_scroller.h"

namespace quintara::ui {

// Limits the position of the ScrollView on its object.
class ScrollRectScrollLimiter : public engine::Component {
public:
    static void Describe(engine::Description<ScrollRectScrollLimiter>& d);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Limit(engine::Vector2 position);

    engine::Vector2 maxLimit, minLimit;  // normalized
};

// Scrolls a view continuously.
class ScrollRectAutoScroller : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<ScrollRectAutoScroller>& d);
    void OnFrame() override;

private:
    engine::Vector2 scrollSpeed;  // normalized, per second
    engine::Ref<engine::ScrollView> scrollRect;
};

// Raises events when the player starts and stops dragging its object.
class ScrollRectEventDispatcher : public engine::Component, public engine::IPointerDrag {
public:
    static void Describe(engine::Description<ScrollRectEventDispatcher>& d);

    void OnBeginDrag(const engine::Pointer&) override { OnDragBegin(); }
    void OnDrag(const engine::Pointer&) override {}
    void OnEndDrag(const engine::Pointer&) override { OnDragEnd(); }

    engine::Event<> OnDragBegin, OnDragEnd;
};

// Hides all pages of a PageScroller except the current one while it is not moving.
class ScrollSnapCulling : public engine::Component {
public:
    static void Describe(engine::Description<ScrollSnapCulling>& d);

protected:
    void OnCreated() override;

private:
    void OnSelectionChangeStart();
    void OnSelectionChangeEnd(int page);
    engine::CanvasGroup& Page(int index) const;

    engine::Ref<engine::PageScroller> snapper;
    bool selectionChangeRunning = false;
};

// Sets the density to which the drag threshold refers, in dots per inch. On denser screens, the threshold is larger.
class DragThresholdAdjust : public engine::Component {
public:
    static void Describe(engine::Description<DragThresholdAdjust>& d);

protected:
    void OnStarted() override;

private:
    float modifier = 160;
};

}
