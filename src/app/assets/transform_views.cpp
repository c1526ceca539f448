/*
 * Moves scene objects and supplies positions for effects. The follower takes a step each late
 * frame and also right after it gets a target. The shake keeps its resting place in origin, which
 * a routine scatters positions around and both ways of ending restore. The anchors start from the
 * base position and replace it or add a random offset.
 */
#include "app/assets/transform_views.h"

#include "core/collections/list_tools.h"
#include "engine/random.h"
#include "engine/world.h"

namespace quintara::app {

using engine::The;
using engine::Vector3;

namespace {

Vector3 RandomInUnitSphere() {
    auto& random = The<engine::Random>();
    // Draws from the surrounding cube until a point lies in the sphere, which keeps the spread
    // even. (0.9, 0.9, 0) has length 1.27 and is drawn again; (0.5, 0.5, 0.5) has 0.87 and is
    // returned.
    while (true) {
        const float x = random.Float(-1, 1), y = random.Float(-1, 1), z = random.Float(-1, 1);
        if (const Vector3 point{x, y, z}; point.Length() <= 1) return point;
    }
}

}

void TransformFollower::Describe(engine::Description<TransformFollower>& d) {
    using D = TransformFollower;
    d.Base<Component>().Fields<&D::target, &D::speed, &D::copiesScale>();
}

void TransformFollower::SetTarget(engine::Transform* value) {
    target = value;
    UpdatePosition();
}

void TransformFollower::UpdatePosition() {
    if (!target) return;
    const Vector3 end = target->Position();
    // At speed 3 and a frame of 0.02 seconds, the step is 0.06 units.
    const float step = speed * The<engine::Clock>().DeltaTime();
    engine::Transform& own = GetTransform();
    const Vector3 next = speed > 0 ? engine::MoveTowards(own.Position(), end, step) : end;
    if (copiesScale) return own.SetWorldPlace(next, own.Rotation(), target->LossyScale());
    own.SetPosition(next);
}

void TransformShake::StartShaking(Vector3 strength, float frequencyInSeconds) {
    Shake(strength, engine::TimeSpan::FromHours(1), frequencyInSeconds);
}

engine::RoutineHandle TransformShake::Shake(Vector3 strength, engine::TimeSpan duration, float frequencyInSeconds) {
    // This comes before origin is read: it puts a shaking object back, so a restart doesn't take a
    // displaced position as the resting place.
    StopShaking();
    isShaking = true;
    origin = GetTransform().LocalPosition();
    routine = StartRoutine(ShakeRoutine(strength, static_cast<float>(duration.TotalSeconds()), frequencyInSeconds));
    return routine;
}

void TransformShake::StopShaking() {
    if (!isShaking) return;
    StopRoutine(routine);
    isShaking = false;
    GetTransform().SetLocalPosition(origin);
}

engine::Routine TransformShake::ShakeRoutine(Vector3 strength, float secondsLeft, float frequency) {
    while (secondsLeft > 0) {
        GetTransform().SetLocalPosition(origin + RandomInUnitSphere() * strength);
        secondsLeft -= The<engine::Clock>().DeltaTime();
        co_await engine::Seconds(frequency);
    }
    // Once this is cleared, a later StopShaking returns early and can't pull an object that has
    // moved since back to the old origin.
    isShaking = false;
    GetTransform().SetLocalPosition(origin);
}

void ConfigureableTransformShake::Describe(engine::Description<ConfigureableTransformShake>& d) {
    using D = ConfigureableTransformShake;
    d.Base<TransformShake>()
        .Fields<&D::startOnAwake, &D::strength, &D::frequency>()
        .Call<static_cast<void (ConfigureableTransformShake::*)()>(&D::StartShaking)>("StartShaking")
        .Call<&D::StopShaking>("StopShaking");
}

void ConfigureableTransformShake::OnCreated() {
    if (startOnAwake) StartShaking();
}

void ArrayAnchorComponent::Describe(engine::Description<ArrayAnchorComponent>& d) {
    d.Base<AnchorComponent>().Fields<&ArrayAnchorComponent::childAnchors>();
}

Vector3 ArrayAnchorComponent::GetAnchorPosition() const {
    // A random pick needs at least one entry, so an empty list falls back to the object's own
    // position.
    if (childAnchors.empty()) return AnchorComponent::GetAnchorPosition();
    return core::SelectRandomEntry(childAnchors)->Position();
}

void RadialAnchorComponent::Describe(engine::Description<RadialAnchorComponent>& d) {
    d.Base<AnchorComponent>().Fields<&RadialAnchorComponent::extents>();
}

Vector3 RadialAnchorComponent::GetAnchorPosition() const {
    return AnchorComponent::GetAnchorPosition() + RandomInUnitSphere() * extents;
}

}
