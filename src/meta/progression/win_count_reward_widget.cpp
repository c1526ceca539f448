/*
 * Draws the chest's progress, cooldown and state from the values passed in, and leaves it to the
 * controller whether a tap collects. A gained point takes a detour through the animator: Victory
 * and GainPoint store the new count and set a trigger, and entering the state "GainPoint" starts
 * the routine that fills the circle. The text, the circle and the check for a full chest all read
 * the stored count, so it is set before the trigger.
 */
#include "meta/progression/win_count_reward_widget.h"

#include <algorithm>
#include <cmath>

#include "backend/network_service.h"
#include "toolbox/animation/animation_events.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

using engine::Bind;
using toolbox::EAnimatorStateEventTypes;

void WinCountRewardWidget::Describe(engine::Description<WinCountRewardWidget>& d) {
    using D = WinCountRewardWidget;
    d.Base<AWidget>()
        .Fields<&D::animator, &D::collectButton, &D::circle, &D::progressTxt, &D::cooldownTxt, &D::infoVisualizer>()
        .Fields<&D::iconAnchor, &D::victoryAppearRect, &D::victoryParent, &D::victoryMovementAnchor, &D::pointAudio>();
}

void WinCountRewardWidget::InitializeWidget() {
    using D = WinCountRewardWidget;
    cooldown.OnUpdated.AddListener(Bind<&D::OnCooldownUpdated>(this));
    collectButton->AddListener(Bind<&D::OnCollectTapped>(this));
    collectButton->SetVisible(true);
    infoVisualizer->Object().SetActive(true);
    infoVisualizer->Hide(true);
    AddEventListener(*animator, EAnimatorStateEventTypes::StateEntered, "GainPoint",
                     Bind<&D::OnGainPointEntered>(this));
    // Victory doesn't check for a full chest itself, so the chest turns collectable here, once the
    // point's animation is over.
    AddEventListener(*animator, EAnimatorStateEventTypes::StateLeft, "GainPoint",
                     Bind<&D::ShowCollectableWhenFull>(this));
}

void WinCountRewardWidget::SetRequiredPointCount(int count) {
    // Refreshes the text but not the circle, so call this before SetCurrentPoints, which fills the
    // circle by the new requirement.
    requiredPoints = count;
    UpdateProgressText();
}

void WinCountRewardWidget::SetCurrentPoints(int points) {
    // A routine that is still running would overwrite the circle in the next frame.
    StopRoutine(pointAnimation);
    currentPoints = points;
    UpdateProgressText();
    Fill(ShareOf(points));
}

void WinCountRewardWidget::SetCooldown(int remainingSeconds) {
    cooldown.SetSecondsLeft(static_cast<float>(remainingSeconds));
    cooldownTxt->SetText(ui::LocalizedTimerWithUnits(cooldown.TimeLeft(), 2));
}

void WinCountRewardWidget::SetState(EWinCountRewardStates state, bool instant) {
    animator->SetInteger("State", static_cast<int>(state));
    // Needs animator states that are named like the enumerators. The integer is set in either
    // case, so that the transitions agree with the state shown.
    if (instant) animator->Play(engine::EnumName(state));
}

void WinCountRewardWidget::Victory(int newAmount) {
    victoryParent->SetPosition(victoryAppearRect->Position());
    victoryMovementAnchor->SetPosition(victoryAppearRect->Position());
    currentPoints = newAmount;
    animator->SetTrigger("Victory");
}

void WinCountRewardWidget::GainPoint(int newAmount) {
    currentPoints = newAmount;
    animator->SetTrigger("GainPoint");
    ShowCollectableWhenFull();
}

void WinCountRewardWidget::CollectReward() {
    // Jumps to Collectable first, so that the transition to Cooldown starts there whatever was
    // shown before.
    SetState(EWinCountRewardStates::Collectable, true);
    SetState(EWinCountRewardStates::Cooldown, false);
}

void WinCountRewardWidget::SetAttractionAnchor() {
    const auto corners = victoryAppearRect->WorldCorners();
    victoryParent->SetPosition((corners[0] + corners[2]) * 0.5f);
}

void WinCountRewardWidget::OnCollectTapped() {
    // Without a controller, or while there is nothing to collect, a tap toggles the info popup
    // instead.
    if (!controller || !controller->IsWinCountRewardCollectable()) return infoVisualizer->Toggle(this);
    if (core::GlobalContext::GetService<backend::NetworkService>()->InternetReachable(true, false)) {
        controller->OnCollectReward();
    }
}

void WinCountRewardWidget::OnCooldownUpdated(engine::TimeSpan remaining) {
    // The widget moves on to Charging by itself when the time runs out, without a call from
    // outside.
    if (remaining <= engine::TimeSpan()) return SetState(EWinCountRewardStates::Charging, false);
    cooldownTxt->SetText(ui::LocalizedTimerWithUnits(remaining, 2));
}

void WinCountRewardWidget::OnGainPointEntered() {
    StopRoutine(pointAnimation);
    pointAnimation = StartRoutine(AnimatePoint());
    FinishedPointGain();
}

void WinCountRewardWidget::ShowCollectableWhenFull() {
    if (currentPoints >= requiredPoints) SetState(EWinCountRewardStates::Collectable, false);
}

engine::Routine WinCountRewardWidget::AnimatePoint() {
    UpdateProgressText();
    const float duration = animator->CurrentStateLength();
    // Assumes a gain of exactly one point: reaching 3 of 5 fills the circle from 0.4 to 0.6.
    const float from = ShareOf(currentPoints - 1), to = ShareOf(currentPoints);
    ui::PlayAny(pointAudio);
    // A state of length 0 skips the loop, so nothing is divided by 0 and the circle goes straight
    // to its end value.
    for (float elapsed = 0; elapsed < duration; elapsed += engine::The<engine::Clock>().DeltaTime()) {
        Fill(std::lerp(from, to, elapsed / duration));
        co_await engine::NextFrame();
    }
    // The last pass of the loop stays below the full duration, so the exact end value is set here.
    Fill(to);
}

void WinCountRewardWidget::UpdateProgressText() {
    progressTxt->SetKey("label_progress_winCountReward", currentPoints, requiredPoints);
}

// Rounds to whole percents: 2 of 3 points give 67, where the cast alone would give 66.
void WinCountRewardWidget::Fill(float share) { circle->SetFillPercent(static_cast<int>(std::nearbyint(share * 100))); }

float WinCountRewardWidget::ShareOf(int points) const {
    // Avoids a division by 0; a chest that requires nothing counts as full.
    if (requiredPoints <= 0) return 1;
    return std::clamp(static_cast<float>(points) / static_cast<float>(requiredPoints), 0.0f, 1.0f);
}

}
