#pragma once

#include "engine/ui/input/scroll_view.h"

namespace quintara::ui {

// How to scroll somewhere. As it stands: at once.
//
//     scroller->ScrollTo(cell, {.duration = 0.5f, .ease = Ease::Linear});
struct ScrollParams {
    static void Describe(engine::Description<ScrollParams>& d);

    float duration = 0;  // in seconds
    engine::Ease ease = engine::Ease::Unset;
    bool snap = false;                    // stops at whole positions only, which are the ends
    engine::Callback<> finishedCallback;  // not called when another movement comes first
};

// Scrolls the view beside it. Positions are those of the view: (0, 1) is the upper left end of its content.
class ScrollRectScroller : public engine::Component {
public:
    static void Describe(engine::Description<ScrollRectScroller>& d);

    engine::ScrollView& ScrollRect() const;
    void SetScrollable(bool vertical, bool horizontal) { ScrollRect().SetScrollable(horizontal, vertical); }
    float NormalizedPosition() const;  // in its main direction

    // What brings something to the middle of the view, as far as the content reaches.
    engine::Vector2 WorldToNormalized(engine::Vector3 point) const { return ScrollRect().PositionOf(point); }
    engine::Vector2 GetNormalizedPosition(const engine::Transform& target) const {
        return ScrollRect().PositionOf(target);
    }

    // Each ends a movement that is under way.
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
