#pragma once

#include "toolbox/animation/particle_attractor.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

// Lets currencies fly in a clip. The clip's events call these operations.
class CurrencyParticleAnimator : public engine::Component {
public:
    static void Describe(engine::Description<CurrencyParticleAnimator>& d);

    void SpawnParticles(int amount);  // at the origin, and as many as the limits allow
    void AttractParticles();          // to the target
    void StopParticles();

private:
    engine::Ref<toolbox::ParticleAttractorModule> attractionModule;
    engine::Ref<engine::Transform> origin, target;
    int minimalParticleCount = 1, maximalParticleCount = 100;
    const ui::AAudioProvider* spawnAudio = nullptr;
};

}
