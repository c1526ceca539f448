#pragma once

#include "engine/description.h"
#include "engine/life.h"
#include "engine/ref.h"
#include "engine/routine.h"

namespace quintara::engine {

class SceneObject;
class Transform;

// A part of a scene object that gives it behaviour or looks. Components are made by SceneObject::Add, from data, or as
// copies.
//
// The hooks are declared in the order in which they run. Data or a copy sets the fields before the first hook.
class Component : public virtual Living {
public:
    Component();
    ~Component() override;
    static void Describe(Description<Component>& d);

    SceneObject& Object() const { return *object; }
    Transform& GetTransform() const;
    int Id() const { return id; }  // never reused

    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;
    bool IsLeaving() const;  // destroyed, itself or its object, but still valid until the end of the frame

    // Runs the first step at once. The routine ends when the component is destroyed or its object deactivated.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(const RoutineHandle& routine);
    void StopAllRoutines();

    // Called after data, a copy or an animation has set fields, even if the object was never active.
    virtual void OnFieldsSet() {}

protected:
    virtual void OnCreated() {}  // once, when the object is active for the first time
    virtual void OnEnabled() {}  // each time it becomes active and enabled
    virtual void OnStarted() {}  // once, before the first frame in which it is active
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}  // at the end of the frame; only if OnCreated was called

    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}

    virtual void OnBeforeCopied() {}  // called on the original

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
    bool isRunning = false;  // between OnEnabled and OnDisabled
};

// Implemented by components that are called each frame while they are active and enabled.
class IPerFrame {
public:
    virtual ~IPerFrame() = default;
    virtual void OnFrame() = 0;
};
// Called after all IPerFrame components, animators and tweens.
class ILatePerFrame {
public:
    virtual ~ILatePerFrame() = default;
    virtual void OnLateFrame() = 0;
};

// Called at most once per frame, after the size of the component's rectangle has changed or the component was enabled.
class IRectListener {
public:
    virtual ~IRectListener() = default;
    virtual void OnRectChanged() = 0;
};

}
