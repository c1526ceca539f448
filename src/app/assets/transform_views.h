#pragma once

#include <vector>

#include "engine/scene_object.h"
#include "engine/time.h"

namespace quintara::app {

// Moves its object to its target: at once, or with `speed` units per second if that is above 0.
// With `copiesScale` it also becomes as large as its target.
class TransformFollower : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<TransformFollower>& d);

    engine::Transform* Target() const { return target.Get(); }
    void SetTarget(engine::Transform* value);
    void UpdatePosition();
    void OnLateFrame() override { UpdatePosition(); }

private:
    engine::Ref<engine::Transform> target;
    float speed = 0;
    bool copiesScale = false;
};

// Shakes its object, and moves it back at the end.
class TransformShake : public engine::Component {
public:
    static void Describe(engine::Description<TransformShake>& d) { d.Base<Component>(); }

    bool IsShaking() const { return isShaking; }
    void StartShaking(engine::Vector3 strength, float frequencyInSeconds);
    // The frequency is the time in seconds between two positions. Only one frame of each such interval counts towards
    // the duration.
    engine::RoutineHandle Shake(engine::Vector3 strength, engine::TimeSpan duration, float frequencyInSeconds);
    void StopShaking();

private:
    engine::Routine ShakeRoutine(engine::Vector3 strength, float secondsLeft, float frequency);

    bool isShaking = false;
    engine::Vector3 origin;
    engine::RoutineHandle routine;
};

class ConfigureableTransformShake : public TransformShake {
public:
    static void Describe(engine::Description<ConfigureableTransformShake>& d);

    void StartShaking() { TransformShake::StartShaking(strength, frequency); }
    void StartShaking(engine::TimeSpan duration) { Shake(strength, duration, frequency); }

protected:
    void OnCreated() override;

private:
    bool startOnAwake = false;
    engine::Vector3 strength;
    float frequency = 0;
};

// A position in the world where effects start or end.
class AnchorComponent : public engine::Component {
public:
    static void Describe(engine::Description<AnchorComponent>& d) { d.Base<Component>(); }
    virtual engine::Vector3 GetAnchorPosition() const { return GetTransform().Position(); }  // in the world
};

// Returns the position of one of several transforms, at random.
class ArrayAnchorComponent : public AnchorComponent {
public:
    static void Describe(engine::Description<ArrayAnchorComponent>& d);
    engine::Vector3 GetAnchorPosition() const override;

private:
    std::vector<engine::Ref<engine::Transform>> childAnchors;
};

// Returns a random position around its object.
class RadialAnchorComponent : public AnchorComponent {
public:
    static void Describe(engine::Description<RadialAnchorComponent>& d);
    engine::Vector3 GetAnchorPosition() const override;

private:
    engine::Vector3 extents;
};

}
