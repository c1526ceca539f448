/*
 * Checks that a panel reports a touch twice, when the finger lands and when it lifts, and that it
 * counts as pressed only in between.
 */
#include "ui/widgets/clickable_panel.h"

#include <gmock/gmock.h>

#include "engine/ui/finger.h"

namespace quintara::ui {
namespace {

using engine::SceneObject;

using ClickablePanelTest = engine::TouchTest;

TEST_F(ClickablePanelTest, ClickablePanelTellsOfItsTouches) {
    SceneObject& object = AddPanel("panel", {100, 100, 300, 300});
    auto& panel = object.Add<ClickablePanel>();
    // Collects both events in one string, so their order is checked too.
    std::string told;
    panel.OnPointerDownEvent = [&] { told += "down "; };
    panel.OnClickedEvent = [&] { told += "click "; };
    finger.Down(object);
    EXPECT_TRUE(panel.IsPointerDown());
    finger.Up();
    EXPECT_FALSE(panel.IsPointerDown());
    EXPECT_EQ(told, "down click ");
}

}
}
