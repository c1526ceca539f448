/*
 * Exercises small independent helpers: pivots looked up by name, a component that removes or hides
 * its object, attribute lookup by type and enum value, range and null helpers, and a routine that
 * calls back. The tests that need objects create a TestWorld first and run frames where a
 * destruction or a routine has to take effect.
 */
#include "core/common/assembly_helper.h"
#include "core/common/delegate_routine.h"
#include "core/common/ensure.h"
#include "core/common/feature_controller.h"
#include "core/common/is_within.h"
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
    // The name already belongs to second, so the end of the replaced pivot must not clear the
    // entry.
    engine::Destroy(&first.Object());
    world.Frames(1);
    EXPECT_EQ(PivotDatabase::GetPivot("Gems"), &second);
    PivotDatabase::UnregisterPivot("Gems");
    EXPECT_EQ(PivotDatabase::GetPivot("Gems"), nullptr);
    // Registered anew, so that the null below comes from the destruction and not from
    // UnregisterPivot.
    PivotDatabase::UseAsPivot(second, "Gems");
    engine::Destroy(&second.Object());
    world.Frames(1);
    EXPECT_EQ(PivotDatabase::GetPivot("Gems"), nullptr);
}

TEST(DevelopmentFeatureController, RemovesItsObjectOrDeactivatesIt) {
    TestWorld world;
    TestAssets assets;
    // The templates name the component as a string, so its class has to be registered before they
    // are loaded.
    engine::Classes::Register<DevelopmentFeatureController>();
    // Without an action the object is removed; with Disable it stays but is inactive.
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

TEST(AssemblyHelper, FindsTypesAndMembersByTheirAttributes) {
    struct Owner {
        std::string name;
    };
    enum class Tools { Cheats, Menu };
    engine::Classes::Register<DevelopmentFeatureController>();
    // The attribute sits on the base class: the lookup finds it from the derived type only when
    // the flag allows inheritance, and then the types derived from Component count as carrying it.
    AssemblyHelper::AttributesOfTypes<Owner>()[engine::TypeKey::Of<engine::Component>()] = {"engine"};
    AssemblyHelper::AttributesOfMembers<Owner, Tools>()[Tools::Menu] = {"meta"};
    const engine::Class& type = engine::ClassOf<DevelopmentFeatureController>();
    EXPECT_EQ(AssemblyHelper::TryGetAttribute<Owner>(type, false), nullptr);
    EXPECT_EQ(AssemblyHelper::TryGetAttribute<Owner>(type, true)->name, "engine");
    EXPECT_EQ(AssemblyHelper::GetTypesWithAttribute<Owner>(true).size(),
              AssemblyHelper::GetTypesOfBaseType<engine::Component>().size());
    EXPECT_EQ(AssemblyHelper::GetAttribute<Owner>(Tools::Cheats), nullptr);
    EXPECT_EQ(AssemblyHelper::GetAttribute<Owner>(Tools::Menu)->name, "meta");
}

TEST(SmallHelpers, TestRangesAndReplaceMissingObjects) {
    EXPECT_FALSE(IsWithin(5, 5, 10));
    EXPECT_TRUE(IsWithin(6, 5, 10));
    EXPECT_TRUE(IsWithin(5, 5, 10, true));
    const auto five = std::make_shared<int>(5);
    EXPECT_EQ(Ensure(five), five);
    // A null pointer is replaced by a value-initialised object, hence 0.
    EXPECT_EQ(*Ensure(std::shared_ptr<int>()), 0);
}

TEST(DelegateRoutine, CallsBackAFrameLaterAtMost) {
    for (const bool isReady : {true, false}) {
        TestWorld world;
        int calls = 0;
        NewObject("o").GetTransform().StartRoutine(DelegateRoutine([&] { ++calls; }, [&] { return isReady; }));
        // A true condition calls back while the routine is being started. A false one merely
        // delays the call: it comes within two frames although isReady stays false, and it comes
        // once.
        EXPECT_EQ(calls, isReady ? 1 : 0);
        world.Frames(2);
        EXPECT_EQ(calls, 1);
    }
}

}
}
