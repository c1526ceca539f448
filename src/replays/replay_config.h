/*
 * Holds the tuning values for stored and recent matches, and ties each to the name under which it
 * is described.
 */
#pragma once

#include "engine/description.h"

namespace quintara::replays {

// Intervals and delays are in seconds.
struct ReplayStorageConfig {
    static void Describe(engine::Description<ReplayStorageConfig>& d) {
        using C = ReplayStorageConfig;
        d.Field<&C::popularUpdateInterval>("PopularUpdateInterval")
            .Field<&C::recentUpdateThreshold>("RecentUpdateThreshold")
            .Field<&C::minRecentCount>("MinRecentCount")
            .Field<&C::maxRecentCount>("MaxRecentCount")
            .Field<&C::minRecentDelay>("MinRecentDelay")
            .Field<&C::maxRecentDelay>("MaxRecentDelay")
            .Field<&C::maxRecentBatchCount>("MaxRecentBatchCount")
            .Field<&C::maxStoredMatchResults>("MaxStoredMatchResults")
            .Field<&C::maxFriendMatchCount>("MaxFriendMatchCount")
            .Field<&C::maxOwnMatchCount>("MaxOwnMatchCount");
    }

    int popularUpdateInterval = 60, recentUpdateThreshold = 5;
    int minRecentCount = 10, maxRecentCount = 15;
    // The bounds of the random delay are the minimum and the maximum plus one, here 5 and 16. The
    // maximum also divides the overdue time on a start, so it mustn't be zero.
    int minRecentDelay = 5, maxRecentDelay = 15;
    // The batch count caps how many matches one start of the display controller adds.
    int maxRecentBatchCount = 4, maxStoredMatchResults = 100;
    int maxFriendMatchCount = 30, maxOwnMatchCount = 30;
};

}
