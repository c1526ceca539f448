/*
 * Compares the anchors' positions with the line's points in each frame and sets new points only if
 * they differ, so resting anchors cause no update.
 */
#include "ui/effects/line_between_anchors.h"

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
