/*
 * Guards the start and end of a reward page with one flag.
 */
#include "meta/rewards/pages/reward_widget.h"

#include "engine/description.h"

namespace quintara::meta {

void RewardWidget::Describe(engine::Description<RewardWidget>& d) { d.Base<AWidget>(); }

void RewardWidget::ShowRewards(engine::Callback<> onFinished) {
    if (std::exchange(isShowing, true)) return;
    // Stored first, because a page with nothing to show calls `Finish` from within `ShowRewards`.
    finishedCallback = std::move(onFinished);
    ShowRewards();
}

void RewardWidget::Finish() {
    // Cleared before the callback, so a nested `Finish` does nothing.
    if (!std::exchange(isShowing, false)) return;
    std::exchange(finishedCallback, nullptr)();
    CleanUp();
}

void RewardWidget::SetPresentationState(ERewardPresentationStates state) {
    if (presentationListener) presentationListener->SetState(state);
}

}
