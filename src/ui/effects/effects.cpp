/*
 * Runs the routine by which an emitter gathers its particles in one point, and registers the
 * fields it is set up with. The routine starts with the component, waits one frame, lets the
 * system emit for a partly random time, then stops the emission and draws the particles closer
 * frame by frame for about a second.
 */
#include "ui/effects/effects.h"

#include "engine/particles/particle_system.h"
#include "engine/random.h"
#include "engine/scenes.h"
#include "engine/time.h"

namespace quintara::ui {

using engine::The;
using engine::Vector3;

void TMP_MaterialColor::Describe(engine::Description<TMP_MaterialColor>& d) {
    d.Fields<&TMP_MaterialColor::textMaterial, &TMP_MaterialColor::textColor>();
}

void ImplodingEmitter::Describe(engine::Description<ImplodingEmitter>& d) {
    using D = ImplodingEmitter;
    d.Base<Component>()
        .Fields<&D::targetPos, &D::targetName, &D::waitTime, &D::randomTimeWaitMin, &D::randomTimeWaitMax,
                &D::timeMultiplicator, &D::randomTimeMin, &D::randomTimeMax>();
}

void ImplodingEmitter::OnStarted() { StartRoutine(Implode()); }

engine::Routine ImplodingEmitter::Implode() {
    co_await engine::NextFrame();
    const engine::Ref<engine::ParticleSystem> system = Object().Get<engine::ParticleSystem>();
    if (!targetName.empty()) {
        for (auto* const each : The<engine::SceneSystem>().FindAllActive<engine::Transform>()) {
            // The search goes on after a match, so the last of several objects with this name
            // wins; without a match the target set before stays.
            if (each->Object().name == targetName) targetPos = each;
        }
    }
    if (!system->IsPlaying()) system->Play();
    auto& random = The<engine::Random>();
    co_await engine::Seconds(waitTime + random.Float(randomTimeWaitMin, randomTimeWaitMax));
    system->SetEmissionRate(0);
    for (float t = 0; t < 1; t += The<engine::Clock>().DeltaTime()) {
        const Vector3 place = targetPos->Position();
        // Particles of a local system are kept in its own space, so the world position is
        // converted, anew in each frame because either object may move.
        const Vector3 target = system->IsLocal() ? system->GetTransform().WorldToLocal().Point(place) : place;
        for (engine::Particle& particle : system->Particles()) {
            const float pull = t * timeMultiplicator * random.Float(randomTimeMin, randomTimeMax);
            particle.position = Lerp(particle.position, target, pull);
        }
        co_await engine::NextFrame();
    }
    system->Clear();
}

}
