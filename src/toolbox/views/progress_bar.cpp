#include "toolbox/views/progress_bar.h"

#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

namespace quintara::toolbox {

using engine::Clamp01;
using engine::Lerp;
using engine::Routine;

namespace {

float DeltaTime() { return engine::The<engine::Clock>().DeltaTime(); }

}

void ProgressBar::SetProgress(float value) {
    progress = Clamp01(value);
    OnProgressUpdated();
}

void ProgressBar::SetProgress(float value, bool maxed) {
    isMaxed = maxed;
    SetProgress(value);
}

void ProgressBar::ForceUpdate() {
    Object().SetActive(false);
    Object().SetActive(true);
}

void ImageProgressBar::Describe(engine::Description<ImageProgressBar>& d) {
    d.Base<ProgressBar>().Field<&ImageProgressBar::progressBar>("progressBar");
}

void AnimatedProgressBarComponent::Describe(engine::Description<AnimatedProgressBarComponent>& d) {
    d.Base<ImageProgressBar>()
        .Field<&AnimatedProgressBarComponent::positivePreviewBar>("positivePreviewBar")
        .Field<&AnimatedProgressBarComponent::negativePreviewBar>("negativePreviewBar")
        .Field<&AnimatedProgressBarComponent::barAnimationCurve>("barAnimationCurve");
}

void AnimatedProgressBarComponent::SetProgress(float value) {
    previousProgress = Progress();
    ImageProgressBar::SetProgress(value);
}

void AnimatedProgressBarComponent::SetProgressImmediately(float value) {
    previousProgress = Clamp01(value);
    ImageProgressBar::SetProgress(value);
    StopAllRoutines();
    ShowWithoutPreview();
}

void AnimatedProgressBarComponent::OnProgressUpdated() {
    ImageProgressBar::OnProgressUpdated();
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

Routine AnimatedProgressBarComponent::Animate(float from, float to) {
    const bool isRising = to > from;
    positivePreviewBar->SetFillAmount(isRising ? to : 0);
    negativePreviewBar->SetFillAmount(0);
    const engine::Ref<engine::Image> moving = isRising ? progressBar : negativePreviewBar;
    const float duration = barAnimationCurve.LastTime();
    float elapsed = 0;
    while (elapsed < duration) {
        moving->SetFillAmount(Lerp(from, to, barAnimationCurve.Evaluate(elapsed)));
        elapsed += DeltaTime();
        co_await engine::NextFrame();
    }
    moving->SetFillAmount(to);
}

void MeshCircleProgressBar::Describe(engine::Description<MeshCircleProgressBar>& d) {
    d.Base<ProgressBar>().Field<&MeshCircleProgressBar::circle>("circle");
}

void UICircleProgressBar::Describe(engine::Description<UICircleProgressBar>& d) {
    d.Base<ProgressBar>().Field<&UICircleProgressBar::circle>("circle");
}

void RectTransformProgressBar::Describe(engine::Description<RectTransformProgressBar>& d) {
    d.Base<ProgressBar>()
        .Field<&RectTransformProgressBar::progressBar>("progressBar")
        .Field<&RectTransformProgressBar::container>("container")
        .Field<&RectTransformProgressBar::minimalBarWidth>("minimalBarWidth")
        .Field<&RectTransformProgressBar::axis>("axis")
        .Field<&RectTransformProgressBar::maxState>("maxState");
}

void RectTransformProgressBar::OnProgressUpdated() {
    const float size = Lerp(minimalBarWidth, container->Size().x, Progress());
    axis == EAxis::Horizontal ? progressBar->SetWidth(size) : progressBar->SetHeight(size);
    if (!maxState) return;
    const bool isFull = IsMaxed() && Progress() >= 1;
    maxState->SetActive(isFull);
    container->Object().SetActive(!isFull);
}

void SpriteRendererProgressBar::Describe(engine::Description<SpriteRendererProgressBar>& d) {
    d.Base<ProgressBar>()
        .Field<&SpriteRendererProgressBar::spriteRenderer>("spriteRenderer")
        .Field<&SpriteRendererProgressBar::totalWidth>("totalWidth");
}

void SpriteRendererProgressBar::SetProgress(float value) {
    ProgressBar::SetProgress(value);
    spriteRenderer->SetDrawSize({totalWidth * value, 1});
}

engine::RoutineHandle ProgressBarAnimator::AnimateProgress(float progress, float animationDuration) {
    StopAllRoutines();
    return StartRoutine(Animate(Clamp01(progress), animationDuration));
}

Routine ProgressBarAnimator::Animate(float target, float duration) {
    const engine::Ref<ProgressBar> bar = Object().Get<ProgressBar>();
    const float start = bar->Progress();
    float elapsed = 0;
    while (elapsed < duration) {
        elapsed += DeltaTime();
        bar->SetProgress(Lerp(start, target, elapsed / duration));
        co_await engine::NextFrame();
    }
    bar->SetProgress(target);
}

}
