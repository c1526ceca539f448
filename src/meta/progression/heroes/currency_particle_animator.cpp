/*
 * Bursts particles at an origin and then pulls them to a target through an attractor module. The
 * two steps can be called one by one under their registered names, or together by PlayAnimation,
 * which runs them in a routine with a delay between them. The routine handle is the shared state:
 * PlayAnimation and StopParticles both stop the earlier routine first.
 */
#include "meta/progression/heroes/currency_particle_animator.h"

#include <algorithm>

#include "engine/ui/world_graphics.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

void CurrencyParticleAnimator::Describe(engine::Description<CurrencyParticleAnimator>& d) {
    using D = CurrencyParticleAnimator;
    d.Base<Component>()
        .Fields<&D::attractionModule, &D::origin, &D::target>()
        .OptionalFields<&D::defaultParticleCount, &D::minimalParticleCount, &D::maximalParticleCount, &D::spawnAudio>()
        .Call<&D::SpawnParticles>("SpawnParticles")
        .Call<&D::AttractParticles>("AttractParticles")
        .Call<&D::StopParticles>("StopParticles");
}

void CurrencyParticleAnimator::SpawnParticles(int amount) {
    // With the default limits of 1 and 100, an amount of 0 still spawns one particle, and 250
    // spawns 100.
    attractionModule->Parameters = {{origin->Position(), true},
                                    std::clamp(amount, minimalParticleCount, maximalParticleCount)};
    attractionModule->Replay();
    if (spawnAudio) ui::PlayAny(spawnAudio);
}

void CurrencyParticleAnimator::AttractParticles() {
    // The target's position is read now and not at the spawn, so a target that moved during the
    // delay is still hit.
    attractionModule->SetAttractorPosition(target->Position());
    attractionModule->SetAttractionDistance(GetAttractionDistance());
}

void CurrencyParticleAnimator::PlayAnimation(float attractionDelay) {
    // An earlier routine would attract the new particles too soon: started 0.2 seconds before with
    // a delay of 0.5, it would pull them after 0.3.
    StopRoutine(animation);
    animation = StartRoutine(SpawnAndAttract(attractionDelay));
}

engine::Routine CurrencyParticleAnimator::SpawnAndAttract(float attractionDelay) {
    SpawnParticles(defaultParticleCount);
    co_await engine::Seconds(attractionDelay);
    AttractParticles();
}

void CurrencyParticleAnimator::StopParticles() {
    StopRoutine(animation);
    attractionModule->ResetModule();
    attractionModule->ParticleSystem()->Clear();
}

float CurrencyParticleAnimator::GetAttractionDistance() const {
    return (target->Position() - origin->Position()).Length();
}

float CurrencyParticleAnimator::GetAttractionDistance2D() const {
    // The cast drops z: an offset of (3, 4, 12) has the length 5 here, and 13 in
    // GetAttractionDistance.
    return static_cast<engine::Vector2>(target->Position() - origin->Position()).Length();
}

void CurrencyParticleAnimator::SetParticleMaterial(const engine::Material* material) {
    engine::Ref(attractionModule->Object().Get<engine::ParticleRenderer>())->SetMaterial(material);
}

}
