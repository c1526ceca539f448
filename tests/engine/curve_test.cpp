/*
 * Evaluates curves and easings at points that were worked out by hand. A key holds its time, its
 * value and the slopes before and after it; Linear and Smooth find the slopes themselves, and the
 * data may leave them out.
 */
#include "engine/curve.h"

#include <gtest/gtest.h>

#include "engine/description.h"
#include "engine/easing.h"

namespace quintara::engine {
namespace {

TEST(Curve, GoesThroughItsKeysAndStaysLevelOutside) {
    // The keys are out of order on purpose, and the result must not depend on that.
    const Curve linear = Curve::Linear({{25000, 100}, {0, 10}});
    const Curve smooth = Curve::Smooth({{0, 0}, {1, 2}, {2, 0}});
    const Curve steep({{0, 0, 0, 0}, {1, 1, 3, 0}});
    const Curve jump = Curve::Linear({{0, 0}, {1, 0}, {1, 5}, {2, 5}});
    struct {
        const Curve& curve;
        float time, value;
    } cases[] = {
        {Curve(), 1, 0},       {linear, -5, 10},      {linear, 12500, 55},   {linear, 30000, 100}, {smooth, 1, 2},
        {smooth, 0.5f, 1.25f}, {smooth, 1.5f, 1.25f}, {steep, 0.5f, 0.125f}, {jump, 0.9f, 0},      {jump, 1, 5},
    };
    for (const auto& c : cases) EXPECT_FLOAT_EQ(c.curve.Evaluate(c.time), c.value) << c.time;
}

TEST(Curve, IsReadFromData) {
    Curve curve;
    FromJson(curve, "[[0, 1], [2, 3]]");
    EXPECT_FLOAT_EQ(curve.Evaluate(1), 2);
    Curve same;
    FromJson(same, ToJson(curve));
    EXPECT_EQ(ToJson(same), "[[0,1,0,1],[2,3,1,0]]");
    // A key with three numbers is refused, as only one of its slopes would be known.
    EXPECT_THROW(FromJson(curve, "[[0, 1], [2, 3, 4]]"), DataError);
}

TEST(Ease, EachGoesFromStartToEndWithoutAJump) {
    for (const auto& [number, name] : EnumMembers<Ease>()) {
        const auto ease = static_cast<Ease>(number);
        EXPECT_EQ(Eased(ease, 0), 0) << name;
        // The ends are compared exactly: a plain 1 - 2^(-10t), for example, would stop at 0.999.
        EXPECT_EQ(Eased(ease, 1), 1) << name;
        for (int i = 0; i < 1000; ++i) {
            const float step = Eased(ease, (i + 1) / 1000.0f) - Eased(ease, i / 1000.0f);
            ASSERT_LT(std::abs(step), 0.05f) << name << " at " << i;
        }
    }
}

TEST(Ease, HasTheShapeOfItsName) {
    struct {
        const char* name;
        // Half the time is not enough to tell the shapes apart, since Linear, InOutQuart and
        // InOutSine are all at 0.5 there.
        float half, early;
    } cases[] = {
        {"Unset", 0.75f, 0.4375f},
        {"Linear", 0.5f, 0.25f},
        {"InQuad", 0.25f, 0.0625f},
        {"OutCubic", 0.875f, 0.578125f},
        {"InOutQuart", 0.5f, 0.03125f},
        {"OutExpo", 0.96875f, 0.8232233f},
        {"InBack", -0.0876975f, -0.0641366f},
        {"OutBounce", 0.765625f, 0.4726563f},
        {"InOutSine", 0.5f, 0.1464466f},
    };
    for (const auto& c : cases) {
        const Ease ease = EnumFromName<Ease>(c.name).value();
        EXPECT_NEAR(Eased(ease, 0.5f), c.half, 1e-5f) << c.name;
        EXPECT_NEAR(Eased(ease, 0.25f), c.early, 1e-5f) << c.name;
    }
}

}
}
