/*
 * Tests a layouter that arranges its list on request and otherwise leaves it alone until automatic
 * layouting is switched on.
 */
#include "toolbox/views/ui_layouter.h"
#include "engine/animation/animated_property.h"
#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::SceneObject;

using UILayouterTest = ViewTest;

TEST_F(UILayouterTest, ALayouterWorksOnlyWhenAsked) {
    SceneObject& object = Make(R"({
        "name": "List", "transform": {"size": [100, 100]},
        "components": [{"type": "VerticalLayoutGroup"}, {"type": "UILayouter", "layoutGroup": "@List"}],
        "children": [{"transform": {"size": [100, 20]}}, {"transform": {"size": [100, 20]}}]})");
    auto& layouter = *object.Get<UILayouter>();
    const auto& last = object.Children()[1]->GetTransform();
    world.Frames(1);
    EXPECT_EQ(last.LocalPosition().y, 0);
    layouter.RebuildLayout();
    EXPECT_EQ(last.LocalPosition().y, 20);
    // The rebuild leaves the group disabled, which is why the new height below has no effect until
    // EnableAutoLayouting: the last child stays at 20, then moves down by the added 20 to 0.
    EXPECT_FALSE(object.Get<engine::LayoutGroup>()->IsEnabled());
    object.Children()[0]->GetTransform().SetHeight(40);
    world.Frames(1);
    EXPECT_EQ(last.LocalPosition().y, 20);
    layouter.EnableAutoLayouting();
    world.Frames(1);
    EXPECT_EQ(last.LocalPosition().y, 0);
}

}
}
