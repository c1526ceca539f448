#pragma once

#include "engine/ui/input/page_scroller.h"

// These functions ignore an index without a page.
namespace quintara::meta::ScrollSnapExtensions {

inline void GoImmediatelyToScreen(engine::PageScroller& scrollSnap, int index) { scrollSnap.JumpTo(index); }

// Jumps to the page beside the target and scrolls from there, so that a long way looks like one step.
inline void JumpToClosestAndGoToTargetScreen(engine::PageScroller& scrollSnap, int index) {
    if (index < 0 || index >= scrollSnap.PageCount()) return;
    const int current = scrollSnap.CurrentPage();
    if (current != index) scrollSnap.JumpTo(current < index ? index - 1 : index + 1);
    scrollSnap.GoTo(index);
}

inline void AddChild(engine::PageScroller& scrollSnap, engine::SceneObject& page, bool worldPositionStays) {
    page.SetParent(&scrollSnap.View().Content().Object(), worldPositionStays);
}

}
