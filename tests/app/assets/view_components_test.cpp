/*
 * Tests components that act on a transform, and one that prewarms shaders, mostly by building them
 * from JSON as a template would and then running frames. The frames supply the time for shaking,
 * following and moving, so the number of frames decides which stage of a movement is looked at.
 * Several checks come straight after a call, without a frame, to pin down what has to happen at
 * once.
 */
#include "app/assets/view_components.h"

#include <gmock/gmock.h>

#include "app/assets/asset_loading_service.h"
#include "app/assets/shader_prewarmer.h"
#include "app/assets/transform_views.h"
#include "app/core_services.h"
#include "engine/test_assets.h"
#include "engine/ui/screen.h"

namespace quintara::app {
namespace {

using engine::Vector3;

class ViewComponentsTest : public testing::Test {
protected:
    ViewComponentsTest() {
        engine::Classes::Register<AspectRatioScaler, MoveUiPanelComponent, ShaderPrewarmer, TransformFollower>();
        engine::Classes::Register<toolbox::ShaderVariantCollection, toolbox::ShaderVariantCollectionsAsset>();
    }
    // Each call writes a file of its own, view1, view2 and so on, so that no call gets the
    // template of an earlier one. The JSON must contain a T, because the result of Get is
    // dereferenced unchecked.
    template<class T> T& Make(const std::string& component) {
        const std::string path = "view" + std::to_string(++made);
        assets.Write(path + ".json", R"({"components": [)" + component + "]}");
        return *engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(path)).Get<T>();
    }

    TestWorld world;
    TestAssets assets;
    int made = 0;
};

TEST_F(ViewComponentsTest, ScalesForTheNearestScreenShape) {
    // 2048 by 1536 is 1.33 and matches 4:3, 1920 by 1080 is 1.78 and matches 16:9. 4000 by 1000 is
    // 4, far from both entries, and leaves the scale at 1.
    struct {
        engine::Vector2 screen;
        float scale;
    } cases[] = {{{2048, 1536}, 0.9f}, {{1920, 1080}, 1.2f}, {{4000, 1000}, 1}};
    for (const auto& c : cases) {
        // The size is set before the scaler is made, since no frame runs between making it and
        // reading its scale.
        engine::The<engine::Screen>().SetSize(c.screen);
        auto& scaler = Make<AspectRatioScaler>(R"({"type": "AspectRatioScaler", "entries": [
            {"Width": 16, "Height": 9, "ScaleFactor": 1.2}, {"Width": 4, "Height": 3, "ScaleFactor": 0.9}]})");
        EXPECT_FLOAT_EQ(scaler.GetTransform().LocalScale().x, c.scale) << c.screen.x;
    }
}

TEST_F(ViewComponentsTest, ShakesAndComesBack) {
    auto& shake = engine::NewObject("shaken").Add<TransformShake>();
    const Vector3 place{10, 20, 0};
    shake.GetTransform().SetLocalPosition(place);
    // Stopping without a shake before it must not move the object to some unset resting place.
    shake.StopShaking();
    EXPECT_EQ(shake.GetTransform().LocalPosition(), place);
    shake.Shake({5, 0, 0}, engine::TimeSpan::FromSeconds(0.1), 0);
    world.Frames(2);
    const Vector3 way = shake.GetTransform().LocalPosition() - place;
    EXPECT_NE(way.x, 0);
    EXPECT_LE(std::abs(way.x), 5);
    EXPECT_EQ(way.y, 0);
    // Starts while the first shake still has the object displaced. The resting place has to remain
    // the original one, or StopShaking would return to the displaced position.
    shake.StartShaking({5, 5, 5}, 0);
    EXPECT_TRUE(shake.IsShaking());
    shake.StopShaking();
    EXPECT_EQ(shake.GetTransform().LocalPosition(), place);
    shake.Shake({5, 0, 0}, engine::TimeSpan::FromSeconds(0.1), 0);
    world.Frames(10);
    EXPECT_FALSE(shake.IsShaking());
    EXPECT_EQ(shake.GetTransform().LocalPosition(), place);
}

TEST_F(ViewComponentsTest, FollowsUntilTheTargetIsGone) {
    engine::SceneObject& target = engine::NewObject("target");
    auto& follower = Make<TransformFollower>(R"({"type": "TransformFollower", "copiesScale": true})");
    target.GetTransform().SetPosition({3, 4, 0});
    target.GetTransform().SetLocalScale({0.5f, 0.5f, 1});
    // The follower takes position and scale inside this call, before any frame.
    follower.SetTarget(&target.GetTransform());
    EXPECT_EQ(follower.GetTransform().Position(), (Vector3{3, 4, 0}));
    EXPECT_EQ(follower.GetTransform().LossyScale(), target.GetTransform().LossyScale());
    target.GetTransform().SetPosition({5, 4, 0});
    world.Frames(1);
    EXPECT_EQ(follower.GetTransform().Position().x, 5);
    engine::Destroy(&target);
    // With the target destroyed, the follower stays at the last position it copied.
    world.Frames(2);
    EXPECT_EQ(follower.GetTransform().Position().x, 5);
}

TEST_F(ViewComponentsTest, PanelsMoveInAnArc) {
    auto& panel = Make<MoveUiPanelComponent>(R"({"type": "MoveUiPanelComponent", "Duration": 1, "MoveUpDistance": 50,
        "DistanceCurve": [[0, 0, 1, 1], [1, 1, 1, 1]], "MoveUpCurve": [[0, 0], [0.5, 1], [1, 0]]})");
    panel.Init({0, 0}, {100, 0});
    // Two frames of 0.25 make half the duration. The straight distance curve gives 0.5 of the way,
    // so x is 50, and the other curve peaks at 1 there, so y is the full 50.
    world.Frames(2, 0.25);
    const Vector3 top = panel.GetTransform().Position();
    EXPECT_NEAR(top.x, 50, 0.1f);
    EXPECT_NEAR(top.y, 50, 0.1f);
    // Brings the total to 1.25 seconds, past the end, and the panel must stop exactly on its
    // target.
    world.Frames(3, 0.25);
    EXPECT_EQ(panel.GetTransform().Position(), (Vector3{100, 0, 0}));
}

TEST_F(ViewComponentsTest, PrewarmsTenCollectionsPerFrame) {
    BindService(std::make_shared<AssetLoadingService>());
    std::string collections;
    for (int i = 0; i < 25; ++i) collections += std::string(i ? ", " : "") + R"({"type": "ShaderVariantCollection"})";
    assets.Write("shaders.json", R"({"type": "ShaderVariantCollectionsAsset", "collections": [)" + collections + "]}");
    auto& prewarmer = Make<ShaderPrewarmer>(R"({"type": "ShaderPrewarmer", "allShaderVariantsPath": "shaders"})");
    std::vector<float> progress;
    int ends = 0;
    prewarmer.OnProgressMade = [&](float share) { progress.push_back(share); };
    prewarmer.OnFinished = [&] { ++ends; };
    EXPECT_FALSE(prewarmer.PrewarmAllShaders(false));
    world.Frames(5);
    // Of 25 collections, 10, 20 and then 25 are done, which gives 0.4, 0.8 and 1. The two spare
    // frames may add neither progress nor a second end.
    EXPECT_THAT(progress, testing::ElementsAre(0.4f, 0.8f, 1));
    EXPECT_EQ(ends, 1);
    // Finishes inside the call, so OnFinished has fired again without a frame.
    EXPECT_TRUE(prewarmer.PrewarmAllShaders(true));
    EXPECT_EQ(ends, 2);
    EXPECT_TRUE(prewarmer.PrewarmAllShadersInCoroutine());
    // No frame has run since the call before, so that run is still open and a second one is
    // refused.
    EXPECT_FALSE(prewarmer.PrewarmAllShadersInCoroutine());
}

}
}
