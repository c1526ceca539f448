#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/world_graphics.h"

namespace quintara::toolbox {

// Gives all sprites below it one colour and one switch, so that an animator can move them together.
class SpriteGroup : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<SpriteGroup>& d);

    void CollectRenderers();  // again, when sprites were added
    void UpdateRenderers();
    void OnLateFrame() override;

protected:
    void OnCreated() override;

private:
    bool forceUpdate = false;  // each frame, because others change the sprites, too
    bool rendererEnabled = true;
    engine::Color color;

    std::vector<engine::Ref<engine::SpriteRenderer>> renderers;
    engine::Color currentColor;
    bool currendEnabled = true;
};

namespace SpriteRendererHelper {

inline const engine::Material& GetDefaultIconMaterial() { return engine::Material::Default(); }

// For all sprites of an object and below it.
void SetSortingLayerInHierarchy(engine::SceneObject& root, std::string_view sortingLayer, int sortingOrder,
                                bool includeInActive);
void SetSortingLayerInHierarchy(engine::SceneObject& root, std::string_view sortingLayer, bool includeInActive);

}

}
