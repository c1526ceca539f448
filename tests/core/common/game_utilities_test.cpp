#include "core/common/delegate_routine.h"
#include "core/common/development_feature_controller.h"
#include "core/common/pivot_database.h"

#include <gtest/gtest.h>

#include "engine/scene_object.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::core {
namespace {

using engine::NewObject;

TEST(PivotDatabase, KnowsTheLastPivotOfANameUntilItIsDestroyed) {
    TestWorld world;
    auto& first = NewObject("first").GetTransform();
    auto& second = NewObject("second").GetTransform();
    PivotDatabase::UseAsPivot(first, "Gems");
    PivotDatabase::UseAsPivot(second, "Gems");
    engine::Destroy(&first.Object());
    world.Frames(1);
    EXPECT_EQ(PivotDatabase::GetPivot("Gems"), &second);
    engine::Destroy(&second.Object());
    world.Frames(1);
    EXPECT_EQ(PivotDatabase::GetPivot("Gems"), nullptr);
}

TEST(DevelopmentFeatureController, RemovesItsObjectOrDeactivatesIt) {
    TestWorld world;
    TestAssets assets;
    engine::Classes::Register<DevelopmentFeatureController>();
    assets.Write("cheats.json", R"({"components": [{"type": "DevelopmentFeatureController"}]})");
    assets.Write("hidden.json", R"({"components": [{"type": "DevelopmentFeatureController", "action": "Disable"}]})");
    const auto make = [](const char* path) -> auto& {
        return engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(path));
    };
    EXPECT_TRUE(make("cheats").IsLeaving());
    const auto& hidden = make("hidden");
    EXPECT_FALSE(hidden.IsLeaving());
    EXPECT_FALSE(hidden.IsActive());
}

TEST(DelegateRoutine, CallsBackAFrameLaterAtMost) {
    for (const bool isReady : {true, false}) {
        TestWorld world;
        int calls = 0;
        NewObject("o").GetTransform().StartRoutine(DelegateRoutine([&] { ++calls; }, [&] { return isReady; }));
        EXPECT_EQ(calls, isReady ? 1 : 0);
        world.Frames(2);
        EXPECT_EQ(calls, 1);
    }
}

}
}
