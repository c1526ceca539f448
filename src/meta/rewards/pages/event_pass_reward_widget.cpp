/*
 * Counts the added time of a pass down to nothing while the remaining time grows by the same
 * amount. SetRewards works out both values, ShowRewards starts the animator, and entering "Lerp"
 * starts the counting routine. ShowResult writes the final texts and lets the player continue,
 * whether the count ran to its end or Step cut it short. Leaving "Hide" finishes the page.
 */
#include "meta/rewards/pages/event_pass_reward_widget.h"

#include <algorithm>
#include <limits>

#include "core/messaging/global_context.h"
#include "engine/animation/animator.h"
#include "meta/events/event_pass_service.h"
#include "meta/widgets/continue_overlay.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/routines/routines.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/sound/audio_components.h"

namespace quintara::meta {

using engine::TimeSpan;

namespace {

ui::SharedText WithOneUnit(TimeSpan duration) { return ui::LocalizedTimerWithUnits(duration, 1); }

}

void EventPassRewardWidget::Describe(engine::Description<EventPassRewardWidget>& d) {
    using D = EventPassRewardWidget;
    d.Base<RewardWidget>()
        .Fields<&D::animator, &D::currentDurationTxt, &D::receivedDurationTxt, &D::addedDurationTxt>()
        .Fields<&D::continueOverlay>();
}

void EventPassRewardWidget::InitializeWidget() {
    using enum toolbox::EAnimatorStateEventTypes;
    toolbox::AddEventListener(*animator, StateEntered, "Lerp", engine::Bind<&EventPassRewardWidget::OnStartLerp>(this));
    toolbox::AddEventListener(*animator, StateLeft, "Hide", engine::Bind<&EventPassRewardWidget::Finish>(this));
}

void EventPassRewardWidget::SetRewards(Items items) {
    addedDuration = {};
    for (const auto& item : items) addedDuration = addedDuration + item->duration;
    // The user's pass already includes the added time.
    const auto pass = core::GlobalContext::GetService<EventPassService>();
    // Some time may have passed since the reward was added: with 30 days added and 29 days and 23
    // hours left, the difference is minus one hour, which is shown as zero.
    prevDuration = std::max(pass->GetRemainingPassTime() - addedDuration, TimeSpan());
    ApplyDuration({});
    // A month counts as 30 days and the rest is dropped, so 45 days read as one month, while 29
    // days give 0 and are shown as a time instead.
    const int months = static_cast<int>(addedDuration.TotalDays() / 30);
    receivedDurationTxt->SetText(
        months < 1 ? WithOneUnit(addedDuration)
                   : ui::LocalizedCount("label_count_month_multiple", "label_count_month_single", months));
}

void EventPassRewardWidget::ShowRewards() {
    currentState = EStates::Intro;
    ui::Hide(*continueOverlay, true);
    animator->Play("Hidden");
    animator->SetBool("IsVisible", true);
    animator->Advance(0);
    // A step of almost no time makes the animator take up the new bool in this call instead of in
    // the next frame.
    animator->Advance(std::numeric_limits<float>::min());
}

void EventPassRewardWidget::OnStartLerp() {
    currentState = EStates::LerpingDuration;
    StartRoutine(ExecuteLerp(animator->CurrentStateLength()));
}

engine::Routine EventPassRewardWidget::ExecuteLerp(float seconds) {
    const engine::Callback<float> apply =
        engine::Bind(this, [this](float moved) { ApplyDuration(TimeSpan::FromSeconds(moved)); });
    // Seconds in a float can be rounded for long durations. That does not last, because ShowResult
    // writes the sum from the exact values.
    const float all = static_cast<float>(addedDuration.TotalSeconds());
    co_await engine::Finished(StartRoutine(toolbox::Routines::Lerp(0.0f, all, seconds, apply)));
    ShowResult();
}

// The two texts always add up to the same total. With 10 days before and 30 added, halfway through
// they stand for 15 days still to move and 25 days remaining.
void EventPassRewardWidget::ApplyDuration(TimeSpan moved) {
    addedDurationTxt->SetText(WithOneUnit(addedDuration - moved));
    currentDurationTxt->SetText(WithOneUnit(prevDuration + moved));
}

void EventPassRewardWidget::ShowResult() {
    currentState = EStates::Idle;
    addedDurationTxt->SetText(ui::EmptyText());
    currentDurationTxt->SetText(WithOneUnit(prevDuration + addedDuration));
    ui::Show(*continueOverlay, false);
}

void EventPassRewardWidget::Step() {
    switch (currentState) {
        case EStates::None:
            return;
        case EStates::Intro:
        case EStates::LerpingDuration:
            skipOutro = true;
            StopAllRoutines();
            // Going straight to "Idle" passes over "Lerp" if it has not begun, so OnStartLerp does
            // not start a count after the result is shown.
            JumpTo("Idle", 0);
            return ShowResult();
        case EStates::Idle:
            return Hide();
        case EStates::Hide:
            return JumpTo("Hide", 0.999f);
    }
}

void EventPassRewardWidget::Hide() {
    currentState = EStates::Hide;
    ui::Hide(*continueOverlay, true);
    animator->SetBool("IsVisible", false);
    // After a skipped intro the outro is skipped too, so one more tap is enough to close the page.
    if (skipOutro) JumpTo("Hide", 0.999f);
}

void EventPassRewardWidget::JumpTo(std::string_view state, float normalizedTime) {
    ui::SoundUtility::StopAllSounds(*animator);
    animator->Play(state, 0, normalizedTime);
}

}
