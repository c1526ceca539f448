/*
 * Checks a list that shows only part of its entries, together with its scroller and the helper
 * that widens the culling area. The fixture wires list and scroller to one layout through their
 * authored fields and then initialises the list, and it collects the counts the scroller reports.
 * Entries are shared pointers, and the tests tell apart an entry that is the same object from one
 * that merely has the same number.
 */
#include "ui/lists/dynamic_list.h"

#include <gmock/gmock.h>

#include "engine/test_world.h"
#include "toolbox/layout/test_list.h"
#include "ui/lists/dynamic_list_preload.h"

namespace quintara::ui {
namespace {

using testing::ElementsAre;
using toolbox::Author;
using toolbox::Row;
using toolbox::RowView;

// Counts the renderers in use, up on creation and down on release, so a test can see that none is
// left after Clear.
class RowList : public DynamicListWidget<std::shared_ptr<Row>, RowView> {
public:
    static void Describe(engine::Description<RowList>& d) {
        d.Base<DynamicListWidget<std::shared_ptr<Row>, RowView>>();
    }
    int views = 0;

protected:
    void OnRendererCreated(RowView&) override { ++views; }
    void OnRendererReleased(RowView&) override { --views; }
};

// Rows of 50 in a view of 500.
class DynamicListTest : public testing::Test {
protected:
    DynamicListTest() {
        engine::Classes::Register<RowList, DynamicListScroller, DynamicListPreload, ScrollRectScroller>();
        view.SetContent(cells.content.GetTransform());
        view.SetScrollable(false, true);
        Author(scroller, "layout", engine::Ref(cells.layout));
        Author(list, "layout", engine::Ref(cells.layout));
        Author(list, "scroller", engine::Ref(&scroller));
        // Comes after the fields are set, since the list needs its layout and scroller by then.
        list.Initialize();
        scroller.EntryCountChanged.Add([this](int count) { counts.push_back(count); });
    }

    static std::shared_ptr<Row> NewRow(int number) { return std::make_shared<Row>(Row{number}); }

    TestWorld world;
    toolbox::TestList cells = toolbox::TestList::Make();
    engine::ScrollView& view = cells.viewport.Add<engine::ScrollView>();
    DynamicListScroller& scroller = cells.viewport.Add<DynamicListScroller>();
    RowList& list = cells.canvas.Add<RowList>();
    std::vector<int> counts;
};

TEST_F(DynamicListTest, ReportsEachChangeOnce) {
    const auto one = NewRow(1), two = NewRow(2);
    list.SetEntries({one, two});
    list.AddCell(one);
    list.InsertCell(0, NewRow(3));
    // Five is beyond the four entries. The call throws and reports no count.
    EXPECT_THROW(list.InsertCell(5, one), engine::OutOfRangeError);
    EXPECT_THAT(cells.ShownRows(), ElementsAre(3, 1, 2, 1));
    EXPECT_EQ(list.views, 4);
    // The list holds this pointer twice, and both entries go.
    list.RemoveCell(one);
    EXPECT_THAT(cells.ShownRows(), ElementsAre(3, 2));
    // Changing the data alone redraws nothing. The new Row in the next call has the same number
    // but is another object, so it matches no entry; the predicate finds the entry by its content
    // and the view turns to 5.
    two->number = 5;
    list.UpdateCell(NewRow(5));
    EXPECT_THAT(cells.ShownRows(), ElementsAre(3, 2));
    list.UpdateCell([](const Row& row) { return row.number == 5; });
    EXPECT_THAT(cells.ShownRows(), ElementsAre(3, 5));
    list.Clear();
    EXPECT_THAT(counts, ElementsAre(2, 3, 4, 3, 0));
    EXPECT_EQ(list.views, 0);
    EXPECT_EQ(list.GetFocusedData(), nullptr);
}

TEST_F(DynamicListTest, BringsEntriesToTheMiddle) {
    std::vector<std::shared_ptr<Row>> rows;
    for (int i = 0; i < 100; ++i) rows.push_back(NewRow(i));
    list.SetEntries(rows);
    // Runs a frame first, because scrolling reaches the layout with the next one. It needs a
    // filled list: the focused data of an empty one is null.
    const auto focused = [&] {
        world.Frames(1);
        return list.GetFocusedData()->number;
    };
    list.Focus([](const Row& row) { return row.number == 50; }, {});
    EXPECT_EQ(focused(), 50);
    // Neither a predicate without a match nor a row that is not in the list moves it, although
    // rows[1] has the number 1 too.
    list.Focus([](const Row&) { return false; }, {});
    scroller.ScrollToData(NewRow(1), {});
    EXPECT_EQ(focused(), 50);
    scroller.ScrollToData(rows[70], {.duration = 0.1f});
    world.Frames(20);
    EXPECT_EQ(focused(), 70);
    scroller.ScrollToBottom({});
    world.Frames(1);
    EXPECT_TRUE(list.Layout().Model().IsLastCellVisible());
}

TEST_F(DynamicListTest, LooksAheadInTheDirectionOfTheScrolling) {
    auto& preload = cells.canvas.Add<DynamicListPreload>();
    Author(preload, "layout", engine::Ref(cells.layout));
    Author(preload, "scroller", engine::Ref(&scroller));
    // Set before the preload is initialised, as this is the margin it must return to.
    list.Layout().SetCullTolerance({50, 50, 50, 50});
    preload.Initialize();
    view.SetScrollable(true, true);
    view.SetVelocity({-3000, 9000});
    view.OnValueChanged({});
    // Two edges grow, to 350 and 650, and the opposite ones keep their 50. At rest the four are 50
    // again, so the extra is not added up from call to call.
    EXPECT_EQ(list.Layout().CullTolerance(), (engine::Edges{50, 350, 50, 650}));
    view.SetVelocity({});
    view.OnValueChanged({});
    EXPECT_EQ(list.Layout().CullTolerance(), (engine::Edges{50, 50, 50, 50}));
}

}
}
