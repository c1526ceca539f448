/*
 * Tests that a toggle shows one of two child objects according to its state, both as authored and
 * after calls by name.
 */
#include "toolbox/views/toggles.h"
#include "toolbox/views/view_test.h"

namespace quintara::toolbox {
namespace {

using engine::SceneObject;

using TogglesTest = ViewTest;

TEST_F(TogglesTest, TogglesShowTheirState) {
    SceneObject& object = Make(R"({
        "components": [{"type": "ToggleableSceneObject", "isActive": true, "activeState": "@On", "inactiveState": "@Off"}],
        "children": [{"name": "On", "active": false}, {"name": "Off"}]})");
    struct {
        const char* call;
        bool isOn;
    } cases[] = {{"", true}, {"Activate", true}, {"Deactivate", false}, {"Toggle", true}, {"Toggle", false}};
    // The rows share one object, so each starts from the state the row before left: the first
    // Toggle turns it on, the second off.
    for (const auto& c : cases) {
        EXPECT_EQ(object.Call(c.call), *c.call != 0);
        EXPECT_EQ(object.Find("On")->IsActive(), c.isOn) << c.call;
        EXPECT_EQ(object.Find("Off")->IsActive(), !c.isOn) << c.call;
    }
}

}
}
