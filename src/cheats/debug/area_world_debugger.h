#pragma once

#include "meta/world/area/area_world_widget.h"

namespace quintara::cheats {

// Shows the world in any state, for developers' scenes. Events in their data call its operations.
class AreaWorldDebugger : public engine::Component {
public:
    static void Describe(engine::Description<AreaWorldDebugger>& d);

    void ApplyProfile();    // shows the player's own progress
    void UnlockWholeMap();  // shows the last stage of the last area
    void SetArea();         // shows the state that the fields below describe

private:
    int GetAreaId() const;  // the area of `stageId`, or -1

    engine::Ref<meta::AreaWorldWidget> widget;
    int stageId = 0;
    int stagePoints = 0;
    bool bossUnlocked = false;
    float bossDamage = 0;
};

}
