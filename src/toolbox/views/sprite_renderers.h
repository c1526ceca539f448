#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/world_graphics.h"

namespace quintara::toolbox {

// Sets the colour and visibility of all sprites below it, so that an animator can change them together.
class SpriteGroup : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<SpriteGroup>& d);

    void CollectRenderers();  // call this again after sprites were added
    void UpdateRenderers();
    void OnLateFrame() override;

protected:
    void OnCreated() override;

private:
    bool forceUpdate = false;  // updates in each frame, because other code changes the sprites, too
    bool rendererEnabled = true;
    engine::Color color;

    std::vector<engine::Ref<engine::SpriteRenderer>> renderers;
    engine::Color currentColor;
    bool currendEnabled = true;
};

namespace SpriteRendererHelper {

inline const engine::Material& GetDefaultIconMaterial() { return engine::Material::Default(); }

// Sets the sorting layer of all sprites on an object and below it.
void SetSortingLayerInHierarchy(engine::SceneObject& root, std::string_view sortingLayer, int sortingOrder,
                                bool includeInActive);
void SetSortingLayerInHierarchy(engine::SceneObject& root, std::string_view sortingLayer, bool includeInActive);

}

}
