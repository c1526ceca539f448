#pragma once

#include "engine/math.h"
#include "engine/scene_object.h"

namespace quintara::engine {

// A finger on the screen, or the mouse while its button is held.
struct Pointer {
    int id = 0;        // from 0; the lowest that is free when it comes down
    Vector2 position;  // on the screen, in pixels
    Vector2 pressPosition;
    Ref<SceneObject> hit;      // the foremost object under it that can be touched
    Ref<SceneObject> pressed;  // the one on which it came down
};

// What components implement to be touched. Of the object that is hit and those above it the nearest with enabled
// components of a kind is meant, each kind for itself.

// Who heard a pointer come down also hears it go up, even if it was disabled meanwhile. It goes up early when the press
// becomes a drag of another object.
class IPointerPress {
public:
    virtual ~IPointerPress() = default;
    virtual void OnPointerDown(const Pointer& pointer) = 0;
    virtual void OnPointerUp(const Pointer&) {}
};

// A pointer went down and up on the same object, and was no drag.
class IPointerClick {
public:
    virtual ~IPointerClick() = default;
    virtual void OnPointerClick(const Pointer& pointer) = 0;
};

// A pointer enters before it comes down, and leaves after it went up. When it leaves first, the press came to nothing.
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
