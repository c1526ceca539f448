/*
 * Implements the steps that log a text, follow an animator state or set a trigger. The sequencer
 * calls StartStep, then UpdateStep with 0 at once and again in later frames until the step is
 * finished, so the animation steps keep a flag about what earlier calls have seen.
 */
#include "meta/rewards/sequence_steps.h"

#include <limits>

#include "engine/log.h"
#include "ui/sound/audio_components.h"

namespace quintara::meta {

DelegatedSequenceStep::DelegatedSequenceStep(engine::Callback<> prepare, Update update, std::function<bool()> skip)
    : prepare(std::move(prepare)),
      update(std::move(update)),
      skip(std::move(skip)) {}

EStepStates LogSequenceStep::UpdateStep(float) {
    engine::Log::Message("Log: " + text);
    return EStepStates::Finished;
}

void SequenceStepComponent::Describe(engine::Description<SequenceStepComponent>& d) { d.Base<Component>(); }

AnimationStateStep::AnimationStateStep(engine::Animator& animator, int layer, int stateHash, bool isSkippable)
    : animator(&animator),
      layer(layer),
      stateHash(stateHash),
      isSkippable(isSkippable) {}

bool AnimationStateStep::IsInState() const {
    return animator->IsInitialized() && animator->CurrentStateHash(layer) == stateHash;
}

EStepStates AnimationStateStep::UpdateStep(float) {
    if (hasEntered) return FinishedIf(!IsInState());
    // The update that first sees the state still answers Running; a later one finishes the step
    // once the state is left.
    hasEntered = IsInState();
    return EStepStates::Running;
}

bool AnimationStateStep::Skip() {
    if (!isSkippable) return false;
    if (StopAudio) ui::SoundUtility::StopAllSounds(*animator);
    // Remembered, so that an animator whose events were already off keeps them off after the skip.
    const bool firesEvents = animator->FiresEvents();
    animator->SetFiresEvents(false);
    animator->Play(stateHash, layer, 0.999f);
    // Applies the jump to 99.9% of the state before the huge step carries the animator past its
    // end.
    animator->Advance(0);
    animator->Advance(std::numeric_limits<float>::max());
    animator->SetFiresEvents(firesEvents);
    return true;
}

AnimationTriggerStep::AnimationTriggerStep(engine::Animator& animator, std::string trigger,
                                           std::optional<StepStateWaitData> wait)
    : animator(&animator),
      trigger(std::move(trigger)),
      wait(wait) {}

void AnimationTriggerStep::StartStep() {
    animator->SetTrigger(trigger);
    updated = false;
}

EStepStates AnimationTriggerStep::UpdateStep(float) {
    // True once per StartStep, because exchange returns the old flag. With inverse, the call right
    // after the trigger thus answers Running whatever the current state is.
    const bool isFirstUpdate = !std::exchange(updated, true);
    if (!wait) return EStepStates::Finished;
    const bool isInState = animator->CurrentStateHash(wait->layer) == wait->stateHash;
    // During the first update, the animator has not processed the trigger yet.
    return FinishedIf(wait->inverse ? !isFirstUpdate && !isInState : isInState);
}

}
