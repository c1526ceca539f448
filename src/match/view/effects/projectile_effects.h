/*
 * Declares an effect that flies between two points and a component that plays a sound meanwhile.
 * The two are linked by the events of the projectile, so it works without knowing about the sound.
 */
#pragma once

#include "match/spells/spell_audio_definition.h"
#include "match/view/effects/visual_effect.h"
#include "toolbox/views/transform_movers.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::match {

// Flies from one place to another, and ends when it arrives.
class ProjectileVisualEffect : public VisualEffect {
public:
    static void Describe(engine::Description<ProjectileVisualEffect>& d);
    void FireSelf(engine::Vector3 start, engine::Vector3 target, float flightDuration);

    // Both are raised while the effect is running: the first right after `StartEffect`, the second
    // just before `StopEffect`.
    engine::Event<> onProjectileStarted, onProjectileArrived;

protected:
    void OnStart() override;

private:
    engine::Routine Fly(engine::Vector3 start, engine::Vector3 target, float flightDuration);

    engine::Ref<toolbox::ATransformMover> mover;
};

// The sound of the flight.
class ProjectileAudioComponent : public engine::Component {
public:
    static void Describe(engine::Description<ProjectileAudioComponent>& d);
    void OnProjectileArrived();

protected:
    void OnCreated() override;
    // Ends the sound of a projectile that is destroyed in mid-flight.
    void OnDestroyed() override { OnProjectileArrived(); }

private:
    void OnProjectileStarted();

    SpellAudioDefinition projectileSound;
    ui::AudioPlayerHandle projectileAudioHandle;
};

}
