/*
 * Writes small JSON files and asks for them by path and type, so that a load succeeds only if the
 * file can supply the type asked for.
 */
#include <gmock/gmock.h>

#include "app/assets/asset_loading_service.h"
#include "app/context/definition.h"
#include "app/core_services.h"
#include "engine/test_assets.h"
#include "engine/ui/input/keyboard.h"
#include "engine/ui/screen.h"

namespace quintara::app {
namespace {

class AssetLoadingServiceTest : public testing::Test {
protected:
    StoringWorld world;
};

class LoadedDefinition : public ADefinition {
public:
    static void Describe(engine::Description<LoadedDefinition>& d) { d.Base<ADefinition>(); }
};

TEST_F(AssetLoadingServiceTest, AssetsLoadByPathAndKind) {
    engine::Classes::Register<LoadedDefinition>();
    TestAssets files;
    files.Write("a.json", R"({"type": "LoadedDefinition"})");
    files.Write("b.json", R"({"name": "B", "components": [{"type": "Camera"}]})");
    files.Write("broken.json", "{");
    const AssetLoadingService assets;
    EXPECT_TRUE(assets.LoadAsset<LoadedDefinition>("a"));
    // The same file answers for the object itself and for a component on it, but not for a
    // component it lacks.
    EXPECT_TRUE(assets.LoadAsset<engine::Camera>("b"));
    EXPECT_TRUE(assets.LoadAsset<engine::SceneObject>("b"));
    EXPECT_FALSE(assets.LoadAsset<GameDataDefinition>("a"));
    EXPECT_FALSE(assets.LoadAsset<engine::KeyboardPanel>("b"));
    // An empty path, an absent file, JSON cut off after its first brace and a path leading upwards
    // all give a false result, not an exception.
    for (const auto* path : {"", "missing", "broken", "../a"}) EXPECT_FALSE(assets.LoadAsset<LoadedDefinition>(path));
}

}
}
