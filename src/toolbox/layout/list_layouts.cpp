/*
 * Turns the settings of a layout group into cell rectangles, or lets the group do the placing
 * itself. In the grid and the list, InitializeLayout fetches and disables the group and has to run
 * first, because the other methods read layoutGroup. PerformLayoutUpdate then fills the rect of
 * each cell, measured from one point of the list, and sets the list's own size. SetupRenderer
 * anchors renderers at that same point, so the two must change together. LayoutGroupList leaves
 * the rects alone: it enables its group for a layout pass and disables it again in OnLayout.
 */
#include "toolbox/layout/list_layouts.h"

#include <limits>

namespace quintara::toolbox {

using engine::Along;
using engine::Vector2;

namespace {

// The group stays on the object only as a source of settings. It is disabled so that it does not
// place the children as well. A missing group is an error, so callers can use the result without a
// check.
template<class Group> Group& TakeOverGroup(const engine::SceneObject& object) {
    auto* const group = object.Get<Group>();
    if (!group) throw engine::Error("'" + object.name + "' needs a " + std::string(engine::SimpleName<Group>()));
    group->SetEnabled(false);
    return *group;
}

// The object's own size. Along each axis it is replaced by the preferred size of the layout element with the highest
// priority.
Vector2 PreferredSize(const engine::SceneObject& object) {
    Vector2 size = object.GetTransform().Size();
    for (const int axis : {0, 1}) {
        int highest = std::numeric_limits<int>::min();
        for (const auto* element : object.GetAll<engine::ILayoutElement>()) {
            const float preferred = element->GetLayoutSize(axis).preferred;
            // Sizes of zero or less do not count, whatever their priority. The comparison is
            // strict, so the first of several elements with equal priority wins.
            if (preferred <= 0 || element->LayoutPriority() <= highest) continue;
            highest = element->LayoutPriority();
            Along(size, axis) = preferred;
        }
    }
    return size;
}

}

void DynamicGridLayout::Describe(engine::Description<DynamicGridLayout>& d) { d.Base<DynamicLayout>(); }

void DynamicGridLayout::InitializeLayout() { layoutGroup = &TakeOverGroup<engine::GridLayoutGroup>(Object()); }

void DynamicGridLayout::PerformLayoutUpdate(std::vector<Cell>& cells) {
    const engine::GridLayoutGroup& group = *layoutGroup;
    const int count = static_cast<int>(cells.size());
    const auto shape = group.ShapeOf(count, group.startAxis == engine::EGridAxis::Horizontal ? count : 1);
    const Vector2 content = group.SizeOf(shape), size = group.cellSize;
    GetTransform().SetSizeDelta(content);

    // Rows are counted from the top, or from the bottom in a grid that is not aligned to the top.
    const bool isFromTop = group.childAlignment <= engine::EChildAlignment::UpperRight;
    const auto left = static_cast<float>(group.padding.left), top = static_cast<float>(group.padding.top),
               bottom = static_cast<float>(group.padding.bottom);
    const Vector2 pivot = GetTransform().Pivot();
    // This is the lower left corner of the first cell, relative to the pivot. With a content
    // height of 300, a pivot of 0.5, a top padding of 10 and cells 100 high, y is 150 - 10 - 100 =
    // 40. The cell then reaches up to 140, which is 10 below the top edge at 150.
    const Vector2 first{left - content.x * pivot.x,
                        isFromTop ? content.y * (1 - pivot.y) - top - size.y : bottom - content.y * pivot.y};
    // Rows counted from the top go down, so their vertical step is negative.
    const Vector2 step{size.x + group.spacing.x, (size.y + group.spacing.y) * (isFromTop ? -1.0f : 1.0f)};
    for (int i = 0; i < count; ++i) {
        const auto [column, row] = group.PositionOf(i, shape);
        const Vector2 corner = first + step * Vector2{static_cast<float>(column), static_cast<float>(row)};
        cells[static_cast<std::size_t>(i)].rect = {corner.x, corner.y, size.x, size.y};
    }
}

void DynamicGridLayout::SetupRenderer(engine::Transform& renderer) {
    // The rects are relative to this object's pivot, so both anchors lie there.
    renderer.SetPivot({0.5f, 0.5f});
    renderer.SetAnchors(GetTransform().Pivot(), GetTransform().Pivot());
}

void DynamicListLayout::Describe(engine::Description<DynamicListLayout>& d) {
    d.Base<DynamicLayout>().Fields<&DynamicListLayout::adjustRectTransformProperties>();
}

void DynamicListLayout::InitializeLayout() {
    layoutGroup = &TakeOverGroup<engine::LinearLayoutGroup>(Object());
    if (!adjustRectTransformProperties) return;
    const bool isRow = layoutGroup->Axis() == 0;
    // The pivot lies on the edge where the first cell starts, so the list grows away from that
    // edge when its size changes.
    GetTransform().SetPivot(isRow ? Vector2{0, 0.5f} : Vector2{0.5f, 1});
    GetTransform().SetAnchors(isRow ? Vector2{0, 0} : Vector2{0, 1}, isRow ? Vector2{0, 1} : Vector2{1, 1});
    // The anchors span the parent across the list, so a size delta of zero there means the
    // parent's full size. PerformLayoutUpdate keeps that zero and changes only the other axis.
    GetTransform().SetSizeDelta({});
}

void DynamicListLayout::PerformLayoutUpdate(std::vector<Cell>& cells) {
    const int axis = layoutGroup->Axis(), across = 1 - axis;
    const engine::Edges& padding = layoutGroup->padding;
    const float width = Along(GetTransform().Size(), across) - static_cast<float>(padding.Both(across));
    const bool fills = layoutGroup->ForcesExpand(across);

    // Most cells have no renderer and are measured with the same template.
    DynamicCellRenderer<>* source = nullptr;
    ICellSizeProvider* provider = nullptr;
    Vector2 preferred;
    // Looks up the provider or the preferred size again only when the measured object changes. A
    // provider is still asked for every cell, since its answer depends on the data. If the group
    // expands cells across the list, the available width replaces whatever size was found there.
    const auto measure = [&](const Cell& cell) {
        auto* const current = cell.renderer ? cell.renderer.Get() : &CellFactory().GetCellTemplate(cell.data);
        if (current != source) {
            source = current;
            provider = source->Object().Get<ICellSizeProvider>();
            if (!provider) preferred = PreferredSize(source->Object());
        }
        Vector2 size = preferred;
        if (provider) size = fills ? provider->GetCellSize(cell.data, across, width) : provider->GetCellSize(cell.data);
        if (fills) Along(size, across) = width;
        return size;
    };

    // For a column with a padding of 10 at both ends, a spacing of 5 and two cells 100 high, the
    // middles are at 60 and 165. After the second cell `end` is 215, and the closing padding makes
    // the list 225 long. An empty list is as long as its padding.
    auto end = static_cast<float>(padding.Before(axis));
    for (Cell& cell : cells) {
        const Vector2 size = measure(cell);
        if (&cell != &cells.front()) end += layoutGroup->spacing;
        const float middle = end + Along(size, axis) / 2;
        // y points up, so a column runs towards negative values.
        const Vector2 center = axis == 0 ? Vector2{middle, 0} : Vector2{0, -middle};
        cell.rect = {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
        end += Along(size, axis);
    }
    end += static_cast<float>(padding.Both(axis) - padding.Before(axis));
    GetTransform().SetSizeDelta(axis == 0 ? Vector2{end, 0} : Vector2{0, end});
}

void DynamicListLayout::SetupRenderer(engine::Transform& renderer) {
    const Vector2 anchor = layoutGroup->Axis() == 0 ? Vector2{0, 0.5f} : Vector2{0.5f, 1};
    renderer.SetPivot({0.5f, 0.5f});
    renderer.SetAnchors(anchor, anchor);
}

void LayoutGroupList::Describe(engine::Description<LayoutGroupList>& d) { d.Base<DynamicLayout>(); }

// The group is optional here. Without one, PerformLayoutUpdate does nothing.
void LayoutGroupList::InitializeLayout() {
    layoutGroup = Object().Get<engine::LayoutGroup>();
    if (layoutGroup) layoutGroup->SetEnabled(false);
}

void LayoutGroupList::PerformLayoutUpdate(std::vector<Cell>&) {
    if (!layoutGroup) return;
    // Both flags are set before the group is enabled, so that OnLayout cannot act on values from
    // an earlier pass.
    isWaitingForLayout[0] = isWaitingForLayout[1] = true;
    layoutGroup->SetEnabled(true);
    engine::MarkForRebuild(Object());
}

// Called once per axis. The group must stay enabled until both axes are done, or the second would
// not be laid out.
void LayoutGroupList::OnLayout(int axis) {
    isWaitingForLayout[axis] = false;
    if (layoutGroup && !isWaitingForLayout[0] && !isWaitingForLayout[1]) layoutGroup->SetEnabled(false);
}

}
