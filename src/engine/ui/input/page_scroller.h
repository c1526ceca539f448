#pragma once

#include "engine/ui/input/scroll_view.h"

namespace quintara::engine {

// Makes each child in the content of a horizontal ScrollView, on the same object, a page as large as the view. A drag
// ends on the next page if it went over half of a page or was a fast swipe, otherwise on the page where it began.
class PageScroller : public Component, public IPointerDrag, public ILatePerFrame {
public:
    static void Describe(Description<PageScroller>& d);

    ScrollView& View() const { return *Object().Get<ScrollView>(); }
    int PageCount() const { return static_cast<int>(View().Content().Object().Children().size()); }
    int CurrentPage() const { return page; }
    Vector2 PositionOf(int index) const;  // normalized

    // Pages that do not exist are ignored.
    void GoTo(int index);
    void JumpTo(int index);  // without a movement

    Event<> OnSelectionChangeStart;   // raised for drags and for calls
    Event<int> OnSelectionChangeEnd;  // the page on which it came to rest

    bool AcceptsDrag(Vector2 way) const override { return View().AcceptsDrag(way); }
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer&) override {}
    void OnEndDrag(const Pointer& pointer) override;
    void OnLateFrame() override;

protected:
    void OnEnabled() override { OnLateFrame(); }

private:
    bool IsPage(int index) const { return index >= 0 && index < PageCount(); }
    void Come(int index, float seconds);
    void Rest() { OnSelectionChangeEnd(page); }

    float duration = 0.3f;
    bool hasFastSwipe = true;
    int fastSwipeThreshold = 100;      // how far a fast swipe may go beyond a whole page, in units
    int swipeVelocityThreshold = 100;  // in units per second

    int page = 0;
    float dragStart = 0;
    int arrangedCount = -1;
    Vector2 arrangedSize;
};

}
