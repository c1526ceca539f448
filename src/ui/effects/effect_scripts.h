#pragma once

#include "engine/animation/animator_graph.h"
#include "engine/ui/shapes.h"
#include "ui/effects/effects.h"

namespace quintara::ui {

// Shows the frames of a sheet one after the other: from the left to the right, then from the top to the bottom.
class FlipbookAnimator : public UIMeshEffect, public engine::IPerFrame {
public:
    static void Describe(engine::Description<FlipbookAnimator>& d);
    void OnFrame() override;

protected:
    void OnStarted() override;
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    int uvTieX = 1, uvTieY = 1;  // columns and rows
    int fps = 10;
    int lastIndex = -1;
};

// A light is a graphic, and its intensity the graphic's alpha. What it changes by is counted per frame.
class ALight : public engine::Component, public engine::IPerFrame {
protected:
    void SetIntensity(float value);
    float intensity = 0;
};

// Goes out slowly.
class light : public ALight {
public:
    static void Describe(engine::Description<light>& d);
    void OnFrame() override { SetIntensity(intensity - intensity / 30); }

protected:
    void OnStarted() override { SetIntensity(max_intensity); }

private:
    float max_intensity = 1;
};

// Grows, flashes and goes out.
class light_delayed : public ALight {
public:
    static void Describe(engine::Description<light_delayed>& d);
    void OnFrame() override;

protected:
    void OnStarted() override { StartRoutine(Light_start()); }

private:
    engine::Routine Light_start();

    float delay = 0;  // until the flash, in seconds
    float max_intensity = 1;
    float reduction = 30;  // the higher, the slower
    bool state = false;    // it has flashed
};

class LineBetweenAnchors : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<LineBetweenAnchors>& d);
    void OnFrame() override;

private:
    engine::Ref<engine::Transform> pos1, pos2;
    engine::Ref<engine::LineGraphic> lineRenderer;
};

class DestroyMe : public engine::Component {
public:
    static void Describe(engine::Description<DestroyMe>& d);

protected:
    void OnStarted() override { engine::DestroyAfter(Object(), LifeTime); }

private:
    float LifeTime = 1;
};

class LiveDisabler : public engine::Component {
public:
    static void Describe(engine::Description<LiveDisabler>& d);

protected:
    void OnCreated() override { engine::Destroy(objectToDisable.Get()); }

private:
    engine::Ref<engine::SceneObject> objectToDisable;
};

// Walks straight on, in a direction that it takes by chance.
class RandomMovement : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<RandomMovement>& d) { d.Base<Component>(); }
    void OnFrame() override;

protected:
    void OnStarted() override;
};

// Colours a mesh from red, at a height of 0, to green, at 1.
class RandomColor : public engine::Component {
public:
    static void Describe(engine::Description<RandomColor>& d) { d.Base<Component>(); }

protected:
    void OnStarted() override;
};

// Lets the figure beside the animator play one of its clips.
class SpineAnimationScript : public engine::StateBehaviour {
public:
    static void Describe(engine::Description<SpineAnimationScript>& d);
    void OnStateEntered(engine::Animator& animator, const engine::AnimatorState&, int) const override;

private:
    std::string animationName;
    float speed = 1;
    bool isLooping = false;
};

// The base of what spares work while the canvases above hide it.
class CanvasObserver : public engine::Component, public engine::ILatePerFrame {
public:
    void OnLateFrame() override;

protected:
    virtual void Apply(bool isVisible) = 0;

private:
    bool IsVisible() const;

    bool wasVisible = true;
};

// Holds the particles beside it.
class UIParticlesController : public CanvasObserver {
public:
    static void Describe(engine::Description<UIParticlesController>& d);

protected:
    void Apply(bool isVisible) override;

private:
    bool pause = true;
};

// Holds the figure beside it.
class SkeletonGraphicController : public CanvasObserver {
public:
    static void Describe(engine::Description<SkeletonGraphicController>& d) { d.Base<Component>(); }

protected:
    void Apply(bool isVisible) override;
};

// For animators: the colour of the text beside it, on the way from one to another.
class TextColorLerpAnimator : public engine::Component {
public:
    static void Describe(engine::Description<TextColorLerpAnimator>& d);

    void SetStartColor(engine::Color value) { Set(startColor, value); }
    void SetEndColor(engine::Color value) { Set(endColor, value); }
    void SetProgress(float value) { Set(lerpProgress, value); }
    void OnFieldsSet() override;

private:
    template<class T> void Set(T& field, T value) {
        field = value;
        OnFieldsSet();
    }

    float lerpProgress = 0;
    engine::Color startColor, endColor;
};

// For animators: the material and the colour of the text beside it.
class TextMaterialAnimator : public engine::Component {
public:
    static void Describe(engine::Description<TextMaterialAnimator>& d);
    void OnFieldsSet() override;

private:
    const engine::Material* material = nullptr;  // none: it keeps its own
    engine::Color color;
};

}
