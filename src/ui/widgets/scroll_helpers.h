#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/input/page_scroller.h"

namespace quintara::ui {

// Keeps the position of the scroll view beside it within limits.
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

// Moves a scroll view all the time.
class ScrollRectAutoScroller : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<ScrollRectAutoScroller>& d);
    void OnFrame() override;

private:
    engine::Vector2 scrollSpeed;  // normalized, per second
    engine::Ref<engine::ScrollView> scrollRect;
};

// Tells when the player begins and ends to drag its object.
class ScrollRectEventDispatcher : public engine::Component, public engine::IPointerDrag {
public:
    static void Describe(engine::Description<ScrollRectEventDispatcher>& d);

    void OnBeginDrag(const engine::Pointer&) override { OnDragBegin(); }
    void OnDrag(const engine::Pointer&) override {}
    void OnEndDrag(const engine::Pointer&) override { OnDragEnd(); }

    engine::Event<> OnDragBegin, OnDragEnd;
};

// Shows the other pages of a page scroller only while it moves.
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

// Says for how many dots per inch the way is meant after which a press becomes a drag. Denser screens need a longer
// one.
class DragThresholdAdjust : public engine::Component {
public:
    static void Describe(engine::Description<DragThresholdAdjust>& d);

protected:
    void OnStarted() override;

private:
    float modifier = 160;
};

}
