#pragma once

#include "toolbox/animation/particle_attractor.h"

namespace quintara::engine {
class Material;
}
namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

// Lets currency particles fly from an origin to a target. Events of an animation clip can call its operations.
class CurrencyParticleAnimator : public engine::Component {
public:
    static void Describe(engine::Description<CurrencyParticleAnimator>& d);

    void SpawnParticles(int amount);  // clamped to the authored limits
    void AttractParticles();
    void PlayAnimation(float attractionDelay);  // spawns the default number, and attracts them after the delay
    void StopParticles();

    float GetAttractionDistance() const;    // from the origin to the target
    float GetAttractionDistance2D() const;  // ignores the z axis
    void SetParticleMaterial(const engine::Material* material);

private:
    engine::Routine SpawnAndAttract(float attractionDelay);

    engine::Ref<toolbox::ParticleAttractorModule> attractionModule;
    engine::Ref<engine::Transform> origin, target;
    int defaultParticleCount = 10, minimalParticleCount = 1, maximalParticleCount = 100;
    const ui::AAudioProvider* spawnAudio = nullptr;

    engine::RoutineHandle animation;
};

}
