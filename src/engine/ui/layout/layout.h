#pragma once

#include <cstddef>
#include <vector>

#include "engine/component.h"
#include "engine/math.h"
#include "engine/scene_object.h"

namespace quintara::engine {

// Layouts are computed for one axis after the other: 0 is x, 1 is y.
inline float& Along(Vector2& v, int axis) { return axis == 0 ? v.x : v.y; }
inline float Along(const Vector2& v, int axis) { return axis == 0 ? v.x : v.y; }

// The space that an element needs along one axis. A negative value means "not specified".
struct LayoutSize {
    float minimum = -1;
    float preferred = -1;
    float flexible = -1;  // its share of the space that is left over
};

// A component that influences the size of its object: a text, an image, a layout group. It calls `MarkForRebuild` when
// its answer changes.
class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;
    virtual LayoutSize GetLayoutSize(int axis) const = 0;  // the width is already set when the height is asked for
    virtual int LayoutPriority() const { return 0; }  // if several elements specify a value, the highest priority wins
};

// Combines the answers of all enabled layout elements of the object.
LayoutSize MeasureLayout(const SceneObject& object, int axis);

// A component that arranges its object. It is called once per axis, parents before their children.
class ILayoutController {
public:
    virtual ~ILayoutController() = default;
    virtual void OnLayout(int axis) = 0;
};

// Updates the layout of the object later in this frame, and all layouts above it that depend on its size. Only needed
// for changes other than those of children, sizes and settings, which are noticed anyway.
void MarkForRebuild(const SceneObject& object);

// Updates all layouts below the object at once.
void RebuildNow(SceneObject& object);

// The base of layout groups, fitters and elements. Their settings are plain fields to be changed at any time.
class LayoutPart : public Component {
public:
    static void Describe(Description<LayoutPart>& d);

protected:
    // A hash of all that its layout depends on.
    virtual std::size_t Stamp() const = 0;
    // Gives its own object the size that its contents need; called for children before their parents.
    virtual void Fit(int) {}

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class LayoutSystem;

    std::size_t stamp = 0;  // the value at the last layout
};

// Lays out what has changed, and nothing else.
class LayoutSystem {
public:
    void Update() { Settle(nullptr); }  // the frame loop's call

private:
    friend class LayoutPart;
    friend void MarkForRebuild(const SceneObject& object);
    friend void RebuildNow(SceneObject& object);

    void Settle(SceneObject* top);
    std::vector<SceneObject*> TakeChanged(SceneObject* top);
    void Rebuild(SceneObject& root);

    std::vector<LayoutPart*> parts;  // all enabled parts
    std::vector<Ref<const SceneObject>> marked;
};

}
