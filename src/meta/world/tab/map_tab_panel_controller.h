#pragma once

#include <optional>

#include "meta/menu/player_profile_update_notifier.h"
#include "meta/world/tab/area_world_interaction_controller.h"
#include "meta/world/tab/map_tab_panel.h"
#include "meta/world/transitions/map_tab_reward_animation_controller.h"
#include "ui/widgets/awidget_controller.h"

namespace quintara::meta {

// Connects the map tab with the user. It updates the hero itself; the animation controller updates the progress, and
// the interaction controller handles taps on the world. Those two disable the notifier with the same anchor, so the end
// of a chest's transition also ends the pause that the tap on the chest began.
class MapTabPanelController : public ui::AWidgetController<MapTabPanel> {
public:
    static void Describe(engine::Description<MapTabPanelController>& d);

    void UpdateHeroVisuals();  // does nothing while the tab is hidden
    const PlayerProfileUpdateNotifier& UpdateNotifier() const { return updateNotifier; }

protected:
    void RegisterAtWidget(MapTabPanel& panel) override;
    void UnregisterFromWidget(MapTabPanel& panel) override;

private:
    engine::Ref<MapSnapshotTransitionController> transitionController;
    engine::Ref<MapTabVisualsController> visualsController;
    const ui::AAudioProvider* worldClickAudio = nullptr;

    PlayerProfileUpdateNotifier updateNotifier;
    std::optional<MapTabRewardAnimationController> animationController;
    std::optional<AreaWorldInteractionController> worldInteractionController;
    int currentHeroSkinId = -1;  // the skin that is shown
};

}
