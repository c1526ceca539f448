/*
 * Layouts are filled with numbered rows, and the tests read back which rows have views, where the
 * cells lie and how large the content becomes. Rows enter through the model, the scroll position
 * decides which of them need a view, and the cell factory supplies it. List cells are measured
 * from the top of the content, so their y is negative, while grid cells are measured from its
 * middle. A world has to exist before TestList::Make, which creates scene objects.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/test_world.h"
#include "engine/ui/layout/layout_element.h"
#include "toolbox/layout/test_list.h"

namespace quintara::toolbox {
namespace {

using engine::EChildAlignment;
using engine::GridLayoutGroup;
using engine::Rect;
using engine::Vector2;
using engine::VerticalLayoutGroup;
using testing::ElementsAre;

TEST(DynamicLayout, OnlyTheVisibleOfTenThousandCellsHaveViews) {
    TestWorld world;
    auto list = TestList::Make();
    list.SetRows(10'000);
    EXPECT_EQ(list.Size(), (Vector2{400, 500'000}));
    // Reset after the first rows have appeared, so that the limit below counts just the views made
    // while scrolling.
    RowView::made = 0;
    for (const float position : {0.0f, 125.0f, 250'020.0f, 499'500.0f, 10.0f}) {
        list.Scroll(position);
        world.Frames(1);
        std::vector<int> expected;
        // A row counts as visible when it begins above the lower edge. At 125 these are rows 2 to
        // 12, since row 12 begins at 600 and the edge lies at 625.
        for (int i = static_cast<int>(position / 50); static_cast<float>(i) * 50 < position + 500; ++i) {
            expected.push_back(i);
        }
        EXPECT_EQ(list.ShownRows(), expected);
        // The focused cell lies under the middle of the viewport, and on a border the earlier one
        // wins: at position 0 the middle is 250, where rows 4 and 5 meet, and the result is 4.
        EXPECT_EQ(list.layout->GetFocusedCellIndex(), std::ceil((position + 250) / 50) - 1);
    }
    EXPECT_LE(RowView::made, 12);
}

TEST(DynamicLayout, ACellThatOnlyTouchesTheViewportIsNotVisible) {
    const TestWorld world;
    auto list = TestList::Make();
    list.SetRows(20);
    // Row 10 begins at 500, exactly on the lower edge, and gets no view.
    EXPECT_EQ(list.ShownRows().size(), 10u);
    // One unit of tolerance at the bottom lets in row 11, which begins at 550 when the list is
    // scrolled by 50. Row 0 ends exactly at the upper edge, where there is no tolerance, and stays
    // out. The scale of the canvas must not change this.
    list.layout->SetCullTolerance({0, 0, 0, 1});
    list.canvas.GetTransform().SetLocalScale({0.5f, 0.5f, 1});
    list.Scroll(50);
    EXPECT_THAT(list.ShownRows(), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11));
    EXPECT_EQ(list.layout->GetFocusedCellIndex(), 5);
}

TEST(DynamicLayout, FollowsItsModel) {
    const TestWorld world;
    auto list = TestList::Make();
    auto& model = list.Model();
    list.SetRows(3);
    const CellData first = model.GetCellData(0);
    // An index past the end appends. The same item now stands in the list twice, and RemoveCell
    // takes out both.
    model.InsertCell(99, first);
    EXPECT_THAT(list.ShownRows(), ElementsAre(0, 1, 2, 0));
    model.RemoveCell(first);
    EXPECT_THAT(list.ShownRows(), ElementsAre(1, 2));
    EXPECT_EQ(model.GetCellIndex(first), -1);
    model.ReplaceCellData(1, std::make_shared<Row>(Row{7}));
    model.Foreach<Row>([](int index, Row& row) {
        // Both numbers change, to 11 and 17, but the view of index 0 keeps showing 1 because the
        // callback returned false for it.
        row.number += 10;
        return index == 1;  // the view of the other is not told
    });
    EXPECT_THAT(list.ShownRows(), ElementsAre(1, 17));
    model.AddCell(nullptr);
    EXPECT_TRUE(model.IsLastCellVisible());
    model.ClearCells();
    EXPECT_THAT(list.ShownRows(), ElementsAre());
    EXPECT_EQ(list.Size().y, 0);
}

TEST(DynamicLayout, RemovesNothingWhenAnItemIsOfAnotherClass) {
    const TestWorld world;
    auto list = TestList::Make();
    list.SetRows(3);
    // The predicate would accept anything, so the throw has to come before the first removal for
    // the three rows to survive.
    EXPECT_THROW(list.Model().RemoveCells<std::string>([](auto*) { return true; }), engine::InvalidCastError);
    EXPECT_EQ(list.ShownRows().size(), 3u);
    list.Model().RemoveCells<Row>([](const Row* row) { return row->number != 1; });
    EXPECT_THAT(list.ShownRows(), ElementsAre(1));
}

TEST(DynamicLayout, ViewsMayChangeTheModelWhileTheyAppear) {
    struct {
        const char* what;
        std::function<void(CellModel&)> act;
        std::vector<int> expected;
    } cases[] = {
        {"one more", [](auto& model) { model.AddCell(std::make_shared<Row>(Row{9})); }, {0, 1, 2, 9}},
        {"another less", [](auto& model) { model.RemoveCell(model.GetCellData(0)); }, {1, 2}},
        {"its own end", [](auto& model) { model.RemoveCell(model.GetCellData(1)); }, {0, 2}},
        {"none", [](auto& model) { model.ClearCells(); }, {}},
    };
    for (const bool whenMade : {false, true}) {
        for (const auto& c : cases) {
            const TestWorld world;
            auto list = TestList::Make();
            int views = 0;
            const auto act = [&](RowView&) {
                // Acts exactly once, as the second view appears. The layout is still in the middle
                // of making views then and has to cope with cells being added or removed under it,
                // including the cell it is working on.
                if (++views == 2) c.act(list.Model());
            };
            if (whenMade)
                list.layout->CellFactory().SetCreationCallback<RowView>(act);
            else
                RowView::whenApplied = act;
            list.SetRows(3);
            // The function is static and refers to locals of this round, so it must be cleared
            // before they go out of scope.
            RowView::whenApplied = nullptr;
            EXPECT_EQ(list.ShownRows(), c.expected) << c.what << ", when made: " << whenMade;
        }
    }
}

TEST(DynamicListLayout, MeasuresItsCells) {
    struct {
        std::function<void(VerticalLayoutGroup&, engine::SceneObject& row)> settings;
        Rect second;
        float height;
    } cases[] = {
        {[](auto&, auto&) {}, {-150, -100, 300, 50}, 100},
        {[](auto& group, auto&) {
             // The order is left, right, top, bottom. The width is 400 - 10 - 30 = 360, the second
             // cell ends at 10 + 50 + 5 + 50 = 115, and the bottom padding of 7 makes 122.
             group.padding = {10, 30, 10, 7};
             group.spacing = 5;
             group.forceExpandWidth = true;
         },
         {-180, -115, 360, 50},
         122},
        {[](auto&, auto& row) {
             row.template Add<engine::LayoutElement>().preferred = {100, 20};
             auto& stronger = row.template Add<engine::LayoutElement>();
             // The higher priority decides the height of 40, while its zero width leaves the 100
             // of the other element in force.
             stronger.preferred = {0, 40};
             stronger.priority = 2;
         },
         {-50, -80, 100, 40},
         80},
    };
    for (const auto& c : cases) {
        const TestWorld world;
        auto list = TestList::Make();
        c.settings(list.GetGroup<VerticalLayoutGroup>(), list.row->Object());
        list.SetRows(2);
        EXPECT_EQ(list.Model().GetCellRect(1), c.second);
        EXPECT_EQ(list.Size().y, c.height);
    }
}

TEST(DynamicListLayout, ACellMayKnowItsSizeByItsData) {
    const TestWorld world;
    auto list = TestList::Make<DynamicListLayout, VerticalLayoutGroup, GrowingRowView>();
    list.SetRows(4);
    // The heights are 0, 10, 20 and 30, ten times the number of each row.
    EXPECT_EQ(list.Size().y, 60);
    EXPECT_EQ(list.Model().GetCellRect(3), (Rect{-150, -60, 300, 30}));
}

TEST(DynamicGridLayout, PlacesItsCellsWithinItsContent) {
    using enum engine::EGridConstraint;
    struct {
        engine::EGridConstraint constraint;
        int count, cells;
        EChildAlignment alignment;
        Vector2 size, firstCorner, lastCorner;
    } cases[] = {
        // cells are 10 x 20
        {FixedColumnCount, 4, 3, EChildAlignment::UpperLeft, {35, 28}, {-16.5f, -11}, {7.5f, -11}},
        {FixedColumnCount, 4, 9, EChildAlignment::UpperRight, {47, 74}, {-22.5f, 12}, {-22.5f, -34}},
        {FixedColumnCount, 4, 9, EChildAlignment::MiddleLeft, {47, 74}, {-22.5f, -34}, {-22.5f, 12}},
        {FixedRowCount, 0, 2, EChildAlignment::UpperLeft, {23, 28}, {-10.5f, -11}, {1.5f, -11}},
        {Flexible, 0, 0, EChildAlignment::UpperLeft, {1, 8}, {}, {}},
    };
    for (const auto& c : cases) {
        const TestWorld world;
        auto list = TestList::Make<DynamicGridLayout, GridLayoutGroup>();
        auto& group = list.GetGroup<GridLayoutGroup>();
        group.cellSize = {10, 20};
        group.spacing = {2, 3};
        group.padding = {1, 0, 5, 3};
        group.constraint = c.constraint;
        group.constraintCount = c.count;
        group.childAlignment = c.alignment;
        list.SetRows(c.cells);
        list.layout->UpdateLayout();
        EXPECT_EQ(list.Size(), c.size);
        EXPECT_EQ(list.Model().GetCellRect(0).Min(), c.firstCorner);
        EXPECT_EQ(list.Model().GetCellRect(c.cells - 1).Min(), c.lastCorner);
    }
}

TEST(LayoutGroupList, LetsItsGroupPlaceTheCellsAndRest) {
    TestWorld world;
    auto list = TestList::Make<LayoutGroupList>();
    list.SetRows(3);
    const auto places = [&] {
        std::vector<float> found;
        for (const auto* view : list.content.GetAllBelow<RowView>()) {
            found.push_back(view->GetTransform().AnchoredPosition().y);
        }
        return found;
    };
    for (int i = 0; i < 2; ++i) {
        world.Frames(1);
        // The group is switched off once it has placed the cells. The second round shows that a
        // visibility update does not disturb the places.
        EXPECT_FALSE(list.GetGroup<VerticalLayoutGroup>().IsEnabled());
        EXPECT_THAT(places(), ElementsAre(-25, -75, -125));
        list.layout->UpdateVisibility();
    }
    list.Model().RemoveCell(list.Model().GetCellData(0));
    world.Frames(1);
    EXPECT_THAT(places(), ElementsAre(-25, -75));
}

}
}
