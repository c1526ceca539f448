/*
 * Shows one stage of the map and counts its points up or down. SetStage must come first, because
 * the point functions read the stage's limits. SetState drives the animator and the hero, while
 * AnimateStagePoints runs a routine that moves text and bar to the new amount and then calls the
 * callback. The handle and callback of that routine are shared state: StopPointAnimation resets
 * both, and each new display of points goes through it.
 */
#include "meta/world/widgets/map_stage_widget.h"

#include "core/common/fraction.h"
#include "core/logging/runtime_assertions.h"
#include "engine/time.h"
#include "meta/world/widgets/map_hero.h"
#include "player/game_state.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

void MapStageWidget::Describe(engine::Description<MapStageWidget>& d) {
    using D = MapStageWidget;
    d.Base<AWidget>()
        .Fields<&D::stageNumberTxt, &D::stageNameTxt, &D::stageProgressTxt, &D::unmaxedMaterial, &D::maxedMaterial,
                &D::stageProgressBar, &D::stageProgressBarPreload, &D::lossColor, &D::gainColor, &D::maxedColor,
                &D::animator, &D::heroAnchor, &D::maxFillPercent>();
}

void MapStageWidget::SetStage(const player::StageDefinition& definition, int stageNumber, bool lastStage, bool boss) {
    // Only the address is kept, so the definition must outlive its use here.
    stage = &definition;
    isLastStage = lastStage;
    hasBoss = boss;
    stageNameTxt->SetKey(stage->stageName);
    // The number text keeps the key it already has and only gets a new argument.
    stageNumberTxt->SetKey(stageNumberTxt->Key(), stageNumber);
}

void MapStageWidget::Clear() {
    // Copied first, since StopPointAnimation empties the member. The call comes last, so the
    // callback finds the widget already cleared.
    const engine::Callback<> waiter = onPointsArrived;
    StopPointAnimation();
    stageState = EMapStageStates::Unknown;  // or SetState would ignore the same state for the next stage
    heroAnchor->Clear();
    waiter();
}

void MapStageWidget::SetState(EMapStageStates value, bool forceState) {
    if (value == stageState) return;
    // Must be set before UpdateHero runs below, which ignores any state but Active.
    stageState = value;
    animator->SetInteger("StageState", static_cast<int>(value));
    if (forceState) {
        // The animator's states must be named like the enum's values.
        animator->Play(engine::EnumName(value));
        animator->Advance(0);
    }
    if (value != EMapStageStates::Active) return heroAnchor->Clear();
    const player::Hero* const hero = player::LocalUser().heroStorage.ActiveHero();
    if (core::RuntimeAssertions::IsNotNull(hero, "Active hero")) UpdateHero(*hero);
}

void MapStageWidget::PlayChange(EMapStageStates from, EMapStageStates to) {
    // Jumps to the start state, so that the second call has a change to animate. If the widget is
    // already in that state, this call does nothing.
    SetState(from);
    SetState(to, false);
}

void MapStageWidget::UpdateHero(const player::Hero& hero) {
    if (stageState != EMapStageStates::Active) return;
    ShowMapHero(*heroAnchor, "MapStageWidget", hero.ActiveSkin().Definition());
}

void MapStageWidget::SetCurrentStagePoints(int stagePoints) {
    StopPointAnimation();
    ShowStagePoints(stagePoints);
    stageProgressBarPreload->SetFillPercent(stageProgressBar->FillPercent());
}

void MapStageWidget::AnimateStagePoints(bool isLoss, int previousAmount, int newAmount,
                                        engine::Callback<> finishedCallback) {
    SetState(EMapStageStates::Active);
    SetCurrentStagePoints(previousAmount);
    // Stored only now, because SetCurrentStagePoints clears the callback.
    onPointsArrived = std::move(finishedCallback);
    const bool isEndless = isLastStage && !hasBoss;
    // Points beyond the stage don't count here: with 100 points in the stage, a new amount of 130
    // animates to 100. Only a last stage without a boss goes on to 130.
    pointAnimation = StartRoutine(
        ExecuteStagePointAnimation(isLoss, previousAmount, isEndless ? newAmount : std::min(newAmount, stage->points)));
}

engine::Routine MapStageWidget::ExecuteStagePointAnimation(bool isLoss, int previousAmount, int newAmount) {
    const engine::Color color = isLoss ? lossColor : gainColor;
    stageProgressBar->SetColor(color);
    // The preload bar jumps to the target at once, and the main bar then moves towards it.
    stageProgressBarPreload->SetFillPercent(GetFillPercent(static_cast<float>(newAmount)));
    animator->SetTrigger("GainStagePoints");
    co_await toolbox::WaitForAnimationStateEnter(*animator, "StagePointUpdate", 0);
    const float duration = animator->CurrentStateLength();
    // The count lasts as long as the animation state. From 20 to 50 points in 1.5 seconds, the
    // text shows 30 after 0.5 seconds. With a length of 0 the loop is skipped, so there is no
    // division by zero.
    for (float time = 0; time < duration; time += engine::The<engine::Clock>().DeltaTime()) {
        const float points =
            engine::Lerp(static_cast<float>(previousAmount), static_cast<float>(newAmount), time / duration);
        UpgradeProgressText(static_cast<int>(std::nearbyint(points)));
        stageProgressBar->SetFillPercent(GetFillPercent(points));
        co_await engine::NextFrame();
    }
    // SetCurrentStagePoints shows the exact final amount, which the loop may not reach, but also
    // clears the callback; hence the copy.
    const engine::Callback<> waiter = onPointsArrived;
    SetCurrentStagePoints(newAmount);
    waiter();
}

void MapStageWidget::StopPointAnimation() {
    StopRoutine(pointAnimation);
    animator->ResetTrigger("GainStagePoints");
    onPointsArrived = nullptr;
}

void MapStageWidget::ShowStagePoints(int stagePoints) {
    const bool isMaxed = GetIsMaxed(stagePoints);
    UpgradeProgressText(stagePoints);
    stageProgressBar->SetFillPercent(GetFillPercent(static_cast<float>(stagePoints)));
    stageProgressBar->SetColor(isMaxed ? maxedColor : gainColor);
}

void MapStageWidget::UpgradeProgressText(int stagePoints) {
    const bool isMaxed = GetIsMaxed(stagePoints);
    // With 300 map points before the stage, 100 in it and 40 reached, this gives 340 of 400.
    const ui::LocalizedNumber points(stage->mapPoints + stagePoints), required(stage->mapPoints + stage->points);
    if (isMaxed)
        stageProgressTxt->SetKey("map_stage_progress_maxed", points);
    else
        stageProgressTxt->SetKey("map_stage_progress", points, required);
    const ui::TMP_MaterialColor& look = isMaxed ? maxedMaterial : unmaxedMaterial;
    stageProgressTxt->TextComponent().SetMaterial(look.textMaterial);
    stageProgressTxt->TextComponent().SetColor(look.textColor);
}

int MapStageWidget::GetFillPercent(float stagePoints) const {
    // A maxed stage fills the whole permitted part. Otherwise, with a maximum of 60, 10 of 40
    // points give a share of 0.25 and a result of 15. Clamping keeps larger amounts at 60.
    if (GetIsMaxed(static_cast<int>(stagePoints))) return maxFillPercent;
    const float share = engine::Clamp01(core::Fraction(stagePoints, static_cast<float>(stage->points)));
    return static_cast<int>(static_cast<float>(maxFillPercent) * share);
}

}
