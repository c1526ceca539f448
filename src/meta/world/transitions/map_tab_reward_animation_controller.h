#pragma once

#include "meta/menu/menu_states.h"
#include "meta/world/map_transition.h"

namespace quintara::meta {

class MapSnapshotTransitionController;
class MapTabPanel;
class MapTabVisualsController;
class PlayerProfileUpdateNotifier;

// Decides when the map tab shows which state of the player. Scheduled transitions play while the tab has the focus, and
// hold back the tab's updates and the menu's actions meanwhile. Losing the focus skips them. However they end, the tab
// then shows the user as he is.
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
    void OnPlayerProfileUpdated(const player::User& user);

    engine::Ref<MapTabPanel> widget;
    engine::Ref<MapSnapshotTransitionController> transitionController;
    engine::Ref<MapTabVisualsController> visualsController;
    PlayerProfileUpdateNotifier& updateNotifier;
    const engine::Living& updateAnchor;
    engine::Ref<MenuStateService> menuStates;
    MapTransitionState menuState;
};

}
