#pragma once

#include "toolbox/animation/particle_attractor.h"

namespace quintara::engine {
class Material;
}
namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

// Lets currencies fly from an origin to a target. The events of a clip can call its operations.
class CurrencyParticleAnimator : public engine::Component {
public:
    static void Describe(engine::Description<CurrencyParticleAnimator>& d);

    void SpawnParticles(int amount);  // as many as the limits allow
    void AttractParticles();
    void PlayAnimation(float attractionDelay);  // the default number of particles, which stay so many seconds
    void StopParticles();

    float GetAttractionDistance() const;    // from the origin to the target
    float GetAttractionDistance2D() const;  // without the depth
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
