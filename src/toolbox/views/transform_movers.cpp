/*
 * Moves and turns transforms frame by frame. StartMove cancels the current move, stores the end
 * points and starts the routine Move, which calls OnStartMove once, then UpdateMover with rising
 * progress, then OnFinishMove. Subclasses turn that progress into a position and write it with
 * SetTransformPosition, in the space that positionMode selects. TransformRotator and
 * TransformTranslator stand apart: they work in OnFrame, without a routine.
 */
#include "toolbox/views/transform_movers.h"

#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"
#include "toolbox/animation/vector_bezier.h"

namespace quintara::toolbox {

using engine::Quaternion;
using engine::RoutineHandle;
using engine::Transform;
using engine::Vector3;

namespace {

float DeltaTime() { return engine::The<engine::Clock>().DeltaTime(); }

}

void ATransformMover::Describe(engine::Description<ATransformMover>& d) {
    d.Base<Component>().Fields<&ATransformMover::positionMode, &ATransformMover::targetTransform>();
}

RoutineHandle ATransformMover::StartMove(Transform* target, Vector3 start, Vector3 end, float moveDuration) {
    // Comes first, since the other overload writes the start position to the current target at
    // once.
    SetTargetTransform(target);
    return StartMove(start, end, moveDuration);
}

RoutineHandle ATransformMover::StartMove(Vector3 start, Vector3 end, float moveDuration) {
    StopMove();
    duration = moveDuration;
    startPosition = start;
    targetPosition = end;
    SetTransformPosition(start);
    return StartRoutine(Move());
}

RoutineHandle ATransformMover::StartMoveWithSpeed(Vector3 start, Vector3 end, float speed) {
    // The duration follows from the distance: 10 units at speed 5 take 2 seconds.
    return StartMove(start, end, (end - start).Length() / speed);
}

engine::Routine ATransformMover::Move() {
    isMoving = true;
    OnStartMove();
    float elapsed = 0;
    // A duration of 0 skips the loop, and with it the division. With a duration of 1 and frames of
    // 0.4, the steps are 0, 0.4 and 0.8; at 1.2 the loop ends, and the call below lands exactly on
    // the target.
    while (duration > 0 && elapsed <= duration) {
        UpdateMover(elapsed / duration);
        elapsed += DeltaTime();
        co_await engine::NextFrame();
    }
    UpdateMover(1);
    // Cleared before the hook, so that a new move started from OnFinishMove passes StopMove
    // without stopping routines, this one included.
    isMoving = false;
    OnFinishMove();
}

void ATransformMover::StopMove() {
    if (!isMoving) return;
    StopAllRoutines();
    isMoving = false;
}

// Disabling only this component does not end a move; deactivating the object does.
void ATransformMover::OnDisabled() { isMoving &= Object().IsActiveInHierarchy(); }

void ATransformMover::FinishMoveImmediately() {
    StopMove();
    // Jumps to the end without calling OnFinishMove. If no move is running, the last stored target
    // is still applied.
    SetTransformPosition(targetPosition);
}

void ATransformMover::SetTargetTransform(Transform* value) {
    StopMove();
    targetTransform = value;
}

Vector3 ATransformMover::GetTransformPosition() const {
    switch (positionMode) {
        case EPositionMode::Local:
            return targetTransform->LocalPosition();
        case EPositionMode::Global:
            return targetTransform->Position();
    }
    return {};
}

void ATransformMover::SetTransformPosition(Vector3 value) {
    switch (positionMode) {
        case EPositionMode::Local:
            return targetTransform->SetLocalPosition(value);
        case EPositionMode::Global:
            return targetTransform->SetPosition(value);
    }
}

void LinearTransformMove::UpdateMover(float t) {
    SetTransformPosition(VectorBezier::Linear(startPosition, targetPosition, t));
}

void QuadraticBezierTransformMove::Describe(engine::Description<QuadraticBezierTransformMove>& d) {
    d.Base<ATransformMover>().Fields<&QuadraticBezierTransformMove::tangentOffsetFromCurveCenter>();
}

Vector3 QuadraticBezierTransformMove::GetTangent() const {
    // The offset is added as it is and does not grow with the way: from (0, 0) to (4, 0) with an
    // offset of (0, 2), the result is (2, 2).
    return (startPosition + targetPosition) * 0.5f + tangentOffsetFromCurveCenter;
}

void QuadraticBezierTransformMove::UpdateMover(float t) {
    SetTransformPosition(VectorBezier::Quadratic(startPosition, tangent, targetPosition, t));
}

void RandomCurveTransformMover::Describe(engine::Description<RandomCurveTransformMover>& d) {
    using D = RandomCurveTransformMover;
    d.Base<ATransformMover>().Fields<&D::rotationMode, &D::timeCurve, &D::normalCurves, &D::normalScale>();
}

void RandomCurveTransformMover::OnStartMove() {
    direction = targetPosition - startPosition;
    // Swapping x and y and negating one gives a perpendicular in the xy plane: (3, 4) becomes (-4,
    // 3), and normalized (-0.8, 0.6).
    directionNormal = Vector3{-direction.y, direction.x}.Normalized();
    distance = direction.Length();
    const int count = static_cast<int>(normalCurves.size());
    // Chosen once per move, so that the path does not jump between curves. At least one curve must
    // be set, as at() throws on an empty vector.
    currentNormalCurve = normalCurves.at(engine::The<engine::Random>().Int(0, count));
}

void RandomCurveTransformMover::UpdateMover(float t) {
    const Vector3 before = GetTransformPosition();
    // The sideways shift scales with the way: a curve value of 0.2 over 10 units at scale 1 gives
    // 2 units.
    const Vector3 now = startPosition + direction * timeCurve.Evaluate(t) +
                        directionNormal * (currentNormalCurve.Evaluate(t) * distance * normalScale);
    SetTransformPosition(now);
    UpdateRotation(before, now);
}

void RandomCurveTransformMover::UpdateRotation(Vector3 before, Vector3 now) {
    const Vector3 up = GetTransform().Up();
    const auto look = [&](Transform& transform, Vector3 forward) {
        // A direction of almost no length has no heading, so the rotation is kept, for example on
        // arrival at the target.
        if (!forward.IsNearZero()) transform.SetRotation(Quaternion::LookAt(forward, up));
    };
    if (rotationMode == ERotationMode::AlwaysTowardsTarget) look(*TargetTransform(), targetPosition - now);
    if (rotationMode == ERotationMode::TowardsVelocity) look(GetTransform(), now - before);
}

void TransformRotator::Describe(engine::Description<TransformRotator>& d) {
    d.Base<Component>().Fields<&TransformRotator::speed>();
}

void TransformRotator::OnFrame() {
    constexpr float step = 0.02f;
    const Quaternion turn = Quaternion::FromAngles(speed);
    // Unused time is carried over, so the turning rate does not depend on the frame rate. With
    // 0.01 left, a frame of 0.035 makes 0.045: two turns, and 0.005 remains.
    for (timeLeft += DeltaTime(); timeLeft >= step; timeLeft -= step) {
        // Normalizing keeps rounding errors from building up over many multiplications.
        GetTransform().SetLocalRotation((GetTransform().LocalRotation() * turn).Normalized());
    }
}

void TransformTranslator::Describe(engine::Description<TransformTranslator>& d) {
    d.Base<Component>().Fields<&TransformTranslator::speed, &TransformTranslator::useLocal>();
}

void TransformTranslator::OnFrame() {
    Transform& transform = GetTransform();
    const Vector3 step = speed * DeltaTime();
    if (useLocal)
        transform.SetLocalPosition(transform.LocalPosition() + step);
    else
        transform.SetPosition(transform.Position() + step);
}

}
