#pragma once

#include <optional>
#include <vector>

#include "engine/component.h"
#include "engine/curve.h"

namespace quintara::engine {

// A random value between the two for each particle. In data it is a single value, or {"from": 1, "to": 2}.
template<class T> struct Range {
    static void Describe(Description<Range>& d) { d.template Fields<&Range::from, &Range::to>(); }
    T from{}, to{};
};

template<class T> struct Codec<Range<T>> : detail::PlainCodec<Range<T>> {
    static void Read(Range<T>& range, const JsonValue& json) {
        if (json.IsObject()) return ClassOf<Range<T>>().Read(&range, json);
        Codec<T>::Read(range.from, json);
        range.to = range.from;
    }
    static void Write(const Range<T>& range, JsonWriter& json) {
        json.BeginObject();
        ClassOf<Range<T>>().WriteMembers(&range, json);
        json.EndObject();
    }
};

struct Particle {
    Vector3 position;  // in the space of the object if the system is local, else in the world
    Vector3 velocity;
    float rotation = 0;  // degrees
    float spin = 0;      // degrees per second
    float startSize = 1;
    Color startColor;
    float startLifetime = 1;
    float remainingLifetime = 1;
};

struct ParticleBurst {
    static void Describe(Description<ParticleBurst>& d);
    float time = 0;
    int count = 0;
};

struct EmitParams {
    std::optional<Vector3> position;  // in the space of the particles; null: the position of the object
    bool appliesShape = false;        // spreads them around that position
};

// Emits particles and moves them, whether they are drawn or not: screens wait until they arrive somewhere.
class ParticleSystem : public Component, public IPerFrame {
public:
    static void Describe(Description<ParticleSystem>& d);

    void Play();   // goes on after a pause, otherwise from the start
    void Pause();  // everything stands still
    void Stop();   // no new particles; the existing ones fly on
    void Clear() { particles.clear(); }
    bool IsPlaying() const { return isPlaying; }  // until the last particle is gone

    // Also works while the system is not playing. Returns how many particles were emitted, which can be fewer than
    // `count`: whoever waits for their arrival must wait for this number.
    int Emit(int count, const EmitParams& params = {});

    // The living particles, which callers may change. One whose lifetime is used up disappears in the next frame.
    std::vector<Particle>& Particles() { return particles; }
    const std::vector<Particle>& Particles() const { return particles; }
    float SizeOf(const Particle& particle) const;  // at its current age
    Color ColorOf(const Particle& particle) const;

    bool IsLocal() const { return isLocal; }
    float Duration() const { return duration; }
    void SetEmissionRate(float particlesPerSecond) { emissionRate = particlesPerSecond; }

    void OnFrame() override;

protected:
    void OnEnabled() override;

private:
    void EmitFor(float seconds);

    float duration = 5;
    bool loops = true;
    bool playsByItself = true;
    int maxParticles = 1000;
    bool isLocal = true;

    float emissionRate = 10;
    std::vector<ParticleBurst> bursts;
    float radius = 0;   // of the circle in which particles start
    float spread = 30;  // the angle about the object's upward direction into which they fly

    Range<float> lifetime{5, 5};
    Range<float> speed{100, 100};
    Range<float> size{20, 20};
    Range<float> rotation;
    Range<float> spin;
    Range<Color> color;

    Vector3 gravity;
    Curve speedOverLife;  // factors of the start values, over time 0 to 1; an empty curve changes nothing
    Curve sizeOverLife;
    std::vector<Color> colorOverLife;  // evenly spread

    std::vector<Particle> particles;
    bool isPlaying = false;
    bool isEmitting = false;
    float time = 0;
    float owed = 0;  // the fraction of a particle that is carried over to the next frame
};

}
