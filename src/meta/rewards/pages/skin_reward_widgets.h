#pragma once

#include <deque>

#include "engine/animation/animator.h"
#include "meta/rewards/pages/reward_widget.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

class AsyncHeroAnchorUI;
class LabelButton;
class SkinFragmentWidget;

// Fragments of skins, one skin after the other. Each subclass shows the items that it accepts. The animator has the
// states "Show", "Idle" and "Hide", and the triggers "NextStep", which leads from each to the next, and "AddFragment".
class BaseSkinFragmentRewardWidget : public RewardWidgetOf<player::SkinFragmentReward> {
public:
    static void Describe(engine::Description<BaseSkinFragmentRewardWidget>& d);
    void Step() override;

protected:
    void InitializeWidget() override;
    void SetRewards(Items items) override;
    void ShowRewards() override { ShowNextReward(); }

    virtual bool AcceptsReward(const player::SkinFragmentReward& item) const = 0;
    virtual bool IsIntroSkipable() const { return false; }
    virtual ERewardPresentationStates PresentationState() const = 0;
    virtual void SetReward(const player::SkinFragmentReward& item);
    using RewardWidgetOf::SetReward;

    std::shared_ptr<player::SkinFragmentReward> currentReward;

private:
    enum class EShowStates { None, Show, Idle, Hide };

    void ShowNextReward();
    void OnIntroFinished();
    void OnFragmentAdded() { animator->SetTrigger("AddFragment"); }
    void Event_IncreaseFragments();
    void FinishShowing() { animator->SetTrigger("NextStep"); }
    void OnShown();
    void Skip();
    void SetFragmentCount(int count);

    bool showReceivedFragments = false;  // true: they fly in one by one; false: the counter shows the total at once
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::LocalizedTextComponent> skinNameTxt, heroNameTxt, fragmentCountTxt, rarityTxt;
    engine::Ref<engine::Animator> animator;
    engine::Ref<SkinFragmentWidget> fragmentWidget;

    int currentFragmentCount = 0;
    EShowStates currentState = EShowStates::None;
    bool skipOutro = false;
    std::deque<std::shared_ptr<player::SkinFragmentReward>> remainingRewards;
};

// Fragments for a skin of which the player already has some.
class SkinFragmentRewardWidget : public engine::WithoutFields<SkinFragmentRewardWidget, BaseSkinFragmentRewardWidget> {
    bool AcceptsReward(const player::SkinFragmentReward& item) const override {
        return !item.UnlockedSkin() && !item.DiscoveredSkin();
    }
    bool IsIntroSkipable() const override { return true; }
    ERewardPresentationStates PresentationState() const override { return ERewardPresentationStates::SkinProgress; }
};

// The first fragments of a skin.
class SkinDiscoveredRewardWidget
    : public engine::WithoutFields<SkinDiscoveredRewardWidget, BaseSkinFragmentRewardWidget> {
    bool AcceptsReward(const player::SkinFragmentReward& item) const override {
        return item.DiscoveredSkin() && !item.UnlockedSkin();
    }
    ERewardPresentationStates PresentationState() const override { return ERewardPresentationStates::SkinDiscover; }
};

// A complete skin. The hero can wear it at once.
class SkinUnlockedRewardWidget : public BaseSkinFragmentRewardWidget {
public:
    static void Describe(engine::Description<SkinUnlockedRewardWidget>& d);

protected:
    void InitializeWidget() override;
    void SetReward(const player::SkinFragmentReward& item) override;

private:
    bool AcceptsReward(const player::SkinFragmentReward& item) const override { return item.UnlockedSkin(); }
    ERewardPresentationStates PresentationState() const override { return ERewardPresentationStates::SkinUnlock; }
    void OnEquip();

    engine::Ref<AsyncHeroAnchorUI> defaultSkinHeroAnchor;  // a second copy of the unlocked skin, for an effect
    engine::Ref<LabelButton> equipButton;
};

}
