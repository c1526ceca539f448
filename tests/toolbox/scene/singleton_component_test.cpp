/*
 * Checks that a singleton component is made when first asked for, outlives its scene and stays
 * unique. The global counter is reset before each test and shows how often an instance was told of
 * its creation. The awkward cases are those of order: a replacement made while the old instance is
 * still going, and a request that comes before the authored instance has been created.
 */
#include "toolbox/scene/singleton_component.h"

#include <gtest/gtest.h>

#include "engine/test_world.h"

namespace quintara::toolbox {
namespace {

using engine::SceneSystem;
using engine::The;

int created;

class Receiver : public SingletonComponent<Receiver> {
public:
    static void Describe(engine::Description<Receiver>& d) { d.Base<Component>(); }
    void OnInstanceCreated() override { ++created; }
};

class Asking : public engine::Component {
public:
    void OnCreated() override { answer = &Receiver::Instance(); }
    Receiver* answer = nullptr;
};

struct SingletonTest : testing::Test {
    void SetUp() override { created = 0; }
    TestWorld world;
};

TEST_F(SingletonTest, IsMadeOnDemandAndSurvivesItsScene) {
    EXPECT_FALSE(Receiver::Exists());
    Receiver& first = Receiver::Instance();
    EXPECT_EQ(first.Object().name, "[Receiver]");
    The<SceneSystem>().Unload(The<SceneSystem>().ActiveScene());
    world.Frames(1);
    EXPECT_EQ(&Receiver::Instance(), &first);
    // The destroyed instance stops counting at once, before the frame that removes it. The next
    // request therefore makes a new one, and the late end of the old one must not unregister its
    // successor.
    engine::Destroy(&first.Object());
    EXPECT_FALSE(Receiver::Exists());
    EXPECT_NE(&Receiver::Instance(), &first);
    world.Frames(1);
    EXPECT_TRUE(Receiver::Exists());
}

TEST_F(SingletonTest, ASecondOneGoesAndLeavesItsObject) {
    Receiver& first = Receiver::Instance();
    auto& object = engine::NewObject("second");
    // The newcomer removes itself and not its object, which may carry other components. It is not
    // told of a creation either, so the count stays at 1.
    object.Add<Receiver>();
    EXPECT_EQ(&Receiver::Instance(), &first);
    EXPECT_EQ(object.Get<Receiver>(), nullptr);
    EXPECT_EQ(created, 1);
}

TEST_F(SingletonTest, StaysTheOneWhenItWasAskedForBeforeItsCreation) {
    auto& parent = engine::NewObject("parent");
    parent.SetActive(false);
    // While the parent is inactive no creation runs. On activation this component comes first and
    // asks for the receiver before that has been created itself; the authored one must be found
    // instead of a second one being made, and be told just once.
    auto& asking = parent.Add<Asking>();
    auto& authored = engine::NewObject("authored", &parent).Add<Receiver>();
    parent.SetActive(true);
    EXPECT_EQ(asking.answer, &authored);
    EXPECT_EQ(created, 1);
    engine::Destroy(&parent);
    world.Frames(1);
    EXPECT_TRUE(Receiver::Exists()) << "it has left the object that it was authored below";
}

}
}
