/*
 * Builds the journey of one player tier from the definition that holds the variants for all tiers.
 * BuildJourney picks a price and a reward variant per level, adds up the scores and numbers the
 * levels and rewards by position. The lookups of RewardJourney rely on this numbering.
 */
#include "meta/events/reward_journey.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

using engine::Description;

void RewardVisualsDefinition::Describe(Description<RewardVisualsDefinition>& d) {
    using D = RewardVisualsDefinition;
    d.Fields<&D::rewardType, &D::data, &D::amount>();
}

void RewardJourneyDefinition::PurchaseTier::Describe(Description<PurchaseTier>& d) {
    d.Fields<&PurchaseTier::tier, &PurchaseTier::purchaseCost>();
}
void RewardJourneyDefinition::RewardTier::Describe(Description<RewardTier>& d) {
    d.Fields<&RewardTier::tier, &RewardTier::reward, &RewardTier::visuals>();
}
void RewardJourneyDefinition::Reward::Describe(Description<Reward>& d) {
    d.Fields<&Reward::requiresEventPass, &Reward::tiers>();
}
void RewardJourneyDefinition::Level::Describe(Description<Level>& d) {
    d.Fields<&Level::requiredScore, &Level::rewards, &Level::purchaseCost>();
}
void RewardJourneyDefinition::Describe(Description<RewardJourneyDefinition>& d) {
    using D = RewardJourneyDefinition;
    d.Base<ADefinition>().Fields<&D::purchaseWhileRunning, &D::purchaseWhileFinished, &D::levels>();
}

// The highest tier up to the player's tier; if all are above it, the lowest one.
template<class T> static const T& ChooseTier(const std::vector<T>& tiers, int tier) {
    if (tiers.empty()) throw engine::DataError("A level of a reward journey has no tier");
    // With tiers 1, 5 and 10, a player of tier 7 gets 5, because 10 is the first above him. Tier 0
    // gets 1, and tier 20 gets 10, as the search then stops at the end of the list. This needs the
    // ascending order.
    const auto above = std::ranges::find_if(tiers, [tier](const T& one) { return one.tier > tier; });
    return above == tiers.begin() ? tiers.front() : *std::prev(above);
}

static RewardVisualsDefinition VisualsOf(const RewardJourneyDefinition::RewardTier& tier) {
    // Visuals set in the definition win. They are also returned, though their type is NONE, when
    // there is no reward to derive them from.
    if (tier.visuals.rewardType != player::ERewardType::NONE || !tier.reward || tier.reward->rewardList.empty())
        return tier.visuals;
    const player::RewardPair& pair = tier.reward->rewardList.front();
    // Only a single defined reward can supply the asset; with none or several it stays null. The
    // amount shown is at least 1.
    return {pair.rewardType, pair.definedRewards.size() == 1 ? pair.definedRewards.front().definition : nullptr,
            std::max(static_cast<int>(pair.maxValue), 1)};
}

std::shared_ptr<const RewardJourney> RewardJourneyDefinition::BuildJourney(int tier) const {
    const auto journey = std::make_shared<RewardJourney>(purchaseWhileRunning, purchaseWhileFinished);
    int total = 0;
    for (const Level& level : levels) {
        // Required scores of 100, 200 and 300 give totals of 100, 300 and 600.
        total = backend::rules::Sum(total, level.requiredScore);
        const int index = static_cast<int>(journey->levels.size());
        // The reference holds only until the next level is added, so the rewards must be filled in
        // within this pass.
        RewardJourneyLevel& built = journey->levels.emplace_back(index, level.requiredScore, total,
                                                                 ChooseTier(level.purchaseCost, tier).purchaseCost);
        for (const Reward& reward : level.rewards) {
            const RewardTier& chosen = ChooseTier(reward.tiers, tier);
            // The id is the position of the level and of the reward in it, taken before the reward
            // is added, so the first one gets 0.
            built.rewards.push_back({{index, static_cast<int>(built.rewards.size())},
                                     reward.requiresEventPass,
                                     chosen.reward,
                                     VisualsOf(chosen)});
        }
    }
    return journey;
}

const RewardJourneyLevel* RewardJourney::GetLevel(int index) const {
    return index >= 0 && index < std::ssize(levels) ? &levels[index] : nullptr;
}

const EventReward* RewardJourney::GetReward(player::RewardId id) const {
    const RewardJourneyLevel* const level = GetLevel(id.levelIndex);
    // The level is checked before its rewards are touched, so an id with any index out of range
    // gives null.
    return level && id.rewardIndex >= 0 && id.rewardIndex < std::ssize(level->rewards) ? &level->rewards[id.rewardIndex]
                                                                                       : nullptr;
}

const RewardJourneyLevel* RewardJourney::GetLevelByScore(int totalScore) const {
    for (const RewardJourneyLevel& level : levels) {
        // A total that is exactly reached counts as done: with totals of 100 and 300, a score of
        // 100 gives the second level.
        if (level.totalRequiredScore > totalScore) return &level;
    }
    return levels.empty() ? nullptr : &levels.back();
}

}
