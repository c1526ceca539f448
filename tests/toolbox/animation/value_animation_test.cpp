/*
 * Animations run on the tween service of a world made current for the test, and Pass moves that
 * service on by hand, so no real time is involved. Values arrive through a callback and the end
 * through OnFinished. The last test checks curve points by exact arithmetic.
 */
#include "toolbox/animation/value_animation.h"

#include <gmock/gmock.h>

#include "engine/world.h"
#include "toolbox/animation/vector_bezier.h"

namespace quintara::toolbox {
namespace {

using testing::ElementsAre;

struct ValueAnimationTest : testing::Test {
    engine::World world;
    engine::World::Use use{world};
    std::vector<int> shown;
    int finished = 0;
    IntAnimation animation{[this](int value) { shown.push_back(value); }, {10, 20, 1, engine::Ease::Linear}};

    ValueAnimationTest() {
        animation.OnFinished.Add([this] { ++finished; });
    }
    void Pass(float seconds) { engine::The<engine::Tweens>().Update(seconds, seconds); }
};

TEST_F(ValueAnimationTest, RunsFromStartToEndAndMayStartAgainWhenFinished) {
    // This runs after the counter from the constructor, so finished is already 1 at the first end
    // and the restart happens once.
    animation.OnFinished.Add([this] {
        if (finished == 1) animation.Start();
    });
    animation.Start();
    animation.Start();
    // The second Start, made while the animation plays, does not show the start value again.
    EXPECT_THAT(shown, ElementsAre(10));
    Pass(0.5f);
    Pass(0.5f);
    EXPECT_THAT(shown, ElementsAre(10, 15, 20, 10));
    EXPECT_TRUE(animation.IsPlaying());
    Pass(1);
    EXPECT_EQ(finished, 2);
    EXPECT_FALSE(animation.IsPlaying());
}

TEST_F(ValueAnimationTest, StopsWhereItIsOrAtTheEnd) {
    for (const bool complete : {false, true}) {
        finished = 0;
        animation.Start();
        Pass(0.5f);
        animation.Stop(complete);
        animation.Stop(complete);
        Pass(1);
        EXPECT_EQ(animation.GetCurrentValue(), complete ? 20 : 15);
        EXPECT_EQ(finished, 1);
    }
}

TEST_F(ValueAnimationTest, MayEndInItsOwnCallback) {
    std::unique_ptr<FloatAnimation> brief;
    float last = 0;
    brief = std::make_unique<FloatAnimation>(
        [&brief, &last](float value) {
            // The captured last is used after the animation is gone, so the callback has to stay
            // alive until its call returns, even when Start itself made the call.
            brief.reset();
            last = value;
        },
        AnimationData<float>{3, 4, 1});
    brief->Start();
    Pass(1);
    EXPECT_EQ(last, 3);
}

TEST(VectorBezier, BendsTowardsItsInnerPoints) {
    const engine::Vector3 a{0, 0}, b{0, 8}, c{8, 8}, d{8, 0};
    EXPECT_EQ(VectorBezier::Cubic(a, b, c, d, 0), a);
    EXPECT_EQ(VectorBezier::Cubic(a, b, c, d, 1), d);
    // At one half the weights are 1, 3, 3, 1 over 8: x = (24 + 8) / 8 = 4 and y = (24 + 24) / 8 =
    // 6.
    EXPECT_EQ(VectorBezier::Cubic(a, b, c, d, 0.5f), engine::Vector3(4, 6));
    EXPECT_EQ(VectorBezier::Quadratic(a, b, c, 0.5f), engine::Vector3(2, 6));
    // A fraction above 1 is not clamped but runs on past the end point.
    EXPECT_EQ(VectorBezier::Linear(a, d, 2), engine::Vector3(16, 0));
}

}
}
