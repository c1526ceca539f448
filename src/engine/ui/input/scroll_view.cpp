/*
 * Moves a content behind a viewport by drags, wheel steps, inertia and timed motions. Positions
 * are compared in the space of the viewport: ContentRect gives the content there, and WayBack
 * tells how far a planned move would go past an end. Drags and the wheel move the content at once,
 * while OnLateFrame measures the speed of a held content or lets a released one coast, and then
 * reports changes. One finger drags at a time, and a running ScrollTo keeps drags, wheel and
 * coasting out until it ends or Stop is called.
 */
#include "engine/ui/input/scroll_view.h"

#include <cmath>

#include "engine/time.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/screen.h"
#include "engine/world.h"

namespace quintara::engine {

namespace {

constexpr int axes[] = {0, 1};

// Moves the distance towards 0 like a damped spring, and updates the velocity.
float SpringBack(float distance, float& velocity, float time, float seconds) {
    // The lower limit prevents a division by 0 when the time is 0.
    const float omega = 2 / std::max(time, 0.0001f);
    const float x = omega * seconds;
    // Approximates exp(-x) and stays between 0 and 1 even for a long frame.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float change = (velocity + omega * distance) * seconds;
    velocity = (velocity - omega * change) * decay;
    return (distance + change) * decay;
}

// Ignores rounding errors, which appear when the whole view moves.
bool IsSame(const Rect& a, const Rect& b) {
    constexpr float tolerance = 0.01f;
    return (a.Min() - b.Min()).Length() < tolerance && (a.Max() - b.Max()).Length() < tolerance;
}

// How far the content follows a finger that pulls it beyond its end.
float Stretch(float pulled, float viewSize) {
    // Approaches the size of the view but does not reach it: in a view of 400, a pull of 400 gives
    // (1 - 1 / 1.55) * 400, about 142.
    return (1 - 1 / (std::abs(pulled) * 0.55f / viewSize + 1)) * viewSize * (pulled < 0 ? -1.0f : 1.0f);
}

}

void ScrollView::Describe(Description<ScrollView>& d) {
    using D = ScrollView;
    d.Base<Component>()
        .Fields<&D::content, &D::viewport>()
        .Field<&D::isHorizontal>("horizontal")
        .Field<&D::isVertical>("vertical")
        .Fields<&D::movement, &D::elasticity>()
        .Field<&D::hasInertia>("inertia")
        .Fields<&D::deceleration, &D::wheelStep>()
        .Field<&D::OnValueChanged>("onValueChanged");
}

void ScrollView::SetScrollable(bool horizontally, bool vertically) {
    isHorizontal = horizontally;
    isVertical = vertically;
}

// A content that is smaller than the view is treated as equally large, and stays on the side of its pivot.
Rect ScrollView::ContentRect() const {
    if (!content) return View();
    const Matrix toView = Viewport().WorldToLocal();
    const auto corners = content->WorldCorners();
    Vector2 low = static_cast<Vector2>(toView.Point(corners[0])), high = static_cast<Vector2>(toView.Point(corners[2]));
    for (const int axis : axes) {
        const float missing = Along(View().Size(), axis) - (Along(high, axis) - Along(low, axis));
        if (missing <= 0) continue;
        const float pivot = Along(content->Pivot(), axis);
        // A content of 200 in a view of 300 misses 100. With a pivot of 1 all of it is added at
        // the low end, so the high end stays where it is.
        Along(low, axis) -= missing * pivot;
        Along(high, axis) += missing * (1 - pivot);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vector2 ScrollView::NormalizedPosition() const {
    const Rect view = View(), whole = ContentRect();
    Vector2 position = content ? content->Pivot() : Vector2();
    for (const int axis : axes) {
        const float hidden = Along(whole.Size(), axis) - Along(view.Size(), axis);
        // With a view from 0 to 300 and a content from -350 to 650, 700 are hidden and the
        // position is 350 / 700 = 0.5. An axis with nothing hidden keeps the value of the pivot,
        // which also avoids a division by 0.
        if (hidden > 0.01f) Along(position, axis) = (Along(view.Min(), axis) - Along(whole.Min(), axis)) / hidden;
    }
    return position;
}

void ScrollView::SetNormalizedPosition(Vector2 value) {
    if (!content) return;
    // The position is a share of the hidden size, so the layout has to be up to date before it is
    // measured.
    RebuildNow(content->Object());
    Place(value);
}

// The reverse of NormalizedPosition: with 700 hidden, a position of 0.5 puts the low end of the
// content 350 below that of the view. It moves both axes, even one that the player cannot scroll,
// and serves as the step of the motion in ScrollTo.
void ScrollView::Place(Vector2 position) {
    if (!content) return;
    const Rect view = View(), whole = ContentRect();
    MoveBy(view.Min() - position * (whole.Size() - view.Size()) - whole.Min());
    velocity = {};
}

void ScrollView::MoveBy(Vector2 way) { content->SetAnchoredPosition(content->AnchoredPosition() + way); }

void ScrollView::Scroll(Vector2 way) { MoveBy({isHorizontal ? way.x : 0, isVertical ? way.y : 0}); }

// The way back from a position beyond the ends to the nearest valid one.
Vector2 ScrollView::WayBack(Vector2 moved) const {
    Vector2 way;
    if (movement == EScrollMovement::Unrestricted) return way;
    const Rect view = View(), whole = ContentRect();
    for (const int axis : axes) {
        // Below 0 if the move would leave a gap at the low end. With a view from 0 to 300, a
        // content from -10 to 890 and a move of 30, it is 0 + 10 - 30 = -20, the way back. Both
        // ends cannot have a gap, because ContentRect is at least as large as the view.
        const float low = Along(view.Min(), axis) - Along(whole.Min(), axis) - Along(moved, axis);
        const float high = Along(view.Max(), axis) - Along(whole.Max(), axis) - Along(moved, axis);
        if (!IsScrolled(axis)) continue;
        if (low < -0.001f) Along(way, axis) = low;
        if (high > 0.001f) Along(way, axis) = high;
    }
    return way;
}

Vector2 ScrollView::PositionOf(Vector3 worldPoint) const {
    const Rect view = View(), whole = ContentRect();
    const Vector2 distance = static_cast<Vector2>(Viewport().WorldToLocal().Point(worldPoint)) - view.Center();
    Vector2 position = NormalizedPosition();
    for (const int axis : axes) {
        const float hidden = Along(whole.Size(), axis) - Along(view.Size(), axis);
        // Brings the point to the centre of the view: 70 beyond the centre with 700 hidden adds
        // 0.1. The clamp below keeps points near an end from scrolling past it.
        if (IsScrolled(axis) && hidden > 0.01f) Along(position, axis) += Along(distance, axis) / hidden;
        Along(position, axis) = Clamp01(Along(position, axis));
    }
    return position;
}

Vector2 ScrollView::PositionOf(const Transform& target) const {
    if (content) RebuildNow(content->Object());  // a new target has no place yet
    return PositionOf(target.LocalToWorld().Point(target.LocalRect().Center()));
}

void ScrollView::ScrollTo(Vector2 position, float duration, Ease ease, Callback<> whenDone) {
    Stop();
    if (duration <= 0) {
        SetNormalizedPosition(position);
        whenDone();
        return;
    }
    if (content) RebuildNow(content->Object());
    motion.Start(NormalizedPosition(), position, duration, Bind<&ScrollView::Place>(this),
                 {.ease = ease, .onCompleted = std::move(whenDone)});
}

void ScrollView::Stop() {
    motion.Kill();
    velocity = {};
}

// Moves the content without disturbing a drag. The next OnDrag would undo the shift if
// contentStart stayed behind, and OnLateFrame would take it for speed if lastPlace did.
void ScrollView::ShiftContent(Vector2 way) {
    MoveBy(way);
    contentStart += way;
    lastPlace += way;
}

bool ScrollView::AcceptsDrag(Vector2 way) const {
    return std::abs(way.x) > std::abs(way.y) ? isHorizontal : isVertical;
}

// A touch stops a coasting content, even if no drag follows.
void ScrollView::OnDragPossible(const Pointer&) { velocity = {}; }

void ScrollView::OnBeginDrag(const Pointer& pointer) {
    if (finger >= 0 || !content || IsScrolling()) return;
    finger = pointer.id;
    dragStart = ScreenToLocal(Viewport(), pointer.position);
    contentStart = content->AnchoredPosition();
}

void ScrollView::OnDrag(const Pointer& pointer) {
    if (pointer.id != finger || !content) return;
    const Vector2 pulled = ScreenToLocal(Viewport(), pointer.position) - dragStart;
    // Measured from the start of the drag and not from the last event, so the stretching below
    // does not add up.
    Vector2 way = contentStart + pulled - content->AnchoredPosition();
    const Vector2 back = WayBack(way);
    way += back;
    if (movement == EScrollMovement::Elastic) {
        for (const int axis : axes) {
            // The move now ends exactly at the end of the content, and this lets it go a little
            // further. A pull of 400 too far in a view of 400 gives a way back of -400, and
            // subtracting about -142 leaves the content 142 beyond its end.
            if (Along(back, axis) != 0) Along(way, axis) -= Stretch(Along(back, axis), Along(View().Size(), axis));
        }
    }
    Scroll(way);
}

void ScrollView::OnEndDrag(const Pointer& pointer) {
    // The velocity is kept, so the content coasts on from the next OnLateFrame.
    if (pointer.id == finger) finger = -1;
}

void ScrollView::OnWheel(Vector2 steps) {
    if (!content || IsScrolling()) return;
    // A mouse wheel only turns vertically, so it also moves a horizontal view.
    if (!isVertical && steps.x == 0) steps.x = -steps.y;
    const Vector2 way = -steps * wheelStep;
    // Stops at the ends even if the movement is elastic.
    Scroll(way + WayBack(way));
    velocity = {};
}

void ScrollView::OnDisabled() {
    // An id left here would make OnBeginDrag refuse further drags.
    finger = -1;
    velocity = {};
}

void ScrollView::OnLateFrame() {
    const float seconds = The<Clock>().UnscaledDeltaTime();
    if (!content) return;
    if (seconds > 0 && finger >= 0 && hasInertia) {
        // Smooths the speed over several frames, so that a single uneven one hardly counts: a
        // frame of 0.02 seconds has a weight of 0.2.
        velocity = Lerp(velocity, (content->AnchoredPosition() - lastPlace) / seconds, seconds * 10);
    } else if (seconds > 0 && finger < 0 && !IsScrolling()) {
        Coast(seconds);
    }
    lastPlace = content->AnchoredPosition();

    const Rect whole = ContentRect(), view = View();
    if (IsSame(whole, toldContent) && IsSame(view, toldView)) return;
    toldContent = whole;
    toldView = view;
    OnValueChanged(NormalizedPosition());
}

void ScrollView::Coast(float seconds) {
    const Vector2 back = WayBack({});
    if (back == Vector2() && velocity == Vector2()) return;
    Vector2 way;
    for (const int axis : axes) {
        float& speed = Along(velocity, axis);
        const float distance = Along(back, axis);
        if (distance != 0 && movement == EScrollMovement::Elastic) {
            // SpringBack returns what is left of the offset. If the content is 20 too far and 15
            // are left, the way is -20 + 15 = -5.
            Along(way, axis) = distance + SpringBack(-distance, speed, elasticity, seconds);
            if (std::abs(speed) < 1) speed = 0;
            continue;
        }
        // The deceleration is the share of speed left after one second, whatever the frame rate:
        // 0.25 leaves half after half a second.
        speed = hasInertia ? speed * std::pow(deceleration, seconds) : 0;
        // The power alone would not reach 0, and the early return above needs exactly 0.
        if (std::abs(speed) < 1) speed = 0;
        Along(way, axis) = speed * seconds;
    }
    if (movement == EScrollMovement::Clamped) way += WayBack(way);
    Scroll(way);
}

}
