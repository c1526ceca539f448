#pragma once

#include "engine/scene_object.h"
#include "pvp/connection/timer.h"

namespace quintara::pvp {

// Shows a notice for at least half a second, so that it does not flicker.
class SlowConnectionController {
public:
    explicit SlowConnectionController(engine::SceneObject& notice) : notice(&notice) {}

    void Show();
    void Hide(bool force);  // without force, once the least time is over

private:
    engine::Ref<engine::SceneObject> notice;
    Timer minTimer;
    bool isVisible = false;  // as the owner wants it
};

}
