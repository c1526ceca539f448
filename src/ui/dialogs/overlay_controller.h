#pragma once

#include <optional>

#include "engine/scene_object.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::ui {

// Shows that the game is waiting for an answer, and blocks all touches meanwhile.
class OverlayController : public engine::Component {
public:
    static void Describe(engine::Description<OverlayController>& d);

protected:
    void OnCreated() override;

private:
    void ToggleOverlay(std::optional<bool> indicator, std::optional<bool> blocker);

    engine::Ref<engine::SceneObject> activityIndicator, interactionBlocker;
};

}
