#pragma once

#include "engine/scene_object.h"

namespace quintara::meta {

// A dot that shows whether a player is online (template widgets/online_status).
class OnlineStatusWidget : public engine::Component {
public:
    enum class States { None, Online, Offline };

    static void Describe(engine::Description<OnlineStatusWidget>& d);
    void SetState(States state);

private:
    engine::Ref<engine::SceneObject> noneVisuals, onlineVisuals, offlineVisuals;
};

}
