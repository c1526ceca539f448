/*
 * Sets animator parameters even when the animator is not ready yet, and restarts layers or whole
 * animators. AdvancedAnimator applies a parameter at once if it can; otherwise it queues it, and
 * either a routine or the next enabling applies the queue. The Safe functions are shortcuts to
 * that component. AnimatorParameterController instead writes straight to the animator, without a
 * queue.
 */
#include "toolbox/animation/animator_helpers.h"

#include <algorithm>
#include <limits>

#include "engine/log.h"
#include "engine/scene_object.h"

namespace quintara::toolbox {

using engine::Animator;

// The variant holds one alternative at a time, so only one of these branches runs.
void AnimatorParameter::ApplyParameter(Animator& animator) const {
    if (const auto* flag = std::get_if<bool>(&value)) animator.SetBool(parameterName, *flag);
    if (const auto* number = std::get_if<int>(&value)) animator.SetInteger(parameterName, *number);
    if (const auto* real = std::get_if<float>(&value)) animator.SetFloat(parameterName, *real);
    if (const auto* trigger = std::get_if<Trigger>(&value)) {
        trigger->activate ? animator.SetTrigger(parameterName) : animator.ResetTrigger(parameterName);
    }
}

void AdvancedAnimator::Describe(engine::Description<AdvancedAnimator>& d) { d.Base<Component>(); }

Animator* AdvancedAnimator::GetAnimator() {
    // The search is repeated while nothing is found, so an animator added later is still picked
    // up.
    if (!animator) animator = Object().Get<Animator>();
    return animator.Get();
}

// Also fills the animator field, which the callers dereference after a true result.
bool AdvancedAnimator::IsReady() { return GetAnimator() && animator->IsInitialized(); }

void AdvancedAnimator::Set(AnimatorParameter parameter) {
    if (IsReady()) return parameter.ApplyParameter(*animator);
    pendingParameters.push_back(std::move(parameter));
    // Stays true from now on, which makes each later OnEnabled apply the parameters again.
    hasEverWaited = true;
    // While this component is inactive, the parameter just stays in the queue until OnEnabled. The
    // handle prevents a second routine while one is waiting.
    if (IsActiveAndEnabled() && !waiting) waiting = StartRoutine(ApplyWhenReady());
}

void AdvancedAnimator::OnEnabled() {
    if (!hasEverWaited) return;
    if (IsReady())
        ApplyParameters();
    else if (!waiting)
        waiting = StartRoutine(ApplyWhenReady());
}

engine::Routine AdvancedAnimator::ApplyWhenReady() {
    do {
        // Waits before the first test, so parameters set later in the same frame can join the
        // queue.
        co_await engine::EndOfFrame();
    } while (!IsReady());
    ApplyParameters();
}

void AdvancedAnimator::ApplyParameters() {
    for (const auto& parameter : defaultParameters) parameter.ApplyParameter(*animator);
    // The queue is emptied before its entries are applied. Since they follow the defaults, a
    // queued value wins over a default of the same name.
    for (const auto& parameter : std::exchange(pendingParameters, {})) parameter.ApplyParameter(*animator);
    animator->Advance(std::exchange(onEnableUpdate, 1.0f));
}

void AdvancedAnimator::SetDefaultParameter(AnimatorParameter parameter, bool applyImmediately) {
    // Removing the old entry first keeps one default per name.
    RemoveDefaultParameter(parameter.parameterName);
    defaultParameters.push_back(std::move(parameter));
    if (applyImmediately && GetAnimator()) defaultParameters.back().ApplyParameter(*animator);
}

void AdvancedAnimator::RemoveDefaultParameter(std::string_view name) {
    std::erase_if(defaultParameters, [&](const auto& each) { return each.parameterName == name; });
}

void AdvancedAnimator::UpdateAnimator(float deltaTime) {
    if (IsReady())
        animator->Advance(deltaTime);
    else
        onEnableUpdate = std::max(onEnableUpdate, deltaTime);
}

namespace {

AdvancedAnimator& Advanced(Animator& animator) { return animator.Object().GetOrAdd<AdvancedAnimator>(); }

}

void SetTriggerSafe(Animator& animator, std::string trigger) { Advanced(animator).SetTrigger(std::move(trigger)); }
void SetIntegerSafe(Animator& animator, std::string name, int value) {
    Advanced(animator).SetInteger(std::move(name), value);
}
void SetFloatSafe(Animator& animator, std::string name, float value) {
    Advanced(animator).SetFloat(std::move(name), value);
}
void SetBoolSafe(Animator& animator, std::string name, bool value) {
    Advanced(animator).SetBool(std::move(name), value);
}

engine::Seconds WaitForClipEnd(const Animator& animator, int layer) {
    // The length is read once, so a later change of state does not alter the wait.
    return engine::Seconds(animator.CurrentStateLength(layer));
}

void ResetLayer(Animator& animator, int layer, int defaultState) {
    // The smallest positive float: the steps below advance the animator with practically no time
    // passing.
    constexpr float least = std::numeric_limits<float>::denorm_min();
    animator.Play(defaultState, layer);
    for (const float step : {least, 0.0f, least}) animator.Advance(step);
}

void AnimatorParameterController::Describe(engine::Description<AnimatorParameterController>& d) {
    using T = AnimatorParameterController;
    // Events in data use the quoted names, so these must be kept if a function is renamed.
    d.Base<Component>()
        .Fields<&T::parameterName>()
        .Call<&T::EnableBool>("EnableBool")
        .Call<&T::DisableBool>("DisableBool")
        .Call<&T::SetTrigger>("SetTrigger")
        .Call<&T::ResetTrigger>("ResetTrigger")
        .Call<&T::SetParameterName>("SetParameterName")
        .Call<&T::SetBool>("SetBool")
        .Call<&T::SetInteger>("SetInteger")
        .Call<&T::SetFloat>("SetFloat");
}

void AnimatorDisableReset::Describe(engine::Description<AnimatorDisableReset>& d) { d.Base<Component>(); }

void AnimatorDisableReset::Initialize() {
    // Once an animator is found, later calls keep the start states recorded then.
    if (animator) return;
    animator = Object().Get<Animator>();
    startStates.clear();
    for (int i = 0; animator && i < animator->LayerCount(); ++i) startStates.push_back(animator->CurrentStateHash(i));
}

void AnimatorDisableReset::OnDisabled() {
    if (!animator) return;
    if (!animator->IsInitialized()) {
        engine::Log::Warning(
            "Animator is not initialized! This component must be placed over the animator component to be disabled "
            "first!");
        return;
    }
    // The index in startStates is the layer, as Initialize adds one entry per layer in order.
    for (std::size_t i = 0; i < startStates.size(); ++i) animator->Play(startStates[i], static_cast<int>(i));
    animator->Rebind();
}

}
