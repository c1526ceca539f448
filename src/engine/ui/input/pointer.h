#pragma once

#include "engine/math.h"
#include "engine/scene_object.h"

namespace quintara::engine {

// A finger on the screen, or the mouse while its button is held.
struct Pointer {
    int id = 0;        // the lowest id that was free when the pointer came down
    Vector2 position;  // on the screen, in pixels
    Vector2 pressPosition;
    Ref<SceneObject> hit;      // the foremost object under it that can be touched
    Ref<SceneObject> pressed;  // the one on which it came down
};

// Components implement these interfaces to be touched. For each interface, the events go to the hit object, or to the
// nearest object above it that has enabled components with this interface.

// A component that was told of a pointer coming down is also told when it goes up, even if it was disabled meanwhile.
// `OnPointerUp` is called early if the press becomes a drag of another object.
class IPointerPress {
public:
    virtual ~IPointerPress() = default;
    virtual void OnPointerDown(const Pointer& pointer) = 0;
    virtual void OnPointerUp(const Pointer&) {}
};

// Called when a pointer went down and up on the same object without a drag. The second tap of a double tap is no click
// on what its first tap has opened.
class IPointerClick {
public:
    virtual ~IPointerClick() = default;
    virtual void OnPointerClick(const Pointer& pointer) = 0;
};

// `OnPointerEnter` comes before `OnPointerDown`, and `OnPointerExit` after `OnPointerUp`. If the exit comes first, the
// press was cancelled or has left the object.
class IPointerOver {
public:
    virtual ~IPointerOver() = default;
    virtual void OnPointerEnter(const Pointer& pointer) = 0;
    virtual void OnPointerExit(const Pointer& pointer) = 0;
};

class IPointerDrag {
public:
    virtual ~IPointerDrag() = default;
    // A drag in a direction that it refuses goes to the next object above, if there is one that accepts it.
    virtual bool AcceptsDrag(Vector2) const { return true; }
    virtual void OnDragPossible(const Pointer&) {}  // a pointer came down on it or below it
    virtual void OnBeginDrag(const Pointer& pointer) = 0;
    virtual void OnDrag(const Pointer& pointer) = 0;
    virtual void OnEndDrag(const Pointer& pointer) = 0;
};

class IPointerWheel {
public:
    virtual ~IPointerWheel() = default;
    virtual void OnWheel(Vector2 steps) = 0;  // up and right are above 0
};

}
