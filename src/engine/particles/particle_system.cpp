/*
 * Simulates particles on the CPU, frame by frame. `OnFrame` ages and moves the living ones,
 * removes the expired and then lets `EmitFor` add new ones through `Emit`, which other code may
 * also call directly. Two flags steer this: `isEmitting` says whether the system produces
 * particles by itself, `isPlaying` whether time passes at all, and after `Stop` the latter lasts
 * until no particle is left. Size and colour are not stored per frame but derived from a
 * particle's age when asked for.
 */
#include "engine/particles/particle_system.h"

#include <algorithm>
#include <cmath>

#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::engine {

namespace {

// One random number serves the whole value, so a colour lies on the straight line between the two,
// not anywhere in the box they span.
template<class T> T Pick(const Range<T>& range) { return Lerp(range.from, range.to, The<Random>().Float(0, 1)); }

// Runs from 0 at birth to 1 at the end: with 1 of 4 seconds remaining it is 0.75. A lifetime of 0
// counts as fully aged, which avoids dividing by zero.
float AgeOf(const Particle& particle) {
    return particle.startLifetime > 0 ? Clamp01(1 - particle.remainingLifetime / particle.startLifetime) : 1;
}

float FactorAt(const Curve& curve, float age) { return curve.KeyCount() > 0 ? curve.Evaluate(age) : 1; }

}

void ParticleBurst::Describe(Description<ParticleBurst>& d) { d.Fields<&ParticleBurst::time, &ParticleBurst::count>(); }

void ParticleSystem::Describe(Description<ParticleSystem>& d) {
    using D = ParticleSystem;
    d.Base<Component>()
        .Fields<&D::duration, &D::loops, &D::playsByItself, &D::maxParticles>()
        .Field<&D::isLocal>("local")
        .Fields<&D::emissionRate, &D::bursts, &D::radius, &D::spread, &D::lifetime, &D::speed, &D::size, &D::rotation,
                &D::spin, &D::color, &D::gravity, &D::speedOverLife, &D::sizeOverLife, &D::colorOverLife>()
        .Call<&D::Play>("Play")
        .Call<&D::Pause>("Pause")
        .Call<&D::Stop>("Stop")
        .Call<&D::Clear>("Clear");
}

void ParticleSystem::OnEnabled() {
    if (playsByItself) Play();
}

void ParticleSystem::Play() {
    // A paused system is still emitting, so its clock runs on from where it stood.
    if (!isEmitting) time = owed = 0;
    isPlaying = isEmitting = true;
}

void ParticleSystem::Pause() { isPlaying = false; }
void ParticleSystem::Stop() { isEmitting = false; }

int ParticleSystem::Emit(int count, const EmitParams& params) {
    const int before = static_cast<int>(particles.size());
    // With 990 of 1000 particles alive, a request for 25 yields 10. The inner `max` keeps the
    // upper bound from falling below 0, which `std::clamp` does not allow.
    count = std::clamp(count, 0, std::max(maxParticles - before, 0));
    if (!isEmitting && before == 0) isPlaying = count > 0;  // restarts a system that had ended, but not a paused one

    const Matrix space = isLocal ? Matrix() : GetTransform().LocalToWorld();
    const Quaternion turn = isLocal ? Quaternion() : GetTransform().Rotation();
    for (int i = 0; i < count; ++i) {
        const float around = Pick(Range<float>{0, 2 * pi});
        // Area grows with the square of the radius, so a quarter of the particles must fall within
        // half of it: the root of 0.25 is 0.5.
        const float distance = radius * std::sqrt(Pick(Range<float>{0, 1}));  // evenly over the circle
        const Vector3 place(std::cos(around) * distance, std::sin(around) * distance);
        // Dividing by 360 instead of 180 halves the angle as well: a spread of 30 gives -15 to 15
        // degrees, 30 in all.
        const float direction = Pick(Range<float>{-spread, spread}) * pi / 360;

        Particle& particle = particles.emplace_back();
        particle.position = space.Point(place);
        if (params.position) {
            // `Vector` leaves the origin out, since the given position takes its place.
            particle.position = *params.position + (params.appliesShape ? space.Vector(place) : Vector3());
        }
        // Direction 0 points up. Only the rotation is applied, so the object's scale does not
        // change the speed.
        particle.velocity = turn * Vector3(std::sin(direction), std::cos(direction)) * Pick(speed);
        particle.rotation = Pick(rotation);
        particle.spin = Pick(spin);
        particle.startSize = Pick(size);
        particle.startColor = Pick(color);
        particle.startLifetime = particle.remainingLifetime = Pick(lifetime);
    }
    return count;
}

void ParticleSystem::OnFrame() {
    if (!isPlaying) return;
    const float seconds = The<Clock>().DeltaTime();
    for (Particle& particle : particles) {
        particle.remainingLifetime -= seconds;
        particle.velocity += gravity * seconds;
        // The factor scales this step, not the stored velocity, where it would multiply up from
        // frame to frame.
        particle.position += particle.velocity * (FactorAt(speedOverLife, AgeOf(particle)) * seconds);
        particle.rotation += particle.spin * seconds;
    }
    // Before emitting, so that expired particles make room under `maxParticles`. New ones first
    // move in the next frame.
    std::erase_if(particles, [](const Particle& each) { return each.remainingLifetime <= 0; });
    EmitFor(seconds);
    isPlaying = isEmitting || !particles.empty();
}

void ParticleSystem::EmitFor(float seconds) {
    // The minimum keeps the loop below advancing when the duration is 0.
    const float end = std::max(duration, 0.01f);
    while (isEmitting && seconds > 0) {
        // Splits a frame at the end of a cycle: at time 4.9 of 5, a frame of 0.3 seconds becomes
        // steps of 0.1 and, if the system loops, 0.2.
        const float step = std::min(seconds, end - time);
        for (const ParticleBurst& burst : bursts) {
            // The end of the step is excluded, so a burst on the border fires in the next step and
            // not twice.
            if (burst.time >= time && burst.time < time + step) Emit(burst.count);
        }
        // At 10 per second, a step of 0.25 gives 2.5: two are emitted and 0.5 is owed. The next
        // such step makes 3.
        const float due = owed + emissionRate * step;
        owed = due - std::floor(due);
        Emit(static_cast<int>(std::min(due, static_cast<float>(maxParticles))));
        time += step;
        seconds -= step;
        if (time < end) return;
        time = 0;
        isEmitting = loops;
    }
}

float ParticleSystem::SizeOf(const Particle& particle) const {
    return particle.startSize * FactorAt(sizeOverLife, AgeOf(particle));
}

Color ParticleSystem::ColorOf(const Particle& particle) const {
    if (colorOverLife.empty()) return particle.startColor;
    // With three colours, age 0.75 gives place 1.5, halfway between the second and the third. At
    // age 1 the index is already the last one, so `next` is limited to it.
    const float place = AgeOf(particle) * static_cast<float>(colorOverLife.size() - 1);
    const auto index = static_cast<std::size_t>(place);
    const Color next = colorOverLife[std::min(index + 1, colorOverLife.size() - 1)];
    return particle.startColor * Lerp(colorOverLife[index], next, place - static_cast<float>(index));
}

}
