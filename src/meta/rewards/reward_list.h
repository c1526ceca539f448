#pragma once

#include <map>
#include <vector>

#include "meta/rewards/reward_cells.h"

namespace quintara::meta {

// A fixed number of slots for reward cells, one for each type of reward. The animator has a state for each number of
// cells, "RewardList_1" and so on.
class RewardList : public engine::Component {
public:
    static void Describe(engine::Description<RewardList>& d);

    RewardCell* GetCell(player::ERewardType type);  // creates it if necessary; null if there is no slot or template
    bool SupportsReward(player::ERewardType type) const { return cellFactory->SupportsReward(type); }
    bool HasCell(player::ERewardType type) const { return rewardCells.contains(type); }
    void UpdateLayout(bool animate);  // adapts the layout to the number of cells

private:
    engine::Ref<engine::Animator> animator;
    std::vector<engine::Ref<engine::SceneObject>> containers;
    engine::Ref<RewardCellFactory> cellFactory;

    std::map<player::ERewardType, engine::Ref<RewardCell>> rewardCells;
    int currentAmount = 1;
};

}
