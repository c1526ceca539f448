#pragma once

#include "engine/ui/input/scroll_view.h"

namespace quintara::ui {

// How to scroll to a position. By default it jumps there.
//
//     scroller->ScrollTo(cell, {.duration = 0.5f, .ease = Ease::Linear});
struct ScrollParams {
    static void Describe(engine::Description<ScrollParams>& d);

    float duration = 0;  // in seconds
    engine::Ease ease = engine::Ease::Unset;
    bool snap = false;                    // only stops at the two ends
    engine::Callback<> finishedCallback;  // not called if another movement replaces this one
};

// Scrolls the ScrollView on its object. Positions are normalized: (0, 1) is the upper left end of the content.
class ScrollRectScroller : public engine::Component {
public:
    static void Describe(engine::Description<ScrollRectScroller>& d);

    engine::ScrollView& ScrollRect() const;
    void SetScrollable(bool vertical, bool horizontal) { ScrollRect().SetScrollable(horizontal, vertical); }
    float NormalizedPosition() const;  // along the direction in which it scrolls

    // The position that centres a point or object in the view, as far as the content allows it.
    engine::Vector2 WorldToNormalized(engine::Vector3 point) const { return ScrollRect().PositionOf(point); }
    engine::Vector2 GetNormalizedPosition(const engine::Transform& target) const {
        return ScrollRect().PositionOf(target);
    }

    // These cancel a running movement.
    void ScrollTo(engine::Vector2 position, const ScrollParams& params);
    void ScrollTo(const engine::Transform& target, const ScrollParams& params) {
        ScrollTo(GetNormalizedPosition(target), params);
    }
    void ScrollToTop(const ScrollParams& params) { ScrollTo({0, 1}, params); }
    void ScrollToBottom(const ScrollParams& params) { ScrollTo({0, 0}, params); }
    void JumpTo(engine::Vector2 position) { ScrollRect().ScrollTo(position); }
    void JumpTo(const engine::Transform& target) { JumpTo(GetNormalizedPosition(target)); }
    void StopScrolling() { ScrollRect().Stop(); }
};

}
