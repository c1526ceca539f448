/*
 * Covers the small helpers around scene objects: observers that report or dispose with an object,
 * transforms registered by name, and functions on trees, lists and colours. Tests that destroy an
 * object run a frame before looking at the effects. The observer tests count or concatenate what
 * they are told, so a repeated call would show as well as a lacking one.
 */
#include "toolbox/scene/hierarchy.h"
#include "toolbox/scene/named_transform.h"
#include "toolbox/views/color_text.h"

#include <gtest/gtest.h>

#include "core/messaging/registry.h"
#include "engine/test_world.h"
#include "toolbox/scene/list_access.h"
#include "toolbox/scene/scene_object_observer.h"

namespace quintara::toolbox {
namespace {

using engine::NewObject;

TEST(SceneObjectObserver, TellsWhatHappensToItsObject) {
    TestWorld world;
    auto& object = NewObject("o");
    auto& observer = object.Add<SceneObjectObserver>();
    std::string told;
    observer.OnEnableSignal().AddListener([&] { told += "enabled "; });
    observer.OnDisableSignal().AddListener([&] { told += "disabled "; });
    observer.OnDestroySignal().AddListener([&] { told += "destroyed "; });
    object.SetActive(false);
    object.SetActive(true);
    // An active object is disabled on its way out, which is why "disabled" comes once more before
    // "destroyed".
    Destroy(&object);
    world.Frames(1);
    EXPECT_EQ(told, "disabled enabled disabled destroyed ");
}

TEST(SceneObjectObserver, DisposesWithItsObjectOrWhenItIsDisabledNext) {
    struct Request : engine::IDisposable {
        void Dispose() override { ++count; }
        int count = 0;
    };
    TestWorld world;
    auto& object = NewObject("o");
    const auto withObject = DestroyWithSceneObject(std::make_shared<Request>(), object.GetTransform());
    const auto withDisable = DestroyOnDisable(std::make_shared<Request>(), object.GetTransform());
    // The object is disabled twice, yet the request tied to disabling is disposed by the first
    // time alone and then forgotten. The one tied to the object ignores these changes and waits
    // for the destruction.
    for (bool active : {false, true, false, true}) object.SetActive(active);
    EXPECT_EQ(withDisable->count, 1);
    EXPECT_EQ(withObject->count, 0);
    Destroy(&object);
    world.Frames(1);
    EXPECT_EQ(withObject->count, 1);
}

TEST(SceneHelpers, ANamedTransformIsKnownUntilItIsDestroyed) {
    TestWorld world;
    engine::Classes::Register<NamedTransform>();
    auto& object = NewObject("o");
    // The component is added while the object is inactive so that its name can be read in first;
    // activation then registers it under "Stage". On an active object it would start without that
    // name.
    object.SetActive(false);
    auto& named = object.Add<NamedTransform>();
    engine::ClassOf<NamedTransform>().Read(&named, engine::JsonDocument("", R"({"instanceName": "Stage"})").Root());
    object.SetActive(true);
    const auto find = [] { return core::NamedSingletonRegistry<engine::Ref<engine::Transform>>::Get("Stage"); };
    EXPECT_EQ(find(), &object.GetTransform());
    Destroy(&object);
    world.Frames(1);
    EXPECT_FALSE(find());
}

TEST(SceneHelpers, WorkOnAllBelow) {
    TestWorld world;
    auto& root = NewObject("root");
    auto& child = NewObject("child", &root);
    auto& below = NewObject("below", &child);
    // The layer has to reach "below", two levels down, and not just the direct child.
    SetLayerRecursively(root, "UI");
    EXPECT_EQ(below.layer, "UI");
    // Clearing the children of objects that are already being destroyed must do no harm when the
    // frame completes the destruction.
    Destroy(&root);
    DestroyChildren(root);
    DestroyChildren(child);
    world.Frames(1);
    auto& other = NewObject("other");
    NewObject("a", &other);
    NewObject("b", &other);
    // The children are detached at once: the list is empty here although no frame has run.
    DestroyChildren(other);
    EXPECT_TRUE(other.Children().empty());
}

TEST(SceneHelpers, AccessLists) {
    std::vector<int> list{4, 7};
    EXPECT_EQ(GetSafe(list, 1), 7);
    EXPECT_EQ(GetSafe(list, 2), 0);
    // An index on either side of the list gives the default value of the type, here 0.
    EXPECT_EQ(GetSafe(list, -1), 0);
    EXPECT_TRUE(AddIfNotIncluded(list, 5));
    EXPECT_FALSE(AddIfNotIncluded(list, 7));
    EXPECT_EQ(ToStringArray(list), (std::vector<std::string>{"4", "7", "5"}));
}

// Half of 255 is 127.5 and is cut to 127, hence 7F and not 80. Alpha is not written.
TEST(SceneHelpers, WriteColoursAsHex) { EXPECT_EQ(ToHexString({1, 0.5f, 0, 1}), "#FF7F00"); }

}
}
