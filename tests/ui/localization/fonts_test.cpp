/*
 * Checks the lookup of font presets by id, and the way back from a font and material to an id.
 */
#include "ui/localization/fonts.h"

#include <gtest/gtest.h>

#include "engine/test_world.h"

namespace quintara::ui {
namespace {

TEST(FontDefinition, KnowsPresetsByTheirIds) {
    TestWorld world;
    auto& fonts = engine::The<engine::Assets>().Create<FontDefinition>();
    // Of two presets with one id the first counts.
    fonts.entries = {{"title", {"Heading"}}, {"title", {"Other"}}};
    EXPECT_EQ(fonts.GetPreset("title")->fontAsset, "Heading");
    EXPECT_EQ(fonts.GetPreset("")->fontAsset, "Text");
    EXPECT_FALSE(fonts.GetPreset("none", false));

    auto& ids = engine::The<engine::Assets>().Create<FontIdLookUpDefinition>();
    engine::Material purple;
    purple.name = "Purple";
    // Two ids for the same font and material: the later one, plain, is found.
    ids.SetFontId("old", {"Text"});
    ids.SetFontId("plain", {"Text"});
    ids.SetFontId("purple", {"Text", &purple});
    EXPECT_EQ(ids.GetFontId("Text", engine::Material::Default()), "plain");
    EXPECT_EQ(ids.GetFontId("Text", purple), "purple");
    EXPECT_EQ(ids.GetFontId("Heading", purple), "");
}

}
}
