#pragma once

#include "engine/event.h"
#include "engine/tween.h"
#include "engine/ui/input/pointer.h"

namespace quintara::engine {

enum class EScrollMovement { Unrestricted, Elastic, Clamped };

// Moves its content behind a viewport: after the finger, then on by itself until it comes to rest.
//
// The normalized position says which part is seen: 0 is the left or lower end of the content, 1 the right or upper one.
class ScrollView : public Component, public IPointerDrag, public IPointerWheel, public ILatePerFrame {
public:
    static void Describe(Description<ScrollView>& d);

    Transform& Content() const { return *content; }
    void SetContent(Transform& value) { content = &value; }
    Transform& Viewport() const { return viewport ? *viewport : GetTransform(); }

    bool IsHorizontal() const { return isHorizontal; }
    bool IsVertical() const { return isVertical; }
    void SetScrollable(bool horizontally, bool vertically);
    EScrollMovement Movement() const { return movement; }
    void SetMovement(EScrollMovement value) { movement = value; }

    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 value);  // uses the current layout of the content, even if it has just changed
    Vector2 Velocity() const { return velocity; }  // of the content, in units per second
    void SetVelocity(Vector2 value) { velocity = value; }

    // With the normalized position; also raised when the content or the view changes its size.
    Event<Vector2> OnValueChanged;

    // The normalized position at which the point is in the middle of the view, as far as the content allows it.
    Vector2 PositionOf(Vector3 worldPoint) const;
    Vector2 PositionOf(const Transform& target) const;  // uses the middle of the target

    // Without a duration the view has arrived on return. The player cannot interrupt the movement. Another movement or
    // `Stop` ends it without calling `whenDone`.
    void ScrollTo(Vector2 position, float duration = 0, Ease ease = Ease::Unset, Callback<> whenDone = {});
    bool IsScrolling() const { return motion.IsPlaying(); }
    void ShiftContent(Vector2 way);  // at once; a finger or an inertia that moves the content goes on from there
    void Stop();

    bool AcceptsDrag(Vector2 way) const override;
    void OnDragPossible(const Pointer& pointer) override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override;
    void OnWheel(Vector2 steps) override;
    void OnLateFrame() override;

protected:
    void OnDisabled() override;

private:
    Rect View() const { return Viewport().LocalRect(); }
    Rect ContentRect() const;  // in the viewport's space
    void Place(Vector2 position);
    bool IsScrolled(int axis) const { return axis == 0 ? isHorizontal : isVertical; }
    void MoveBy(Vector2 way);
    void Scroll(Vector2 way);  // ignores directions in which the view cannot scroll
    Vector2 WayBack(Vector2 moved) const;
    void Coast(float seconds);

    Ref<Transform> content;
    Ref<Transform> viewport;
    bool isHorizontal = true;
    bool isVertical = true;
    EScrollMovement movement = EScrollMovement::Elastic;
    float elasticity = 0.1f;  // roughly the seconds it takes to spring back
    bool hasInertia = true;
    float deceleration = 0.135f;  // the share of its velocity that is left after a second
    float wheelStep = 120;

    Vector2 velocity;
    int finger = -1;
    Vector2 dragStart, contentStart;
    Vector2 lastPlace;
    Rect toldContent, toldView;
    Tween motion;
};

}
