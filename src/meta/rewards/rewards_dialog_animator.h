#pragma once

#include "engine/animation/animator.h"

namespace quintara::meta {

// Optional: animates the change from one reward to the next. Its animator has the bool "HasRemainingRewards", the
// trigger "ShowNextReward" and the state "HideReward".
class RewardsDialogAnimator : public engine::Component {
public:
    static void Describe(engine::Description<RewardsDialogAnimator>& d);

    void ShowRewards() { SetRemainingRewards(true); }
    void ShowNextReward();
    void HideCurrentReward();  // there is no further reward
    void SetRemainingRewards(bool areThere) { animator->SetBool("HasRemainingRewards", areThere); }
    void SetRewardHiddenCallback(engine::Callback<> callback) { rewardHiddenCallback = std::move(callback); }

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::Animator> animator;
    engine::Callback<> rewardHiddenCallback;
};

}
