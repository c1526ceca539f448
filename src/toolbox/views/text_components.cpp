/*
 * Shows texts after a delay or with an animation, using routines of the component. A delayed text
 * ends in the virtual SetText, so an animated component also animates it once the delay is over.
 * While its object is inactive, an animated text is only stored and queued, and OnEnabled plays
 * the latest one.
 */
#include "toolbox/views/text_components.h"

#include "engine/error.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::toolbox {

using engine::Color;
using engine::Routine;
using engine::RoutineHandle;

RoutineHandle ATextComponent::SetTextDelayed(std::string text, float delay) {
    // The colour is read now, so a colour set during the delay is replaced when the text appears.
    return SetTextDelayed(std::move(text), GetColor(), delay);
}

RoutineHandle ATextComponent::SetTextDelayed(std::string text, Color color, float delay) {
    StopRoutine(runningDelay);
    runningDelay = StartRoutine(SetAfter(std::move(text), color, delay));
    return runningDelay;
}

Routine ATextComponent::SetAfter(std::string text, Color color, float delay) {
    co_await engine::Seconds(delay);
    SetColor(color);
    // Must stay last: in an animated component it stops all routines, including this one.
    SetText(std::move(text));
}

void AAnimatedTextComponent::Describe(engine::Description<AAnimatedTextComponent>& d) {
    d.Base<Component>().Fields<&AAnimatedTextComponent::textComponent>();
}

void AAnimatedTextComponent::SetText(std::string text) {
    currentText = std::move(text);
    animationQueued = true;
    if (Object().IsActiveInHierarchy()) StartAnimation();
}

void AAnimatedTextComponent::StartAnimation() {
    // Also drops a delayed text that is still waiting.
    StopAllRoutines();
    textComponent->SetText(currentText);
    animationQueued = false;
    animation = StartRoutine(AnimateText(currentText));
}

void AAnimatedTextComponent::OnEnabled() {
    if (animationQueued) StartAnimation();
}

// An animation that is interrupted by hiding the text is played again later, because the text would otherwise stay half
// animated.
void AAnimatedTextComponent::OnDisabled() { animationQueued |= animation.IsRunning(); }

void ScalingAnimationTextComponent::Describe(engine::Description<ScalingAnimationTextComponent>& d) {
    d.Base<AAnimatedTextComponent>().Fields<&ScalingAnimationTextComponent::animationCurve>();
}

Routine ScalingAnimationTextComponent::AnimateText(std::string) {
    if (animationCurve.KeyCount() == 0) throw engine::Error("The animation curve has no keys!");
    const float total = animationCurve.LastTime();
    float elapsed = 0;
    while (elapsed <= total) {
        ShowAt(elapsed);
        elapsed += engine::The<engine::Clock>().DeltaTime();
        co_await engine::NextFrame();
    }
    // The last frame step usually misses the end of the curve. With a length of 0.3 and steps of
    // 0.2, the loop shows 0 and 0.2, and this line shows 0.3.
    ShowAt(total);
}

void ScalingAnimationTextComponent::ShowAt(float time) {
    const float scale = animationCurve.Evaluate(time);
    TextComponent().GetTransform().SetLocalScale({scale, scale, scale});
}

}
