#pragma once

#include <optional>
#include <vector>

#include "engine/ui/canvas.h"
#include "meta/world/area/area_map_ui_controller.h"
#include "meta/world/area/area_world_culling.h"
#include "meta/world/area/area_world_input.h"
#include "meta/world/area/area_world_scroller.h"
#include "meta/world/area/area_world_widget_factory.h"

namespace quintara::meta {

// Contains the world in a scroll view, and shows the player's progress on it. Its template is world/area_world_widget.
//
// The world is drawn in the sorting layer Default, behind every dialog. The parents of this widget must therefore not
// draw a background over it.
class AreaWorldWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<AreaWorldWidget>& d);

    // All of these require an initialized widget.
    void SetState(const player::AreaWorldState& value);
    // Null before SetState.
    const player::AreaWorldState* WorldState() const { return worldState ? &*worldState : nullptr; }
    void SetMapVisible(bool isVisible);
    void Cull();  // called automatically after scrolling and SetState
    bool IsMapVisible() const { return isMapVisible; }
    bool IsReady() const { return worldInstance && worldInstance->IsReady(); }  // everything visible is loaded

    AreaWorld& World() const { return *worldInstance; }
    const AreaWorldLookUp& WorldLookUp() const { return worldInstance->LookUp(); }
    AreaWorldScroller& Scroller() { return worldScroller.value(); }
    AreaWorldInputController& InputController() { return inputController.value(); }

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;

private:
    void UpdateMapScale();
    AreaWorldCulling::ECullingMode ShouldAreaBeCulled(const player::AreaDefinition& area) const;
    void OnScrolled(engine::Vector2) { Cull(); }

    float preloadSize = 0;
    engine::Ref<AreaWorld> worldPrefab;
    AreaWorldWidgetFactory::Prefabs prefabs;
    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::Transform> viewport;
    // Scales the world down on narrow screens, by how much the second point is nearer to the middle than the first.
    engine::Ref<engine::Transform> aspectRatioIndependentPoint, aspectRatioDependentPoint;
    engine::Ref<ui::ScrollRectScroller> scroller;
    engine::Ref<engine::SceneObject> uiContainer;  // the world's parent; moves with the scroll view's content
    engine::Ref<AreaWorldInputComponent> inputComponent;
    float worldZOffset = 10;

    engine::Ref<AreaWorld> worldInstance;
    std::optional<player::AreaWorldState> worldState;
    bool isMapVisible = false;
    std::optional<AreaWorldCulling> culling;
    std::optional<AreaWorldScroller> worldScroller;
    std::optional<AreaWorldInputController> inputController;
    std::optional<AreaWorldWidgetFactory> factory;
    std::vector<AreaMapUIController> areaMapControllers;
};

}
