#pragma once

#include "engine/animation/animator.h"

namespace quintara::meta {

// For a view that lets an animator change from one reward to the next. It has the bool "HasRemainingRewards", the
// trigger "ShowNextReward" and the state "HideReward".
class RewardsDialogAnimator : public engine::Component {
public:
    static void Describe(engine::Description<RewardsDialogAnimator>& d);

    void ShowRewards() { SetRemainingRewards(true); }
    void ShowNextReward();
    void HideCurrentReward();  // the last one
    void SetRemainingRewards(bool areThere) { animator->SetBool("HasRemainingRewards", areThere); }
    void SetRewardHiddenCallback(engine::Callback<> callback) { rewardHiddenCallback = std::move(callback); }

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::Animator> animator;
    engine::Callback<> rewardHiddenCallback;
};

}
