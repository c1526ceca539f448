/*
 * Changes colour, visibility or sorting for all sprite renderers below an object. SpriteGroup
 * keeps a list of them from its creation on and compares its fields in each late frame with those
 * applied last, so it writes to the sprites only after a change or when forced. The helper
 * functions keep no list and search the hierarchy on each call.
 */
#include "toolbox/views/sprite_renderers.h"

#include <optional>

#include "engine/scene_object.h"

namespace quintara::toolbox {

using engine::SpriteRenderer;

void SpriteGroup::Describe(engine::Description<SpriteGroup>& d) {
    using D = SpriteGroup;
    d.Base<Component>().Fields<&D::forceUpdate, &D::rendererEnabled, &D::color>();
}

void SpriteGroup::OnCreated() {
    CollectRenderers();
    UpdateRenderers();
}

// Replaces the list but applies nothing: new sprites get the colour and visibility with the next
// UpdateRenderers.
void SpriteGroup::CollectRenderers() {
    const auto found = Object().GetAllBelow<SpriteRenderer>();
    renderers.assign(found.begin(), found.end());
}

void SpriteGroup::UpdateRenderers() {
    for (const auto& renderer : renderers) {
        if (!renderer) continue;
        renderer->SetEnabled(rendererEnabled);
        renderer->SetColor(color);
    }
    // Remembers what was applied; otherwise OnLateFrame would see a difference in each frame.
    currendEnabled = rendererEnabled;
    currentColor = color;
}

void SpriteGroup::OnLateFrame() {
    if (forceUpdate || rendererEnabled != currendEnabled || color != currentColor) UpdateRenderers();
}

namespace {

void SetSorting(const engine::SceneObject& root, std::string_view layerName, std::optional<int> order,
                bool includeInactive) {
    const engine::ESortingLayer layer = engine::SortingLayerFromName(layerName);
    for (SpriteRenderer* const renderer : root.GetAllBelow<SpriteRenderer>()) {
        if (!includeInactive && !renderer->Object().IsActiveInHierarchy()) continue;
        // Without a given order, sprites with the orders 3 and 7 keep them in the new layer, and
        // so stay sorted among themselves.
        renderer->SetSorting({layer, order.value_or(renderer->GetSorting().order)});
    }
}

}

void SpriteRendererHelper::SetSortingLayerInHierarchy(engine::SceneObject& root, std::string_view sortingLayer,
                                                      int sortingOrder, bool includeInActive) {
    SetSorting(root, sortingLayer, sortingOrder, includeInActive);
}

void SpriteRendererHelper::SetSortingLayerInHierarchy(engine::SceneObject& root, std::string_view sortingLayer,
                                                      bool includeInActive) {
    SetSorting(root, sortingLayer, std::nullopt, includeInActive);
}

}
