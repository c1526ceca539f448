/*
 * Ties a scroll view to the cells a DynamicLayout shows. Each scroll event makes
 * DynamicListScroller refresh the visibility, while DynamicListPreload widens the layout's cull
 * tolerance according to the velocity. InitializeWidget has to run before OnScrolled, since it
 * stores the tolerance that the later ones are built on.
 */
#include "ui/lists/dynamic_list.h"

#include <cmath>

#include "ui/lists/dynamic_list_preload.h"

namespace quintara::ui {

using engine::Along;
using engine::Bind;
using engine::Vector2;

void DynamicListScroller::Describe(engine::Description<DynamicListScroller>& d) {
    d.Base<Component>().Fields<&DynamicListScroller::layout>();
}

void DynamicListScroller::OnCreated() {
    ScrollRect().OnValueChanged.Add(Bind(this, [this](Vector2) { layout->UpdateVisibility(); }));
}

void DynamicListScroller::ScrollToIndex(int index, const ScrollParams& params) {
    // The index is not checked here; ScrollToFound has already dropped the negative ones of failed
    // searches.
    const Vector2 middle = layout->Model().GetWorldCellRect(index).Center();
    Scroller().ScrollTo(Scroller().WorldToNormalized(middle), params);
}

void DynamicListPreload::Describe(engine::Description<DynamicListPreload>& d) {
    using D = DynamicListPreload;
    d.Base<AWidget>().Fields<&D::maxPreloadSize, &D::preloadVelocityFactor, &D::layout, &D::scroller>();
}

void DynamicListPreload::InitializeWidget() {
    cull = layout->CullTolerance();
    scroller->ScrollRect().OnValueChanged.Add(Bind<&DynamicListPreload::OnScrolled>(this));
}

void DynamicListPreload::DestroyWidget() {
    if (scroller) scroller->ScrollRect().OnValueChanged.Remove(Bind<&DynamicListPreload::OnScrolled>(this));
}

int DynamicListPreload::Extra(int axis) const {
    const float wanted = std::abs(preloadVelocityFactor * Along(scroller->ScrollRect().Velocity(), axis));
    const int largest = maxPreloadSize[static_cast<std::size_t>(axis)];
    // With the default fields, a speed of 2000 gives 200 units, and a speed of 9000 is held at
    // 600.
    return static_cast<int>(std::nearbyint(std::min(wanted, static_cast<float>(largest))));
}

// A content that moves to the right reveals cells on the left.
void DynamicListPreload::OnScrolled(Vector2) {
    const auto& view = scroller->ScrollRect();
    // Starting from the current tolerance leaves the sides of an axis that does not scroll as they
    // are.
    engine::Edges tolerance = layout->CullTolerance();
    if (view.IsHorizontal()) {
        // Both sides go back to the stored values first. Otherwise the extras of earlier events
        // would add up, and the side behind would stay wide after a turn.
        tolerance.left = cull.left;
        tolerance.right = cull.right;
        (view.Velocity().x > 0 ? tolerance.left : tolerance.right) += Extra(0);
    }
    if (view.IsVertical()) {
        tolerance.bottom = cull.bottom;
        tolerance.top = cull.top;
        (view.Velocity().y > 0 ? tolerance.bottom : tolerance.top) += Extra(1);
    }
    layout->SetCullTolerance(tolerance);
}

}
