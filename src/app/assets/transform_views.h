#pragma once

#include <vector>

#include "engine/scene_object.h"
#include "engine/time.h"

namespace quintara::app {

// Keeps its object on another one: at once, or with a speed above 0 as fast as that, in units per second.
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
};

// Throws its object about, and puts it back in the end.
class TransformShake : public engine::Component {
public:
    static void Describe(engine::Description<TransformShake>& d) { d.Base<Component>(); }

    bool IsShaking() const { return isShaking; }
    void StartShaking(engine::Vector3 strength, float frequencyInSeconds);
    // The frequency is the time from one place to the next. Of that only one frame counts towards the duration.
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

// Says where effects start or end.
class AnchorComponent : public engine::Component {
public:
    static void Describe(engine::Description<AnchorComponent>& d) { d.Base<Component>(); }
    virtual engine::Vector3 GetAnchorPosition() const { return GetTransform().Position(); }  // in the world
};

// At one of several places.
class ArrayAnchorComponent : public AnchorComponent {
public:
    static void Describe(engine::Description<ArrayAnchorComponent>& d);
    engine::Vector3 GetAnchorPosition() const override;

private:
    std::vector<engine::Ref<engine::Transform>> childAnchors;
};

// Anywhere around its place.
class RadialAnchorComponent : public AnchorComponent {
public:
    static void Describe(engine::Description<RadialAnchorComponent>& d);
    engine::Vector3 GetAnchorPosition() const override;

private:
    engine::Vector3 extents;
};

}
