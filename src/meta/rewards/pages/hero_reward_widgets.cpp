/*
 * Splits the hero runes of a reward between two pages: items that left their hero locked go to a
 * progress presentation, and items that unlocked a hero go to a reveal. Both pages fill a queue
 * when the reward is set, take one entry at a time, and finish when the queue is empty. The first
 * page passes its own `ShowNextReward` as the finished callback, while the second is moved on when
 * its animator leaves "Show" and "Hide".
 */
#include "meta/rewards/pages/hero_reward_widgets.h"

#include "core/messaging/global_context.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/rewards/pages/hero_progress_presentation_widget.h"
#include "meta/rewards/pages/hero_unlock_widget.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void HeroUnlockProgressRewardWidget::Describe(engine::Description<HeroUnlockProgressRewardWidget>& d) {
    d.Base<RewardWidget>().Fields<&HeroUnlockProgressRewardWidget::presentationWidget>();
}

void HeroUnlockProgressRewardWidget::SetRewards(Items items) {
    // Runes without a hero have no progress to show. Those that unlocked their hero belong to
    // `UnlockedHeroesRewardWidget`.
    std::erase_if(items, [](const auto& item) { return !item->hero || item->UnlockedHero(); });
    remainingRewards.assign(items.begin(), items.end());
}

void HeroUnlockProgressRewardWidget::ShowNextReward() {
    if (remainingRewards.empty()) return Finish();
    // The copied pointer keeps the item usable after `pop_front`. The entry is removed before the
    // start because the callback is this same method and must find the shortened queue.
    const auto next = remainingRewards.front();
    remainingRewards.pop_front();
    presentationWidget->StartPresentation(*next, engine::Bind<&HeroUnlockProgressRewardWidget::ShowNextReward>(this));
}

void HeroUnlockProgressRewardWidget::Step() { presentationWidget->Step(); }
void HeroUnlockProgressRewardWidget::CleanUp() { presentationWidget->CleanUp(); }

void UnlockedHeroesRewardWidget::Describe(engine::Description<UnlockedHeroesRewardWidget>& d) {
    using D = UnlockedHeroesRewardWidget;
    d.Base<RewardWidget>()
        .Fields<&D::unlockWidget, &D::animator>()
        .Call<&D::Event_ShowHeroMana>("Event_ShowHeroMana")
        .Call<&D::Event_HideHeroMana>("Event_HideHeroMana")
        .Call<&D::Event_TriggerAchievement>("Event_TriggerAchievement");
}

void UnlockedHeroesRewardWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    using D = UnlockedHeroesRewardWidget;
    toolbox::AddEventListener(*animator, StateLeft, "Show", engine::Bind<&D::OnShowFinished>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&D::ShowNextHero>(this));
}

void UnlockedHeroesRewardWidget::SetRewards(Items items) {
    remainingHeroes.clear();
    for (const auto& item : items) {
        if (item->UnlockedHero()) remainingHeroes.push_back(item->hero);
    }
}

// Mana icons are hidden instantly, so that none are left over from the previous hero;
// `Event_ShowHeroMana` brings them in later. `SetHero` has to come first, as the icons depend on
// its hero.
void UnlockedHeroesRewardWidget::ShowNextHero() {
    if (remainingHeroes.empty()) return Finish();
    currentState = EStates::Show;
    unlockWidget->SetHero(*remainingHeroes.front());
    unlockWidget->UpdateManaWidgets(false, true);
    remainingHeroes.pop_front();
    animator->SetBool("IsVisible", true);
}

void UnlockedHeroesRewardWidget::OnShowFinished() {
    currentState = EStates::Idle;
    SetPresentationState(ERewardPresentationStates::HeroUnlock);
}

// A tap during "Show" does not skip the intro, and a second tap during "Hide" does not hide again.
// The achievement update is requested on each tap, whatever the state.
void UnlockedHeroesRewardWidget::Step() {
    if (currentState == EStates::Idle) {
        currentState = EStates::Hide;
        animator->SetBool("IsVisible", false);
    }
    Event_TriggerAchievement();
}

void UnlockedHeroesRewardWidget::Event_ShowHeroMana() { unlockWidget->UpdateManaWidgets(true, false); }
void UnlockedHeroesRewardWidget::Event_HideHeroMana() { unlockWidget->UpdateManaWidgets(false, false); }

void UnlockedHeroesRewardWidget::Event_TriggerAchievement() {
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
        player::EPlayerStatTypes::HeroUnlocked);
}

}
