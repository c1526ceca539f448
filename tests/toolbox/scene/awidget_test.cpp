/*
 * Records in one shared list when widgets are set up and torn down, and compares the order with
 * the tree of objects. Setup runs from the leaves upward, teardown from the top down. Taking the
 * list with std::exchange empties it, so the next check sees new entries alone.
 */
#include "toolbox/scene/awidget.h"

#include <gmock/gmock.h>

#include "engine/scene_object.h"
#include "engine/test_world.h"

namespace quintara::toolbox {
namespace {

using engine::NewObject;

std::vector<std::string> widgetCourse;

class Widget : public AWidget {
protected:
    void InitializeWidget() override { widgetCourse.push_back(Object().name); }
    void DestroyWidget() override { widgetCourse.push_back(Object().name + " ends"); }
};

TEST(AWidget, IsInitializedOnceAfterThoseBelowItAndTornDownOnce) {
    TestWorld world;
    widgetCourse.clear();
    auto& panel = NewObject("panel");
    auto& widget = panel.Add<Widget>();
    auto& button = NewObject("button", &panel);
    button.Add<Widget>();
    NewObject("label", &button).Add<Widget>();
    auto& hidden = NewObject("hidden", &panel);
    // Setup passes over an inactive object and catches up in the frame after its activation.
    hidden.SetActive(false);
    hidden.Add<Widget>();

    widget.Initialize();
    world.Frames(1);
    EXPECT_THAT(std::exchange(widgetCourse, {}), testing::ElementsAre("label", "button", "panel"));
    hidden.SetActive(true);
    world.Frames(1);
    EXPECT_THAT(std::exchange(widgetCourse, {}), testing::ElementsAre("hidden"));

    // This counts as the widget's one teardown: destroying its object below adds no second "panel
    // ends".
    widget.Destroy();
    EXPECT_EQ(widget.RectTransform(), nullptr);
    // Destroyed before a frame could set it up, so it leaves no entry, not even an ending.
    NewObject("fresh", &panel).Add<Widget>();
    engine::Destroy(&panel);
    world.Frames(1);
    EXPECT_THAT(widgetCourse, testing::ElementsAre("panel ends", "button ends", "label ends", "hidden ends"));
}

}
}
