#pragma once

#include <deque>

#include "engine/animation/animator.h"
#include "meta/rewards/pages/reward_widget.h"

namespace quintara::meta {

class HeroProgressPresentationWidget;
class HeroUnlockWidget;

// Runes for heroes that are still locked, one hero after the other.
class HeroUnlockProgressRewardWidget : public RewardWidgetOf<player::HeroRunesReward> {
public:
    static void Describe(engine::Description<HeroUnlockProgressRewardWidget>& d);
    void Step() override;

protected:
    void SetRewards(Items items) override;
    void ShowRewards() override { ShowNextReward(); }
    void CleanUp() override;

private:
    void ShowNextReward();

    engine::Ref<HeroProgressPresentationWidget> presentationWidget;
    std::deque<std::shared_ptr<player::HeroRunesReward>> remainingRewards;
};

// The heroes that were unlocked by runes, one after the other. The animator has the bool "IsVisible" and the states
// "Show" and "Hide".
class UnlockedHeroesRewardWidget : public RewardWidgetOf<player::HeroRunesReward> {
public:
    static void Describe(engine::Description<UnlockedHeroesRewardWidget>& d);
    void Step() override;

protected:
    void InitializeWidget() override;
    void SetRewards(Items items) override;
    void ShowRewards() override { ShowNextHero(); }

private:
    enum class EStates { None, Show, Idle, Hide };

    void ShowNextHero();
    void OnShowFinished();
    void Event_ShowHeroMana();
    void Event_HideHeroMana();
    void Event_TriggerAchievement();

    engine::Ref<HeroUnlockWidget> unlockWidget;
    engine::Ref<engine::Animator> animator;

    EStates currentState = EStates::None;
    std::deque<player::Hero*> remainingHeroes;
};

}
