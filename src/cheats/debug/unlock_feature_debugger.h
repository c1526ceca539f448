#pragma once

#include <memory>

#include "engine/component.h"

namespace quintara::player {
struct Reward;
}

namespace quintara::cheats {

// Requests a reward from the backend and converts its spell points into unlock tokens. Logs whether the number of
// tokens was as predicted.
class UnlockFeatureDebugger : public engine::Component {
public:
    static void Describe(engine::Description<UnlockFeatureDebugger>& d);
    void ConvertPoints();

private:
    static void BurnSpells(const std::shared_ptr<player::Reward>& reward);

    int rewardDefinitionId = -1;
    bool showRewards = false;  // shows the reward before the conversion
};

}
