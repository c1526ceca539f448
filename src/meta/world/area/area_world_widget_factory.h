/*
 * Hands out map widgets by type: Get takes one from the pool of its kind and places it at a world
 * position with the scale of that kind, and Release clears it and gives it back. The widget type
 * alone selects the pool, at compile time. Reward widgets are instantiated from prefabs looked up
 * by condition type instead.
 */
#pragma once

#include <map>
#include <tuple>
#include <vector>

#include "meta/world/widgets/map_boss_widget.h"
#include "meta/world/widgets/map_ranked_hero_widget.h"
#include "meta/world/widgets/map_slot_widget.h"
#include "meta/world/widgets/map_stage_widget.h"
#include "toolbox/layout/component_pool.h"

namespace quintara::meta {

// Creates the widgets on the world, with a pool for each kind.
class AreaWorldWidgetFactory : public ISlotRewardWidgetFactory {
public:
    struct Prefabs {
        static void Describe(engine::Description<Prefabs>& d);

        engine::Ref<MapStageWidget> stageWidget;
        engine::Ref<MapSlotWidget> slotWidget;
        engine::Ref<MapBossWidget> bossWidget;
        engine::Ref<MapRankedHeroWidget> rankedHeroWidget;
        float stageScaling = 1, slotScaling = 1, bossScaling = 1;      // ranked heroes use `slotScaling`
        std::vector<engine::Ref<SlotRewardWidget>> slotRewardWidgets;  // one for each condition type
    };

    AreaWorldWidgetFactory(const Prefabs& prefabs, engine::SceneObject& container);

    // W is the widget of a stage, a slot, a boss or a ranked hero.
    template<class W> W& Get(engine::Vector2 worldPosition) {
        // std::get by type compiles only if the supply of W occurs exactly once in the tuple, so
        // no two kinds may share a widget class.
        auto& [pool, scaling] = std::get<Supply<W>>(supplies);
        W& widget = *pool.Get();
        Place(widget, worldPosition, scaling);
        return widget;
    }
    template<class W> void Release(W& widget) {
        // Clear runs before the widget returns to the pool, from where the next Get may hand it
        // out again.
        widget.Clear();
        std::get<Supply<W>>(supplies).pool.Pool(&widget);
    }

    SlotRewardWidget* InstantiateWidget(const player::MapReward& reward, engine::SceneObject& parent) override;

private:
    template<class W> struct Supply {
        toolbox::ComponentPool<W> pool;
        float scaling;
    };

    void Place(ui::AWidget& widget, engine::Vector2 worldPosition, float scaling) const;

    engine::Ref<engine::SceneObject> container;
    // The constructor fills these by position, so its initializers must keep this order.
    std::tuple<Supply<MapStageWidget>, Supply<MapSlotWidget>, Supply<MapBossWidget>, Supply<MapRankedHeroWidget>>
        supplies;
    std::map<player::EConditionType, engine::Ref<SlotRewardWidget>> rewardWidgetLookUp;
};

}
