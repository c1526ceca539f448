#pragma once

#include "engine/ui/layout/layout.h"

namespace quintara::engine {

// Widths at the four sides of something.
struct Edges {
    int left = 0, right = 0, top = 0, bottom = 0;

    static void Describe(Description<Edges>& d);
    friend bool operator==(const Edges&, const Edges&) = default;

    int Before(int axis) const { return axis == 0 ? left : top; }
    int Both(int axis) const { return axis == 0 ? left + right : top + bottom; }
};

enum class EChildAlignment {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};

// Places the active children of its object, in their order.
class LayoutGroup : public LayoutPart, public ILayoutElement, public ILayoutController {
public:
    static void Describe(Description<LayoutGroup>& d);

    Edges padding;
    EChildAlignment childAlignment = EChildAlignment::UpperLeft;

protected:
    std::size_t Stamp() const override;

    std::vector<Transform*> Children() const;
    float Room(int axis) const;  // the size without the padding
    // The offset from the upper left corner at which an element of this size begins, according to `childAlignment`.
    float Start(int axis, float size) const;
    float Aligned(int axis, float freeRoom) const;
    static void Place(Transform& child, int axis, float start, float size);
};

// A row or a column. Children keep their size unless the group controls it. Then they get the size that their
// components prefer, or 0 if none specifies one. With "force expand", all share the space that is left over.
class LinearLayoutGroup : public LayoutGroup {
public:
    static void Describe(Description<LinearLayoutGroup>& d);

    float spacing = 0;
    bool controlsWidth = false;
    bool controlsHeight = false;
    bool forceExpandWidth = false;
    bool forceExpandHeight = false;

    int Axis() const { return axis; }
    bool ForcesExpand(int along) const { return along == 0 ? forceExpandWidth : forceExpandHeight; }

    LayoutSize GetLayoutSize(int along) const override;
    void OnLayout(int along) override;

protected:
    explicit LinearLayoutGroup(int axis) : axis(axis) {}
    std::size_t Stamp() const override;

private:
    bool Controls(int along) const { return along == 0 ? controlsWidth : controlsHeight; }
    LayoutSize SizeOf(const Transform& child, int along) const;

    int axis;
};

class HorizontalLayoutGroup : public LinearLayoutGroup {
public:
    static void Describe(Description<HorizontalLayoutGroup>& d);
    HorizontalLayoutGroup() : LinearLayoutGroup(0) {}
};

class VerticalLayoutGroup : public LinearLayoutGroup {
public:
    static void Describe(Description<VerticalLayoutGroup>& d);
    VerticalLayoutGroup() : LinearLayoutGroup(1) {}
};

enum class EGridCorner { UpperLeft, UpperRight, LowerLeft, LowerRight };
enum class EGridAxis { Horizontal, Vertical };
enum class EGridConstraint { Flexible, FixedColumnCount, FixedRowCount };

// Cells of one size. Without a fixed number of columns or rows there are as many columns as fit.
class GridLayoutGroup : public LayoutGroup {
public:
    static void Describe(Description<GridLayoutGroup>& d);

    Vector2 cellSize{100, 100};
    Vector2 spacing;
    EGridCorner startCorner = EGridCorner::UpperLeft;
    EGridAxis startAxis = EGridAxis::Horizontal;
    EGridConstraint constraint = EGridConstraint::Flexible;
    int constraintCount = 1;
    bool alignsLastRow = false;  // aligns the last row separately if it has fewer cells

    struct Shape {
        int columns = 0, rows = 0;
    };
    struct Position {
        int column = 0, row = 0;  // from the upper left corner
    };
    Shape ShapeOf(int cells, int flexibleColumns) const;
    Position PositionOf(int index, Shape shape) const;
    Vector2 SizeOf(Shape shape) const;  // padding included

    LayoutSize GetLayoutSize(int axis) const override;
    void OnLayout(int axis) override;

protected:
    std::size_t Stamp() const override;

private:
    int ColumnsThatFit() const;
};

}
