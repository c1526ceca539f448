#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "match/players/mana_definition.h"
#include "toolbox/layout/component_pool.h"
#include "toolbox/views/transform_movers.h"

namespace quintara::match {

// A visual effect that flies from a hero to a card. After the flight, it shows its impact and returns to its pool.
class AEntryFlight : public engine::Component {
public:
    static void Describe(engine::Description<AEntryFlight>& d);

protected:
    engine::RoutineHandle Visualize(engine::Vector3 from, engine::Vector3 to,
                                    bool isMiniGrid);  // ends with the arrival
    virtual void Pool() = 0;

    engine::Ref<toolbox::ATransformMover> mover;
    engine::Ref<engine::Animator> animator;

private:
    engine::Routine Fly(engine::Vector3 from, engine::Vector3 to);
    engine::Routine ShowImpact();

    float moveDuration = 0.25f;
};

// The flight that brings a new card.
class EntrySpawnVisualizer : public AEntryFlight {
public:
    static void Describe(engine::Description<EntrySpawnVisualizer>& d);
    // Uses the trail of the mana type.
    engine::RoutineHandle Visualize(const ManaDefinition* mana, engine::Vector3 from, engine::Vector3 to,
                                    bool isMiniGrid);

protected:
    void Pool() override;

private:
    engine::Ref<engine::SceneObject> trailContainer, trail;
};

class EntrySpawnVisualsProvider
    : public engine::WithoutFields<EntrySpawnVisualsProvider, toolbox::ComponentPoolComponent<EntrySpawnVisualizer>> {};

// The flight that destroys a card.
class EntryDestructionVisualizer : public AEntryFlight {
public:
    static void Describe(engine::Description<EntryDestructionVisualizer>& d);

    const ManaDefinition* ManaType() const { return manaType; }
    using AEntryFlight::Visualize;

protected:
    void Pool() override;

private:
    const ManaDefinition* manaType = nullptr;
};

// Provides the destruction effect of each mana type.
class EntryDestructionVisualsProvider : public engine::Component {
public:
    static void Describe(engine::Description<EntryDestructionVisualsProvider>& d);

    EntryDestructionVisualizer* Get(const ManaDefinition* manaType);  // null when the type has none
    void Pool(EntryDestructionVisualizer& visual) { pools.at(visual.ManaType()).Pool(&visual); }

protected:
    void OnStarted() override;

private:
    std::vector<engine::Ref<EntryDestructionVisualizer>> templates;
    std::map<const ManaDefinition*, toolbox::ComponentPool<EntryDestructionVisualizer>> pools;
};

}
