/*
 * Reports the steps of a quest and the collection of map rewards. The signal handlers send records
 * specific to their step and then let TrackQuestEvent add the common "quests" record, which the
 * match events also use for quests just received. A quest can end in two ways, by a paid speed-up
 * or by normal collection, and the handlers share the work so that "finished" is sent once.
 * Rewards go to CurrencyEarnedTrackingEvent.
 */
#include "tracking/events/quest_events.h"

#include "core/messaging/global_context.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/shop/currency_service.h"
#include "meta/world/map_reward_service.h"
#include "player/area_definitions.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"
#include "tracking/bindings.h"
#include "tracking/events/currency_events.h"
#include "tracking/events/progression_events.h"
#include "tracking/events/required.h"
#include "tracking/tracking_data.h"

namespace quintara::tracking {

namespace Attributes = TrackingAttributes;

void TrackQuestEvent(const player::MapReward& quest, bool isParallelQuest, std::string_view action, int seconds,
                     std::optional<int> gemsSpent) {
    const player::RewardDefinition& definition = Required(quest.rewardDefinition);
    if (definition.durationInSeconds < 1) return;
    // Only an absent value is replaced by the current price. A price of 0 passed by the caller is
    // kept.
    if (!gemsSpent) gemsSpent = core::GlobalContext::GetService<meta::CurrencyService>()->GetRewardSkipPrice(quest);
    TrackingData record(TrackingTypes::QUESTS);
    record.Attribute(Attributes::Action, action)
        .Attribute(Attributes::QuestId, definition.Id())
        .Object(Attributes::AdditionalQuest, isParallelQuest)
        .Metric(Attributes::QuestLength, definition.durationInSeconds)
        .Metric(Attributes::QuestTime, seconds)
        .Attribute(Attributes::QuestLocationArea, Required(quest.areaDefinition).Id())
        .Attribute(Attributes::PlayerCurrentArea, player::LocalUser().areaDefinitionId.Value())
        .Metric(Attributes::GemsSpent, *gemsSpent);

    const auto& heroes = quest.assignedHeroes;
    // Slot 0 holds the main hero and is required once the quest has been started: an empty slot
    // throws, and so does an empty list. Before the start, as with a quest just received, the
    // field is left out.
    if (quest.State() != player::MapReward::ERewardStates::NotStarted) {
        record.Attribute(Attributes::MainHero, Required(heroes.at(0)).Definition().Id());
    }
    TextList supportHeroes;
    // Support heroes begin at slot 1 and empty slots are skipped. With heroes 7, none and 9, the
    // main hero is 7 and the list contains only 9.
    for (std::size_t slot = 1; slot < heroes.size(); ++slot) {
        if (heroes[slot]) supportHeroes.push_back(std::to_string(heroes[slot]->Definition().Id()));
    }
    Send(record.Object(Attributes::SupportHeroes, supportHeroes)
             .Metric(Attributes::QuestBonus, meta::MapRewardService::GetQuestSupportBonus(quest)));
}

namespace {

void QuestStartedTrackingEvent(const player::MapReward& quest, bool isParallelQuest) {
    const int questId = Required(quest.rewardDefinition).Id();
    // Sent for every started quest, even one without a duration, for which TrackQuestEvent sends
    // nothing.
    Send(TrackingData(TrackingTypes::QUEST_STARTED).Attribute(Attributes::QuestId, questId));
    if (isParallelQuest) {
        Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
                 .Attribute(Attributes::ItemId, questId)
                 .Attribute(Attributes::ItemCategory, "quest_parallel_start")
                 .Attribute(Attributes::Location, "quest_dialog")
                 .Metric(Attributes::Quantity, 1));
    }
    TrackQuestEvent(quest, isParallelQuest, "started", quest.timeLeft);
}

void QuestPremiumCollectTrackingEvent(const player::MapReward& quest, int price, int secondsSkipped) {
    // The quantity is the skipped time, not the number of purchases. Skipping 600 seconds for 5
    // gems gives Quantity 600 and GemsSpent 5.
    Send(TrackingData(TrackingTypes::PURCHASE_ITEM)
             .Attribute(Attributes::ItemId, Required(quest.rewardDefinition).Id())
             .Attribute(Attributes::ItemCategory, "quest_time_skip")
             .Attribute(Attributes::Location, "quest_dialog")
             .Metric(Attributes::Quantity, secondsSkipped)
             .Metric(Attributes::GemsSpent, price));
    // Passes the price actually paid, since TrackQuestEvent would otherwise ask for the current
    // one.
    TrackQuestEvent(quest, false, "finished", secondsSkipped, price);
}

void InstantRewardCollected(const meta::MapSlotCollectionResult& result, int rewardId) {
    Send(TrackingData(TrackingTypes::INSTANT_REWARD_COLLECTED)
             .Attribute(Attributes::RewardId, rewardId)
             .Metric(TrackingMetrics::HardCurrency, result.hardCurrencySpent));
    CurrencyEarnedTrackingEvent(rewardId, "instant_reward", result.receivedReward.get());
}

// The caller guarantees that result.mapReward is set. The received reward may be null:
// CurrencyEarnedTrackingEvent ignores that itself, and the check further down protects the skin
// lookup.
void QuestRewardCollected(const meta::MapSlotCollectionResult& result, int rewardId) {
    Send(TrackingData(TrackingTypes::QUEST_REWARD_COLLECTED)
             .Attribute(Attributes::QuestId, rewardId)
             .Metric(TrackingMetrics::HardCurrency, result.hardCurrencySpent));
    CurrencyEarnedTrackingEvent(rewardId, "quest", result.receivedReward.get());
    // Otherwise the speed-up has already sent it.
    if (!result.premiumCollect) TrackQuestEvent(*result.mapReward, false, "finished", 0);
    if (!result.receivedReward) return;
    const auto fragments =
        result.receivedReward->GetReward<player::SkinFragmentReward>(player::ERewardType::SKIN_FRAGMENT);
    // A quest can complete a skin without the purchase event in the progression events, so the
    // unlock is reported here as level 1 too.
    if (fragments && fragments->skin && fragments->UnlockedSkin()) SendItemLevel(fragments->skin->Id(), 1);
}

// Chooses the records by the condition type of the reward. QUEST and NONE have a handler each; a
// reward with another condition sends nothing.
void MapRewardCollectedTrackingEvent(const meta::MapSlotCollectionResult& result) {
    if (!result.mapReward) return;
    const player::RewardDefinition& definition = Required(result.mapReward->rewardDefinition);
    if (definition.conditionType == player::EConditionType::QUEST) QuestRewardCollected(result, definition.Id());
    if (definition.conditionType == player::EConditionType::NONE) InstantRewardCollected(result, definition.Id());
}

}

// The "received" step has no signal here, because the match events call TrackQuestEvent directly
// when a battle yields a map reward.
void BindQuestEvents(TrackingEventBinder& events) {
    events.Bind<meta::QuestStartedSignal>(QuestStartedTrackingEvent);
    events.Bind<meta::QuestSpeededUpSignal>(QuestPremiumCollectTrackingEvent);
    events.Bind<meta::MapSlotRewardCollectedSignal>(MapRewardCollectedTrackingEvent);
}

}
