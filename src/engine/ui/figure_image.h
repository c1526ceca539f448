#pragma once

#include <memory>

#include "engine/animation/figure.h"
#include "engine/ui/graphic.h"

namespace quintara::engine {

// Draws the figure on its object as part of a canvas, like an image. FigureRenderer draws it in the world.
class FigureImage : public Graphic {
public:
    static void Describe(Description<FigureImage>& d);
    FigureImage() { SetTouchTarget(false); }
    const std::shared_ptr<const Picture>& GetPicture() const { return picture; }
    void SetPicture(std::shared_ptr<const Picture> value);

protected:
    void Fill(Mesh& mesh) override;
    bool IsOutdated() override;

private:
    std::shared_ptr<const Picture> picture;
    int filledVersion = 0;
};

// Adds the parts of a figure in its current pose. The figure must have a skeleton.
void AddFigure(Mesh& mesh, const Figure& figure, const Picture& picture, Color tint);

}
