#pragma once

#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/component.h"
#include "match/modes/game_mode.h"
#include "meta/world/profile_snapshot.h"

namespace quintara::meta {

class MapSnapshotTransitionController;
class MapTabVisualsController;

// What the MapRewardDebugger can show: assets/world/scenarios.json.
struct MapRewardScenarios : engine::Asset {
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        std::string name;
        PlayerProfileSnapshot start, end;
        bool handleAsReward = true;

        // As a reward.
        player::EConditionType rewardType = player::EConditionType::MATCH_REWARD;
        int slotId = -1;
        match::EMatchTypes matchType = match::EMatchTypes::PvPMatch;

        // Otherwise.
        engine::Vector2 position;
        bool scrollToSource = true;
    };
    static void Describe(engine::Description<MapRewardScenarios>& d);

    PlayerProfileSnapshot testSnapshot;
    std::vector<Entry> scenarios;
};

// For developers: plays authored transitions on the map tab.
class MapRewardDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MapRewardDebugger>& d);

    void ShowRealProfile();
    void ShowTestSnapshot();
    void PlayScenario();  // that of the field; logs all names when it has none of them
    void Stop();

private:
    void Play(const MapRewardScenarios::Entry& entry) const;

    std::string scenario = "Stage won";
    engine::Ref<MapSnapshotTransitionController> transitionController;
    engine::Ref<MapTabVisualsController> contentController;
};

}
