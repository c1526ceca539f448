/*
 * Turns a tap into a call on the adapter. The component receives the pointer event and dispatches
 * its world position as a signal; the controller finds the map under that position, then a marker
 * of that map within reach, and passes on the marker's area or definition, or the ranked hero
 * itself. Nothing is reported while the controller is not interactable or has no adapter.
 */
#include "meta/world/area/area_world_input.h"

#include "engine/ui/image.h"
#include "engine/ui/screen.h"

namespace quintara::meta {

void AreaWorldInputComponent::Describe(engine::Description<AreaWorldInputComponent>& d) {
    using D = AreaWorldInputComponent;
    d.Base<Component>().Fields<&D::stageInputArea, &D::slotInputArea, &D::bossInputArea>();
}

void AreaWorldInputComponent::OnCreated() {
    // The object needs a graphic as its touch target. If it has none, it gets an image with alpha
    // 0, which draws nothing visible.
    if (!Object().Get<engine::Graphic>()) Object().Add<engine::Image>().SetColor({1, 1, 1, 0});
    Object().Get<engine::Graphic>()->SetTouchTarget(true);
}

void AreaWorldInputComponent::OnPointerClick(const engine::Pointer& pointer) {
    clickSignal.Dispatch(static_cast<engine::Vector2>(engine::ViewOf(Object()).ToWorld(pointer.position)));
}

template<class Marker> static bool CheckClick(const Marker& marker, engine::Vector2 position, float maximalDistance) {
    return (marker.Position() - position).Length() <= maximalDistance;
}

// Returns the first marker in reach, not the nearest. With a limit of 3 and markers at distances
// 2.5 and 1, in this order, the one at 2.5 is chosen. Stages are listed from the bottom up, so the
// lower one wins.
template<class Marker> static const Marker* FindClicked(const AreaMap::Parts<Marker>& markers, engine::Vector2 position,
                                                        float maximalDistance) {
    for (const auto& marker : markers) {
        if (CheckClick(*marker, position, maximalDistance)) return marker.Get();
    }
    return nullptr;
}

AreaWorldInputController::AreaWorldInputController(AreaWorld& world, AreaWorldInputComponent& inputComponent)
    : world(&world),
      inputComponent(&inputComponent) {
    inputComponent.ClickSignal().AddListener(engine::Bind<&AreaWorldInputController::OnClicked>(this));
}

void AreaWorldInputController::OnClicked(engine::Vector2 position) {
    const AreaMap* const map = GetAreaMap(position);
    if (!map || !isInteractable || !adapter) return;
    if (map->Boss() && CheckClick(*map->Boss(), position, inputComponent->BossInputArea())) {
        adapter->OnBossClicked(map->Area());
    } else if (const auto* stage = FindClicked(map->Stages(), position, inputComponent->StageInputArea())) {
        // The marker in reach decides the branch. A stage without a definition therefore uses up
        // the tap, and slots behind it are not tried.
        if (const auto* definition = map->GetDefinition(*stage)) adapter->OnStageClicked(*definition);
    } else if (const auto* slot = FindClicked(map->Slots(), position, inputComponent->SlotInputArea())) {
        if (const auto* definition = map->GetDefinition(*slot)) adapter->OnSlotClicked(*definition);
    } else if (const auto* hero = FindClicked(map->RankedHeroes(), position, inputComponent->SlotInputArea())) {
        if (hero->score) adapter->OnRankedHeroClicked(*hero);  // an empty place has no profile to show
    }
}

// Only the first map that contains the position is searched, so a marker of a neighbouring map is
// not hit across the border, however close it is.
const AreaMap* AreaWorldInputController::GetAreaMap(engine::Vector2 position) const {
    for (const auto& map : world->Maps()) {
        if (map->GetRect().Contains(position)) return map.Get();
    }
    return nullptr;
}

}
