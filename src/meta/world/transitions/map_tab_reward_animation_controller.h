#pragma once

#include "meta/menu/menu_states.h"
#include "meta/world/map_transition.h"

namespace quintara::meta {

class MapSnapshotTransitionController;
class MapTabPanel;
class MapTabVisualsController;
class PlayerProfileUpdateNotifier;

// Decides which state of the player the map tab shows. Scheduled transitions play while the tab has the focus;
// meanwhile the tab's automatic updates and the menu actions are paused. Losing the focus skips the transitions. In the
// end the tab always shows the user's current state.
class MapTabRewardAnimationController : public engine::Living {
public:
    MapTabRewardAnimationController(MapTabPanel& widget, MapSnapshotTransitionController& transitionController,
                                    MapTabVisualsController& visualsController,
                                    PlayerProfileUpdateNotifier& updateNotifier, const engine::Living& updateAnchor);
    ~MapTabRewardAnimationController() override;

private:
    void OnTabBecomeVisible();
    void OnTabFocused();
    void OnTabLostFocus();
    void OnTransitionScheduled(const MapTransition&);
    void ShowScheduledTransitions();
    void OnTransitionFinished();
    void SetInTransition(bool value);
    void OnPlayerProfileUpdated(const player::User& user);
    void ShowUser(bool updateCurrency);

    engine::Ref<MapTabPanel> widget;
    engine::Ref<MapSnapshotTransitionController> transitionController;
    engine::Ref<MapTabVisualsController> visualsController;
    PlayerProfileUpdateNotifier& updateNotifier;
    const engine::Living& updateAnchor;
    engine::Ref<MenuStateService> menuStates;
    MapTransitionState menuState;
    int stageInView = 0;  // the id of the stage to which the map has scrolled last
};

}
