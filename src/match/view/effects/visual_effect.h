#pragma once

#include "app/assets/asset_reference.h"
#include "core/pools/object_pool.h"
#include "engine/event.h"

namespace quintara::match {

// The root of each picture of something that happens in the match. It is started, told to stop, and then goes back to
// its pool by itself; the delays let particles and trails fade out.
class VisualEffect : public engine::Component, public core::IPoolable {
public:
    static void Describe(engine::Description<VisualEffect>& d);

    // A copy that was not started yet, from the pool if it is poolable.
    static VisualEffect& Make(const VisualEffect& original);
    static VisualEffect& Make(const app::AssetReference& original);

    void StartEffect(bool isOneShot);  // one shot: it stops at once, with its delays
    void StopEffect();

    bool IsRunning() const { return isRunning; }  // until its stop was prepared
    bool IsPoolable() const { return isPoolable; }
    int UseCount() const { return useCount; }  // of those that have ended

    void BeforePool() override;

    engine::Event<> onPrepareStop;  // listeners are for one use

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
    bool isLeavingLater = false;  // the delays run
    int useCount = 0;
};

// One use of an effect, from before its start. After its end this does nothing, though the picture may be serving
// somebody else.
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

// Without an anchor in the middle of the screen. What is attached moves with it.
void PlaceAt(VisualEffect& effect, engine::SceneObject* anchor, bool isAttached);

}
