#pragma once

#include <cmath>

#include "engine/curve.h"
#include "engine/ui/image.h"
#include "toolbox/views/procedural_meshes.h"

namespace quintara::toolbox {

// Shows a progress from 0 to 1. Each subclass draws it in its own way.
class ProgressBar : public engine::Component {
public:
    static void Describe(engine::Description<ProgressBar>& d) { d.Base<Component>(); }

    float Progress() const { return progress; }
    bool IsMaxed() const { return isMaxed; }  // whether the counted value has reached its highest level
    virtual void SetProgress(float value);
    void SetProgress(float value, bool maxed);
    void ForceUpdate();  // disables and enables the whole object once

protected:
    virtual void OnProgressUpdated() {}

private:
    float progress = 0;
    bool isMaxed = false;
};

class ImageProgressBar : public ProgressBar {
public:
    static void Describe(engine::Description<ImageProgressBar>& d);

protected:
    void OnProgressUpdated() override { progressBar->SetFillAmount(Progress()); }

    engine::Ref<engine::Image> progressBar;
};

// Moves to each new progress along a curve, and shows the target at once: with a second image behind the bar if the
// progress rises, and with one that shrinks after the bar if it falls.
class AnimatedProgressBarComponent : public ImageProgressBar {
public:
    static void Describe(engine::Description<AnimatedProgressBarComponent>& d);

    using ProgressBar::SetProgress;
    void SetProgress(float value) override;
    void SetProgressImmediately(float value);

protected:
    void OnProgressUpdated() override;
    void OnDisabled() override { SetProgressImmediately(Progress()); }

private:
    engine::Routine Animate(float from, float to);
    void ShowWithoutPreview();

    engine::Ref<engine::Image> positivePreviewBar, negativePreviewBar;
    engine::Curve barAnimationCurve;
    float previousProgress = 0;
};

template<class Circle> class ACircleProgressBar : public ProgressBar {
protected:
    void OnProgressUpdated() override { circle->SetFillPercent(static_cast<int>(std::nearbyint(Progress() * 100))); }

    engine::Ref<Circle> circle;
};

class MeshCircleProgressBar : public ACircleProgressBar<MeshCircle> {
public:
    static void Describe(engine::Description<MeshCircleProgressBar>& d);
};

class UICircleProgressBar : public ACircleProgressBar<engine::CircleGraphic> {
public:
    static void Describe(engine::Description<UICircleProgressBar>& d);
};

// Resizes a rectangle between its minimum width and the size of its container, and to nothing when there is no
// progress. A bar that is full and maxed is replaced by another object.
class RectTransformProgressBar : public ProgressBar, public engine::IRectListener {
public:
    enum class EAxis { Horizontal, Vertical };

    static void Describe(engine::Description<RectTransformProgressBar>& d);

    void OnRectChanged() override { OnProgressUpdated(); }

protected:
    void OnProgressUpdated() override;

private:
    engine::Ref<engine::Transform> progressBar, container;
    float minimalBarWidth = 0;
    EAxis axis = EAxis::Horizontal;
    engine::Ref<engine::SceneObject> maxState;  // optional
};

// The only progress bar that can draw more than 1.
class SpriteRendererProgressBar : public ProgressBar {
public:
    static void Describe(engine::Description<SpriteRendererProgressBar>& d);

    using ProgressBar::SetProgress;
    void SetProgress(float value) override;

private:
    engine::Ref<engine::SpriteRenderer> spriteRenderer;
    float totalWidth = 0;
};

// Moves the progress bar on its object at constant speed.
class ProgressBarAnimator : public engine::Component {
public:
    static void Describe(engine::Description<ProgressBarAnimator>& d) { d.Base<Component>(); }
    engine::RoutineHandle AnimateProgress(float progress, float animationDuration);

private:
    engine::Routine Animate(float target, float duration);
};

}
