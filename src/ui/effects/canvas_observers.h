#pragma once

#include "engine/component.h"

namespace quintara::ui {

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

}
