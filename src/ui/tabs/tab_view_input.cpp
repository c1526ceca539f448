/*
 * Turns pointer drags into movement of the TabView on the same object. OnBeginDrag claims one
 * finger, OnDrag moves the content once that finger has passed the threshold, and OnEndDrag hands
 * over to the view's own scrolling. Other pointers are ignored until the finger is released or
 * SetDraggable(false) drops it.
 */
#include "ui/tabs/tab_view_input.h"

#include <cmath>

#include "engine/time.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/screen.h"
#include "engine/world.h"

namespace quintara::ui {

using engine::Clock;
using engine::EScrollMovement;
using engine::Pointer;
using engine::The;
using engine::Vector2;

void TabViewInput::Describe(engine::Description<TabViewInput>& d) {
    using D = TabViewInput;
    d.Base<Component>()
        .Fields<&D::dragThreshold, &D::movementType, &D::minimalSwipeDuration, &D::maximalSwipeDuration,
                &D::elasticValue, &D::isDragable>();
}

float TabViewInput::Along(Vector2 vector) const {
    return engine::Along(vector, static_cast<int>(View().Orientation()));
}

void TabViewInput::SetDraggable(bool isDraggable) {
    isDragable = isDraggable;
    if (isDraggable || finger < 0) return;
    // Without a finger, the remaining events of this drag fail the id check.
    finger = -1;
    isDragging = false;
    View().ScrollToClosestTab();
}

bool TabViewInput::AcceptsDrag(Vector2 way) const {
    // A drag with equal parts counts as vertical.
    const bool isHorizontal = std::abs(way.x) > std::abs(way.y);
    return isDragable && isHorizontal == (View().Orientation() == TabView::EOrientation::Horizontal);
}

void TabViewInput::OnBeginDrag(const Pointer& pointer) {
    if (finger < 0 && AcceptsDrag(pointer.position - pointer.pressPosition)) finger = pointer.id;
}

void TabViewInput::OnDrag(const Pointer& pointer) {
    if (pointer.id != finger) return;
    const float cursor = Along(engine::ScreenToLocal(View().Viewport(), pointer.position));
    if (!isDragging) {
        if ((pointer.position - pointer.pressPosition).Length() < dragThreshold) return;
        isDragging = true;
        View().StopScrolling();
        dragStartTabIndex = View().FocusedTabIndex();
        dragStartTime = The<Clock>().GameTime();
        // Makes the first movement zero, so the content doesn't jump by the threshold distance.
        lastCursor = cursor;
    }
    MoveBy(cursor - std::exchange(lastCursor, cursor));
}

void TabViewInput::MoveBy(float way) {
    const float page = Along(View().Viewport().Size());
    // A content of 3000 with a page of 1000 can move between -2000 and 0.
    const float hidden = std::max(Along(View().ContentSize()) - page, 0.0f);
    Vector2 position = View().ContentPosition();
    float& place = engine::Along(position, static_cast<int>(View().Orientation()));
    const float wanted = place + way;
    const float inside = std::clamp(wanted, -hidden, 0.0f);
    const float beyond = std::abs(wanted - inside);
    if (movementType == EScrollMovement::Clamped) {
        place = inside;
    } else if (movementType == EScrollMovement::Elastic && beyond > 0) {
        // With an elasticValue of 0.55 and a page of 1000, a move of 40 that would end 300 beyond
        // the edge is scaled by 0.55 - 0.3 = 0.25, so it moves 10.
        place += way * engine::Clamp01(elasticValue - beyond / page);
    } else {
        place = wanted;
    }
    View().SetContentPosition(position);
}

void TabViewInput::OnEndDrag(const Pointer& pointer) {
    if (pointer.id != finger) return;
    finger = -1;
    const double duration = The<Clock>().GameTime() - dragStartTime;
    // If the drag itself already changed the focused panel, one more step would skip a page. The
    // time counts from passing the threshold, not from the press.
    const bool isSwipe = std::exchange(isDragging, false) && View().FocusedTabIndex() == dragStartTabIndex &&
                         duration >= minimalSwipeDuration && duration <= maximalSwipeDuration;
    if (!isSwipe) return View().ScrollToClosestTab();
    // Dragging in the positive direction brings back the previous panel. Beyond either end the
    // index is invalid, which scrolls to the closest panel.
    Along(pointer.position - pointer.pressPosition) > 0 ? View().ScrollToPreviousTab() : View().ScrollToNextTab();
}

}
