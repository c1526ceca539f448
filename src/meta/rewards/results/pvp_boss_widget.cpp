/*
 * Shows a result whose reward is counted up in gems. `ShowReward` picks the steps: without a
 * reward it only waits for the banner, otherwise it plays the reward intro and then starts the
 * count.
 */
#include "meta/rewards/results/pvp_boss_widget.h"

#include "meta/rewards/results/match_result_counters.h"
#include "meta/rewards/sequence_steps.h"

namespace quintara::meta {

void PvPBossWidget::Describe(engine::Description<PvPBossWidget>& d) {
    using D = PvPBossWidget;
    d.Base<AHeroResultWidget>()
        .Fields<&D::gemWidget, &D::delayBeforeCounting, &D::countUpDuration, &D::endDelay>()
        .Call<&D::Event_ShowGems>("Event_ShowGems");
}

void PvPBossWidget::ShowReward(const std::shared_ptr<player::MatchReward>& reward) {
    const auto waitForBanner = std::make_shared<WaitForAnimationStateStep>(*animator, 0, engine::StateHash("Idle"));
    if (!reward || !reward->reward) return Present({waitForBanner});
    const int gems = reward->reward->GetRewardAmount(player::ERewardType::HARD_CURRENCY);
    const auto count = [=, this] { gemWidget->AnimateChange(0, gems, countUpDuration, engine::Ease::OutQuad); };
    // The count step only starts the animation, so the last delay has to span it: 1 second of
    // counting and an end delay of 0.5 give 1.5 seconds.
    Present({std::make_shared<AnimationStateStep>(*animator, 0, "Reward Intro", false),
             std::make_shared<DelayStep>(delayBeforeCounting, true), std::make_shared<DelegatedSequenceStep>(count),
             std::make_shared<DelayStep>(countUpDuration + endDelay, false)});
    animator->SetTrigger("ShowRewards");
}

void PvPBossWidget::Event_ShowGems() { gemWidget->SetVisible(true, false); }

}
