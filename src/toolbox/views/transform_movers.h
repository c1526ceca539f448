#pragma once

#include <vector>

#include "engine/curve.h"
#include "engine/transform.h"

namespace quintara::toolbox {

// Moves a transform, its own or another, between two positions in game time. Starting a new move, stopping, or choosing
// another transform cancels the current move, which then never finishes.
class ATransformMover : public engine::Component {
public:
    enum class EPositionMode { Local = 1, Global = 2 };

    static void Describe(engine::Description<ATransformMover>& d);

    // The first step is done on return. With a duration of 0 the move finishes at once.
    engine::RoutineHandle StartMove(engine::Transform* target, engine::Vector3 start, engine::Vector3 end,
                                    float moveDuration);
    engine::RoutineHandle StartMove(engine::Vector3 start, engine::Vector3 end, float moveDuration);
    engine::RoutineHandle StartMoveWithSpeed(engine::Vector3 start, engine::Vector3 end, float speed);
    void StopMove();  // the transform stays where it is
    void FinishMoveImmediately();
    bool IsMoving() const { return isMoving; }

    engine::Transform* TargetTransform() const { return targetTransform.Get(); }
    void SetTargetTransform(engine::Transform* value);
    engine::Vector3 GetTransformPosition() const;
    void SetTransformPosition(engine::Vector3 value);

    EPositionMode positionMode = EPositionMode::Global;
    engine::Vector3 startPosition, targetPosition;
    float duration = 0;

protected:
    virtual void UpdateMover(float t) = 0;  // t runs from 0 to 1
    virtual void OnStartMove() {}
    virtual void OnFinishMove() {}

    void OnDisabled() override;

private:
    engine::Routine Move();

    engine::Ref<engine::Transform> targetTransform;
    bool isMoving = false;
};

class LinearTransformMove : public ATransformMover {
public:
    static void Describe(engine::Description<LinearTransformMove>& d) { d.Base<ATransformMover>(); }

protected:
    void UpdateMover(float t) override;
};

// Moves along a curve, which is bent towards a point next to the middle of the way.
class QuadraticBezierTransformMove : public ATransformMover {
public:
    static void Describe(engine::Description<QuadraticBezierTransformMove>& d);

protected:
    virtual engine::Vector3 GetTangent() const;

    void UpdateMover(float t) override;
    void OnStartMove() override { tangent = GetTangent(); }

private:
    engine::Vector3 tangentOffsetFromCurveCenter;
    engine::Vector3 tangent;
};

// Chooses one of several curves at random, so that objects with the same start and target spread out.
class RandomCurveTransformMover : public ATransformMover {
public:
    enum class ERotationMode { AlwaysTowardsTarget, TowardsVelocity, NoUpdate };

    static void Describe(engine::Description<RandomCurveTransformMover>& d);

    float NormalScale() const { return normalScale; }
    void SetNormalScale(float value) { normalScale = value; }

protected:
    void UpdateMover(float t) override;
    void OnStartMove() override;

private:
    void UpdateRotation(engine::Vector3 before, engine::Vector3 now);

    ERotationMode rotationMode = ERotationMode::NoUpdate;
    engine::Curve timeCurve;                  // progress along the way
    std::vector<engine::Curve> normalCurves;  // distance from the straight line, relative to its length
    float normalScale = 1;

    engine::Vector3 directionNormal, direction;
    float distance = 0;
    engine::Curve currentNormalCurve;
};

// Rotates its object by `speed`, in degrees, fifty times per second of game time.
class TransformRotator : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<TransformRotator>& d);
    void OnFrame() override;

private:
    engine::Vector3 speed;
    float timeLeft = 0;  // the time since the last rotation
};

class TransformTranslator : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<TransformTranslator>& d);
    void OnFrame() override;

private:
    engine::Vector3 speed;  // in units per second
    bool useLocal = false;
};

}
