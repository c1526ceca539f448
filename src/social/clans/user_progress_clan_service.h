/*
 * Declares a service without public calls: constructing it subscribes the private handlers, which
 * then do all the work.
 */
#pragma once

#include <memory>

#include "core/messaging/binding.h"

namespace quintara::player {
struct Reward;
}

namespace quintara::social {

// Reports the player's milestones in the clan's log.
class UserProgressClanService : public core::IService {
public:
    UserProgressClanService();

private:
    void OnNewHighestRank(int heroId, int previousRank, int newRank);
    void OnRewardsReceived(const std::shared_ptr<player::Reward>& reward);
};

}
