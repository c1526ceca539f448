#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "player/shared/player_score.h"

namespace quintara::social {

template<class Row> struct LeaderboardResponse {
    bool Successful() const { return !error; }

    player::ELeaderboardType boardType = player::ELeaderboardType::None;
    std::vector<std::shared_ptr<Row>> data;  // the best first
    std::optional<std::string> error;
    bool hasTimedOut = false;
};

template<class Row> class LeaderboardResponseSignal : public engine::Signal<const LeaderboardResponse<Row>&> {};

// Requests the top of a leaderboard. The answer or failure is dispatched as a `LeaderboardResponseSignal`.
class LeaderboardService : public core::IService {
public:
    void RequestLeaderboardUpdate(player::ELeaderboardType boardType, int entriesToRequest, const std::string& country);
};

}
