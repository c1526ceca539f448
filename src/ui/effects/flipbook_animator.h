#pragma once

#include "ui/effects/effects.h"

namespace quintara::ui {

// Shows the frames of a sprite sheet one after another: row by row from the top, each from left to right.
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

}
