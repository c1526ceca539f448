#pragma once

#include <string_view>

#include "engine/description.h"
#include "engine/life.h"
#include "engine/ref.h"
#include "engine/routine.h"

namespace quintara::engine {

class SceneObject;
class Transform;

// Behaviour or looks of a scene object. Components are made by SceneObject::Add, by data, or as copies.
//
// The hooks run in this order. Fields have their defaults from construction on, and authored or copied values before
// the first hook.
class Component : public virtual Living {
public:
    Component();
    ~Component() override;
    static void Describe(Description<Component>& d);

    SceneObject& Object() const { return *object; }
    Transform& GetTransform() const;
    int Id() const { return id; }  // never used again

    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;
    bool IsLeaving() const;  // destroyed, alone or with its object, but still there until the end of the frame

    // Runs the first step at once. The routine ends with its component, or when the object is deactivated.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(const RoutineHandle& routine);
    void StopAllRoutines();

    // After data, a copy or an animator has set its fields. Also called on an object that was never active.
    virtual void OnFieldsSet() {}

protected:
    virtual void OnCreated() {}  // once, when the object is active for the first time
    virtual void OnEnabled() {}  // each time it becomes active and enabled
    virtual void OnStarted() {}  // once, before the first frame in which it is active
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}  // at the end of the frame, if it was ever created

    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}

    virtual void OnBeforeCopied() {}  // on the original

private:
    friend class SceneObject;
    friend class SceneSystem;
    friend class ObjectBuilder;

    SceneObject* object = nullptr;
    int id;
    bool isEnabled = true;
    bool isLeaving = false;
    bool wasCreated = false;
    bool wasStarted = false;
    bool isRunning = false;  // between the enabled and the disabled hook
};

// What a component implements to be called each frame while it is active and enabled.
class IPerFrame {
public:
    virtual ~IPerFrame() = default;
    virtual void OnFrame() = 0;
};
// After all per-frame calls, animators and tweens.
class ILatePerFrame {
public:
    virtual ~ILatePerFrame() = default;
    virtual void OnLateFrame() = 0;
};

// When the size of its rectangle has changed, told once a frame and once after it was enabled.
class IRectListener {
public:
    virtual ~IRectListener() = default;
    virtual void OnRectChanged() = 0;
};

}
