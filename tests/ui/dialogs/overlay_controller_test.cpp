/*
 * Checks that ToggleOverlaySignal switches the activity indicator and the interaction blocker
 * separately. A small scene file wires both to child objects, and the test reads their active
 * flags after each signal.
 */
#include "ui/dialogs/overlay_controller.h"

#include <gmock/gmock.h>

#include "core/messaging/global_context.h"
#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::ui {
namespace {

using core::GlobalContext::GetSignal;

TEST(OverlayController, SwitchesWhatTheSignalMentions) {
    TestWorld world;
    TestAssets files;
    engine::Classes::Register<OverlayController>();
    files.Write("scenes/Menu.json", R"({"objects": [{"name": "Overlay", "components": [
        {"type": "OverlayController", "activityIndicator": "@Wait", "interactionBlocker": "@Lock"}],
        "children": [{"name": "Wait"}, {"name": "Lock"}]}]})");
    engine::The<engine::SceneSystem>().Load("Menu");
    world.Frames(1);
    // The children keep the order of the file: parts[0] is the indicator "Wait", parts[1] the
    // blocker "Lock".
    const auto& parts = engine::The<engine::SceneSystem>().FindScene("Menu")->Roots()[0]->Children();
    const struct {
        std::optional<bool> indicator, blocker;
        const char* shown;
    } cases[] = {{{}, {}, "00"}, {{}, true, "01"}, {true, {}, "11"}, {false, false, "00"}};
    // The cases build on each other. The third mentions only the indicator and still expects "11",
    // because the blocker stays on from the second.
    for (const auto& [indicator, blocker, shown] : cases) {
        GetSignal<ToggleOverlaySignal>().Dispatch(indicator, blocker);
        EXPECT_EQ(std::to_string(parts[0]->IsActive()) + std::to_string(parts[1]->IsActive()), shown);
    }
}

}
}
