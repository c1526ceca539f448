#include "ui/effects/line_between_anchors.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/random.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/world_graphics.h"

namespace quintara::ui {

using engine::Vector3;

void LineBetweenAnchors::Describe(engine::Description<LineBetweenAnchors>& d) {
    using D = LineBetweenAnchors;
    d.Base<Component>().Fields<&D::pos1, &D::pos2, &D::lineRenderer>();
}

void LineBetweenAnchors::OnFrame() {
    std::vector<Vector3> points{pos1->Position(), pos2->Position()};
    if (points != lineRenderer->Points()) lineRenderer->SetPoints(std::move(points));
}

}
