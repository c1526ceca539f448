/*
 * Keeps a progress value and lets each kind of bar draw it. SetProgress stores the clamped value
 * and then calls OnProgressUpdated, where most bars read it back through Progress(); the sprite
 * bar draws in its own SetProgress instead. Animated changes run as routines that advance once per
 * frame, and a running one is stopped before the next starts. ProgressBarAnimator draws nothing
 * itself, but drives the bar on its object through SetProgress.
 */
#include "toolbox/views/progress_bar.h"

#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::toolbox {

using engine::Clamp01;
using engine::Lerp;
using engine::Routine;

void ProgressBar::SetProgress(float value) {
    progress = Clamp01(value);
    OnProgressUpdated();
}

// The flag is stored first, because the call below already draws with it. That call is virtual and
// so reaches the overrides of subclasses. The other overload leaves the flag as it was.
void ProgressBar::SetProgress(float value, bool maxed) {
    isMaxed = maxed;
    SetProgress(value);
}

// The object is active afterwards even if it was not before. Switching off an
// AnimatedProgressBarComponent that is in use also ends its animation at the target.
void ProgressBar::ForceUpdate() {
    Object().SetActive(false);
    Object().SetActive(true);
}

void ImageProgressBar::Describe(engine::Description<ImageProgressBar>& d) {
    d.Base<ProgressBar>().Fields<&ImageProgressBar::progressBar>();
}

void AnimatedProgressBarComponent::Describe(engine::Description<AnimatedProgressBarComponent>& d) {
    using D = AnimatedProgressBarComponent;
    d.Base<ImageProgressBar>().Fields<&D::positivePreviewBar, &D::negativePreviewBar, &D::barAnimationCurve>();
}

void AnimatedProgressBarComponent::SetProgress(float value) {
    // Must be read before the base class overwrites it, since OnProgressUpdated runs inside the
    // next call and compares both values.
    previousProgress = Progress();
    ImageProgressBar::SetProgress(value);
}

void AnimatedProgressBarComponent::SetProgressImmediately(float value) {
    // Clamped in the same way as the stored progress, so that OnProgressUpdated finds no
    // difference and starts no animation. With a plain 1.2 it would compare 1.2 to 1 and start
    // one.
    previousProgress = Clamp01(value);
    ImageProgressBar::SetProgress(value);
    StopAllRoutines();
    ShowWithoutPreview();
}

void AnimatedProgressBarComponent::OnProgressUpdated() {
    ImageProgressBar::OnProgressUpdated();
    // Setting the same value again does not disturb a running animation.
    if (previousProgress == Progress()) return;
    StopAllRoutines();
    if (Object().IsActiveInHierarchy())
        StartRoutine(Animate(previousProgress, Progress()));
    else
        ShowWithoutPreview();
}

void AnimatedProgressBarComponent::ShowWithoutPreview() {
    progressBar->SetFillAmount(Progress());
    positivePreviewBar->SetFillAmount(0);
    negativePreviewBar->SetFillAmount(0);
}

// From 0.2 to 0.6, the positive preview jumps to 0.6 while the bar climbs after it. From 0.6 to
// 0.2, OnProgressUpdated has already put the bar at 0.2, and the negative preview shrinks down to
// it. After an interruption, `from` is the previous target and not the position that was drawn
// last.
Routine AnimatedProgressBarComponent::Animate(float from, float to) {
    const bool isRising = to > from;
    positivePreviewBar->SetFillAmount(isRising ? to : 0);
    negativePreviewBar->SetFillAmount(0);
    const engine::Ref<engine::Image> moving = isRising ? progressBar : negativePreviewBar;
    const float duration = barAnimationCurve.LastTime();
    float elapsed = 0;
    while (elapsed < duration) {
        moving->SetFillAmount(Lerp(from, to, barAnimationCurve.Evaluate(elapsed)));
        elapsed += engine::The<engine::Clock>().DeltaTime();
        co_await engine::NextFrame();
    }
    // Ends exactly at the target, whatever the last frame step or the end of the curve gave.
    moving->SetFillAmount(to);
}

void MeshCircleProgressBar::Describe(engine::Description<MeshCircleProgressBar>& d) {
    d.Base<ProgressBar>().Fields<&MeshCircleProgressBar::circle>();
}

void UICircleProgressBar::Describe(engine::Description<UICircleProgressBar>& d) {
    d.Base<ProgressBar>().Fields<&UICircleProgressBar::circle>();
}

void RectTransformProgressBar::Describe(engine::Description<RectTransformProgressBar>& d) {
    using D = RectTransformProgressBar;
    d.Base<ProgressBar>().Fields<&D::progressBar, &D::container, &D::minimalBarWidth, &D::axis, &D::maxState>();
}

void RectTransformProgressBar::OnProgressUpdated() {
    // With a minimum of 10 and a container 110 wide, a progress of 0.5 gives 60. A tiny progress
    // still shows about 10, but 0 shows nothing.
    const float size = Progress() > 0 ? Lerp(minimalBarWidth, container->Size().x, Progress()) : 0;
    axis == EAxis::Horizontal ? progressBar->SetWidth(size) : progressBar->SetHeight(size);
    if (!maxState) return;
    // A progress of 1 is not enough to swap the objects; the maxed flag must be set, too.
    const bool isFull = IsMaxed() && Progress() >= 1;
    maxState->SetActive(isFull);
    container->Object().SetActive(!isFull);
}

void SpriteRendererProgressBar::Describe(engine::Description<SpriteRendererProgressBar>& d) {
    d.Base<ProgressBar>().Fields<&SpriteRendererProgressBar::spriteRenderer, &SpriteRendererProgressBar::totalWidth>();
}

void SpriteRendererProgressBar::SetProgress(float value) {
    ProgressBar::SetProgress(value);
    // Uses the value as passed in, not the clamped one: 1.5 with a total width of 4 draws 6, while
    // Progress() returns 1.
    spriteRenderer->SetDrawSize({totalWidth * value, 1});
}

engine::RoutineHandle ProgressBarAnimator::AnimateProgress(float progress, float animationDuration) {
    StopAllRoutines();
    return StartRoutine(Animate(Clamp01(progress), animationDuration));
}

// Starts from the progress that the bar has now, so a new call continues where a stopped one left
// off. From 0.2 to 0.6 in 2 seconds, the bar is at 0.3 after half a second. A duration of 0 skips
// the loop, and with it the division, and goes straight to the target.
Routine ProgressBarAnimator::Animate(float target, float duration) {
    const engine::Ref<ProgressBar> bar = Object().Get<ProgressBar>();
    const float start = bar->Progress();
    float elapsed = 0;
    while (elapsed < duration) {
        elapsed += engine::The<engine::Clock>().DeltaTime();
        bar->SetProgress(Lerp(start, target, elapsed / duration));
        co_await engine::NextFrame();
    }
    bar->SetProgress(target);
}

}
