/*
 * Sets up a pool and a scale for each kind of map widget, and puts widgets at their place on the
 * world. Reward widgets take another way: they are chosen by condition type and instantiated anew
 * below a parent that the caller names, without a pool.
 */
#include "meta/world/area/area_world_widget_factory.h"

#include "player/reward_definitions.h"

namespace quintara::meta {

void AreaWorldWidgetFactory::Prefabs::Describe(engine::Description<Prefabs>& d) {
    using D = Prefabs;
    d.Fields<&D::stageWidget, &D::slotWidget, &D::bossWidget, &D::rankedHeroWidget, &D::stageScaling, &D::slotScaling,
             &D::bossScaling, &D::slotRewardWidgets>();
}

AreaWorldWidgetFactory::AreaWorldWidgetFactory(const Prefabs& prefabs, engine::SceneObject& container)
    : container(&container),
      supplies{{{prefabs.stageWidget, 20}, prefabs.stageScaling},
               {{prefabs.slotWidget, 30}, prefabs.slotScaling},
               {{prefabs.bossWidget, 3}, prefabs.bossScaling},
               {{prefabs.rankedHeroWidget, 3}, prefabs.slotScaling}} {
    // Idle widgets must be inactive in the container: at their old positions they would appear when the player scrolls
    // back.
    std::apply([&](auto&... supply) { ((supply.pool.parent = &container), ...); }, supplies);
    // If two prefabs share a condition type, the later one replaces the earlier.
    for (const auto& prefab : prefabs.slotRewardWidgets) rewardWidgetLookUp[prefab->RewardConditionType()] = prefab;
}

void AreaWorldWidgetFactory::Place(ui::AWidget& widget, engine::Vector2 worldPosition, float scaling) const {
    // The position arrives in world space, but the widget is placed in the space of the container.
    // Its z is set to 0 to keep it in the container's plane.
    const engine::Vector3 local = container->GetTransform().WorldToLocal().Point(worldPosition);
    widget.GetTransform().SetLocalPosition({local.x, local.y, 0});
    widget.GetTransform().SetLocalScale({scaling, scaling, scaling});
    widget.Initialize();
}

SlotRewardWidget* AreaWorldWidgetFactory::InstantiateWidget(const player::MapReward& reward,
                                                            engine::SceneObject& parent) {
    const auto prefab = rewardWidgetLookUp.find(reward.rewardDefinition->conditionType);
    // A condition type without a prefab is no error: the caller gets null and nothing is created.
    if (prefab == rewardWidgetLookUp.end()) return nullptr;
    SlotRewardWidget& widget = engine::Instantiate(*prefab->second, &parent);
    widget.Initialize();
    return &widget;
}

}
