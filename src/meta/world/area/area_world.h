#pragma once

#include <optional>
#include <vector>

#include "meta/world/area/area_map.h"
#include "meta/world/area/area_world_look_up.h"

namespace quintara::meta {

// The tall landscape behind the map tab: the maps of all areas above each other, the first one lowest.
// AreaWorldWidget makes it from assets/world/world.json and drives it.
class AreaWorld : public engine::Component {
public:
    static void Describe(engine::Description<AreaWorld>& d);

    void Initialize();
    const AreaWorldLookUp& LookUp() const { return lookUp.value(); }  // requires Initialize
    engine::SceneObject& UiContainer() const { return *uiContainer; }
    const std::vector<engine::Ref<AreaMap>>& Maps() const { return maps; }
    AreaMap* GetMap(int areaId) const;  // or null

    // Hiding moves the world far out of view and pauses its animations. Everything loaded stays loaded.
    void SetVisible(bool value);
    bool IsVisible() const { return isVisible; }
    bool IsReady() const;  // everything visible is loaded

    void VeilAreaAfter(int areaId);

    float zOffset = 0;

private:
    template<class T> void PauseAll();

    engine::Ref<engine::SceneObject> uiContainer;
    std::vector<engine::Ref<AreaMap>> maps;

    std::optional<AreaWorldLookUp> lookUp;
    bool isVisible = false;
    std::vector<engine::Ref<Component>> paused;  // components that were enabled before the world was hidden
};

}
