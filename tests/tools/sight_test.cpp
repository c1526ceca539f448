/*
 * Checks how Sight finds things on the screen by a pattern of text or object names. One scene
 * contains the cases, and a table says for each pattern whether See gives a point and whether
 * Reach does, or which problem it reports. The two can differ: a disabled button or one behind
 * clear glass is seen but can't be tapped.
 */
#include "drive/sight.h"

#include <gmock/gmock.h>

#include "engine/scenes.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::drive {
namespace {

using engine::The;

// Each row of the screen holds one case. The lower half lies under a shade.
constexpr char sightScene[] = R"({"objects": [{"name": "Screen", "components": [{"type": "Canvas"}], "children": [
  {"name": "Shop", "transform": {"position": [-300, 700]}, "children": [{"template": "button"}]},
  {"name": "Chest", "transform": {"position": [300, 700]}, "children": [{"template": "button"}]},
  {"name": "Locked", "template": "button", "transform": {"position": [0, 500]},
   "components": [{"type": "Button", "interactable": false}], "children": [{"name": "Text", "components": [{"type": "Label", "text": "Sell"}]}]},
  {"name": "Count", "transform": {"position": [0, 400], "size": [900, 80]}, "components": [{"type": "Label", "text": "<b>3/5</b>\nkeys?"}]},
  {"name": "Blocked", "template": "button", "transform": {"position": [0, 300]}, "children": [{"name": "Text", "components": [{"type": "Label", "text": "Open"}]}]},
  {"name": "Glass", "transform": {"position": [0, 300], "size": [400, 100]}, "components": [{"type": "Image", "color": [0, 0, 0, 0.2]}]},
  {"name": "List", "transform": {"position": [0, 150], "size": [400, 100]}, "components": [{"type": "Mask"}], "children": [
    {"name": "Peeking", "template": "button", "transform": {"position": [250, 0]}, "children": [{"name": "Text", "active": false}]},
    {"name": "Scrolled", "template": "button", "transform": {"position": [400, 0]}}]},
  {"name": "Faded", "components": [{"type": "CanvasGroup", "alpha": 0}], "children": [{"template": "button"}]},
  {"name": "Far", "template": "button", "transform": {"position": [900, 0]}},
  {"name": "High", "template": "button", "transform": {"position": [0, 920]}},
  {"name": "Dimmed", "template": "button", "transform": {"position": [0, -500]}},
  {"name": "Shade", "transform": {"position": [0, -500], "size": [1080, 800]}, "components": [{"type": "Image", "color": [0, 0, 0, 0.7]}]}
]}]})";

TEST(Sight, TellsWhatCanBeSeenAndTappedAndWhyNot) {
    TestWorld world;
    TestAssets assets;
    // The scene uses the button template by name, so both files must be written before Load.
    assets.Write("scenes/Cases.json", sightScene);
    assets.Write("button.json", R"({"name": "Button", "transform": {"size": [200, 80]},
        "components": [{"type": "Image"}, {"type": "Button"}],
        "children": [{"name": "Text", "transform": {"size": [200, 80]}, "components": [{"type": "Label", "text": "Buy"}]}]})");
    // The scene's origin is the middle of the screen, so y 920 is 1880 from the bottom, above the
    // usable 1820, and x -300 is pixel 240. The half width of 540 leaves the button at x 900
    // outside.
    The<engine::Screen>().Set({1080, 1920}, 400, {0, 0, 1080, 1820});
    The<engine::SceneSystem>().Load("Cases");
    world.Frames(2);

    // A name before the slash narrows the search to that object, #2 picks the second match, and a
    // part of a text such as Bu is no match. Markup and the line break in a label are evened out,
    // so it is found as "3/5 keys?". Buy finds two because the hidden ones are left out.
    const struct {
        const char* pattern;
        bool isSeen;
        const char* problem;  // why it can't be tapped; null if it can
        float x = 0;          // where it lands when there is none
    } cases[] = {
        {"Buy", true, "is there 2 times"},
        {"Shop/Buy", true, nullptr, 240},
        {"Screen/Chest/Button", true, nullptr, 840},
        {"Buy #2", true, nullptr, 840},
        {"Buy #3", false, "only 2"},
        {"Bu", false, "no text or object"},
        {"Sell", true, "is disabled"},
        {"3/5 keys?", true, "nothing that reacts"},
        {"Count/3/*", true, "nothing that reacts"},
        {"Open", true, "the touch goes to Screen/Glass"},
        {"Peeking", true, nullptr, 700},
        {"Scrolled", false, "out of view"},
        {"Faded/Buy", false, "is transparent"},
        {"Far", false, "is off screen"},
        {"High/Buy", false, "under the notch"},
        {"Dimmed/Buy", false, "is covered by Screen/Shade"},
    };
    const Sight sight;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.pattern);
        EXPECT_EQ(sight.See(c.pattern).point.has_value(), c.isSeen);
        const Sight::Found found = sight.Reach(c.pattern);
        // The assertion ends the test on a mismatch, since the point is dereferenced below.
        ASSERT_EQ(found.point.has_value(), !c.problem) << found.problem;
        // Peeking spans 150 to 350 but the mask ends at 200. Its visible part has its middle at
        // 175, which is pixel 715 and within 20 of the expected 700.
        if (c.problem)
            EXPECT_THAT(found.problem, testing::HasSubstr(c.problem));
        else
            EXPECT_NEAR(found.point->x, c.x, 20);
    }
    EXPECT_EQ(sight.Controls().size(), 5u) << "two that buy, a locked one, one that peeks out, and an invisible one";
}

}
}
