#pragma once

#include "app/assets/asset_reference.h"
#include "core/pools/object_pool.h"
#include "engine/event.h"

namespace quintara::match {

// The root component of each visual effect in a match. It is started and stopped once per use, and then returns to its
// pool by itself. The delays let particles and trails fade out.
class VisualEffect : public engine::Component, public core::IPoolable {
public:
    static void Describe(engine::Description<VisualEffect>& d);

    // Creates an instance that is not started yet. It comes from the pool if the effect is poolable.
    static VisualEffect& Make(const VisualEffect& original);
    static VisualEffect& Make(const app::AssetReference& original);

    // `isOneShot`: calls `StopEffect` right away, so the effect ends after its delays.
    void StartEffect(bool isOneShot);
    void StopEffect();

    bool IsRunning() const { return isRunning; }  // false as soon as `onPrepareStop` has been called
    bool IsPoolable() const { return isPoolable; }
    int UseCount() const { return useCount; }  // the number of finished uses

    void BeforePool() override;

    engine::Event<> onPrepareStop;  // listeners are removed after each use

protected:
    virtual void OnStart() {}
    virtual void OnStop() {}
    void OnDisabled() override;

private:
    engine::Routine StopLater();
    void PrepareStop();
    void PoolOrDestroy();

    float stopDelay = 0, destroyDelay = 0;  // in seconds
    bool isPoolable = true;
    bool isRunning = false;
    bool isLeavingLater = false;  // during the delays after `StopEffect`
    int useCount = 0;
};

// A handle of one use of an effect. When that use has ended, `Stop` does nothing, even if the pooled effect is used
// again.
class ShownEffect {
public:
    ShownEffect() = default;
    explicit ShownEffect(VisualEffect& effect) : effect(&effect), use(effect.UseCount()) {}

    bool IsShown() const { return effect && effect->UseCount() == use; }
    void Stop() const {
        if (IsShown()) effect->StopEffect();
    }

private:
    engine::Ref<VisualEffect> effect;
    int use = 0;
};

// Without an anchor, the effect is placed in the middle of the screen. If `isAttached`, it moves with the anchor.
void PlaceAt(VisualEffect& effect, engine::SceneObject* anchor, bool isAttached);

}
