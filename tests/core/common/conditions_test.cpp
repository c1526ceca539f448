/*
 * Runs the and, or and exclusive-or composites over small lists and checks both the answer and how
 * many conditions were asked, then checks that a negation reads its source at the time of the
 * call.
 */
#include "core/common/conditions.h"

#include <gtest/gtest.h>

namespace quintara::core {
namespace {

struct AskedCondition : BoolCondition {
    using BoolCondition::BoolCondition;
    mutable bool wasAsked = false;
    bool IsFullfilled() const override {
        wasAsked = true;
        return BoolCondition::IsFullfilled();
    }
};

TEST(Conditions, CombineAndAskNoMoreThanNeeded) {
    AndCondition all;
    OrCondition any;
    ExclusiveOrCondition one;
    // A composite stops once its answer is settled: for exclusive-or that is the second true, so
    // true, true, false asks 2, while false, true, false has to ask 3. With no conditions, and
    // gives true, the others false.
    const struct {
        CompositeCondition& composite;
        std::vector<bool> conditions;
        bool isFullfilled;
        std::size_t asked;
    } cases[] = {
        {all, {}, true, 0},
        {all, {true, true}, true, 2},
        {all, {true, false, true}, false, 2},
        {any, {}, false, 0},
        {any, {false, false}, false, 2},
        {any, {false, true, false}, true, 2},
        {one, {}, false, 0},
        {one, {false, false}, false, 2},
        {one, {false, true, false}, true, 3},
        {one, {true, true, false}, false, 2},
    };
    for (const auto& c : cases) {
        // The three composites are shared by the cases, so leftovers of the previous one would
        // change the answer.
        c.composite.conditions.clear();
        std::size_t asked = 0;
        std::vector<std::shared_ptr<AskedCondition>> added;
        for (const bool each : c.conditions) {
            added.push_back(std::make_shared<AskedCondition>(each));
            c.composite.conditions.push_back(added.back());
        }
        EXPECT_EQ(c.composite.IsFullfilled(), c.isFullfilled);
        for (const auto& each : added) asked += each->wasAsked;
        EXPECT_EQ(asked, c.asked);
    }
}

TEST(Conditions, NotFollowsItsSource) {
    const auto source = std::make_shared<BoolCondition>(true);
    const NotCondition condition(source);
    EXPECT_FALSE(condition.IsFullfilled());
    source->SetFullfilled(false);
    EXPECT_TRUE(condition.IsFullfilled());
}

}
}
