#pragma once

#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/component.h"
#include "match/modes/game_mode.h"
#include "player/shared/profile_snapshot.h"

namespace quintara::meta {
class MapSnapshotTransitionController;
class MapTabVisualsController;
}

namespace quintara::cheats {

// The scenarios for MapRewardDebugger, from assets/world/scenarios.json.
struct MapRewardScenarios : engine::Asset {
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        std::string name;
        player::PlayerProfileSnapshot start, end;
        bool handleAsReward = true;

        // Used if `handleAsReward` is set.
        player::EConditionType rewardType = player::EConditionType::MATCH_REWARD;
        int slotId = -1;
        match::EMatchTypes matchType = match::EMatchTypes::PvPMatch;

        // Used if `handleAsReward` is not set.
        engine::Vector2 position;
        bool scrollToSource = true;
    };
    static void Describe(engine::Description<MapRewardScenarios>& d);

    player::PlayerProfileSnapshot testSnapshot;
    std::vector<Entry> scenarios;
};

// For developers: plays authored transitions on the map tab.
class MapRewardDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MapRewardDebugger>& d);

    void ShowRealProfile();
    void ShowTestSnapshot();
    void PlayScenario();  // plays `scenario`; logs all names if it is unknown
    void Stop();

private:
    void Play(const MapRewardScenarios::Entry& entry) const;

    std::string scenario = "Stage won";
    engine::Ref<meta::MapSnapshotTransitionController> transitionController;
    engine::Ref<meta::MapTabVisualsController> contentController;
};

}
