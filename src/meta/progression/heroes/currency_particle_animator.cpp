#include "meta/progression/heroes/currency_particle_animator.h"

#include <algorithm>

#include "ui/sound/sound_access.h"

namespace quintara::meta {

void CurrencyParticleAnimator::Describe(engine::Description<CurrencyParticleAnimator>& d) {
    using D = CurrencyParticleAnimator;
    d.Base<Component>()
        .Fields<&D::attractionModule, &D::origin, &D::target>()
        .OptionalFields<&D::minimalParticleCount, &D::maximalParticleCount, &D::spawnAudio>()
        .Call<&D::SpawnParticles>("SpawnParticles")
        .Call<&D::AttractParticles>("AttractParticles")
        .Call<&D::StopParticles>("StopParticles");
}

void CurrencyParticleAnimator::SpawnParticles(int amount) {
    attractionModule->Parameters = {{origin->Position(), true},
                                    std::clamp(amount, minimalParticleCount, maximalParticleCount)};
    attractionModule->Replay();
    if (spawnAudio) ui::PlayAny(spawnAudio);
}

void CurrencyParticleAnimator::AttractParticles() {
    attractionModule->SetAttractorPosition(target->Position());
    attractionModule->SetAttractionDistance((target->Position() - origin->Position()).Length());
}

void CurrencyParticleAnimator::StopParticles() {
    attractionModule->ResetModule();
    attractionModule->ParticleSystem()->Clear();
}

}
