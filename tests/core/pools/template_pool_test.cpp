/*
 * Tests pools of scene objects that are found by the original they copy. Copies are lent, and on
 * return they are switched off, put below a pool object and kept for the next request. The
 * original has an inactive child with an Effect, which records the state it sees while it is being
 * pooled. A returned copy is passed alone, so the pool itself has to know where it belongs.
 */
#include "core/pools/template_pool.h"

#include <gtest/gtest.h>

#include "engine/scenes.h"
#include "engine/test_world.h"

namespace quintara::core {
namespace {

using engine::SceneObject;

class Effect : public engine::Component, public IPoolable {
public:
    static void Describe(engine::Description<Effect>& d) { d.Base<Component>(); }
    // Reads the parent because the effect sits one level below the copy. The parent must still be
    // active here, so this call has to come before the copy is deactivated.
    void BeforePool() override { wasActiveWhenPooled = Object().Parent()->IsActive(); }
    bool wasActiveWhenPooled = false;
};

class TemplatePoolTest : public testing::Test {
protected:
    TemplatePoolTest() {
        engine::Classes::Register<Effect>();
        SceneObject& below = engine::NewObject("below", &original);
        below.SetActive(false);
        below.Add<Effect>();
    }
    static int IdleCount(const SceneObject& original) { return TemplatePool::GetPooledInstanceCount(original); }

    // Members are made in this order, so the world exists when the original is created.
    TestWorld world;
    SceneObject& original = engine::NewObject("Flash");
};

TEST_F(TemplatePoolTest, KeepsWhatComesBackForTheNextRequest) {
    EXPECT_FALSE(TemplatePool::HasPool(&original));
    SceneObject* const first = TemplatePool::Get(&original);
    EXPECT_TRUE(first->IsActiveInHierarchy());
    EXPECT_EQ(first->Path(), "[TemplatePool]/[Pool] Flash/Flash");
    // Moved out of the pool's hierarchy, the copy must still be recognised and put back below its
    // pool.
    first->SetParent(nullptr);
    TemplatePool::Pool(first);
    TemplatePool::Pool(first);  // a second time does nothing
    EXPECT_TRUE(first->GetBelow<Effect>()->wasActiveWhenPooled);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(first->Parent()->name, "[Pool] Flash");
    EXPECT_EQ(IdleCount(original), 1);

    SceneObject& place = engine::NewObject("place");
    place.GetTransform().SetPosition({5, 6});
    auto& transform = TemplatePool::Get(original.GetTransform(), &place);
    EXPECT_EQ(&transform.Object(), first);
    EXPECT_EQ(transform.Position(), place.GetTransform().Position());
}

TEST_F(TemplatePoolTest, MakesCopiesAheadAndKeepsNoMoreThanItHasRoomFor) {
    TemplatePool::InitializePool(original, 5, 3);
    EXPECT_EQ(IdleCount(original), 3);
    std::vector<SceneObject*> taken;
    for (int i = 0; i < 11; ++i) taken.push_back(TemplatePool::Get(&original));
    for (SceneObject* each : taken) TemplatePool::Pool(each);
    // Ten of the eleven stay although only 5 was asked for, and the last one returned is leaving.
    // The larger request below then tops the ten up to 15.
    EXPECT_EQ(IdleCount(original), 10);
    EXPECT_TRUE(taken.back()->IsLeaving());
    TemplatePool::InitializePool(original, 20, 15);
    EXPECT_EQ(IdleCount(original), 15);
}

TEST_F(TemplatePoolTest, DestroysWhatItDoesNotKnow) {
    SceneObject& stranger = engine::NewObject("stranger");
    TemplatePool::Pool(&stranger);
    EXPECT_TRUE(stranger.IsLeaving());

    SceneObject* const taken = TemplatePool::Get(&original);
    // Detached, the copy is no longer below the pool's objects when these are cleared. Coming back
    // to no pool, it ends like the stranger above.
    taken->SetParent(nullptr);
    TemplatePool::Clear();
    TemplatePool::Pool(taken);  // in the same frame
    EXPECT_TRUE(taken->IsLeaving());
    EXPECT_FALSE(TemplatePool::HasPool(&original));
    EXPECT_EQ(TemplatePool::Get(nullptr), nullptr);
}

TEST_F(TemplatePoolTest, BeginsAnewAfterItsSceneHasEnded) {
    auto& scenes = engine::The<engine::SceneSystem>();
    // The original outlives its scene while the five idle copies do not, so the count falls to 0
    // and the next request needs a new copy.
    scenes.KeepAlive(original);
    TemplatePool::InitializePool(original, 5, 5);
    scenes.Unload(scenes.ActiveScene());
    world.Frames(1);
    EXPECT_EQ(IdleCount(original), 0);
    EXPECT_TRUE(TemplatePool::Get(&original)->IsActive());
}

}
}
