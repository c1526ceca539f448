/*
 * Supplies sizes to the layout in two ways: one component answers with its own fields, the other
 * resizes its object to the combined answers from MeasureLayout. Both hash their settings in
 * Stamp, which is how changes to the plain fields are noticed. A new setting that affects layout
 * has to be added there too.
 */
#include "engine/ui/layout/layout_element.h"

#include "engine/transform.h"
#include "engine/ui/layout/stamp.h"

namespace quintara::engine {

void LayoutElement::Describe(Description<LayoutElement>& d) {
    using D = LayoutElement;
    d.Base<LayoutPart>().Fields<&D::isIgnored, &D::minimum, &D::preferred, &D::flexible, &D::priority>();
}

LayoutSize LayoutElement::GetLayoutSize(int axis) const {
    return {Along(minimum, axis), Along(preferred, axis), Along(flexible, axis)};
}

std::size_t LayoutElement::Stamp() const {
    return StampOf(isIgnored, minimum.x, minimum.y, preferred.x, preferred.y, flexible.x, flexible.y, priority);
}

void ContentSizeFitter::Describe(Description<ContentSizeFitter>& d) {
    d.Base<LayoutPart>().Fields<&ContentSizeFitter::horizontalFit, &ContentSizeFitter::verticalFit>();
}

std::size_t ContentSizeFitter::Stamp() const {
    // The size version is included so that a resize from elsewhere leads to another fit.
    return StampOf(horizontalFit, verticalFit, GetTransform().SizeVersion());
}

void ContentSizeFitter::Fit(int axis) {
    const EFitMode mode = axis == 0 ? horizontalFit : verticalFit;
    if (mode == EFitMode::Unconstrained) return;
    const LayoutSize needed = MeasureLayout(Object(), axis);
    const float size = mode == EFitMode::Minimum ? needed.minimum : needed.preferred;
    // Negative means that no element specified a size, so the present one stays.
    if (size < 0) return;
    axis == 0 ? GetTransform().SetWidth(size) : GetTransform().SetHeight(size);
}

}
