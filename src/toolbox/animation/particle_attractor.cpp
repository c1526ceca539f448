/*
 * Moves living particles towards a target each frame and ends those that reach it. The base class
 * picks the frames in which there is something to do and calls UpdateParticles, which the
 * attractor overrides. Raising the attraction distance above 0 starts the pull.
 */
#include "toolbox/animation/particle_attractor.h"

#include <limits>

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::toolbox {

using engine::Particle;
using engine::Vector3;

void ParticleSystemModule::OnLateFrame() {
    if (!particleSystem || !particleSystem->IsPlaying() || particleSystem->Particles().empty()) return;
    UpdateParticles(particleSystem->Particles());
}

void ParticleAttractorModule::Describe(engine::Description<ParticleAttractorModule>& d) {
    using T = ParticleAttractorModule;
    d.Base<ParticleSystemModule>()
        .Fields<&T::attractorPosition, &T::force, &T::useAttractionCurve, &T::attractionCurve, &T::useSizeCurve,
                &T::useRelativeSize, &T::sizeCurve, &T::killDistance, &T::attractionDistance,
                &T::attractAllParticles>();
}

void ParticleAttractorModule::Replay() {
    // Sets the attraction distance to 0, so the new particles fly freely until the caller raises
    // it again.
    ResetModule();
    if (Parameters)
        ParticleSystem()->Emit(Parameters->count, Parameters->emitParams);
    else
        ParticleSystem()->Play();
}

void ParticleAttractorModule::UpdateParticles(std::vector<Particle>& particles) {
    const bool isLocal = ParticleSystem() && ParticleSystem()->IsLocal();
    const Vector3 target = isLocal ? attractorPosition - GetTransform().Position() : attractorPosition;
    const float step = force * engine::The<engine::Clock>().DeltaTime();
    // The callback may clear the particles, emit others or disable this module.
    for (std::size_t i = 0; i < particles.size() && attractionDistance > 0; ++i) {
        Particle& particle = particles[i];
        // Also skips particles that have already arrived, as their lifetime was set below this
        // limit, so no arrival is reported twice.
        if (particle.remainingLifetime <= 0.001f) continue;
        const Vector3 way = target - particle.position;
        // This is the squared distance, which avoids a square root; the limits are squared to
        // match.
        const float distance = Dot(way, way);
        if (distance <= killDistance * killDistance) {
            // Removes the particle in the next frame.
            particle.remainingLifetime = std::numeric_limits<float>::denorm_min();
            OnParticleReachedTarget();
            // The reference to the particle may be invalid after the callback, so nothing below
            // may use it.
            continue;
        }
        const float radius = attractionDistance * attractionDistance;
        // With an attraction distance of 4, a particle 2 away has 1 - 4 / 16 = 0.75. Beyond the
        // attraction distance the result is negative.
        const float closeness = 1 - distance / radius;
        if (useSizeCurve) {
            particle.startSize = sizeCurve.Evaluate(closeness) * (useRelativeSize ? particle.startSize : 1);
        }
        if (distance < radius || attractAllParticles) {
            // With a force of 6 and a frame of 0.02 seconds, step is 0.12; a strength of 0.5 makes
            // that 0.06.
            const float strength = useAttractionCurve ? attractionCurve.Evaluate(closeness) : 1;
            particle.position = MoveTowards(particle.position, target, strength * step);
        }
    }
}

}
