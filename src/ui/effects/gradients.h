#pragma once

#include "ui/effects/effects.h"

namespace quintara::ui {

// Multiplies a graphic with two colours, and keeps its shape.
class UIGradient : public UIMeshEffect, public toolbox::RectangularGradient {
public:
    static void Describe(engine::Description<UIGradient>& d);
    void SetGradient(const toolbox::RectangularGradient& value);

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;
};

// A radial gradient: the start colour in the middle, the end colour at the edges.
class UIRadialGradient : public UIGradient {
public:
    static void Describe(engine::Description<UIRadialGradient>& d);

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    float centerOffsetX = 0, centerOffsetY = 0;  // relative to the graphic's size
};

// Turns a graphic into an ellipse with a radial gradient: a disc of one colour, a transition, and a solid band at the
// edge.
class RadialUIGradient : public UIMeshEffect {
public:
    static void Describe(engine::Description<RadialUIGradient>& d);

    engine::Color innerColor;
    float innerOffset = 0;  // radius of the disc, relative to the whole
    engine::Color outerColor{0, 0, 0, 1};
    float outerOffset = 0;  // width of the band at the edge
    engine::Color cornerColor{0, 0, 0, 1};

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    int segments = 4;       // segments of each quarter
    bool fullRect = false;  // whether the corners are filled, too
};

}
