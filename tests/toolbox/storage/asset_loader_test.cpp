/*
 * Looks up assets by type and by a path below the loader's folder. An absent asset or one of
 * another type gives an empty result, while a path that leads out of the folder throws.
 */
#include "toolbox/storage/asset_loader.h"

#include <gtest/gtest.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::toolbox {
namespace {

class Potion : public engine::Asset {
public:
    static void Describe(engine::Description<Potion>& d) { d.Base<engine::Asset>(); }
};
class Scroll : public Potion {};

TEST(ResourcesAssetLoader, FindsAssetsOfTheTypeBelowTheFolder) {
    TestWorld world;
    engine::Classes::Register<Potion>();
    TestAssets assets;
    assets.Write("healing.json", R"({"type": "Potion"})");

    const ResourcesAssetLoader loader;
    EXPECT_TRUE(loader.LoadAsset<Potion>("healing"));
    // The file exists but holds a Potion, and the base type does not pass for the derived one.
    EXPECT_FALSE(loader.LoadAsset<Scroll>("healing"));
    EXPECT_FALSE(loader.LoadAsset<Potion>("missing"));
    EXPECT_THROW(loader.LoadAsset<Potion>("../healing"), engine::DataError);
}

}
}
