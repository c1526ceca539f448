/*
 * Checks that a ListController keeps the cells on screen in step with its model, and that the cell
 * factory reports to the callbacks set on it. The factory makes cells from a template, the
 * controller fills them from the model and listens for changes, and the tests read the result from
 * the children of the container.
 */
#include "ui/lists/list_controller.h"

#include <gmock/gmock.h>

#include "engine/test_world.h"

namespace quintara::ui {
namespace {

using testing::ElementsAre;

// Keeps what it last showed, and goes back to 0 on release so that a stale number cannot pass for
// a current one.
struct NumberCell : ListCellRenderer<int> {
    static void Describe(engine::Description<NumberCell>& d) { d.Base<ListCellRenderer<int>>(); }
    void Initialize() override { ++initialized; }
    void OnDataUpdated() override { shown = CellData(); }
    void OnReleased() override { shown = 0; }

    int initialized = 0;
    int shown = 0;
};
struct OtherNumberCell : NumberCell {
    static void Describe(engine::Description<OtherNumberCell>& d) { d.Base<NumberCell>(); }
};

class ListControllerTest : public testing::Test {
protected:
    ListControllerTest() { engine::Classes::Register<NumberCell, OtherNumberCell>(); }

    std::vector<int> Shown() const {  // as the screen has them, which must be the order of the model
        std::vector<int> shown;
        for (const auto& child : container.Children()) {
            // Inactive children are not on the screen and are skipped.
            if (child->IsActive()) shown.push_back(child->Get<NumberCell>()->shown);
        }
        return shown;
    }

    TestWorld world;
    engine::SceneObject& container = engine::NewObject("list");
    std::shared_ptr<TemplateListCellFactory<int>> factory =
        std::make_shared<TemplateListCellFactory<int>>(&engine::NewObject("cell").Add<NumberCell>(), container, 10);
    DefaultListModel<int> model;
};

TEST_F(ListControllerTest, FollowsItsModel) {
    // Filled before the controller exists, which must show what is already there.
    model.AddAll({1, 2, 3});
    ListController<int> controller(factory, &model);
    EXPECT_THAT(Shown(), ElementsAre(1, 2, 3));
    model.Remove(2);
    // Nine is not in the model, and neither -1 nor 2 is an index of its two elements. Since each
    // call returns false, the chain runs all three.
    EXPECT_FALSE(model.Remove(9) || model.RemoveAt(-1) || model.RemoveAt(2));
    EXPECT_THAT(Shown(), ElementsAre(1, 3));
    model.Add(4);
    EXPECT_EQ(controller.GetRenderer([](int number) { return number == 4; }), controller.GetRenderer(2));
    EXPECT_EQ(controller.GetRenderer(3), nullptr);

    model.SetElements({7, 8});
    EXPECT_THAT(Shown(), ElementsAre(7, 8));
    // Showing new data must not initialise a cell again.
    EXPECT_EQ(dynamic_cast<NumberCell*>(controller.GetRenderer(0))->initialized, 1);
    model.AddAll({9, 10});
    // Each removal shifts the rest: 7, 8, 9, 10 becomes 8, 9, 10 and then 9, 10.
    model.RemoveAt(0);
    model.RemoveAt(0);
    model.Add(11);
    EXPECT_THAT(Shown(), ElementsAre(9, 10, 11));
    model.Sort(std::greater());
    model.UpdateAllElements();
    EXPECT_THAT(Shown(), ElementsAre(9, 10, 11));

    DefaultListModel<int> other;
    other.AddAll({5, 6});
    controller.SetListModel(&other);
    // The controller has let go of this model, so the 12 must not appear. The same holds for the 7
    // after Dispose.
    model.Add(12);
    EXPECT_THAT(Shown(), ElementsAre(5, 6));
    controller.Dispose();
    other.Add(7);
    EXPECT_THAT(Shown(), ElementsAre());
    EXPECT_THROW(controller.SetCellFactory(nullptr), engine::MissingArgumentError);
}

TEST_F(ListControllerTest, FactoryTellsOfRenderersOfAClass) {
    std::vector<std::string> told;
    // The cell is a NumberCell and not of this derived class, so the callback must stay silent.
    factory->SetRendererCreatedCallback<OtherNumberCell>([&](OtherNumberCell&) { told.push_back("wrong"); });
    factory->SetRendererReleasedCallback<NumberCell>([&](NumberCell&) { told.push_back("released"); });
    model.Add(1);
    ListController<int>(factory, &model).Dispose();
    EXPECT_THAT(told, ElementsAre("released"));
}

}
}
