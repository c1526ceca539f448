#pragma once

#include "engine/signal.h"
#include "engine/ui/input/pointer.h"
#include "meta/world/area/area_world.h"

namespace quintara::meta {

// Receives the player's taps on the world.
class IAreaWorldInputAdapter : public virtual engine::Living {
public:
    virtual void OnBossClicked(const player::AreaDefinition& area) = 0;
    virtual void OnSlotClicked(const player::MapSlotDefinition& slot) = 0;
    virtual void OnStageClicked(const player::StageDefinition& stage) = 0;
    virtual void OnRankedHeroClicked(const MapRankedHeroComponent& hero) = 0;
};

// An invisible rectangle over the world that reports taps as world positions.
class AreaWorldInputComponent : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Description<AreaWorldInputComponent>& d);

    engine::ISignal<engine::Vector2>& ClickSignal() { return clickSignal; }
    void OnPointerClick(const engine::Pointer& pointer) override;

    // The distance, in world units, within which a tap counts for a marker.
    float StageInputArea() const { return stageInputArea * aspectRatioScaling; }
    float SlotInputArea() const { return slotInputArea * aspectRatioScaling; }  // also for ranked heroes
    float BossInputArea() const { return bossInputArea * aspectRatioScaling; }
    void SetAspectRatioScaling(float scaling) { aspectRatioScaling = scaling; }

protected:
    void OnCreated() override;

private:
    float stageInputArea = 0, slotInputArea = 0, bossInputArea = 0;
    float aspectRatioScaling = 1;
    engine::Signal<engine::Vector2> clickSignal{"AreaWorldInputComponent"};
};

// Finds the marker for a tap. If several are in reach, a boss comes before a stage, then a slot, then a ranked hero.
class AreaWorldInputController : public virtual engine::Living {
public:
    AreaWorldInputController(AreaWorld& world, AreaWorldInputComponent& inputComponent);

    void SetAdapter(IAreaWorldInputAdapter* value) { adapter = value; }  // not owned; may be destroyed at any time
    void SetInteractable(bool value) { isInteractable = value; }
    bool IsInteractable() const { return isInteractable; }

private:
    void OnClicked(engine::Vector2 position);
    const AreaMap* GetAreaMap(engine::Vector2 position) const;

    engine::Ref<AreaWorld> world;
    engine::Ref<AreaWorldInputComponent> inputComponent;
    engine::Ref<IAreaWorldInputAdapter> adapter;
    bool isInteractable = true;
};

}
