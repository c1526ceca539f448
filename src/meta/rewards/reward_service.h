#pragma once

#include <deque>
#include <memory>

#include "core/messaging/binding.h"
#include "engine/promise.h"
#include "engine/type_key.h"
#include "meta/rewards/reward.h"
#include "ui/localization/localized_text.h"

namespace quintara::meta {

struct MapTransition;
struct RewardsDialogContext;

// Shows rewards one at a time.
class RewardService : public core::IService {
public:
    RewardService();

    void ShowReward(std::shared_ptr<RewardsDialogContext> context);  // waits while a rewards dialog is open
    static ui::LocalizedText GetRewardName(player::ERewardType type);

private:
    void OnDialogClosed(engine::TypeKey dialogType);

    std::deque<std::shared_ptr<RewardsDialogContext>> openRewards;
};

// Keeps the reward of the match that finished last for its result dialog. The reward may come before that dialog has
// opened, and after its scene has gone.
class MatchRewardService : public core::IService {
public:
    MatchRewardService();

    // Resolved with null when the match paid nothing, and never in a mode that does not complete its matches.
    engine::Promise<std::shared_ptr<MatchReward>> LastReward() const { return reward; }

private:
    engine::Promise<std::shared_ptr<MatchReward>> reward;
};

// Has the map tab animate what the reward has changed.
class ScheduleRewardMapTransitionSignal : public engine::Signal<std::shared_ptr<Reward>> {};

// The core context binds these to RewardsReceivedSignal and to the signals of their names.
void CheckUnlocksOfRewardCommand(const std::shared_ptr<Reward>& reward);
void ScheduleRewardMapTransitionCommand(const std::shared_ptr<Reward>& reward);
void ScheduleMapTransitionCommand(const MapTransition& transition);

}
