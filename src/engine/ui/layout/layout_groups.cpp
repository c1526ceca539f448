/*
 * Arranges the active children of an object in a row, a column or a grid, and reports the space
 * this takes. GetLayoutSize computes the needs including padding, OnLayout divides the room that
 * is really there, and Place writes the result to each child. Heights rely on the x pass being
 * finished, since wrapping and the number of grid columns depend on the width. The stamps cover
 * settings, children and sizes, so changes to these cause a new layout.
 */
#include "engine/ui/layout/layout_groups.h"

#include <algorithm>
#include <cmath>

#include "engine/transform.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/stamp.h"

namespace quintara::engine {

void Edges::Describe(Description<Edges>& d) { d.Fields<&Edges::left, &Edges::right, &Edges::top, &Edges::bottom>(); }

void LayoutGroup::Describe(Description<LayoutGroup>& d) {
    d.Base<LayoutPart>().Fields<&LayoutGroup::padding, &LayoutGroup::childAlignment>();
}

std::size_t LayoutGroup::Stamp() const {
    std::size_t stamp =
        StampOf(padding.left, padding.right, padding.top, padding.bottom, childAlignment, GetTransform().SizeVersion());
    for (const auto& child : Object().Children()) {
        // The id is mixed in so that exchanging a child counts as a change even if the size
        // versions are equal.
        if (child->IsActive()) stamp = StampOf(stamp, child->Id(), child->GetTransform().SizeVersion());
    }
    return stamp;
}

std::vector<Transform*> LayoutGroup::Children() const {
    std::vector<Transform*> children;
    for (const auto& child : Object().Children()) {
        if (!child->IsActive()) continue;
        const auto* const element = child->Get<LayoutElement>();
        // A disabled element cannot exclude its child from the layout.
        if (!element || !element->IsEnabled() || !element->isIgnored) children.push_back(&child->GetTransform());
    }
    return children;
}

float LayoutGroup::Room(int axis) const {
    return Along(GetTransform().Size(), axis) - static_cast<float>(padding.Both(axis));
}

float LayoutGroup::Aligned(int axis, float freeRoom) const {
    const int alignment = static_cast<int>(childAlignment);
    // The alignment's number is read as a cell in three columns and rows. With 40 units free,
    // number 5 means column 2 and row 1: an offset of 40 along x and 20 along y.
    return freeRoom * 0.5f * static_cast<float>(axis == 0 ? alignment % 3 : alignment / 3);
}

float LayoutGroup::Start(int axis, float size) const {
    // The free room may be negative. Content of 140 in a room of 100, centred, starts 20 before
    // the padding's inner edge and overflows equally on both sides.
    return static_cast<float>(padding.Before(axis)) + Aligned(axis, Room(axis) - size);
}

void LayoutGroup::Place(Transform& child, int axis, float start, float size) {
    Vector2 min = child.AnchorMin(), max = child.AnchorMax();
    // Both anchors go to the same edge, left for x and top for y, so the size delta is the size
    // itself and start is the distance from that edge.
    Along(min, axis) = Along(max, axis) = axis == 0 ? 0.0f : 1.0f;
    if (min != child.AnchorMin() || max != child.AnchorMax()) child.SetAnchors(min, max);
    Vector2 delta = child.SizeDelta(), position = child.AnchoredPosition();
    Along(delta, axis) = size;
    child.SetSizeDelta(delta);
    const Vector2 pivot = child.Pivot();
    // The position is that of the pivot, and y points up. With start 10, size 40 and a pivot of
    // 0.5, x becomes 30 and y becomes -30.
    Along(position, axis) = axis == 0 ? start + size * pivot.x : -start - size * (1 - pivot.y);
    child.SetAnchoredPosition(position);
}

void LinearLayoutGroup::Describe(Description<LinearLayoutGroup>& d) {
    using D = LinearLayoutGroup;
    d.Base<LayoutGroup>()
        .Fields<&D::spacing, &D::controlsWidth, &D::controlsHeight, &D::forceExpandWidth, &D::forceExpandHeight>();
}
void HorizontalLayoutGroup::Describe(Description<HorizontalLayoutGroup>& d) { d.Base<LinearLayoutGroup>(); }
void VerticalLayoutGroup::Describe(Description<VerticalLayoutGroup>& d) { d.Base<LinearLayoutGroup>(); }

std::size_t LinearLayoutGroup::Stamp() const {
    return StampOf(LayoutGroup::Stamp(), spacing, controlsWidth, controlsHeight, forceExpandWidth, forceExpandHeight);
}

LayoutSize LinearLayoutGroup::SizeOf(const Transform& child, int along) const {
    LayoutSize size;
    if (Controls(along))
        size = MeasureLayout(child.Object(), along);
    else
        size.minimum = size.preferred = Along(child.Size(), along);
    // Unspecified values become 0 so that they can be summed. Forced expansion gives the child a
    // flexible share of at least 1.
    return {std::max(size.minimum, 0.0f), std::max(size.preferred, 0.0f),
            std::max(size.flexible, ForcesExpand(along) ? 1.0f : 0.0f)};
}

LayoutSize LinearLayoutGroup::GetLayoutSize(int along) const {
    const auto children = Children();
    LayoutSize total{0, 0, 0};
    for (const Transform* child : children) {
        const LayoutSize size = SizeOf(*child, along);
        // Sizes add up along the group's own axis, while across it the largest child counts.
        // Children of 50, 30 and 20 need 100 along and 50 across, before padding and spacing.
        const auto add = [&](float& sum, float value) { sum = along == axis ? sum + value : std::max(sum, value); };
        add(total.minimum, size.minimum);
        add(total.preferred, size.preferred);
        add(total.flexible, size.flexible);
    }
    float around = static_cast<float>(padding.Both(along));
    // The check for an empty list also keeps the unsigned size() - 1 from wrapping around.
    if (along == axis && !children.empty()) around += spacing * static_cast<float>(children.size() - 1);
    return {total.minimum + around, total.preferred + around, total.flexible};
}

void LinearLayoutGroup::OnLayout(int along) {
    const float room = Room(along);
    // Gives the child this space as its size, or aligns it within the space if the group does not control sizes.
    const auto place = [&](Transform& child, float start, float given) {
        if (Controls(along)) return Place(child, along, start, given);
        const float size = Along(child.Size(), along);
        // The child keeps its size and is aligned in its space: 40 in a space of 100, centred,
        // begins 30 after start.
        Place(child, along, start + Aligned(along, given - size), size);
    };
    if (along != axis) {
        for (Transform* child : Children()) {
            const LayoutSize size = SizeOf(*child, along);
            // Across the axis a flexible child fills the room, and another takes its preferred
            // size as far as it fits. Neither gets less than its minimum, so a minimum of 120
            // overflows a room of 100.
            const float given = size.flexible > 0 ? std::max(room, size.minimum)
                                                  : std::max(std::min(room, size.preferred), size.minimum);
            place(*child, Start(along, given), given);
        }
        return;
    }
    LayoutSize total = GetLayoutSize(along);
    // Room already excludes the padding, so it is taken out of the totals as well; the spacing
    // stays in them.
    total.minimum -= static_cast<float>(padding.Both(along));
    total.preferred -= static_cast<float>(padding.Both(along));
    const float left = room - total.preferred;
    const float share = left > 0 && total.flexible > 0 ? left / total.flexible : 0;
    // Tells how far the children can grow from minimum to preferred size. Totals of 60 and 100 in
    // a room of 80 give 0.5, so each child gets the middle between its two sizes. Equal totals
    // give 1 instead of a division by zero.
    const float fullness =
        total.preferred > total.minimum ? Clamp01((room - total.minimum) / (total.preferred - total.minimum)) : 1;
    // If flexible children take up the rest, the row fills the room and alignment has no effect.
    // Otherwise the length it really occupies is aligned.
    float position = Start(along, share > 0 ? room : std::max(std::min(room, total.preferred), total.minimum));
    for (Transform* child : Children()) {
        const LayoutSize size = SizeOf(*child, along);
        const float given = Lerp(size.minimum, size.preferred, fullness) + size.flexible * share;
        place(*child, position, given);
        position += given + spacing;
    }
}

void GridLayoutGroup::Describe(Description<GridLayoutGroup>& d) {
    using D = GridLayoutGroup;
    d.Base<LayoutGroup>()
        .Fields<&D::cellSize, &D::spacing, &D::startCorner, &D::startAxis, &D::constraint, &D::constraintCount,
                &D::alignsLastRow>();
}

std::size_t GridLayoutGroup::Stamp() const {
    return StampOf(LayoutGroup::Stamp(), cellSize.x, cellSize.y, spacing.x, spacing.y, startCorner, startAxis,
                   constraint, constraintCount, alignsLastRow);
}

GridLayoutGroup::Shape GridLayoutGroup::ShapeOf(int cells, int flexibleColumns) const {
    if (cells <= 0) return {};
    // Rounds up, so 7 cells in lines of 3 need 3 lines.
    const auto needed = [&](int count) { return (cells + count - 1) / count; };
    // At least 1 avoids a division by zero, and more lines than cells would stay empty. The early
    // return guarantees that the upper bound is not below 1.
    const int fixed = std::clamp(constraintCount, 1, cells);
    const bool isHorizontal = startAxis == EGridAxis::Horizontal;
    if (constraint == EGridConstraint::FixedRowCount) {
        const int columns = needed(fixed);
        return {columns, isHorizontal ? needed(columns) : fixed};  // 4 cells in 3 rows of 2 leave the last one empty
    }
    const int columns = constraint == EGridConstraint::FixedColumnCount ? fixed : std::clamp(flexibleColumns, 1, cells);
    return {columns, needed(columns)};
}

GridLayoutGroup::Position GridLayoutGroup::PositionOf(int index, Shape shape) const {
    const bool isHorizontal = startAxis == EGridAxis::Horizontal;
    // Computed as if from the upper left, then mirrored for the other corners. In 3 columns and 2
    // rows, index 3 along rows is column 0 of row 1; from the upper right it becomes column 2.
    Position position{isHorizontal ? index % shape.columns : index / shape.rows,
                      isHorizontal ? index / shape.columns : index % shape.rows};
    if (startCorner == EGridCorner::UpperRight || startCorner == EGridCorner::LowerRight) {
        position.column = shape.columns - 1 - position.column;
    }
    if (startCorner == EGridCorner::LowerLeft || startCorner == EGridCorner::LowerRight) {
        position.row = shape.rows - 1 - position.row;
    }
    return position;
}

Vector2 GridLayoutGroup::SizeOf(Shape shape) const {
    const auto length = [&](int axis, int count) {
        // Without the lower limit, a count of 0 would subtract a gap.
        const auto cells = static_cast<float>(count), gaps = static_cast<float>(std::max(count - 1, 0));
        return static_cast<float>(padding.Both(axis)) + Along(cellSize, axis) * cells + Along(spacing, axis) * gaps;
    };
    return {length(0, shape.columns), length(1, shape.rows)};
}

LayoutSize GridLayoutGroup::GetLayoutSize(int axis) const {
    const int cells = static_cast<int>(Children().size());
    const auto size = [&](int columns) { return Along(SizeOf(ShapeOf(cells, columns)), axis); };
    // The width is known by now, so the height has no range: minimum and preferred are equal.
    if (axis == 1) return {size(ColumnsThatFit()), size(ColumnsThatFit()), 0};
    // Unless the constraint fixes the shape, the minimum is a single column and the preferred
    // width that of a nearly square grid: 7 cells give 3 columns.
    return {size(1), size(static_cast<int>(std::ceil(std::sqrt(static_cast<float>(cells))))), 0};
}

int GridLayoutGroup::ColumnsThatFit() const {
    const float columnWidth = cellSize.x + spacing.x;
    // The last column has no gap after it, so one spacing is added to the room: 320 with cells of
    // 100 and gaps of 10 gives 330 / 110 = 3. The small addition keeps rounding errors from losing
    // a column. ShapeOf raises results below 1.
    return columnWidth <= 0 ? 1 : static_cast<int>((Room(0) + spacing.x + 0.001f) / columnWidth);
}

void GridLayoutGroup::OnLayout(int axis) {
    const auto children = Children();
    const int count = static_cast<int>(children.size());
    const Shape shape = ShapeOf(count, ColumnsThatFit());
    const float size = Along(cellSize, axis), step = size + Along(spacing, axis);
    // SizeOf includes the padding, but Start adds it itself and expects the bare content.
    const float start = Start(axis, Along(SizeOf(shape), axis) - static_cast<float>(padding.Both(axis)));
    // With 7 cells in 3 columns and 3 rows, 2 places are missing, and the last row starts at index
    // 7 - (3 - 2) = 6.
    const int missing = shape.columns * shape.rows - count, lastRow = count - (shape.columns - missing);
    const bool movesLastRow = alignsLastRow && axis == 0 && startAxis == EGridAxis::Horizontal;
    for (int i = 0; i < count; ++i) {
        const Position position = PositionOf(i, shape);
        const auto before = static_cast<float>(axis == 0 ? position.column : position.row);
        // The empty places of the last row are its free room. Two missing at a step of 110,
        // centred, shift its cells by 110.
        const float shift = movesLastRow && i >= lastRow ? Aligned(0, static_cast<float>(missing) * step) : 0;
        Place(*children[static_cast<std::size_t>(i)], axis, start + shift + before * step, size);
    }
}

}
