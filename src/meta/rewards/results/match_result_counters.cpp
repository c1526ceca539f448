/*
 * Animates the numbers on a result screen. The currency and bonus counters run a tween that writes
 * the number on its way, while the rank counter uses a routine and animator states. Methods that
 * start an animation first end the one still running, so that it can't overwrite the new value.
 * The currency and bonus texts are objects shared with their text components: they are changed in
 * place, and `UpdateText` follows each change.
 */
#include "meta/rewards/results/match_result_counters.h"

#include <cmath>
#include <limits>

#include "toolbox/views/progress_bar.h"
#include "ui/sound/audio_components.h"

namespace quintara::meta {

void AMatchResultCounter::Describe(engine::Description<AMatchResultCounter>& d) {
    d.Base<AWidget>().Fields<&AMatchResultCounter::animator>();
}

void AMatchResultCounter::SetVisible(bool isVisible, bool instant) {
    animator->SetBool("IsVisible", isVisible);
    if (!instant) return;
    ui::SoundUtility::StopAllSounds(*animator);
    animator->Play(isVisible ? "Idle" : "Hidden");
    // Advances by the smallest positive normal float, which is practically no time, so that the
    // state set by `Play` takes effect within this call.
    animator->Advance(std::numeric_limits<float>::min());
}

void MatchResultCurrencyWidget::Describe(engine::Description<MatchResultCurrencyWidget>& d) {
    using D = MatchResultCurrencyWidget;
    d.Base<AMatchResultCounter>().Fields<&D::amountTxt, &D::addAnimationLength, &D::currencyAnchor>();
}

void MatchResultCurrencyWidget::InitializeWidget() {
    amountText = std::make_shared<ui::LocalizedNumber>(0);
    amountTxt->SetText(amountText);
}

void MatchResultCurrencyWidget::SetAmount(int amount) {
    // Must come before the update: completing the count writes its end amount, which would replace
    // `amount`.
    StopAnimation();
    UpdateAmount(amount);
}

void MatchResultCurrencyWidget::UpdateAmount(int amount) {
    amountText->SetNumber(amount);
    amountTxt->UpdateText();
}

void MatchResultCurrencyWidget::AnimateChange(int startAmount, int endAmount, float duration, engine::Ease ease) {
    StopAnimation();
    animator->SetTrigger(startAmount < endAmount ? "Add" : "Subtract");
    // Fits the clip to the count: a clip of 0.9 seconds and a duration of 0.6 give a speed of 1.5.
    // A duration of 0 gives 1 instead of a division by zero.
    animator->SetFloat("ChangeSpeed", duration > 0 ? addAnimationLength / duration : 1);
    const auto update = engine::Bind<&MatchResultCurrencyWidget::UpdateAmount>(this);
    count.StartCounting(startAmount, endAmount, duration, update, {.ease = ease});
}

void MatchResultCurrencyWidget::StopAnimation() {
    ui::SoundUtility::StopAllSounds(*animator);
    count.Complete();
    // A hidden counter must not jump to `Idle`, as that would make it appear.
    if (animator->GetBool("IsVisible")) animator->Play("Idle");
}

void MatchResultHeroRankWidget::Describe(engine::Description<MatchResultHeroRankWidget>& d) {
    using D = MatchResultHeroRankWidget;
    d.Base<AMatchResultCounter>().Fields<&D::rankTxt>().Call<&D::Event_UpdateRank>("Event_UpdateRank");
}

void MatchResultHeroRankWidget::SetRank(int rank) { rankTxt->SetText(ui::LocalizedNumber(rank)); }

void MatchResultHeroRankWidget::AnimateConsumption(float duration) {
    // Ends an older `Consume`, which would otherwise clear `IsConsuming` in the middle of the new
    // one.
    StopAllRoutines();
    StartRoutine(Consume(duration));
}

engine::Routine MatchResultHeroRankWidget::Consume(float duration) {
    animator->SetBool("IsConsuming", true);
    co_await engine::Seconds(duration);
    animator->SetBool("IsConsuming", false);
}

void MatchResultHeroRankWidget::StopConsumption() {
    ui::SoundUtility::StopAllSounds(*animator);
    StopAllRoutines();
    animator->SetBool("IsConsuming", false);
}

// Shows the previous rank and keeps the next one in `newRank` for `Event_UpdateRank`. Equal ranks
// choose `RankDown`.
void MatchResultHeroRankWidget::PrepareRankChange(int previousRank, int nextRank) {
    StopConsumption();
    SetVisible(true, true);
    newRank = nextRank;
    SetRank(previousRank);
    targetState = engine::StateHash(previousRank < nextRank ? "RankUp" : "RankDown");
}

void MatchResultHeroRankWidget::AnimateRankChange(int previousRank, int nextRank) {
    PrepareRankChange(previousRank, nextRank);
    animator->Play(targetState);
}

void MatchResultHeroRankWidget::ShowRankChangeInstantly(int previousRank, int nextRank) {
    PrepareRankChange(previousRank, nextRank);
    // Replaces the previous rank directly, without relying on `Event_UpdateRank`.
    SetRank(nextRank);
    StopRankChange();
}

void MatchResultHeroRankWidget::StopRankChange() {
    StopAllRoutines();
    // Relies on the `targetState` from `PrepareRankChange` and enters that state almost at its
    // end.
    animator->Play(targetState, 0, 0.999f);
}

void MatchResultTeamBonusWidget::Describe(engine::Description<MatchResultTeamBonusWidget>& d) {
    using D = MatchResultTeamBonusWidget;
    d.Base<AMatchResultCounter>().Fields<&D::bonusTxt, &D::chargingBar>();
}

void MatchResultTeamBonusWidget::InitializeWidget() {
    bonusText = std::make_shared<ui::LocalizedText>("label_teamBonusMultiplier", 0);
    bonusTxt->SetText(bonusText);
}

void MatchResultTeamBonusWidget::SetBonus(float bonus) {
    // A bonus of 2.75 shows the number 2 and a bar at 0.75. A bonus of 0.4 shows 0, but still sets
    // `HasBonus`.
    chargingBar->SetProgress(bonus - std::trunc(bonus));
    bonusText->SetParameter(0, static_cast<int>(bonus));
    bonusTxt->UpdateText();
    animator->SetBool("HasBonus", bonus > 0);
}

void MatchResultTeamBonusWidget::AnimateChange(float startBonus, float endBonus, float duration, engine::Ease ease) {
    // Comes before `currentBonus` is set, because the updates of the old tween write to it.
    change.Complete();
    const bool isIncreasing = startBonus <= endBonus;
    const std::string flag = isIncreasing ? "IsIncreasing" : "IsDecreasing";
    const std::string trigger = isIncreasing ? "IncreaseNumber" : "DecreaseNumber";
    currentBonus = startBonus;
    const auto update = [this, trigger](float bonus) {
        // Sets the trigger only when the whole part changes: from 1.9 to 2.1, but not from 2.1 to
        // 2.4.
        if (std::trunc(bonus) != std::trunc(currentBonus)) animator->SetTrigger(trigger);
        currentBonus = bonus;
        SetBonus(bonus);
    };
    const auto setFlag = [this, flag](bool value) {
        return engine::Callback<>(engine::Bind(this, [this, flag, value] { animator->SetBool(flag, value); }));
    };
    change.Start(startBonus, endBonus, duration, engine::Bind(this, update),
                 {.ease = ease, .onBegan = setFlag(true), .onCompleted = setFlag(false)});
}

void MatchResultTeamBonusWidget::StopChange() {
    ui::SoundUtility::StopAllSounds(*animator);
    change.Complete();
}

void MatchResultStageRewardInfoWidget::Describe(engine::Description<MatchResultStageRewardInfoWidget>& d) {
    d.Base<AMatchResultCounter>().Fields<&MatchResultStageRewardInfoWidget::points>();
}

void MatchResultStageRewardInfoWidget::SetPoints(int requiredPoints) {
    points->SetKey("label_pointsRequired_matchResult", requiredPoints);
}

}
