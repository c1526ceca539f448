#pragma once

#include <optional>

#include "meta/menu/player_profile_update_notifier.h"
#include "meta/world/tab/area_world_interaction_controller.h"
#include "meta/world/tab/map_tab_panel.h"
#include "meta/world/transitions/map_tab_reward_animation_controller.h"
#include "ui/widgets/awidget_controller.h"

namespace quintara::meta {

// Connects the map tab with the user. It keeps the hero up to date itself, and leaves progress to the animation
// controller and taps on the world to the interaction controller. Those two hold the notifier under one anchor, so the
// hold that a tap on a chest takes ends with the transition of that chest.
class MapTabPanelController : public ui::AWidgetController<MapTabPanel> {
public:
    static void Describe(engine::Description<MapTabPanelController>& d);

    void UpdateHeroVisuals();  // nothing while the tab is not visible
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
    int currentHeroSkinId = -1;  // the one that is drawn
};

}
