#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/animation/animator.h"
#include "meta/rewards/sequencer.h"
#include "ui/dialogs/dialog_controller.h"

// Steps for the presentations that a `Sequencer` plays.
namespace quintara::meta {

constexpr EStepStates FinishedIf(bool isFinished) { return isFinished ? EStepStates::Finished : EStepStates::Running; }

class DelayStep : public ISequenceStep {
public:
    DelayStep(float secondsToWait, bool isSkippable) : secondsToWait(secondsToWait), isSkippable(isSkippable) {}

    void StartStep() override { remainingTime = secondsToWait; }
    EStepStates UpdateStep(float deltaTime) override { return FinishedIf((remainingTime -= deltaTime) <= 0); }
    bool Skip() override { return isSkippable; }

private:
    float secondsToWait;
    bool isSkippable;
    float remainingTime = 0;
};

// Stops a skip: the steps after it play normally.
struct BreakpointStep : ISequenceStep {
    EStepStates UpdateStep(float) override { return EStepStates::Finished; }
    bool Skip() override { return false; }
};

// Waits until the player skips it.
struct WaitForSkipStep : ISequenceStep {
    EStepStates UpdateStep(float) override { return EStepStates::Running; }
    bool Skip() override { return true; }
};
using InfinityStep = WaitForSkipStep;

// Waits until its owner sets the flag.
struct ConditionalSequenceStep : ISequenceStep {
    EStepStates UpdateStep(float) override { return FinishedIf(IsFullfilled); }
    bool Skip() override { return false; }

    bool IsFullfilled = false;
};

// Each function is optional. Without `update` the step finishes at once.
class DelegatedSequenceStep : public ISequenceStep {
public:
    using Update = std::function<EStepStates(float)>;

    DelegatedSequenceStep(engine::Callback<> prepare, Update update, std::function<bool()> skip);
    template<std::same_as<bool> Flag = bool>  // a lambda without captures would convert to a plain bool
    explicit DelegatedSequenceStep(engine::Callback<> prepare, Update update = {}, Flag isSkippable = false)
        : DelegatedSequenceStep(std::move(prepare), std::move(update), [isSkippable] { return isSkippable; }) {}

    void StartStep() override { prepare(); }
    EStepStates UpdateStep(float deltaTime) override { return update ? update(deltaTime) : EStepStates::Finished; }
    bool Skip() override { return skip && skip(); }

private:
    engine::Callback<> prepare;
    Update update;
    std::function<bool()> skip;
};

class LogSequenceStep : public ISequenceStep {
public:
    LogSequenceStep(std::string text, bool isSkippable) : text(std::move(text)), isSkippable(isSkippable) {}

    EStepStates UpdateStep(float) override;
    bool Skip() override { return isSkippable; }

private:
    std::string text;
    bool isSkippable;
};

// The base of steps that are components of a scene object.
class SequenceStepComponent : public engine::Component, public ISequenceStep {
public:
    static void Describe(engine::Description<SequenceStepComponent>& d);

    EStepStates UpdateStep(float) override { return EStepStates::Finished; }
    bool Skip() override { return true; }
};

// Waits until the animator has entered and left the state. A skip plays the state to its end without dispatching its
// events.
class AnimationStateStep : public ISequenceStep {
public:
    AnimationStateStep(engine::Animator& animator, int layer, int stateHash, bool isSkippable);
    AnimationStateStep(engine::Animator& animator, int layer, std::string_view state, bool isSkippable)
        : AnimationStateStep(animator, layer, engine::StateHash(state), isSkippable) {}

    void StartStep() override { hasEntered = IsInState(); }
    EStepStates UpdateStep(float) override;
    bool Skip() override;

    bool StopAudio = false;  // a skip also stops the sounds of the animation

private:
    bool IsInState() const;

    engine::Ref<engine::Animator> animator;
    int layer, stateHash;
    bool isSkippable;
    bool hasEntered = false;
};

struct StepStateWaitData {
    int layer = 0;
    int stateHash = 0;
    bool inverse = false;  // true: waits until the animator is in any other state
};

// Sets a trigger, and can then wait for a state.
class AnimationTriggerStep : public ISequenceStep {
public:
    AnimationTriggerStep(engine::Animator& animator, std::string trigger, std::optional<StepStateWaitData> wait = {});

    void StartStep() override;
    EStepStates UpdateStep(float) override;
    bool Skip() override { return false; }

private:
    engine::Ref<engine::Animator> animator;
    std::string trigger;
    std::optional<StepStateWaitData> wait;
    bool updated = false;
};

template<bool isInState> class WaitForAnimatorStep : public ISequenceStep {
public:
    WaitForAnimatorStep(engine::Animator& animator, int layer, int stateHash)
        : animator(&animator),
          layer(layer),
          stateHash(stateHash) {}

    EStepStates UpdateStep(float) override {
        return FinishedIf(animator->IsInitialized() && (animator->CurrentStateHash(layer) == stateHash) == isInState);
    }
    bool Skip() override { return false; }

private:
    engine::Ref<engine::Animator> animator;
    int layer, stateHash;
};
using WaitForAnimationStateStep = WaitForAnimatorStep<true>;
using WaitForNotAnimationStateSequenceStep = WaitForAnimatorStep<false>;

// Waits until a dialog is open or closed. With `requireEvent`, it must open or close after the step has started.
template<class Dialog, bool isOpen> class WaitForDialogStep : public ISequenceStep, public engine::Living {
public:
    explicit WaitForDialogStep(bool requireEvent = false) : requireEvent(requireEvent) {}

    void StartStep() override {
        using Signal = std::conditional_t<isOpen, ui::DialogOpenedSignal, ui::DialogClosedSignal>;
        const auto* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
        fulfilled = !requireEvent && (dialogs && dialogs->IsDialogOpen<Dialog>()) == isOpen;
        core::GlobalContext::GetSignal<Signal>().AddListener(engine::Bind<&WaitForDialogStep::OnChanged>(this));
    }
    EStepStates UpdateStep(float) override { return FinishedIf(fulfilled); }
    bool Skip() override { return false; }

private:
    void OnChanged(engine::TypeKey dialog) { fulfilled |= dialog == engine::TypeKey::Of<Dialog>(); }

    bool requireEvent;
    bool fulfilled = false;
};
template<class Dialog> using WaitForDialogOpenStep = WaitForDialogStep<Dialog, true>;
template<class Dialog> using WaitForDialogCloseStep = WaitForDialogStep<Dialog, false>;

}
