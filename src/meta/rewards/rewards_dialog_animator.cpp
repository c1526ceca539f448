/*
 * Turns requests to show or hide a reward into one animator bool and one trigger, and calls the
 * stored callback when the animator leaves the state "HideReward".
 */
#include "meta/rewards/rewards_dialog_animator.h"

#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void RewardsDialogAnimator::Describe(engine::Description<RewardsDialogAnimator>& d) {
    d.Base<Component>().Fields<&RewardsDialogAnimator::animator>();
}

void RewardsDialogAnimator::OnCreated() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "HideReward",
                              engine::Bind(this, [this] { rewardHiddenCallback(); }));
}

void RewardsDialogAnimator::ShowNextReward() {
    SetRemainingRewards(true);
    animator->SetTrigger("ShowNextReward");
}

void RewardsDialogAnimator::HideCurrentReward() {
    ShowNextReward();
    // Comes last, because ShowNextReward has just set the bool to true.
    SetRemainingRewards(false);
}

}
