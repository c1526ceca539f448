/*
 * Turns the content of a ScrollView into pages. OnLateFrame lays them out when their count or the
 * view size changes, and both calls and ended drags go through Come, which sets the page and lets
 * the view scroll there. Following the finger is left to the ScrollView.
 */
#include "engine/ui/input/page_scroller.h"

#include <cmath>

namespace quintara::engine {

void PageScroller::Describe(Description<PageScroller>& d) {
    using D = PageScroller;
    d.Base<Component>()
        .Fields<&D::page, &D::duration>()
        .Field<&D::hasFastSwipe>("fastSwipe")
        .Fields<&D::fastSwipeThreshold, &D::swipeVelocityThreshold>()
        .Field<&D::OnSelectionChangeStart>("onSelectionChangeStart")
        .Field<&D::OnSelectionChangeEnd>("onSelectionChangeEnd");
}

Vector2 PageScroller::PositionOf(int index) const {
    // With 5 pages, index 2 lies at 2 / 4 = 0.5. A single page would divide by 0.
    return {PageCount() > 1 ? static_cast<float>(index) / (PageCount() - 1) : 0, 0};
}

void PageScroller::GoTo(int index) {
    if (IsPage(index)) Come(index, duration);
}

void PageScroller::JumpTo(int index) {
    if (IsPage(index)) Come(index, 0);
}

void PageScroller::Come(int index, float seconds) {
    if (index != page) OnSelectionChangeStart();
    // Set before the scrolling, since ScrollTo calls Rest at once when seconds is 0, and Rest
    // reports this page.
    page = index;
    View().ScrollTo(PositionOf(page), seconds, Ease::OutCubic, Bind<&PageScroller::Rest>(this));
}

void PageScroller::OnBeginDrag(const Pointer& pointer) {
    View().Stop();  // the player may catch a moving page, which ScrollView alone would not allow
    View().OnBeginDrag(pointer);
    dragStart = View().Content().AnchoredPosition().x;
    OnSelectionChangeStart();
}

void PageScroller::OnEndDrag(const Pointer&) {
    const float moved = View().Content().AnchoredPosition().x - dragStart;
    const float speed = View().Velocity().x, width = View().Viewport().Size().x;
    // A speed of 0 also passes, as a view without inertia does not measure its speed.
    const bool isSwipe = hasFastSwipe && (speed == 0 || std::abs(speed) >= swipeVelocityThreshold) &&
                         std::abs(moved) < width + fastSwipeThreshold;
    const bool isNext = std::abs(moved) > width / 2 || (isSwipe && moved != 0);
    // Content that moved to the left uncovers the next higher index. Beyond the first or last
    // page, the current one is scrolled back into place.
    const int wanted = page + (isNext ? (moved < 0 ? 1 : -1) : 0);
    Come(IsPage(wanted) ? wanted : page, duration);
}

void PageScroller::OnLateFrame() {
    const Vector2 size = View().Viewport().Size();
    if (PageCount() == arrangedCount && size == arrangedSize) return;
    arrangedCount = PageCount();
    arrangedSize = size;
    Transform& content = View().Content();
    content.SetAnchors({0, 0}, {0, 1});
    content.SetPivot({0, 0.5f});
    content.SetSizeDelta({size.x * static_cast<float>(arrangedCount), 0});
    for (int i = 0; i < arrangedCount; ++i) {
        Transform& each = content.Object().Children()[static_cast<std::size_t>(i)]->GetTransform();
        each.SetAnchors({0, 0}, {0, 1});
        each.SetPivot({0.5f, 0.5f});
        each.SetSizeDelta({size.x, 0});
        each.SetAnchoredPosition({size.x * (static_cast<float>(i) + 0.5f), 0});
    }
    page = std::clamp(page, 0, std::max(arrangedCount - 1, 0));
    // A new count changes the position of the same page: index 1 lies at 1 with two pages, but at
    // 0.5 with three.
    View().ScrollTo(PositionOf(page));
}

}
