/*
 * Places one label at a time in a rectangle of a given size, lets a frame pass and compares the
 * first complaint of FindMisfits with the expected one. The cases change the rectangle, wrapping
 * and smallest size around the same words.
 */
#include "ui/misfits.h"

#include "engine/ui/finger.h"

namespace quintara::ui {
namespace {

using MisfitsTest = engine::TouchTest;

TEST_F(MisfitsTest, FindsTextsThatDoNotFit) {
    const struct {
        engine::Rect place;
        const char *label, *misfit;
    } cases[] = {
        {{100, 100, 400, 40}, R"({"text": "Two words"})", ""},
        {{100, 100, 130, 100}, R"({"text": "Two words"})", ""},
        {{100, 100, 130, 40}, R"({"text": "Two words", "smallestSize": 12})", ""},
        {{100, 100, 130, 40}, R"({"text": "Two words"})", "is larger than its rectangle"},
        {{100, 100, 130, 100}, R"({"text": "Two words", "wraps": false})", "is larger than its rectangle"},
        {{100, 100, 200, 400}, R"({"text": "Zauberspruchbaum"})", "is broken inside a word"},
        {{900, 100, 400, 40}, R"({"text": "Two words"})", "leaves the safe area"},
    };
    for (const auto& [place, label, misfit] : cases) {
        engine::SceneObject& object = AddPanel("text", place);
        FromJson(object.Add<engine::Label>(), label);
        world.Frames(1);
        const auto found = FindMisfits(object);
        // A complaint has the form path: 'text' misfit, so the misfit begins two characters after
        // the last quote that a space follows.
        EXPECT_EQ(found.empty() ? "" : found[0].substr(found[0].rfind("' ") + 2), misfit) << label;
    }
}

}
}
