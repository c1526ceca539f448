#pragma once

#include "engine/component.h"

namespace quintara::ui {

// The base of components that save work while the canvases above them are hidden.
class CanvasObserver : public engine::Component, public engine::ILatePerFrame {
public:
    void OnLateFrame() override;

protected:
    virtual void Apply(bool isVisible) = 0;

private:
    bool IsVisible() const;

    bool wasVisible = true;
};

// Pauses the particles on its object while they are hidden.
class UIParticlesController : public CanvasObserver {
public:
    static void Describe(engine::Description<UIParticlesController>& d);

protected:
    void Apply(bool isVisible) override;

private:
    bool pause = true;
};

// Pauses the figure on its object while it is hidden.
class SkeletonGraphicController : public CanvasObserver {
public:
    static void Describe(engine::Description<SkeletonGraphicController>& d) { d.Base<Component>(); }

protected:
    void Apply(bool isVisible) override;
};

}
