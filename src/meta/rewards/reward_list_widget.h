#pragma once

#include "meta/rewards/reward_widget.h"

namespace quintara::meta {

class ContinueOverlay;
class GrantedItemsView;

// Shows all items of a reward on one page. The first tap reveals those that are still to come, the next one goes on.
class RewardListWidget : public RewardWidget {
public:
    static void Describe(engine::Description<RewardListWidget>& d);

    void SetReward(const std::shared_ptr<Reward>& value) override { reward = value; }
    void Step() override;

protected:
    void ShowRewards() override;

private:
    engine::Ref<GrantedItemsView> itemsView;
    engine::Ref<ContinueOverlay> continueOverlay;

    std::shared_ptr<Reward> reward;
};

}
