#pragma once

#include "engine/signal.h"
#include "engine/ui/input/pointer.h"
#include "meta/world/area/area_world.h"

namespace quintara::meta {

// Who is told what the player has tapped on the world.
class IAreaWorldInputAdapter : public virtual engine::Living {
public:
    virtual void OnBossClicked(const player::AreaDefinition& area) = 0;
    virtual void OnSlotClicked(const player::MapSlotDefinition& slot) = 0;
    virtual void OnStageClicked(const player::StageDefinition& stage) = 0;
    virtual void OnRankedHeroClicked(const MapRankedHeroComponent& hero) = 0;
};

// An invisible rectangle over the world that turns taps into places of the world.
class AreaWorldInputComponent : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Description<AreaWorldInputComponent>& d);

    engine::ISignal<engine::Vector2>& ClickSignal() { return clickSignal; }
    void OnPointerClick(const engine::Pointer& pointer) override;

    // How far from a marker a tap still means it, in units of the world.
    float StageInputArea() const { return stageInputArea * aspectRatioScaling; }
    float SlotInputArea() const { return slotInputArea * aspectRatioScaling; }  // of ranked heroes, too
    float BossInputArea() const { return bossInputArea * aspectRatioScaling; }
    void SetAspectRatioScaling(float scaling) { aspectRatioScaling = scaling; }

protected:
    void OnCreated() override;

private:
    float stageInputArea = 0, slotInputArea = 0, bossInputArea = 0;
    float aspectRatioScaling = 1;
    engine::Signal<engine::Vector2> clickSignal{"AreaWorldInputComponent"};
};

// Finds the marker that a tap means: the boss before a stage, a stage before a slot, a slot before a ranked hero.
class AreaWorldInputController : public virtual engine::Living {
public:
    AreaWorldInputController(AreaWorld& world, AreaWorldInputComponent& inputComponent);

    void SetAdapter(IAreaWorldInputAdapter* value) { adapter = value; }  // it is not owned, and may end at any time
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
