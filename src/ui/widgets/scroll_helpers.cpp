/*
 * Small components that add behaviour to scroll views. The limiter and the culling react to events
 * of the view or its snapper, whereas the auto scroller moves its view in every frame. Positions
 * are normalized, so 0 and 1 are the ends of the content, whatever its length.
 */
#include "ui/widgets/scroll_helpers.h"

#include "engine/time.h"
#include "engine/ui/input/input.h"
#include "engine/world.h"
#include "ui/widgets/scrolling.h"

namespace quintara::ui {

using engine::Bind;
using engine::Clamp01;
using engine::Vector2;

void ScrollRectScrollLimiter::Describe(engine::Description<ScrollRectScrollLimiter>& d) {
    d.Base<Component>().Fields<&ScrollRectScrollLimiter::maxLimit, &ScrollRectScrollLimiter::minLimit>();
}

void ScrollRectScrollLimiter::OnEnabled() {
    // Without a scroll view on the object nothing is bound, so `Limit` can use the view unchecked.
    if (auto* const view = Object().Get<engine::ScrollView>()) {
        view->OnValueChanged.Add(Bind<&ScrollRectScrollLimiter::Limit>(this));
    }
}

void ScrollRectScrollLimiter::OnDisabled() {
    if (auto* const view = Object().Get<engine::ScrollView>()) {
        view->OnValueChanged.Remove(Bind<&ScrollRectScrollLimiter::Limit>(this));
    }
}

void ScrollRectScrollLimiter::Limit(Vector2 position) {
    auto& view = *Object().Get<engine::ScrollView>();
    Vector2 limited = position;
    // An axis that does not scroll is left alone. With limits of 0.2 and 0.8, a position of 0.9
    // becomes 0.8. If the limits are swapped, the lower one wins.
    if (view.IsHorizontal()) limited.x = std::max(minLimit.x, std::min(position.x, maxLimit.x));
    if (view.IsVertical()) limited.y = std::max(minLimit.y, std::min(position.y, maxLimit.y));
    // Setting the position may raise the event again. The second call then finds nothing to limit,
    // which ends the recursion.
    if (limited != position) view.SetNormalizedPosition(limited);
}

void ScrollRectAutoScroller::Describe(engine::Description<ScrollRectAutoScroller>& d) {
    d.Base<Component>().Fields<&ScrollRectAutoScroller::scrollSpeed, &ScrollRectAutoScroller::scrollRect>();
}

void ScrollRectAutoScroller::OnFrame() {
    if (!scrollRect) return;
    // The speed is a share of the content per second: 0.1 takes ten seconds from end to end.
    const Vector2 next = scrollRect->NormalizedPosition() + scrollSpeed * engine::The<engine::Clock>().DeltaTime();
    scrollRect->SetNormalizedPosition({Clamp01(next.x), Clamp01(next.y)});
}

void ScrollRectEventDispatcher::Describe(engine::Description<ScrollRectEventDispatcher>& d) {
    d.Base<Component>()
        .Field<&ScrollRectEventDispatcher::OnDragBegin>("onDragBegin")
        .Field<&ScrollRectEventDispatcher::OnDragEnd>("onDragEnd");
}

void ScrollSnapCulling::Describe(engine::Description<ScrollSnapCulling>& d) {
    d.Base<Component>().Fields<&ScrollSnapCulling::snapper>();
}

void ScrollSnapCulling::OnCreated() {
    // The snapper is used at once, so it must be set in the data.
    snapper->OnSelectionChangeStart.Add(Bind<&ScrollSnapCulling::OnSelectionChangeStart>(this));
    snapper->OnSelectionChangeEnd.Add(Bind<&ScrollSnapCulling::OnSelectionChangeEnd>(this));
}

engine::CanvasGroup& ScrollSnapCulling::Page(int index) const {
    // Pages are the children of the content in their order there, so other children must not come
    // between them.
    const auto pages = snapper->View().Content().Object().Children();
    return pages[static_cast<std::size_t>(index)]->GetOrAdd<engine::CanvasGroup>();
}

void ScrollSnapCulling::OnSelectionChangeStart() {
    // Further starts during a change are ignored, as the pages are already visible.
    if (std::exchange(selectionChangeRunning, true)) return;
    for (int i = 0; i < snapper->PageCount(); ++i) Page(i).SetAlpha(1);
}

void ScrollSnapCulling::OnSelectionChangeEnd(int page) {
    // An end without a start hides nothing, so all pages keep their alpha until the first change
    // is over.
    if (!std::exchange(selectionChangeRunning, false)) return;
    for (int i = 0; i < snapper->PageCount(); ++i) {
        // The page becomes transparent, but its object stays active.
        if (i != page) Page(i).SetAlpha(0);
    }
}

void DragThresholdAdjust::Describe(engine::Description<DragThresholdAdjust>& d) {
    d.Base<Component>().Fields<&DragThresholdAdjust::modifier>();
}

// This changes the shared input, so it affects drags everywhere and not just on this object. The
// last component to start wins.
void DragThresholdAdjust::OnStarted() { engine::The<engine::Input>().SetDragDensity(modifier); }

}
