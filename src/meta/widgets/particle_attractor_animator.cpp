/*
 * Runs a burst in phases: the particles spread, the attraction distance grows from the nearest to
 * the farthest particle, and then everything is attracted until no particle is left. Arrivals come
 * from the attractor module and are counted against the number emitted. Whatever is still missing
 * when a run ends early is counted by ArriveAll, so that the waiting callbacks are reached. The
 * run number tells a callback's caller whether its run is still the current one.
 */
#include "meta/widgets/particle_attractor_animator.h"

#include <algorithm>

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::meta {

void ParticleAttractorAnimator::Describe(engine::Description<ParticleAttractorAnimator>& d) {
    using D = ParticleAttractorAnimator;
    d.Base<Component>()
        .Fields<&D::particleSystem, &D::attractorModule, &D::attractionDelay, &D::attractionDistanceCurve,
                &D::attractionIncreaseDuration, &D::attractionForce, &D::scaleForceByDistance,
                &D::fireEventForEachParticle, &D::maxDistanceCorrection>();
}

engine::ParticleRenderer& ParticleAttractorAnimator::Renderer() const {
    return particleSystem->Object().GetOrAdd<engine::ParticleRenderer>();
}

void ParticleAttractorAnimator::OnCreated() {
    attractorModule->OnParticleReachedTarget.Add(
        engine::Bind<&ParticleAttractorAnimator::OnParticleReachedTarget>(this));
}

void ParticleAttractorAnimator::OnDisabled() {
    // Counts the outstanding particles as arrived, because the run would otherwise leave its
    // caller waiting. A component that is leaving calls nothing.
    if (!IsLeaving()) ArriveAll();
}

void ParticleAttractorAnimator::AnimateParticles(Parameters parameters) {
    // Must come before the parameters are stored, since Stop clears them.
    Stop();
    run = std::move(parameters);
    isAnimating = true;
    finishedParticleCount = 0;
    emittedParticleCount = particleSystem->Emit(run.particleCount, {ToParticleSpace(run.spawnPosition), true});
    // With no particles, ArriveAll makes one pass: the count stays at 0 of 0, so both callbacks
    // are called once and the run ends.
    if (emittedParticleCount == 0 || !IsActiveAndEnabled()) return ArriveAll();
    attraction = StartRoutine(Attract());
}

void ParticleAttractorAnimator::Stop() {
    // Tells a callback or loop still in progress that its run is over.
    ++runNumber;
    isAnimating = false;
    run = {};
    StopRoutine(attraction);
    particleSystem->Clear();
    attractorModule->SetAttractionDistance(0);
}

engine::Routine ParticleAttractorAnimator::Attract() {
    // Undoes the setting that the end of an earlier run left on, so that the particles can spread
    // first.
    attractorModule->SetAttractAllParticles(false);
    Aim();
    co_await engine::Seconds(attractionDelay);

    // A particle may lie on the target. The lower limit keeps the attraction distance above 0, which would switch the
    // attraction off.
    Aim();
    const float minDistance = std::max(GetMinAndMaxParticleDistance().first, attractorModule->KillDistance() * 4);
    attractorModule->SetAttractionDistance(minDistance);
    attractorModule->SetForce(attractionForce * (scaleForceByDistance ? minDistance : 1));
    for (float time = 0; time < attractionIncreaseDuration;) {
        co_await engine::NextFrame();
        time += engine::The<engine::Clock>().DeltaTime();
        Aim();
        // Measured again in each frame, because the particles and the target may move. With
        // distances of 2 and 10 and a fraction of 0.5, the attraction reaches 6.
        const float maxDistance = std::max(GetMinAndMaxParticleDistance().second, minDistance);
        const float fraction = attractionDistanceCurve.Evaluate(time / attractionIncreaseDuration);
        attractorModule->SetAttractionDistance(engine::Lerp(minDistance, maxDistance, fraction));
    }

    const float maxDistance = std::max(GetMinAndMaxParticleDistance().second, minDistance);
    // A small margin beyond the farthest particle: a distance of 10 becomes 10.25 with the default
    // correction.
    attractorModule->SetAttractionDistance(maxDistance * (1 + maxDistanceCorrection));
    attractorModule->SetAttractAllParticles(true);
    while (!particleSystem->Particles().empty()) {
        Aim();
        co_await engine::NextFrame();
    }
    // Particles that expired on the way were never reported, so they are counted now. If all
    // arrived, the run is over and this does nothing.
    ArriveAll();
}

void ParticleAttractorAnimator::Aim() {
    if (run.movingTarget) run.targetPosition = run.movingTarget->Position();
    attractorModule->SetAttractorPosition(run.targetPosition);
}

// Particles of a local system have positions relative to it, so world points are converted before
// they are used for emitting or measuring.
engine::Vector3 ParticleAttractorAnimator::ToParticleSpace(engine::Vector3 worldPoint) const {
    return particleSystem->IsLocal() ? worldPoint - GetTransform().Position() : worldPoint;
}

std::pair<float, float> ParticleAttractorAnimator::GetMinAndMaxParticleDistance() const {
    const auto& particles = particleSystem->Particles();
    if (particles.empty()) return {0, 0};
    const engine::Vector3 target = ToParticleSpace(run.targetPosition);
    const auto distanceOf = [&](const engine::Particle& particle) { return (particle.position - target).Length(); };
    const auto [nearest, farthest] = std::ranges::minmax_element(particles, {}, distanceOf);
    return {distanceOf(*nearest), distanceOf(*farthest)};
}

void ParticleAttractorAnimator::OnParticleReachedTarget() {
    if (!isAnimating) return;
    const int number = runNumber;
    // Copied because `reached` may stop this run or start another, and either replaces the stored
    // parameters.
    const engine::Callback<> reached = run.reachedTargetCallback, finished = run.finishedCallback;
    const bool isFirst = finishedParticleCount == 0;
    finishedParticleCount = std::min(finishedParticleCount + 1, emittedParticleCount);
    if (isFirst || fireEventForEachParticle) reached();
    if (number != runNumber || finishedParticleCount < emittedParticleCount) return;
    // Stopping comes before the callback, so that a run started by `finished` is not stopped here.
    Stop();
    finished();
}

void ParticleAttractorAnimator::ArriveAll() {
    // After 7 of 10 arrivals this makes three more. The number check keeps it from counting
    // particles of a run that a callback has started.
    for (const int number = runNumber; isAnimating && number == runNumber;) OnParticleReachedTarget();
}

}
