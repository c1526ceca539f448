#include "toolbox/storage/asset_loader.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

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
    const auto folder = std::filesystem::temp_directory_path() / ("quintara-loader-" + std::to_string(getpid()));
    std::filesystem::create_directory(folder);
    std::ofstream(folder / "healing.json") << R"({"type": "Potion"})";
    engine::The<engine::Assets>().SetFolder(folder);

    const ResourcesAssetLoader loader;
    EXPECT_TRUE(loader.LoadAsset<Potion>("healing"));
    EXPECT_FALSE(loader.LoadAsset<Scroll>("healing"));
    EXPECT_FALSE(loader.LoadAsset<Potion>("missing"));
    EXPECT_THROW(loader.LoadAsset<Potion>("../healing"), engine::DataError);
    std::filesystem::remove_all(folder);
}

}
}
