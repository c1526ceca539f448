#pragma once

#include "engine/ui/world_graphics.h"
#include "toolbox/animation/particle_attractor.h"

namespace quintara::meta {

// Emits a burst of particles, lets them spread, and then pulls them to a target, the nearest ones first.
//
// Screens wait for its callbacks, so every run ends with `finishedCallback` unless it is stopped: particles that expire
// on the way, or whose object is deactivated, count as arrived, and a run without particles ends before
// AnimateParticles returns.
class ParticleAttractorAnimator : public engine::Component {
public:
    struct Parameters {
        engine::Vector3 spawnPosition, targetPosition;  // in the world
        int particleCount = 0;
        engine::Callback<> reachedTargetCallback;     // for the first particle, or each (`fireEventForEachParticle`)
        engine::Callback<> finishedCallback;          // after the last particle
        engine::Ref<engine::Transform> movingTarget;  // if set, it is followed in place of targetPosition
    };

    static void Describe(engine::Description<ParticleAttractorAnimator>& d);

    void AnimateParticles(Parameters parameters);  // stops the previous run
    void Stop();                                   // the callbacks are not called

    int EmittedParticleCount() const { return emittedParticleCount; }  // limited by the system's maximum
    int FinishedParticleCount() const { return finishedParticleCount; }
    bool ScaleForceByDistance() const { return scaleForceByDistance; }
    bool FireEventForEachParticle() const { return fireEventForEachParticle; }
    void SetFireEventForEachParticle(bool value) { fireEventForEachParticle = value; }

    engine::ParticleRenderer& Renderer() const;
    void SetSorting(engine::Sorting sorting) { Renderer().SetSorting(sorting); }

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    engine::Routine Attract();
    void Aim();
    engine::Vector3 ToParticleSpace(engine::Vector3 worldPoint) const;
    std::pair<float, float> GetMinAndMaxParticleDistance() const;
    void OnParticleReachedTarget();
    void ArriveAll();

    engine::Ref<engine::ParticleSystem> particleSystem;
    engine::Ref<toolbox::ParticleAttractorModule> attractorModule;
    float attractionDelay = 1;  // seconds in which the particles spread
    engine::Curve attractionDistanceCurve = engine::Curve::Linear({{0, 0}, {1, 1}});
    float attractionIncreaseDuration = 1;  // seconds until the attraction reaches the farthest particle
    float attractionForce = 1;
    bool scaleForceByDistance = true;  // makes short and long ways take equally long
    bool fireEventForEachParticle = false;
    float maxDistanceCorrection = 0.025f;

    Parameters run;
    int runNumber = 0;  // changes when a run ends: a callback may start the next one
    bool isAnimating = false;
    int emittedParticleCount = 0, finishedParticleCount = 0;
    engine::RoutineHandle attraction;
};

}
