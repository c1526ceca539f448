/*
 * Counts up the unlocking progress of locked heroes in a single cell, which the page reuses for
 * each entry of its queue. `ShowRewards` loads an entry into the cell and shows it. When the
 * animator leaves "Show", the cell runs the count and then calls back, which makes the page idle.
 * The next tap hides the cell, and the end of "Hide" leads back to `ShowRewards` until the queue
 * is empty.
 */
#include "meta/rewards/pages/hero_runes_reward_widget.h"

#include "player/hero.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/views/progress_bar.h"
#include "ui/sound/audio_components.h"

namespace quintara::meta {

void HeroRuneRewardCell::Describe(engine::Description<HeroRuneRewardCell>& d) {
    using D = HeroRuneRewardCell;
    d.Base<AWidget>()
        .Fields<&D::progressUpdateDuration, &D::animator, &D::heroNameTxt, &D::heroSubtitleTxt, &D::unlockProgressTxt,
                &D::oldProgressBar, &D::newProgressBar, &D::heroAnchor>();
}

void HeroRuneRewardCell::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateLeft, "Show", engine::Bind<&HeroRuneRewardCell::OnShown>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&HeroRuneRewardCell::OnHidden>(this));
}

void HeroRuneRewardCell::SetReward(const player::HeroRunesReward& reward) {
    const player::CharacterDefinition& definition = reward.hero->Definition();
    heroNameTxt->SetKey(definition.details.characterName);
    heroSubtitleTxt->SetKey(definition.details.characterSubtitle);
    heroAnchor->SetSkinUI("HeroRuneRewardCell", reward.hero->ActiveSkin().Definition(), definition.defaultSkin);
    previousProgress = reward.PreviousProgress();
    newProgress = reward.TotalProgress();
    // The new bar stands at the final value from the start, and only the old bar and the text
    // move. From 0.25 to 0.4, the new bar shows 0.4 at once while the old one grows from 0.25 to
    // 0.4.
    newProgressBar->SetProgress(newProgress);
    ShowProgress(previousProgress);
}

void HeroRuneRewardCell::ShowProgress(float progress) {
    oldProgressBar->SetProgress(progress);
    unlockProgressTxt->SetText(ui::LocalizedPercentage(progress));
}

void HeroRuneRewardCell::Show(engine::Callback<> finishedCallback) {
    showFinishedCallback = std::move(finishedCallback);
    animator->SetBool("IsVisible", true);
}

void HeroRuneRewardCell::OnShown() {
    if (!showFinishedCallback) return;  // `ShowInstantly` was called
    // The field is emptied before the call, so the callback runs once and may set a new one.
    const auto finish = [this] { std::exchange(showFinishedCallback, nullptr)(); };
    progressAnimation.Start(previousProgress, newProgress, progressUpdateDuration,
                            engine::Bind<&HeroRuneRewardCell::ShowProgress>(this),
                            {.ease = engine::Ease::Linear, .onCompleted = engine::Bind(this, finish)});
}

// Works both during the intro and during the count. The callback is dropped because the page calls
// its own `OnShown` after this, and would otherwise be told twice.
void HeroRuneRewardCell::ShowInstantly() {
    showFinishedCallback = nullptr;
    progressAnimation.Kill();
    ui::SoundUtility::StopAllSounds(*animator);
    animator->SetBool("IsVisible", true);
    // Starts "Show" just before its end, so the animator still leaves it the normal way. The
    // `OnShown` that follows finds no callback and does not start the count again.
    animator->Play("Show", 0, 0.999f);
    ShowProgress(newProgress);
}

void HeroRuneRewardCell::Hide(engine::Callback<> finishedCallback) {
    hideFinishedCallback = std::move(finishedCallback);
    animator->SetBool("IsVisible", false);
}

void HeroRunesRewardWidget::Describe(engine::Description<HeroRunesRewardWidget>& d) {
    d.Base<RewardWidget>().Fields<&HeroRunesRewardWidget::cell>();
}

void HeroRunesRewardWidget::SetReward(const std::shared_ptr<player::Reward>& reward) {
    // Entries left from an earlier reward must not be shown with this one.
    remainingShardRewards.clear();
    for (const auto& runes : reward->GetRewards<player::HeroRunesReward>()) {
        if (runes->hero && !runes->UnlockedHero()) remainingShardRewards.push_back(runes);
    }
}

void HeroRunesRewardWidget::ShowRewards() {
    if (remainingShardRewards.empty()) return Finish();
    const auto next = std::move(remainingShardRewards.front());
    remainingShardRewards.pop_front();
    state = EStates::Show;
    // The cell gets its values before it is shown, because the count in its `OnShown` reads them.
    cell->SetReward(*next);
    cell->Show(engine::Bind<&HeroRunesRewardWidget::OnShown>(this));
}

void HeroRunesRewardWidget::OnShown() {
    state = EStates::Idle;
    SetPresentationState(ERewardPresentationStates::HeroRunes);
}

// The first tap during the intro or the count only completes them, and it takes another one to
// hide the cell. Taps during "Hide" are ignored.
void HeroRunesRewardWidget::Step() {
    if (state == EStates::Show) {
        cell->ShowInstantly();
        return OnShown();
    }
    if (state != EStates::Idle) return;
    state = EStates::Hide;
    // `ShowRewards` has two overloads, so a lambda picks the one without a callback.
    cell->Hide(engine::Bind(this, [this] { ShowRewards(); }));
}

}
