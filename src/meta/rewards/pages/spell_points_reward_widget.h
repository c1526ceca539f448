#pragma once

#include "engine/animation/animator.h"
#include "meta/rewards/pages/reward_widget.h"
#include "meta/rewards/pages/spell_point_reward_visualizer.h"

namespace quintara::meta {

class ContinueOverlay;

// Presents one card after the other: it comes in, its points count up, and a tap sends it away. A tap before that
// completes everything at once, but the entrance of a new spell is always shown.
//
// The animator goes from "New Spell Intro" or "Spell Intro" to "Idle", and leaves by "Hide New Spell" or "Hide Spell".
// Its bools are "IsVisible", "IsNewSpell" and "IsUpgradeable"; the trigger "ShowUpgrade" announces an upgrade.
class SpellPointRewardWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellPointRewardWidget>& d);

    void ShowReward(std::shared_ptr<player::SpellPointsReward> item, bool skipIntro, engine::Callback<> whenHidden);
    void Skip();
    bool IsSkipped() const { return isSkipped; }

protected:
    void InitializeWidget() override;

private:
    enum class EShowStates { Hidden, Intro, ShowProgress, Idle, Hide };

    void SkipIntro();
    void OnShowProgress();
    void OnProgressShown();
    void Hide();
    void OnHidden();

    engine::Ref<engine::Animator> animator;
    engine::Ref<SpellPointRewardVisualizer> rewardVisualizer;
    engine::Ref<ContinueOverlay> continueOverlay;

    EShowStates currentState = EShowStates::Hidden;
    std::shared_ptr<player::SpellPointsReward> reward;
    engine::Callback<> finishedCallback;
    bool isSkipped = false;
};

// The page with the spell points of a reward. The animator has the states "Show" and "Hide" and the bool "IsVisible".
class SpellPointsRewardWidget : public RewardWidgetOf<player::SpellPointsReward> {
public:
    static void Describe(engine::Description<SpellPointsRewardWidget>& d);
    void Step() override;

protected:
    void InitializeWidget() override;
    void SetRewards(Items items) override { rewardList = SortedByHero(std::move(items), false); }
    void ShowRewards() override;

private:
    enum class EShowStates { Hidden, Show, Idle, Hide };

    void OnShown();
    void ShowNextReward();
    void OnHidden();

    engine::Ref<SpellPointRewardWidget> rewardWidget;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> spellCountTxt;

    Items rewardList;
    std::size_t nextIndex = 0;
    EShowStates currentState = EShowStates::Hidden;
    bool introSkipped = false;
};

}
