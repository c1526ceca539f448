/*
 * Collects map rewards optimistically: the slot is emptied as soon as the request is sent, and a
 * PendingCollection remembers what is needed to finish or undo this. Both public calls find the
 * slot that holds the reward, send the request, empty the slot, and then either announce the
 * received reward through signals or take the collection back. The handlers hold copies of the
 * PendingCollection, which keep slot and reward alive until the answer.
 */
#include "meta/world/map_reward_service.h"

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "backend/requests/progression_requests.h"
#include "backend/requests/reward_requests.h"
#include "backend/shared/rules.h"
#include "meta/achievements/global_achievement_service.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/rewards/reward_service.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

// A reward whose request is under way. It keeps the slot, because an answer may replace the user's slots meanwhile.
struct PendingCollection {
    // Runs only after the backend has answered. The slot and the collection are announced first
    // and the map transition is scheduled last, after listeners have heard of the changed user.
    void Announce(const std::shared_ptr<player::Reward>& received, bool isPremium) const {
        GetSignal<MapSlotUpdatedSignal>().Dispatch(*slot);
        GetSignal<MapSlotRewardCollectedSignal>().Dispatch({reward, received, price, isPremium});
        if (reward->rewardDefinition->questDetails) {
            GetService<GlobalAchievementService>()->ForceAchievementUpdate(player::EPlayerStatTypes::QuestFinished);
        }
        GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
        GetSignal<ScheduleRewardMapTransitionSignal>().Dispatch(received);
    }

    // Undoes the collection after a failed request. A newer user record already has the right values, and is left
    // alone.
    void TakeBack() const {
        player::User& user = player::LocalUser();
        if (user.recordAppliedAt != recordAppliedAt) return;
        // A reward that has entered the slot meanwhile is not overwritten. The price is returned
        // either way; for a plain collection it is 0, so nothing is added.
        if (!slot->activeMapReward) slot->activeMapReward = reward;
        user.hardCurrency.Add(price);
        GetSignal<MapSlotUpdatedSignal>().Dispatch(*slot);
        GetSignal<player::UserUpdatedSignal>().Dispatch(user);
    }

    std::shared_ptr<player::MapReward> reward;
    std::shared_ptr<player::MapSlot> slot;  // keeps the reward's owner alive
    int price = 0;
    // Read when the object is created, so it must be created before the request is sent. If it
    // holds 5000 and the user's record says 5010 at the failure, TakeBack changes nothing.
    double recordAppliedAt = player::LocalUser().recordAppliedAt;
};

// Null if the reward is not, or no longer, on the user's map.
std::shared_ptr<player::MapSlot> FindSlotHolding(const std::shared_ptr<player::MapReward>& reward) {
    for (const auto& slot : player::LocalUser().mapSlots) {
        // Compares pointers, so an equal reward from a newer record does not match. Without the
        // null check, a null reward would match the first empty slot.
        if (reward && slot->activeMapReward == reward) return slot;
    }
    return nullptr;
}

}

MapRewardService::RewardPromise MapRewardService::CollectMapReward(std::shared_ptr<player::MapReward> reward,
                                                                   bool showIndicator) {
    const PendingCollection collection{reward, FindSlotHolding(reward)};
    // A second call with the same reward ends here, because the first has already emptied the
    // slot.
    if (!collection.slot) return RewardPromise::Rejected(engine::MissingArgumentError("reward"));
    GetSignal<MapRewardRequestedSignal>().Dispatch(*reward);
    const auto request = backend::CollectMapRewardBackendRequest::SendRequest(*collection.slot, showIndicator);
    collection.slot->activeMapReward = nullptr;
    return request.Catch([collection](const std::exception&) { collection.TakeBack(); })
        .Then([collection](const std::shared_ptr<player::Reward>& received) {
            collection.Announce(received, false);
            return received;
        });
}

MapRewardService::RewardPromise MapRewardService::SpeedUpQuest(std::shared_ptr<player::MapReward> quest,
                                                               int hardCurrencyCost) {
    const PendingCollection collection{quest, FindSlotHolding(quest), hardCurrencyCost};
    if (!collection.slot) return RewardPromise::Rejected(engine::MissingArgumentError("quest"));
    // Tested before anything is sent or emptied, so a rejection leaves the quest in its slot.
    if (!player::LocalUser().hardCurrency.ValidateSubstract(hardCurrencyCost)) {
        return RewardPromise::Rejected(engine::Error("Not enough hard currency!"));
    }
    const auto request = backend::QuestSpeedUpBackendRequest::SendRequest(*collection.slot, hardCurrencyCost, false);
    collection.slot->activeMapReward = nullptr;
    return request
        .Catch([collection](const std::exception& failure) {
            collection.TakeBack();
            // Of other failures the request has told.
            if (backend::BackendException::GetErrorCode(failure) != backend::EBackendErrorCode::None)
                GetService<app::ErrorService>()->ShowError(app::ErrorCodes::OutOfSync, failure);
        })
        .Then([collection](const std::shared_ptr<player::Reward>& received) {
            // The quest reads 0 before the first signal goes out, while the old value is kept for
            // QuestSpeededUpSignal. With 600 left, that signal carries 600.
            const int timeLeft = std::exchange(collection.reward->timeLeft, 0);
            GetSignal<player::UserUpdatedSignal>().Dispatch(player::LocalUser());
            GetSignal<MapRewardRequestedSignal>().Dispatch(*collection.reward);
            collection.Announce(received, true);
            GetSignal<QuestSpeededUpSignal>().Dispatch(*collection.reward, collection.price, timeLeft);
            return received;
        });
}

float MapRewardService::GetQuestSupportBonus(const player::MapReward& quest) {
    std::vector<int> supportLevels;
    // Index 0 is skipped, and so are empty places. Heroes of level 9, none and level 7 give the
    // list {7}.
    for (std::size_t index = 1; index < quest.assignedHeroes.size(); ++index) {
        if (const player::Hero* hero = quest.assignedHeroes[index]) supportLevels.push_back(hero->level);
    }
    return backend::rules::QuestBonus(supportLevels, quest.bonusCounter > 0);
}

}
