#pragma once

#include <cmath>

#include "engine/curve.h"
#include "engine/ui/image.h"
#include "toolbox/views/procedural_meshes.h"

namespace quintara::toolbox {

// Shows a progress from 0 to 1. Each kind of bar draws it in its own way.
class ProgressBar : public engine::Component {
public:
    static void Describe(engine::Description<ProgressBar>& d) { d.Base<Component>(); }

    float Progress() const { return progress; }
    bool IsMaxed() const { return isMaxed; }  // what it counts has reached its highest level
    virtual void SetProgress(float value);
    void SetProgress(float value, bool maxed);
    void ForceUpdate();  // switches the whole object off and on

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

// Moves to each new progress along a curve, and shows at once where it is heading: by a second image behind the bar
// when it rises, and by one that shrinks after it when it falls.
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

// Sizes a rectangle between its smallest width and that of its container, and to nothing when there is no progress. A
// full and maxed bar is replaced by another object.
class RectTransformProgressBar : public ProgressBar {
public:
    enum class EAxis { Horizontal, Vertical };

    static void Describe(engine::Description<RectTransformProgressBar>& d);

protected:
    void OnProgressUpdated() override;

private:
    engine::Ref<engine::Transform> progressBar, container;
    float minimalBarWidth = 0;
    EAxis axis = EAxis::Horizontal;
    engine::Ref<engine::SceneObject> maxState;  // may be missing
};

// The only one that draws more than a whole.
class SpriteRendererProgressBar : public ProgressBar {
public:
    static void Describe(engine::Description<SpriteRendererProgressBar>& d);

    using ProgressBar::SetProgress;
    void SetProgress(float value) override;

private:
    engine::Ref<engine::SpriteRenderer> spriteRenderer;
    float totalWidth = 0;
};

// Moves the bar beside it evenly.
class ProgressBarAnimator : public engine::Component {
public:
    static void Describe(engine::Description<ProgressBarAnimator>& d) { d.Base<Component>(); }
    engine::RoutineHandle AnimateProgress(float progress, float animationDuration);

private:
    engine::Routine Animate(float target, float duration);
};

}
