#pragma once

#include "meta/world/area/area_world_widget.h"

namespace quintara::meta {

// Lets a developer's scene show the world in any state. Events in data call its operations.
class AreaWorldDebugger : public engine::Component {
public:
    static void Describe(engine::Description<AreaWorldDebugger>& d);

    void ApplyProfile();    // the player's own progress
    void UnlockWholeMap();  // the last stage of the last area
    void SetArea();         // what the fields say

private:
    int GetAreaId() const;  // -1 when no area has the stage

    engine::Ref<AreaWorldWidget> widget;
    int stageId = 0;
    int stagePoints = 0;
    bool bossUnlocked = false;
    float bossDamage = 0;
};

}
