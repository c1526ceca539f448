/*
 * Checks when a visual effect stops and when it returns to the pool of its template. The fixture
 * writes two templates, flash without delays and spark with both, and the tests start effects from
 * them, let frames pass and compare pool counts.
 */
#include "match/view/effects/visual_effect.h"

#include <gtest/gtest.h>

#include "core/pools/template_pool.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "match/players/classes.h"

namespace quintara::match {
namespace {

class VisualEffectTest : public testing::Test {
protected:
    VisualEffectTest() {
        engine::Classes::Register<VisualEffect>();
        files.Write("spark.json", R"({"name": "Spark", "components": [
            {"type": "VisualEffect", "stopDelay": 0.5, "destroyDelay": 1}]})");
        files.Write("flash.json", R"({"name": "Flash", "components": [{"type": "VisualEffect"}]})");
    }
    static int CountPooled(const char* name) {
        return core::TemplatePool::GetPooledInstanceCount(engine::The<engine::Assets>().LoadTemplate(name));
    }

    TestWorld world;
    TestAssets files;
};

TEST_F(VisualEffectTest, GoesBackWhenItsDelaysAreOver) {
    // The two delays of spark follow each other: it stops after 0.5 seconds and is back after 0.5
    // + 1 = 1.5, hence the rows just before and after these times. Flash does both at once, before
    // any frame.
    const struct {
        const char* name;
        double seconds;
        int stops, pooled;
    } cases[] = {
        {"flash", 0, 1, 1}, {"spark", 0.4, 0, 0}, {"spark", 0.6, 1, 0}, {"spark", 1.4, 1, 0}, {"spark", 1.6, 1, 1}};
    for (const auto& c : cases) {
        // Making an effect takes one out of the pool if there is one. With one pooled before,
        // max(1 - 1, 0) = 0 remain until it comes back; an empty pool stays at 0.
        const int before = CountPooled(c.name);
        VisualEffect& effect = VisualEffect::Make(app::AssetReference(c.name));
        int stops = 0;
        effect.onPrepareStop.Add([&] { ++stops; });
        effect.StartEffect(true);
        world.Frames(static_cast<int>(c.seconds * 60));
        EXPECT_EQ(stops, c.stops) << c.name << " after " << c.seconds;
        EXPECT_EQ(CountPooled(c.name), std::max(before - 1, 0) + c.pooled) << c.name << " after " << c.seconds;
        // Lets the effect finish, so that the next row does not find it still under way.
        world.Frames(120);
    }
}

TEST_F(VisualEffectTest, OldHoldersCannotStopItsNextUse) {
    VisualEffect& effect = VisualEffect::Make(app::AssetReference("flash"));
    const ShownEffect first(effect);
    effect.StartEffect(true);
    // Flash is already back in its pool, so the same object must come out again. Without that the
    // rest would prove nothing.
    ASSERT_EQ(&VisualEffect::Make(app::AssetReference("flash")), &effect);
    const ShownEffect second(effect);
    effect.StartEffect(false);
    first.Stop();
    EXPECT_TRUE(effect.IsRunning());
    second.Stop();
    EXPECT_FALSE(effect.IsRunning());
}

TEST_F(VisualEffectTest, GoesBackAlsoWhenItIsHiddenMeanwhile) {
    engine::SceneObject& hero = engine::NewObject("Hero");
    VisualEffect& effect = VisualEffect::Make(app::AssetReference("spark"));
    PlaceAt(effect, &hero, true);
    effect.StartEffect(true);
    // Far less than the stop delay of 0.5 seconds, so it is the hiding that brings the effect
    // back.
    world.Frames(10);
    hero.SetActive(false);
    world.Frames(2);
    EXPECT_EQ(CountPooled("spark"), 1);
}

}
}
