#pragma once

#include <string>
#include <vector>

#include "engine/component.h"
#include "match/modes/game_mode.h"
#include "meta/world/profile_snapshot.h"

namespace quintara::meta {

class MapSnapshotTransitionController;
class MapTabVisualsController;

// For developers: plays authored transitions on the map tab.
class MapRewardDebugger : public engine::Component {
public:
    struct ScenarioEntry {
        static void Describe(engine::Description<ScenarioEntry>& d);

        std::string name;
        PlayerProfileSnapshot start, end;
        bool handleAsReward = true;

        // As a reward.
        player::EConditionType rewardType = player::EConditionType::NONE;
        int slotId = -1;
        match::EMatchTypes matchType = match::EMatchTypes::PvPMatch;

        // Otherwise.
        engine::Vector2 position;
        bool scrollToSource = true;
    };

    static void Describe(engine::Description<MapRewardDebugger>& d);

    void ShowRealProfile();
    void ShowTestSnapshot();
    void PlayScenario(const ScenarioEntry& entry);
    void Stop();

private:
    void PlayScenarioAt(int index) { PlayScenario(scenarios.at(static_cast<std::size_t>(index))); }

    PlayerProfileSnapshot testSnapshot;
    std::vector<ScenarioEntry> scenarios;
    engine::Ref<MapSnapshotTransitionController> transitionController;
    engine::Ref<MapTabVisualsController> contentController;
};

}
