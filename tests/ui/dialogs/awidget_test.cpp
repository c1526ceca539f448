/*
 * Follows widgets through their life by logging object names in a shared list, which each check
 * empties. Children come before their parents at the start, and each widget starts and ends at
 * most once.
 */
#include "ui/widgets/awidget.h"

#include <gmock/gmock.h>

#include "engine/scene_object.h"
#include "engine/test_world.h"

namespace quintara::ui {
namespace {

using engine::NewObject;

std::vector<std::string> happened;

class Widget : public AWidget {
protected:
    void InitializeWidget() override { happened.push_back(Object().name); }
    void DestroyWidget() override { happened.push_back(Object().name + " ends"); }
};

TEST(AWidget, IsInitializedOnceAfterThoseBelowItAndTornDownOnce) {
    TestWorld world;
    happened.clear();
    auto& panel = NewObject("panel");
    auto& widget = panel.Add<Widget>();
    auto& button = NewObject("button", &panel);
    button.Add<Widget>();
    NewObject("label", &button).Add<Widget>();
    auto& hidden = NewObject("hidden", &panel);
    hidden.SetActive(false);
    hidden.Add<Widget>();

    // The explicit call already initializes the widgets below, and the frame after it must not
    // repeat that. The hidden one is left out until it becomes active.
    widget.Initialize();
    world.Frames(1);
    EXPECT_THAT(std::exchange(happened, {}), testing::ElementsAre("label", "button", "panel"));
    hidden.SetActive(true);
    world.Frames(1);
    EXPECT_THAT(std::exchange(happened, {}), testing::ElementsAre("hidden"));

    widget.Destroy();
    EXPECT_EQ(widget.RectTransform(), nullptr);
    // "fresh" is destroyed before a frame has initialized it, so it must not log an end. The panel
    // was already torn down by hand and must not end a second time.
    NewObject("fresh", &panel).Add<Widget>();
    engine::Destroy(&panel);
    world.Frames(1);
    EXPECT_THAT(happened, testing::ElementsAre("panel ends", "button ends", "label ends", "hidden ends"));
}

}
}
