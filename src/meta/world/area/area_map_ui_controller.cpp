/*
 * Connects the markers of a map to pooled widgets, slice by slice. A map controller makes one
 * controller per slice, which makes one controller for each usable marker that lies in it. State
 * flows down this chain through SetState, while visibility enters at the slice through its
 * callback. A widget exists only on demand, so a marker's controller remembers the latest state
 * and applies it once it has both. Slices must be initialized before the controllers are made,
 * since the slice's map is read at once.
 */
#include "meta/world/area/area_map_ui_controller.h"

#include "core/logging/log_manager.h"
#include "meta/world/area/area_map_slot_updater.h"
#include "meta/world/area/area_world.h"
#include "meta/world/area/area_world_widget_factory.h"
#include "meta/world/widgets/map_hero.h"
#include "player/hero_skins.h"

namespace quintara::meta {

namespace {

// Takes a widget for the marker from the factory when it is first needed, and returns it when the slice is hidden and
// no anchor of `widgetAccessor` holds it.
template<class Marker> class AMarkerController : public ISliceContentController {
public:
    using Widget = typename Marker::Widget;

    AMarkerController(Marker& ownMarker, const AreaMap& map, AreaWorldWidgetFactory& factory)
        : marker(&ownMarker),
          map(&map),
          factory(factory) {
        // Lets code that knows only the marker ask for the widget, even while the slice is hidden.
        // Both callbacks capture this controller, so the destructor has to take them out again.
        marker->widgetAccessor = {[this] { return &Show(); }, [this] { Hide(); }};
    }
    ~AMarkerController() override {
        // The marker may have been destroyed before its controller, in which case the reference is
        // null and there is nothing to reset.
        if (marker) marker->widgetAccessor = {};
    }

    void SetState(const player::AreaWorldState& newState) override {
        state = &newState;
        if (widget) UpdateState();
    }
    void SetVisible(bool value) override {
        // The flag must change before Hide is called, because Hide keeps the widget as long as the
        // flag is true.
        isVisible = value;
        if (value)
            Show();
        else
            Hide();
    }

protected:
    virtual void SetUp() {}        // called for a new widget
    virtual void UpdateState() {}  // called when both `widget` and `state` are set

    // Reached both from SetVisible and from the marker's accessor, so it has to work when the
    // widget already exists. SetUp comes before UpdateState because the state is applied to a
    // widget that knows its definition. If no state has arrived yet, the next SetState fills it
    // in.
    virtual Widget& Show() {
        if (widget) return *widget;
        widget = &factory.Get<Widget>(marker->Position());
        SetUp();
        if (state) UpdateState();
        return *widget;
    }
    const AreaWorldLookUp& LookUp() const { return map->World().LookUp(); }

    const engine::Ref<Marker> marker;
    const engine::Ref<const AreaMap> map;
    AreaWorldWidgetFactory& factory;
    const player::AreaWorldState* state = nullptr;
    engine::Ref<Widget> widget;

private:
    void Hide() {
        // Either user of the widget can keep it: the visible slice or an anchor. If the slice is
        // hidden while an anchor holds the widget, this returns early, and a later call through
        // the accessor gives the widget back once nothing refers to it.
        if (!widget || isVisible || marker->widgetAccessor.IsReferenced()) return;
        // The member is cleared as the widget goes back, so that the next Show fetches one from
        // the factory instead of using one that was returned.
        factory.Release(*std::exchange(widget, nullptr));
    }

    bool isVisible = false;
};

class StageUIController : public AMarkerController<MapStageComponent> {
public:
    using AMarkerController::AMarkerController;

private:
    void SetUp() override {
        const player::AreaDefinition& area = map->Area();
        // The definition can be dereferenced because AreaSliceUIController makes no controller for
        // a stage without one.
        widget->SetStage(*map->GetDefinition(*marker), marker->stageNumber, area.IsLastStage(marker->stageId),
                         area.areaBoss != nullptr);
        if (!state) core::Logger<StageUIController>().LogWarning("No state available for stage: {0}", marker->stageId);
    }
    void UpdateState() override {
        const EMapStageStates stageState = GetStageState(state->stageId);
        widget->SetState(stageState);
        // The points in the state are those of the player's current stage, so they are set on the
        // active stage alone.
        if (stageState == EMapStageStates::Active) widget->SetCurrentStagePoints(state->stagePoints);
    }
    // The order comes from the look-up, as ids need not be ascending. With the player at stage
    // index 5, a marker at index 3 is Finished, one at 5 is Active and one at 7 is Locked.
    EMapStageStates GetStageState(int currentStageId) const {
        if (marker->stageId == currentStageId) return EMapStageStates::Active;
        const bool isPassed = LookUp().GetStageIndex(marker->stageId) < LookUp().GetStageIndex(currentStageId);
        return isPassed ? EMapStageStates::Finished : EMapStageStates::Locked;
    }
};

class SlotUIController : public AMarkerController<MapSlotComponent> {
public:
    using AMarkerController::AMarkerController;

private:
    MapSlotWidget& Show() override {
        // Covers only a widget that already exists; a new one gets its update in the base method,
        // so the content is not set twice.
        if (widget && state) UpdateState();  // the content of the player's slot may have changed
        return AMarkerController::Show();
    }
    void SetUp() override {
        widget->SetSlotDefinition(map->GetDefinition(*marker));
        widget->SetSlotRewardWidgetFactory(&factory);
    }
    void UpdateState() override { AreaMapSlotUpdater(*map).UpdateSlot(*state, *widget); }
};

class BossUIController : public AMarkerController<MapBossComponent> {
public:
    // Loads the boss's template now: drawing its pictures takes longer than a frame, and would interrupt scrolling.
    BossUIController(MapBossComponent& boss, const AreaMap& ownMap, AreaWorldWidgetFactory& widgetFactory)
        : AMarkerController(boss, ownMap, widgetFactory) {
        // The area has a boss here, since AreaSliceUIController checks for it before making this
        // controller.
        const player::SkinDefinition* const skin = GetBossSkin(*ownMap.Area().areaBoss);
        engine::The<engine::Assets>().LoadTemplate(skin->prefab2D.MainAsset());
    }

private:
    void SetUp() override { widget->SetBoss(*map->Area().areaBoss); }
    void UpdateState() override {
        // `bossDamage` belongs to the boss of the player's current area.
        widget->SetBossDamage(state->areaId == map->Area().Id() ? state->bossDamage : 0);
        widget->SetState(GetBossState(), true);
    }
    // In the player's current area the availability flag decides. In other areas the order does:
    // with the player in area index 2, the boss of area 1 is Finished and that of area 3 is
    // Locked.
    EMapBossStates GetBossState() const {
        const int areaId = map->Area().Id();
        if (state->areaId == areaId) return state->bossAvailable ? EMapBossStates::Active : EMapBossStates::Locked;
        const bool isPassed = LookUp().GetAreaIndex(areaId) < LookUp().GetAreaIndex(state->areaId);
        return isPassed ? EMapBossStates::Finished : EMapBossStates::Locked;
    }
};

class RankedHeroUIController : public AMarkerController<MapRankedHeroComponent> {
public:
    using AMarkerController::AMarkerController;

private:
    MapRankedHeroWidget& Show() override {
        // The base method comes first because it provides the widget. Score and rank live in the
        // marker and not in the world state, so they are copied on every Show rather than in
        // UpdateState.
        MapRankedHeroWidget& shown = AMarkerController::Show();
        shown.SetHeroScore(marker->score, marker->rank);
        shown.Show();
        return shown;
    }
};

}

AreaSliceUIController::AreaSliceUIController(AreaMapSlice& slice, AreaWorldWidgetFactory& factory) {
    const AreaMap& map = slice.Map();
    // GetSlice names at most one slice for a position, so a marker does not get controllers from
    // two slices, even where their edges meet. The position is checked once, here; a marker moved
    // later stays with its slice.
    const auto isHere = [&](const auto& marker) { return map.GetSlice(marker.Position()) == &slice; };
    for (const auto& stage : map.Stages()) {
        if (!isHere(*stage) || !map.GetDefinition(*stage)) continue;
        contentControllers.push_back(std::make_unique<StageUIController>(*stage, map, factory));
    }
    for (const auto& slot : map.Slots()) {
        if (!isHere(*slot) || !map.GetDefinition(*slot)) continue;
        contentControllers.push_back(std::make_unique<SlotUIController>(*slot, map, factory));
    }
    if (map.Area().areaBoss && map.Boss() && isHere(*map.Boss())) {
        contentControllers.push_back(std::make_unique<BossUIController>(*map.Boss(), map, factory));
    }
    for (const auto& hero : map.RankedHeroes()) {
        if (!isHere(*hero) || !map.Area().isEndgame) continue;
        contentControllers.push_back(std::make_unique<RankedHeroUIController>(*hero, map, factory));
    }
    // The callback reports changes only, so the controllers count as hidden until the slice next
    // changes. This fits a slice that is still hidden after its Initialize.
    slice.OnVisibilityChanged.Add(engine::Bind<&AreaSliceUIController::OnVisibilityChanged>(this));
}

void AreaSliceUIController::SetState(const player::AreaWorldState& state) {
    // Controllers without a widget get the state too; they keep the pointer for the widget they
    // show later.
    for (const auto& controller : contentControllers) controller->SetState(state);
}

void AreaSliceUIController::OnVisibilityChanged(bool isVisible) {
    for (const auto& controller : contentControllers) controller->SetVisible(isVisible);
}

AreaMapUIController::AreaMapUIController(const AreaMap& map, AreaWorldWidgetFactory& factory) {
    for (const auto& slice : map.Slices()) {
        sliceControllers.push_back(std::make_unique<AreaSliceUIController>(*slice, factory));
    }
}

void AreaMapUIController::SetState(const player::AreaWorldState& state) {
    for (const auto& controller : sliceControllers) controller->SetState(state);
}

}
