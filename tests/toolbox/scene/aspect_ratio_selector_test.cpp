/*
 * Loads a view whose JSON holds a selector and reads the name of the one child that appears, which
 * tells the template that was taken. The screen must have its size before the view is
 * instantiated, because the choice is made then. A variant without a usable ratio, or an empty
 * list, leads to the default template.
 */
#include "toolbox/scene/aspect_ratio_selector.h"

#include <gtest/gtest.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "engine/ui/screen.h"

namespace quintara::toolbox {
namespace {

TEST(AspectRatioSelector, TakesTheVariantNearestToTheScreen) {
    // A screen of 1080 by 2160 has the ratio 0.5, which is 0.038 from 18:39 but 0.063 from 9:16,
    // so "b" wins. At 1000 by 1000 both variants are 0.5 away, and the earlier one is taken.
    struct {
        float width, height;
        const char* variants;
        const char* chosen;
    } cases[] = {
        {1080, 2160, R"({"Width": 9, "Height": 16, "Template": "a"}, {"Width": 18, "Height": 39, "Template": "b"})",
         "b"},
        {1000, 1000, R"({"Width": 1, "Height": 2, "Template": "a"}, {"Width": 3, "Height": 2, "Template": "b"})", "a"},
        {1080, 1920, R"({"Width": 1, "Height": 0, "Template": "a"})", "default"},
        {1080, 1920, "", "default"},
    };
    for (const auto& c : cases) {
        TestWorld world;
        TestAssets assets;
        engine::Classes::Register<AspectRatioSelector>();
        for (const std::string name : {"a", "b", "default"})
            assets.Write(name + ".json", R"({"name": ")" + name + "\"}");
        assets.Write("view.json", R"({"name": "View", "components": [{"type": "AspectRatioSelector",
            "defaultTemplate": "default", "parent": "@View", "templates": [)" +
                                      std::string(c.variants) + "]}]}");
        engine::The<engine::Screen>().SetSize({c.width, c.height});
        auto& view = engine::Instantiate(engine::The<engine::Assets>().LoadTemplate("view"));
        ASSERT_EQ(view.Children().size(), 1u);
        EXPECT_EQ(view.Children()[0]->name, c.chosen);
        EXPECT_EQ(view.Get<AspectRatioSelector>()->UsedAspectRatio(), c.width / c.height);
        // Asking again must not put a second child beside the first.
        view.Get<AspectRatioSelector>()->Instantiate();
        EXPECT_EQ(view.Children().size(), 1u);
    }
}

}
}
