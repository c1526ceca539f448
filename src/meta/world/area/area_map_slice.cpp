/*
 * Switches one band of the map between loaded and unloaded. Initialize makes a handle for each
 * asset that is set and must run first; after that, SetVisible loads or releases through those
 * handles and then tells the listeners of OnVisibilityChanged. The picture arrives later through a
 * callback, so a slice can be visible without being loaded yet.
 */
#include "meta/world/area/area_map_slice.h"

#include "meta/world/area/area_map.h"

namespace quintara::meta {

void AreaMapSlice::Describe(engine::Description<AreaMapSlice>& d) {
    using D = AreaMapSlice;
    d.Base<Component>()
        .Fields<&D::unloadedSprite, &D::backgroundSprite, &D::decoPrefab, &D::decoContainer, &D::background,
                &D::size>();
}

void AreaMapSlice::Initialize(AreaMap& owner) {
    map = &owner;
    if (decoPrefab.IsSet()) decoHandle.emplace(Object().name + "-Deco", decoPrefab);
    if (backgroundSprite.IsSet()) {
        backgroundHandle.emplace(Object().name + "-Sprite", backgroundSprite);
        backgroundHandle->SetLoadCallback(engine::Bind<&AreaMapSlice::OnBackgroundLoaded>(this));
    }
    // SetVisible returns early for an unchanged value, so the flag starts as true to make the
    // first hiding run in full.
    isVisible = true;
    SetVisible(false);
}

AreaMap& AreaMapSlice::Map() const { return *map; }

engine::Rect AreaMapSlice::GetRect() const {
    // With size 10 x 4, scale 2 and position (0, 6), the result is x = -10, y = 2, width 20 and
    // height 8.
    const engine::Vector2 scaled = size * static_cast<engine::Vector2>(GetTransform().LossyScale());
    const engine::Vector3 center = GetTransform().Position();
    return {center.x - scaled.x / 2, center.y - scaled.y / 2, scaled.x, scaled.y};
}

void AreaMapSlice::SetVisible(bool value) {
    if (value == isVisible) return;
    isVisible = value;
    background->SetEnabled(value);
    if (value)
        Load();
    else
        Unload();
    OnVisibilityChanged(value);
}

bool AreaMapSlice::IsLoaded() const {
    return backgroundHandle && backgroundHandle->IsLoaded() && (!decoHandle || decoHandle->IsLoaded());
}

void AreaMapSlice::Load() {
    if (backgroundHandle) backgroundHandle->Load();
    if (decoHandle) decoHandle->Instantiate({.parent = decoContainer});
}

void AreaMapSlice::Unload() {
    background->SetSprite(unloadedSprite);
    background->GetMesh();  // the old mesh holds the picture, and is otherwise only replaced when drawn
    // The renderer has let go of the picture by now, so the handle is released last.
    if (backgroundHandle) backgroundHandle->Release();
    if (decoHandle) decoHandle->Release();
}

}
