/*
 * Builds the world from its prefab, connects scrolling, culling, input and the map controllers to
 * that one instance, and tears it down again. A new state reaches the scroll area and the
 * controllers first and ends in a culling pass, which scrolling triggers too. The culling asks
 * back here how far an area lies ahead of the player's.
 */
#include "meta/world/area/area_world_widget.h"

#include "core/messaging/global_context.h"
#include "player/progress/map_progress_service.h"

namespace quintara::meta {

void AreaWorldWidget::Describe(engine::Description<AreaWorldWidget>& d) {
    using D = AreaWorldWidget;
    d.Base<AWidget>()
        .Fields<&D::preloadSize, &D::worldPrefab, &D::prefabs, &D::canvas, &D::viewport, &D::scroller, &D::uiContainer,
                &D::inputComponent, &D::worldZOffset>()
        .OptionalFields<&D::aspectRatioIndependentPoint, &D::aspectRatioDependentPoint>();
}

void AreaWorldWidget::InitializeWidget() {
    worldInstance = &engine::Instantiate(*worldPrefab, uiContainer.Get());
    worldInstance->zOffset = worldZOffset;
    worldInstance->SetVisible(true);
    worldInstance->Initialize();
    culling.emplace(*worldInstance, *viewport);
    culling->preloadSize = preloadSize;
    // The predicate reads worldState, which is empty until SetState. The check in Cull keeps a
    // pass from starting before that.
    culling->areaCullPredicate = [this](const player::AreaDefinition& area) { return ShouldAreaBeCulled(area); };
    worldScroller.emplace(*scroller, *worldInstance);
    UpdateMapScale();
    isMapVisible = true;

    factory.emplace(prefabs, worldInstance->UiContainer());
    for (const auto& map : worldInstance->Maps()) areaMapControllers.emplace_back(*map, *factory);
    inputController.emplace(*worldInstance, *inputComponent);
    scroller->ScrollRect().OnValueChanged.Add(engine::Bind<&AreaWorldWidget::OnScrolled>(this));
}

void AreaWorldWidget::DestroyWidget() {
    isMapVisible = false;
    // The controllers work on parts of the world instance, so they go before it is destroyed.
    inputController.reset();
    areaMapControllers.clear();
    if (worldInstance) engine::Destroy(&worldInstance->Object());
}

void AreaWorldWidget::UpdateMapScale() {
    if (!aspectRatioIndependentPoint || !aspectRatioDependentPoint) return;
    const float independent = aspectRatioIndependentPoint->Position().x;
    const float whole = std::abs(independent - GetTransform().Position().x);
    const float missing = std::abs(independent - aspectRatioDependentPoint->Position().x);
    // With the widget at x 0, the first point at 400 and the second at 300, whole is 400 and
    // missing 100, which gives 0.75. If missing is not below whole the scale stays 1, which also
    // rules out a division by 0.
    const float scale = missing < whole ? 1 - missing / whole : 1;
    uiContainer->GetTransform().SetLocalScale({scale, scale, scale});
    // Must follow SetLocalScale, because the lossy scale includes it.
    inputComponent->SetAspectRatioScaling(uiContainer->GetTransform().LossyScale().x);
}

void AreaWorldWidget::SetState(const player::AreaWorldState& value) {
    worldState = value;
    Scroller().UpdateScrollArea(value.areaId);
    for (AreaMapUIController& controller : areaMapControllers) controller.SetState(*worldState);
    Cull();
}

void AreaWorldWidget::SetMapVisible(bool isVisible) {
    if (isVisible == isMapVisible) return;
    isMapVisible = isVisible;
    canvas->SetEnabled(isVisible);
    if (worldInstance) worldInstance->SetVisible(isVisible);
}

void AreaWorldWidget::Cull() {
    if (isMapVisible && worldState) culling->Cull();
}

AreaWorldCulling::ECullingMode AreaWorldWidget::ShouldAreaBeCulled(const player::AreaDefinition& area) const {
    using enum AreaWorldCulling::ECullingMode;
    if (area.Id() == worldState->areaId) return ForcedShow;
    const auto* const current =
        core::GlobalContext::GetService<player::MapProgressService>()->GetAreaDefinition(worldState->areaId);
    // If the player's area has index 2, area 3 is 1 ahead and gets Cull, while area 4 is 2 ahead
    // and is hidden. Lower areas give negative numbers and get Cull. Without a definition of the
    // current area, -1 takes its place, so only index 0 is not hidden.
    const int areasAhead = area.areaIndex - (current ? current->areaIndex : -1);
    return areasAhead < 2 ? AreaWorldCulling::ECullingMode::Cull : ForcedHide;
}

}
