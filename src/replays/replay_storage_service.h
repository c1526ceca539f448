#pragma once

#include "core/messaging/binding.h"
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

    int popularUpdateInterval = 0, recentUpdateThreshold = 0;
    int minRecentCount = 0, maxRecentCount = 0;
    int minRecentDelay = 0, maxRecentDelay = 0;
    int maxRecentBatchCount = 0, maxStoredMatchResults = 0;
    int maxFriendMatchCount = 0, maxOwnMatchCount = 0;
};

class ReplayStorageService : public core::IService {
public:
    virtual void Configure(const ReplayStorageConfig& config) = 0;
};

}
