#pragma once

#include "engine/scene_object.h"
#include "pvp/connection/timer.h"

namespace quintara::pvp {

// Shows a notice for at least half a second, to avoid flickering.
class SlowConnectionController {
public:
    explicit SlowConnectionController(engine::SceneObject& notice) : notice(&notice) {}

    void Show();
    void Hide(bool force);  // if not forced, waits until the minimal time is over

private:
    engine::Ref<engine::SceneObject> notice;
    Timer minTimer;
    bool isVisible = false;  // what the owner has requested last
};

}
