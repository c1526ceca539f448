#pragma once

#include <optional>

#include "app/assets/flow_handle.h"
#include "engine/callback_list.h"
#include "engine/ui/world_graphics.h"

namespace quintara::meta {

class AreaMap;

// A horizontal band of an area's map. It holds its picture and its decoration only while it is visible.
class AreaMapSlice : public engine::Component {
public:
    static void Describe(engine::Description<AreaMapSlice>& d);

    void Initialize(AreaMap& owner);  // the slice is hidden at first
    AreaMap& Map() const;

    engine::Rect GetRect() const;  // in world coordinates
    bool IsInsideSlice(engine::Vector2 position) const { return GetRect().Contains(position); }

    bool HasPicture() const { return backgroundSprite.IsSet(); }  // a slice without a picture never gets ready

    void SetVisible(bool value);
    bool IsVisible() const { return isVisible; }
    bool IsLoaded() const;  // the picture and the decoration are loaded
    bool IsReady() const { return !isVisible || IsLoaded(); }

    engine::CallbackList<bool> OnVisibilityChanged;

private:
    void Load();
    void Unload();
    void OnBackgroundLoaded(const engine::Sprite& sprite) { background->SetSprite(sprite); }

    engine::Sprite unloadedSprite;  // shown until the picture is loaded
    app::AssetReference backgroundSprite, decoPrefab;
    engine::Ref<engine::SceneObject> decoContainer;
    engine::Ref<engine::SpriteRenderer> background;
    engine::Vector2 size;

    engine::Ref<AreaMap> map;
    bool isVisible = false;
    std::optional<app::AssetFlowHandle<engine::Sprite>> backgroundHandle;
    std::optional<app::InstanceFlowHandle> decoHandle;
};

}
