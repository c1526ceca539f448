#pragma once

#include <array>
#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "player/currency.h"

namespace quintara::match {
class ManaDefinition;
}
namespace quintara::meta {
struct RewardDescriptionDefinition;
}
namespace quintara::ui {
class LocalizedText;
}

namespace quintara::player {

struct FriendBonusDetailsDefinition;
struct MapReward;
struct QuestDetailsDefinition;
class RewardDefinition;

// A thing that a reward may give, as the skin whose fragments it holds. Heavier ones are drawn more often.
struct DefinedReward {
    static void Describe(engine::Description<DefinedReward>& d);

    const app::ADefinition* definition = nullptr;
    int weight = 0;
};

struct RewardPair {
    static void Describe(engine::Description<RewardPair>& d);

    ERewardType rewardType = ERewardType::SOFT_CURRENCY;
    float minValue = -1, maxValue = -1;
    float chance = 1;
    std::vector<DefinedReward> definedRewards;
};

enum class ESpellPointPool { MAIN, EVENTS };

struct SpellpointRewardDetailsDefinition : app::ADefinition {
    using PerCategory = std::array<int, 4>;  // for the spell categories of level 1 to 4

    static void Describe(engine::Description<SpellpointRewardDetailsDefinition>& d);

    static ui::LocalizedText BuildDescription(const RewardDefinition& reward);  // for a tooltip

    bool conversionAllowed = false;
    PerCategory minCount{}, maxCount{}, bunchSize{};
    PerCategory minInfo{}, maxInfo{};  // what the player reads
    float unlockFactor = 0;
    int minUnlocks = 0;
    std::vector<const match::ManaDefinition*> manaFilter;
    bool ignoreInventoryWarning = false;
    ESpellPointPool pool = ESpellPointPool::MAIN;
};

struct OpponentRewardDetailsDefinition : engine::Asset {
    static void Describe(engine::Description<OpponentRewardDetailsDefinition>& d);

    int minimalLevelDelta = 0, maximalLevelDelta = 0;  // how much stronger the opponent's hero was
    app::AssetReference resultVisuals;
};

struct SeasonEndRewardDetailsDefinition : app::ADefinition {
    static void Describe(engine::Description<SeasonEndRewardDetailsDefinition>& d);

    float minPlayerPosition = 0;  // the best place in the ranking that gets this chest
    std::string introChestPrefab, mapChestPrefab;
};

struct QuestQueueDefinition : app::ADefinition {
    static void Describe(engine::Description<QuestQueueDefinition>& d);

    std::vector<int> groupIdQueue;
};

// What is paid for what. The backend decides what a player really gets; the game previews and describes it.
class RewardDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<RewardDefinition>& d);

    // One of its descriptions, always the same for one map slot; or null.
    const meta::RewardDescriptionDefinition* GetDescription(const MapReward& mapReward) const;

    int starCount = 1;
    int durationInSeconds = -1;  // of a quest
    EConditionType conditionType = EConditionType::NONE;
    std::vector<RewardPair> rewardList;
    const meta::RewardDescriptionDefinition* description = nullptr;
    std::vector<const meta::RewardDescriptionDefinition*> descriptions;
    const SpellpointRewardDetailsDefinition* spellpointRewardDetails = nullptr;
    const QuestDetailsDefinition* questDetails = nullptr;  // of a quest
    const FriendBonusDetailsDefinition* friendBonusDetails = nullptr;
    const OpponentRewardDetailsDefinition* opponentRewardDetails = nullptr;
    const SeasonEndRewardDetailsDefinition* seasonEndRewardDetails = nullptr;
    int weight = 1;
};

}
