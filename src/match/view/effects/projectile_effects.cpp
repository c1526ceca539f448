/*
 * Flies a projectile effect to its target and plays a sound during the flight. `FireSelf` starts a
 * routine that starts the effect, announces the start, waits for the mover, announces the arrival
 * and stops the effect. The audio component sits on the same object: it subscribes to the start in
 * code, while its arrival handler is published by name in `Describe`.
 */
#include "match/view/effects/projectile_effects.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/ui/shapes.h"
#include "match/effects/classes.h"
#include "match/view/effects/screen_match_stage.h"

namespace quintara::match {

using core::GlobalContext::GetService;

void ProjectileVisualEffect::Describe(engine::Description<ProjectileVisualEffect>& d) {
    using D = ProjectileVisualEffect;
    d.Base<VisualEffect>().Fields<&D::mover, &D::onProjectileStarted, &D::onProjectileArrived>();
}

void ProjectileVisualEffect::FireSelf(engine::Vector3 start, engine::Vector3 target, float flightDuration) {
    // The object is placed before the routine runs, so the trails that `OnStart` clears begin here
    // and draw no streak from its previous place.
    GetTransform().SetPosition(start);
    StartRoutine(Fly(start, target, flightDuration));
}

void ProjectileVisualEffect::OnStart() {
    for (auto* trail : Object().GetAllBelow<engine::Trail>()) trail->Clear();
}

engine::Routine ProjectileVisualEffect::Fly(engine::Vector3 start, engine::Vector3 target, float flightDuration) {
    // A one-shot would call `StopEffect` at once, before the flight has begun.
    StartEffect(false);
    onProjectileStarted();
    const engine::RoutineHandle flight = mover->StartMove(&GetTransform(), start, target, flightDuration);
    co_await engine::Finished(flight);
    onProjectileArrived();
    // This has to stay last, because with a delay `StopEffect` stops all routines of the
    // component, including this one.
    StopEffect();
}

void ProjectileAudioComponent::Describe(engine::Description<ProjectileAudioComponent>& d) {
    d.Base<Component>()
        .Fields<&ProjectileAudioComponent::projectileSound>()
        .Call<&ProjectileAudioComponent::OnProjectileArrived>("OnProjectileArrived");
}

void ProjectileAudioComponent::OnCreated() {
    if (!projectileSound.audioProvider) return;
    auto* const projectile = Object().Get<ProjectileVisualEffect>();
    if (!projectile)
        return core::Logger<ProjectileAudioComponent>().LogWarning("The projectile component of '{0}' is missing!",
                                                                   Object().name);
    // The event isn't cleared after a use, unlike `onPrepareStop`, so one subscription also serves
    // later uses of a pooled projectile.
    projectile->onProjectileStarted.Add(Bind<&ProjectileAudioComponent::OnProjectileStarted>(this));
}

void ProjectileAudioComponent::OnProjectileStarted() { projectileAudioHandle = PlaySpellSound(projectileSound); }

void ProjectileAudioComponent::OnProjectileArrived() {
    // The exchange empties the handle, so a second call, for instance on destruction after the
    // arrival, does nothing.
    if (projectileAudioHandle)
        GetService<ui::AudioPlayerService>()->StopSound(std::exchange(projectileAudioHandle, {}));
}

void RegisterProjectileEffects() { engine::Classes::Register<ProjectileVisualEffect, ProjectileAudioComponent>(); }

}
