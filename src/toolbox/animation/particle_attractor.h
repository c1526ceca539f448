#pragma once

#include <optional>

#include "engine/callback_list.h"
#include "engine/particles/particle_system.h"
#include "engine/scene_object.h"

namespace quintara::toolbox {

// Changes the living particles of the particle system on its object, once per frame while that is playing.
class ParticleSystemModule : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<ParticleSystemModule>& d) { d.Base<Component>(); }

    engine::ParticleSystem* ParticleSystem() const { return particleSystem.Get(); }
    virtual void UpdateParticles(std::vector<engine::Particle>&) {}
    void OnLateFrame() override;

protected:
    void OnCreated() override { particleSystem = Object().Get<engine::ParticleSystem>(); }

private:
    engine::Ref<engine::ParticleSystem> particleSystem;
};

// A burst to emit.
struct ParticleAttractorParameters {
    engine::EmitParams emitParams;
    int count = 0;
};

// Pulls particles to a point in the world and reports each arrival. It is active while the attraction distance is above
// 0; increasing that slowly makes the nearest particles arrive first.
class ParticleAttractorModule : public ParticleSystemModule {
public:
    static void Describe(engine::Description<ParticleAttractorModule>& d);

    engine::CallbackList<> OnParticleReachedTarget;

    engine::Vector3 AttractorPosition() const { return attractorPosition; }
    void SetAttractorPosition(engine::Vector3 value) { attractorPosition = value; }
    float Force() const { return force; }  // distance per second
    void SetForce(float value) { force = value; }
    float KillDistance() const { return killDistance; }  // a particle this close counts as arrived
    void SetKillDistance(float value) { killDistance = value; }
    float AttractionDistance() const { return attractionDistance; }  // 0 disables the module
    void SetAttractionDistance(float value) { attractionDistance = value; }
    bool AttractAllParticles() const { return attractAllParticles; }  // includes those beyond the attraction distance
    void SetAttractAllParticles(bool value) { attractAllParticles = value; }

    std::optional<ParticleAttractorParameters> Parameters;  // the burst that `Replay` emits
    void Replay();
    void ResetModule() { attractionDistance = 0; }

    void UpdateParticles(std::vector<engine::Particle>& particles) override;

private:
    static engine::Curve One() { return engine::Curve::Linear({{0, 1}, {1, 1}}); }

    engine::Vector3 attractorPosition;
    float force = 0;
    bool useAttractionCurve = true;
    engine::Curve attractionCurve = One();  // the strength by closeness: 0 at the attraction distance, 1 at the target
    bool useSizeCurve = false;
    bool useRelativeSize = false;  // multiplies the particle's current size, again in each frame
    engine::Curve sizeCurve = One();
    float killDistance = 0.1f;
    float attractionDistance = 0;
    bool attractAllParticles = false;
};

// Returns the module next to the particle system. If there is none, makes one or returns null.
template<class T> T* GetModule(engine::ParticleSystem* particleSystem, bool forceCreation) {
    if (!particleSystem) return nullptr;
    engine::SceneObject& object = particleSystem->Object();
    return forceCreation ? &object.GetOrAdd<T>() : object.Get<T>();
}

}
