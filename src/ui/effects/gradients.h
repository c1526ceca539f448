#pragma once

#include "ui/effects/effects.h"

namespace quintara::ui {

// Two colours over a graphic, which keeps its shape.
class UIGradient : public UIMeshEffect, public toolbox::RectangularGradient {
public:
    static void Describe(engine::Description<UIGradient>& d);
    void SetGradient(const toolbox::RectangularGradient& value);

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;
};

// The first colour in the middle, the second one from the edges on.
class UIRadialGradient : public UIGradient {
public:
    static void Describe(engine::Description<UIRadialGradient>& d);

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    float centerOffsetX = 0, centerOffsetY = 0;  // as a share of the graphic
};

// Makes a graphic an ellipse: a disc of one colour that turns into another one towards a solid band at the edge.
class RadialUIGradient : public UIMeshEffect {
public:
    static void Describe(engine::Description<RadialUIGradient>& d);

    engine::Color innerColor;
    float innerOffset = 0;  // the radius of the disc, as a share of the whole
    engine::Color outerColor{0, 0, 0, 1};
    float outerOffset = 0;  // the width of the band
    engine::Color cornerColor{0, 0, 0, 1};

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;

private:
    int segments = 4;       // of each quarter
    bool fullRect = false;  // whether there are corners
};

}
