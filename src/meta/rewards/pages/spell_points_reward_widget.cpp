/*
 * Plays spell point rewards one by one with two nested state machines. The outer widget walks
 * through the list and updates the counter; the inner one takes a single spell through intro,
 * progress, waiting and outro. The outer passes its own ShowNextReward as the callback, which the
 * inner calls once its hide animation is left, and so the chain runs until the list is used up.
 * Taps reach the outer Step, which forwards them to the inner widget while spells are being shown.
 */
#include "meta/rewards/pages/spell_points_reward_widget.h"

#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/widgets/continue_overlay.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/sound/audio_components.h"

namespace quintara::meta {

void SpellPointRewardWidget::Describe(engine::Description<SpellPointRewardWidget>& d) {
    using D = SpellPointRewardWidget;
    d.Base<AWidget>().Fields<&D::animator, &D::rewardVisualizer, &D::continueOverlay>();
}

void SpellPointRewardWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateEntered, "Idle",
                              engine::Bind<&SpellPointRewardWidget::OnShowProgress>(this));
    // New and known spells have separate outros. Whichever is left, the callback to the list must
    // follow.
    for (const char* hide : {"Hide New Spell", "Hide Spell"}) {
        toolbox::AddEventListener(*animator, StateLeft, hide, engine::Bind<&SpellPointRewardWidget::OnHidden>(this));
    }
    ui::Hide(*continueOverlay, true);
}

void SpellPointRewardWidget::ShowReward(std::shared_ptr<player::SpellPointsReward> item, bool skipIntro,
                                        engine::Callback<> whenHidden) {
    reward = std::move(item);
    finishedCallback = std::move(whenHidden);
    rewardVisualizer->SetReward(reward);
    if (reward->unlockedSpell) {
        core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
            player::EPlayerStatTypes::SpellsUnlocked);
    }
    // The spell already includes the reward. If this reward made the upgrade possible, the arrow
    // stays away for now, and OnProgressShown brings it in after the count.
    const bool wasUpgradeable = reward->spell->HasUpgradeAvailable() && !reward->UnlockedUpgrade();
    animator->SetBool("IsNewSpell", reward->unlockedSpell);
    animator->SetBool("IsUpgradeable", wasUpgradeable);
    // A trigger left over from the previous spell would otherwise fire during this one.
    animator->ResetTrigger("ShowUpgrade");
    animator->SetBool("IsVisible", true);
    currentState = EShowStates::Intro;
    // Must be reset before SkipIntro, which returns at once if the flag is still set from the
    // previous spell.
    isSkipped = false;
    if (skipIntro) SkipIntro();
}

void SpellPointRewardWidget::SkipIntro() {
    // The flag also outlives the intro: it makes the progress appear at once and shortens the
    // outro in Hide.
    if (std::exchange(isSkipped, true)) return;
    ui::SoundUtility::StopAllSounds(*animator);
    animator->Play("Spell Intro", 0, 0.999f);
}

void SpellPointRewardWidget::OnShowProgress() {
    currentState = EShowStates::ShowProgress;
    if (!isSkipped) return rewardVisualizer->ShowProgress(engine::Bind<&SpellPointRewardWidget::OnProgressShown>(this));
    rewardVisualizer->ShowProgressInstantly();
    // The instant variant takes no callback, so the next step is called directly.
    OnProgressShown();
}

void SpellPointRewardWidget::OnProgressShown() {
    const bool isUpgradeable = reward->spell->HasUpgradeAvailable();
    animator->SetBool("IsUpgradeable", isUpgradeable);
    if (isUpgradeable) animator->SetTrigger("ShowUpgrade");
    currentState = EShowStates::Idle;
    ui::Show(*continueOverlay, false);
}

void SpellPointRewardWidget::Skip() {
    switch (currentState) {
        case EShowStates::Intro:
            // The intro of a new spell can't be skipped; a tap is ignored.
            if (!reward->unlockedSpell) SkipIntro();
            return;
        case EShowStates::ShowProgress:
            isSkipped = true;
            // Ends the count and drops its callback, so that OnProgressShown runs once, from the
            // next line.
            rewardVisualizer->ShowProgressInstantly();
            return OnProgressShown();
        case EShowStates::Idle:
            return Hide();
        case EShowStates::Hidden:
        case EShowStates::Hide:
            return;
    }
}

void SpellPointRewardWidget::Hide() {
    currentState = EShowStates::Hide;
    ui::Hide(*continueOverlay, true);
    animator->SetBool("IsVisible", false);
    animator->SetBool("IsUpgradeable", false);
    // The names must match those in InitializeWidget, whose listeners report the end of the outro.
    if (isSkipped) animator->Play(reward->unlockedSpell ? "Hide New Spell" : "Hide Spell", 0, 0.999f);
}

void SpellPointRewardWidget::OnHidden() {
    currentState = EShowStates::Hidden;
    // The callback is taken out before it is called, because it may start the next spell at once,
    // and ShowReward then stores a new one. Clearing the member afterwards would erase that and
    // break the chain. The state is set first for the same reason.
    std::exchange(finishedCallback, nullptr)();
}

void SpellPointsRewardWidget::Describe(engine::Description<SpellPointsRewardWidget>& d) {
    using D = SpellPointsRewardWidget;
    d.Base<RewardWidget>().Fields<&D::rewardWidget, &D::animator, &D::spellCountTxt>();
}

void SpellPointsRewardWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateLeft, "Show", engine::Bind<&SpellPointsRewardWidget::OnShown>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&SpellPointsRewardWidget::OnHidden>(this));
}

void SpellPointsRewardWidget::ShowRewards() {
    currentState = EShowStates::Show;
    nextIndex = 0;
    spellCountTxt->SetText(ui::EmptyText());
    animator->SetBool("IsVisible", true);
}

void SpellPointsRewardWidget::OnShown() {
    if (currentState != EShowStates::Show) return;
    currentState = EShowStates::Idle;
    SetPresentationState(ERewardPresentationStates::Spells);
    ShowNextReward();
}

void SpellPointsRewardWidget::ShowNextReward() {
    // Also true at once for an empty list, which goes straight to the outro.
    if (nextIndex == rewardList.size()) {
        currentState = EShowStates::Hide;
        animator->SetBool("IsVisible", false);
        if (rewardWidget->IsSkipped()) animator->Play("Hide", 0, 0.999f);
        return;
    }
    const auto& item = rewardList[nextIndex];
    // A tap during the opening animation carries over to the first spell only, and not if that one
    // is new.
    const bool skipIntro = introSkipped && nextIndex == 0 && !item->unlockedSpell;
    // Raised before the text is set, so the counter starts at 1: the first of three spells shows 1
    // and 3.
    ++nextIndex;
    spellCountTxt->SetKey("label_counter_spellPointRewards", static_cast<int>(nextIndex),
                          static_cast<int>(rewardList.size()));
    rewardWidget->ShowReward(item, skipIntro, engine::Bind<&SpellPointsRewardWidget::ShowNextReward>(this));
}

void SpellPointsRewardWidget::Step() {
    if (currentState == EShowStates::Idle) return rewardWidget->Skip();
    // The first tap during "Show" jumps almost to its end; leaving that state then calls OnShown
    // as usual. Further taps, and those during the outro, do nothing.
    if (currentState != EShowStates::Show || std::exchange(introSkipped, true)) return;
    ui::SoundUtility::StopAllSounds(*animator);
    animator->Play("Show", 0, 0.999f);
}

void SpellPointsRewardWidget::OnHidden() {
    currentState = EShowStates::Hidden;
    Finish();
}

}
