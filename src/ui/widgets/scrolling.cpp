/*
 * Passes scroll requests on to the ScrollView on the same object, which is looked up anew at each
 * call and not stored.
 */
#include "ui/widgets/scrolling.h"

#include <cmath>

namespace quintara::ui {

using engine::Vector2;

void ScrollParams::Describe(engine::Description<ScrollParams>& d) {
    using D = ScrollParams;
    d.Fields<&D::duration, &D::ease, &D::snap>();
}

void ScrollRectScroller::Describe(engine::Description<ScrollRectScroller>& d) { d.Base<Component>(); }

engine::ScrollView& ScrollRectScroller::ScrollRect() const { return *engine::Ref(Object().Get<engine::ScrollView>()); }

float ScrollRectScroller::NormalizedPosition() const {
    const Vector2 position = ScrollRect().NormalizedPosition();
    return ScrollRect().IsVertical() ? position.y : position.x;
}

void ScrollRectScroller::ScrollTo(Vector2 position, const ScrollParams& params) {
    // Rounds each axis to a whole number, so the normalized position (0.3, 0.8) becomes (0, 1), a
    // corner of the content.
    if (params.snap) position = {std::round(position.x), std::round(position.y)};
    ScrollRect().ScrollTo(position, params.duration, params.ease, params.finishedCallback);
}

}
