/*
 * Flies effects to a card that is created or destroyed, and recycles them. Visualize puts the
 * effect at its start and runs Fly, which waits for the animator, moves the effect and ends on
 * arrival. Fly leaves ShowImpact running on its own; that waits for the animator again and then
 * calls the virtual Pool. A spawn flight also borrows a trail from the shared pools and returns it
 * there, while destruction flights come from one pool per mana type, filled at the start.
 */
#include "match/view/grid/entry_flights.h"

#include "core/messaging/global_context.h"
#include "core/pools/template_pool.h"
#include "engine/ui/shapes.h"
#include "match/grid/grid_model.h"
#include "match/spells/mana_match_definition.h"
#include "match/spells/spell_calculation.h"
#include "match/view/grid/entry_visualizer.h"
#include "match/view/grid/match_grid_projector.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using engine::RoutineHandle;
using engine::Vector3;
using toolbox::WaitForAnimationStateEnter;

void AEntryFlight::Describe(engine::Description<AEntryFlight>& d) {
    using D = AEntryFlight;
    d.Base<Component>().Fields<&D::mover, &D::animator, &D::moveDuration>();
}

RoutineHandle AEntryFlight::Visualize(Vector3 from, Vector3 to, bool isMiniGrid) {
    animator->SetBool("IsMiniGrid", isMiniGrid);
    GetTransform().SetPosition(from);
    // The effect is reused, so the jump to the new start would otherwise leave a streak from the
    // place where it ended last time.
    for (engine::Trail* trail : Object().GetAllBelow<engine::Trail>()) trail->Clear();
    return StartRoutine(Fly(from, to));
}

engine::Routine AEntryFlight::Fly(Vector3 from, Vector3 to) {
    animator->SetTrigger("Show");
    co_await WaitForAnimationStateEnter(*animator, "MoveToTarget", 0);
    const RoutineHandle move = mover->StartMove(&GetTransform(), from, to, moveDuration);
    co_await engine::Finished(move);
    // Started and not awaited, so that a caller who waits for the flight can go on while the
    // impact still plays.
    StartRoutine(ShowImpact());
}

engine::Routine AEntryFlight::ShowImpact() {
    animator->SetTrigger("TargetReached");
    // The effect may be reused as soon as it is pooled, so it has to be hidden first.
    co_await WaitForAnimationStateEnter(*animator, "Hidden", 0);
    Pool();
}

void EntrySpawnVisualizer::Describe(engine::Description<EntrySpawnVisualizer>& d) {
    d.Base<AEntryFlight>().Fields<&EntrySpawnVisualizer::trailContainer>();
}

// Flights to the left curve in the opposite direction of those to the right.
RoutineHandle EntrySpawnVisualizer::Visualize(const ManaDefinition* mana, Vector3 from, Vector3 to, bool isMiniGrid) {
    if (const auto* look = core::GlobalContext::GetService<ManaService>()->GetMatchDefinition(mana)) {
        trail = GetPooledVisuals(look->spawnTrail, *trailContainer);
    }
    if (auto* curve = dynamic_cast<toolbox::RandomCurveTransformMover*>(mover.Get())) {
        // A flight from x 2 to x 5 gets -1; one from 5 to 2 gets 1, and so does a vertical one.
        curve->SetNormalScale(from.x < to.x ? -1.0f : 1.0f);
    }
    // Comes after the trail is fetched, because the base clears the trails below this object
    // before the flight starts.
    return AEntryFlight::Visualize(from, to, isMiniGrid);
}

void EntrySpawnVisualizer::Pool() {
    // The trail goes back separately, since the next flight may need that of another mana type.
    // The exchange empties the reference, so a later flight without a trail does not return this
    // one again.
    if (trail) core::TemplatePool::Pool(std::exchange(trail, nullptr).Get());
    GetModel<GridModel>()->gridProjector->Spawner().Pool(this);
}

void EntryDestructionVisualizer::Describe(engine::Description<EntryDestructionVisualizer>& d) {
    d.Base<AEntryFlight>().Fields<&EntryDestructionVisualizer::manaType>();
}

void EntryDestructionVisualizer::Pool() { GetModel<GridModel>()->gridProjector->Destroyer().Pool(*this); }

void EntryDestructionVisualsProvider::Describe(engine::Description<EntryDestructionVisualsProvider>& d) {
    d.Base<Component>().Fields<&EntryDestructionVisualsProvider::templates>();
}

void EntryDestructionVisualsProvider::OnStarted() {
    const int capacity = GetModel<GridModel>()->GridEntryCount();
    for (const auto& original : templates) {
        // If two templates share a mana type, the first one keeps the pool: try_emplace then
        // returns the existing entry.
        auto& pool = pools.try_emplace(original->ManaType(), original, capacity).first->second;
        pool.parent = &Object();
        pool.FillPool(3);
    }
}

EntryDestructionVisualizer* EntryDestructionVisualsProvider::Get(const ManaDefinition* manaType) {
    const auto pool = pools.find(manaType);
    return pool == pools.end() ? nullptr : pool->second.Get().Get();
}

}
