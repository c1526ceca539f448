#pragma once

#include <deque>
#include <map>
#include <memory>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/promise.h"
#include "engine/type_key.h"
#include "player/shared/reward.h"
#include "ui/localization/localized_text.h"

namespace quintara::match {
class MatchStore;
}

namespace quintara::meta {

struct MapTransition;
struct RewardsDialogContext;

// Shows rewards one after the other.
class RewardService : public core::IService {
public:
    using RewardPromise = engine::Promise<std::shared_ptr<player::Reward>>;

    RewardService();

    // Until an overdue reward arrives, shop and map show what the player had before, and would offer it again. So this
    // is asked before a purchase or a collection, and tells the player why there is none.
    bool IsRewardOverdue();
    void AddOverdueReward(RewardPromise reward) { overdueRewards.push_back(std::move(reward)); }

    void ShowReward(std::shared_ptr<RewardsDialogContext> context);  // queued while a rewards dialog is open
    static ui::LocalizedText GetRewardName(player::ERewardType type);

private:
    void OnDialogClosed(engine::TypeKey dialogType);

    std::deque<std::shared_ptr<RewardsDialogContext>> openRewards;
    std::vector<RewardPromise> overdueRewards;
};

// Keeps the reward of the last match for the result dialog. The reward can arrive before that dialog opens, or after
// its scene has ended.
class MatchRewardService : public core::IService {
public:
    MatchRewardService();

    // Resolves to null if the match has paid nothing. Stays pending in game modes that don't report their matches to
    // the backend.
    engine::Promise<std::shared_ptr<player::MatchReward>> LastReward() const { return reward; }

private:
    using RewardPromise = engine::Promise<std::shared_ptr<player::MatchReward>>;

    RewardPromise reward;
    std::map<const match::MatchStore*, RewardPromise> openRewards;  // a match may be paid after the next one has ended
};

// Makes the map tab animate the changes that the reward has caused.
class ScheduleRewardMapTransitionSignal : public engine::Signal<std::shared_ptr<player::Reward>> {};

// The core context binds the first one to RewardsReceivedSignal, and the others to the signals of the same name.
void CheckUnlocksOfRewardCommand(const std::shared_ptr<player::Reward>& reward);
void ScheduleRewardMapTransitionCommand(const std::shared_ptr<player::Reward>& reward);
void ScheduleMapTransitionCommand(const MapTransition& transition);

}
