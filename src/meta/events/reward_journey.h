#pragma once

#include <memory>
#include <vector>

#include "app/context/definition.h"
#include "player/currency.h"
#include "player/shared/game_action.h"

namespace quintara::player {
class RewardDefinition;
}

namespace quintara::meta {

// How the screens show a reward. The server grants the RewardDefinition.
struct RewardVisualsDefinition {
    static void Describe(engine::Description<RewardVisualsDefinition>& d);

    player::ERewardType rewardType = player::ERewardType::NONE;  // NONE: taken from the RewardDefinition
    const engine::Asset* data = nullptr;                         // the hero, skin, emote or spell book, or null
    int amount = 0;
};

struct EventReward {
    player::RewardId id;
    bool requiresPass = false;  // only the owner of an event pass may collect it
    const player::RewardDefinition* reward = nullptr;
    RewardVisualsDefinition visuals;
};

struct RewardJourneyLevel {
    int index = 0;  // from 0
    int requiredScore = 0, totalRequiredScore = 0;
    int purchasePrice = 0;  // in hard currency
    std::vector<EventReward> rewards;
};

// The levels of one game event, with the prices and rewards for one tier of players.
struct RewardJourney {
    const RewardJourneyLevel* GetLevel(int index) const;      // or null
    const EventReward* GetReward(player::RewardId id) const;  // or null
    bool IsLastLevel(int index) const { return index + 1 == std::ssize(levels); }
    int GetTotalScore() const { return levels.empty() ? 0 : levels.back().totalRequiredScore; }
    const RewardJourneyLevel* GetLevelByScore(int totalScore) const;  // the last if all are reached; or null

    bool purchasableWhileRunning = false, purchasableWhileFinished = false;
    std::vector<RewardJourneyLevel> levels;
};

// Every list of tiers has at least one entry, and is sorted in ascending order.
class RewardJourneyDefinition : public app::ADefinition {
public:
    struct PurchaseTier {
        static void Describe(engine::Description<PurchaseTier>& d);
        int tier = 0, purchaseCost = 0;
    };
    struct RewardTier {
        static void Describe(engine::Description<RewardTier>& d);
        int tier = 0;
        const player::RewardDefinition* reward = nullptr;
        RewardVisualsDefinition visuals;
    };
    struct Reward {
        static void Describe(engine::Description<Reward>& d);
        bool requiresEventPass = false;
        std::vector<RewardTier> tiers;
    };
    struct Level {
        static void Describe(engine::Description<Level>& d);
        int requiredScore = 0;  // in addition to the previous levels
        std::vector<Reward> rewards;
        std::vector<PurchaseTier> purchaseCost;
    };

    static void Describe(engine::Description<RewardJourneyDefinition>& d);
    std::shared_ptr<const RewardJourney> BuildJourney(int tier) const;

    bool purchaseWhileRunning = false, purchaseWhileFinished = false;
    std::vector<Level> levels;
};

}
