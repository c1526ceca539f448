#pragma once

#include <deque>

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "meta/rewards/pages/reward_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::toolbox {
class ProgressBar;
}

namespace quintara::meta {

// A locked hero and the progress of his unlocking. Its animator has the parameter "IsVisible" and the states "Show" and
// "Hide".
class HeroRuneRewardCell : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroRuneRewardCell>& d);

    void SetReward(const player::HeroRunesReward& reward);  // the player must have the hero
    void Show(engine::Callback<> finishedCallback);         // called when the progress has been counted
    void ShowInstantly();                                   // does not call the callback of `Show`
    void Hide(engine::Callback<> finishedCallback);

protected:
    void InitializeWidget() override;

private:
    void OnShown();
    void OnHidden() { std::exchange(hideFinishedCallback, nullptr)(); }
    void ShowProgress(float progress);

    float progressUpdateDuration = 0.5f;  // in seconds
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, heroSubtitleTxt, unlockProgressTxt;
    engine::Ref<toolbox::ProgressBar> oldProgressBar, newProgressBar;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;

    engine::Callback<> showFinishedCallback, hideFinishedCallback;
    float previousProgress = 0, newProgress = 0;
    engine::Tween progressAnimation;
};

// Shows the heroes that the runes of a reward did not unlock, one after the other.
class HeroRunesRewardWidget : public RewardWidget {
public:
    static void Describe(engine::Description<HeroRunesRewardWidget>& d);

    using RewardWidget::ShowRewards;
    void SetReward(const std::shared_ptr<player::Reward>& reward) override;
    void Step() override;

protected:
    void ShowRewards() override;

private:
    void OnShown();

    engine::Ref<HeroRuneRewardCell> cell;

    std::deque<std::shared_ptr<player::HeroRunesReward>> remainingShardRewards;
    enum class EStates { None, Show, Idle, Hide } state = EStates::None;
};

}
