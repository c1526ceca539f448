/*
 * Compares two profile snapshots with a set of expected changes, which holds only if nothing else
 * changed either.
 */
#include "cheats/debug/profile_deltas.h"

#include <gtest/gtest.h>

namespace quintara::cheats {
namespace {

TEST(ProfileDelta, HoldsWhenEveryChangeIsExactlyTheExpectedOne) {
    using enum player::EPlayerStatTypes;
    player::PlayerProfileSnapshot before, after;
    before.publicProfile.playerStats = {{MatchWon, 4, 1}};
    // The new stat with zero values is no change, although the snapshot before lacks it, so the
    // whole delta still holds.
    after.publicProfile.playerStats = {{MatchWon, 5, 1}, {SpellUpgraded, 0, 0}};
    after.softCurrency = 30;
    PlayerProfileDelta delta;
    delta.AddDelta(std::make_unique<SoftCurrencyDelta>(30));
    delta.AddDelta(std::make_unique<HardCurrencyDelta>(0));
    delta.AddDelta(std::make_unique<PlayerStatDelta>(MatchWon, 1, 0));
    EXPECT_TRUE(delta.Validate(before, after));
    // The expected hard currency change is 0, so a single unit more must break the whole delta.
    after.hardCurrency = 1;
    EXPECT_FALSE(delta.Validate(before, after));
    EXPECT_FALSE(PlayerStatDelta(SpellUpgraded, 0, 0).Validate(before, after)) << "one snapshot lacks it";
}

}
}
