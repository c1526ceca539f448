/*
 * Calls the shared price, cost and limit rules directly with small hand-made definitions and
 * checks them at their edges: empty lists, indices past the end and the largest int.
 */
#include "backend/shared/rules.h"

#include <gtest/gtest.h>

#include <limits>

#include "match/spells/spell_category_definition.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"

namespace quintara::backend::rules {
namespace {

TEST(SharedRules, TheSkipPriceFallsToNothingFiveMinutesBeforeTheEnd) {
    player::QuestDetailsDefinition details;
    details.totalSkipPrice = 50;
    player::RewardDefinition quest;
    quest.questDetails = &details;
    // The last 300 seconds are free and the price is spread over the rest: 2100 left of 3900 gives
    // 1800/3600 of 50, which is 25, while 301 left still costs 1. A duration of 300 leaves nothing
    // to divide by and keeps the full price.
    const struct {
        int duration, secondsLeft, price;
    } cases[] = {{3900, 3900, 50}, {3900, 2100, 25}, {3900, 301, 1}, {3900, 300, 0}, {3900, 9000, 50}, {300, 400, 50}};
    for (const auto& c : cases) {
        quest.durationInSeconds = c.duration;
        EXPECT_EQ(SkipPrice(quest, c.secondsLeft), c.price) << c.secondsLeft << " of " << c.duration;
    }
}

TEST(SharedRules, UnlocksCostMoreEachTimeAndConversionsPayAtLeastOneToken) {
    match::SpellCategoryDefinition category;
    EXPECT_EQ(UnlockCost(category, 0), 0);
    category.spellUnlockCosts = {10, 20, 40};
    EXPECT_EQ(UnlockCost(category, 1), 20);
    // Past the end of the list, the last cost goes on applying.
    EXPECT_EQ(UnlockCost(category, 5), 40);

    category.unlockTokenValue = 0.1f;
    const ConvertedPoints none[] = {{&category, 0}}, two[] = {{&category, 10}, {&category, 20}};
    EXPECT_EQ(ConversionTokens({}), 0);
    EXPECT_EQ(ConversionTokens(none), 1);
    EXPECT_EQ(ConversionTokens(two), 4);
}

TEST(SharedRules, LimitsAndScoresDoNotOverflow) {
    constexpr int largest = std::numeric_limits<int>::max();
    EXPECT_EQ(SharingLimit(largest, true), largest);
    // Adding 90 to the largest int would overflow, yet the cap must count as reached.
    EXPECT_TRUE(ReachesSharingCap(90, largest, 100));
    EXPECT_TRUE(ReachesSharingCap(90, 10, 100));
    EXPECT_FALSE(ReachesSharingCap(90, 9, 100));
    EXPECT_EQ(EventScore(3, largest), largest);
    EXPECT_EQ(EventScore(3, -1), 0);
}

}
}
