#pragma once

#include <memory>

#include "engine/component.h"

namespace quintara::meta {
struct Reward;
}

namespace quintara::cheats {

// Gets a reward from the backend and turns its spell points into unlock tokens. The log tells whether as many came as
// the game had expected.
class UnlockFeatureDebugger : public engine::Component {
public:
    static void Describe(engine::Description<UnlockFeatureDebugger>& d);
    void ConvertPoints();

private:
    static void BurnSpells(const std::shared_ptr<meta::Reward>& reward);

    int rewardDefinitionId = -1;
    bool showRewards = false;  // in the rewards dialog, before they are converted
};

}
