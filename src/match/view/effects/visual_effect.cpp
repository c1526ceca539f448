/*
 * Takes a visual effect through one use: `Make` fetches or creates it, `StartEffect` runs it, and
 * `StopEffect` leads through `PrepareStop` to `PoolOrDestroy`, either at once or by way of the
 * routine `StopLater`. `isRunning` lasts until `PrepareStop`, and `isLeavingLater` covers the
 * delays. The use count separates one use of a pooled object from the next, for handles and for
 * postponed calls alike.
 */
#include "match/view/effects/visual_effect.h"

#include "app/assets/flow_handle.h"
#include "core/logging/log_manager.h"
#include "core/pools/template_pool.h"
#include "engine/animation/animator.h"
#include "engine/particles/particle_system.h"
#include "engine/ui/shapes.h"

namespace quintara::match {

void VisualEffect::Describe(engine::Description<VisualEffect>& d) {
    using D = VisualEffect;
    d.Base<Component>()
        .Fields<&D::onPrepareStop, &D::stopDelay, &D::destroyDelay, &D::isPoolable>()
        .Call<&D::StopEffect>("StopEffect");
}

// Effects should come from a pool that was filled before the match, because creating one can delay a frame.
static void WarnOfEmptyPool(const engine::SceneObject& original) {
    if (core::TemplatePool::GetPooledInstanceCount(original) > 0) return;
    const std::string_view warning =
        core::TemplatePool::HasPool(&original) ? "Pool for '{0}' available but empty!" : "No pool available for '{0}'!";
    core::Logger<VisualEffect>().LogWarning(warning, original.name);
}

VisualEffect& VisualEffect::Make(const VisualEffect& original) {
    if (!original.isPoolable) return engine::Instantiate(original);
    WarnOfEmptyPool(original.Object());
    return core::TemplatePool::Get(original);
}

VisualEffect& VisualEffect::Make(const app::AssetReference& original) {
    const auto& object = engine::The<engine::Assets>().LoadTemplate(original.RuntimeKey());
    const auto* const effect = object.Get<VisualEffect>();
    // Thrown before an instance is made, so nothing is left to clean up.
    if (!effect) throw engine::Error(original.RuntimeKey() + " is no visual effect");
    return Make(*effect);
}

void VisualEffect::StartEffect(bool isOneShot) {
    isRunning = true;
    OnStart();
    if (isOneShot) StopEffect();
}

void VisualEffect::StopEffect() {
    if (!isRunning) return;
    OnStop();
    if (IsLeaving()) return;
    // An inactive effect skips its delays and ends at once.
    if ((stopDelay > 0 || destroyDelay > 0) && IsActiveAndEnabled()) {
        // Drops an earlier `StopLater`. `isRunning` stays true during the stop delay, so a second
        // call gets here and restarts the wait instead of letting two routines end the same use.
        StopAllRoutines();
        isLeavingLater = true;
        StartRoutine(StopLater());
        return;
    }
    PrepareStop();
    PoolOrDestroy();
}

engine::Routine VisualEffect::StopLater() {
    // With a stop delay of 0.5 and a destroy delay of 1, listeners are called after half a second
    // and the object goes after one and a half.
    if (stopDelay > 0) co_await engine::Seconds(stopDelay);
    PrepareStop();
    if (destroyDelay > 0) co_await engine::Seconds(destroyDelay);
    PoolOrDestroy();
}

void VisualEffect::PrepareStop() {
    // Cleared before the listeners are called, so one that calls `StopEffect` returns at once.
    isRunning = false;
    onPrepareStop();
    onPrepareStop.Clear();
}

void VisualEffect::PoolOrDestroy() {
    isLeavingLater = false;
    if (IsLeaving()) return;
    isPoolable ? core::TemplatePool::Pool(&Object()) : engine::Destroy(&Object());
}

// If a parent is hidden during the delays, the effect ends at once. It is pooled later, because its object can't be
// moved while it is being disabled.
void VisualEffect::OnDisabled() {
    if (!isLeavingLater) return;
    app::CallLater(Bind(this, [this, use = useCount] {
        // By the time of this call the effect may have been pooled and started again. The count
        // captured at the disabling then differs, and the new use is left alone.
        if (use != useCount || !isLeavingLater) return;
        // If the destroy delay had already begun, `PrepareStop` has run and isn't repeated.
        if (isRunning) PrepareStop();
        PoolOrDestroy();
    }));
}

void VisualEffect::BeforePool() {
    // Expires each `ShownEffect` of the use that ends here.
    ++useCount;
    isRunning = isLeavingLater = false;
    // Otherwise a trail could join the old place to the next one.
    for (auto* trail : Object().GetAllBelow<engine::Trail>()) trail->Clear();
    for (auto* particles : Object().GetAllBelow<engine::ParticleSystem>()) {
        particles->Stop();  // so that they restart
        particles->Clear();
    }
    for (auto* animator : Object().GetAllBelow<engine::Animator>()) {
        if (animator->IsInitialized()) animator->Rebind();
    }
}

void PlaceAt(VisualEffect& effect, engine::SceneObject* anchor, bool isAttached) {
    // Without an anchor `isAttached` has no effect, and the branch below places the object at the
    // origin.
    if (isAttached && anchor) {
        effect.Object().SetParent(anchor, false);
        return effect.GetTransform().SetLocalPosition({});
    }
    effect.GetTransform().SetPosition(anchor ? anchor->GetTransform().Position() : engine::Vector3());
    effect.GetTransform().SetRotation(anchor ? anchor->GetTransform().Rotation() : engine::Quaternion());
}

}
