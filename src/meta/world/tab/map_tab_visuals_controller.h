/*
 * Puts the map tab into a given state at once, either from a whole snapshot or one part at a time
 * through the Update methods, as a transition step does when it switches the quest button halfway.
 */
#pragma once

#include "engine/component.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::meta {

class MapTabPanel;

// Shows a snapshot of the player on the map tab, without any animation.
class MapTabVisualsController : public engine::Component {
public:
    static void Describe(engine::Description<MapTabVisualsController>& d);

    void ShowCurrentState(bool updateCurrency);
    void ShowSnapshot(const player::PlayerProfileSnapshot& snapshot, bool updateCurrency);

    void UpdateCurrencies(const player::PlayerProfileSnapshot& snapshot);
    void UpdateWinCount(int winCountPoints, int winCountTimePassed);
    void UpdateQuestButton(int areaId, int stageId);

private:
    engine::Ref<MapTabPanel> mapTabPanel;
};

}
