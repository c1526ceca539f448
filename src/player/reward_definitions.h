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
namespace quintara::ui {
class LocalizedText;
}

namespace quintara::player {

struct RewardDescriptionDefinition;

struct FriendBonusDetailsDefinition;
struct MapReward;
struct QuestDetailsDefinition;
class RewardDefinition;

// Something that a reward can contain, such as the skin for its fragments. A higher weight makes it more likely.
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
    PerCategory minInfo{}, maxInfo{};  // the limits that the player is told
    float unlockFactor = 0;
    int minUnlocks = 0;
    std::vector<const match::ManaDefinition*> manaFilter;
    bool ignoreInventoryWarning = false;
    ESpellPointPool pool = ESpellPointPool::MAIN;
};

struct OpponentRewardDetailsDefinition : engine::Asset {
    static void Describe(engine::Description<OpponentRewardDetailsDefinition>& d);

    int minimalLevelDelta = 0, maximalLevelDelta = 0;  // how many levels the opponent's hero was above the player's
    app::AssetReference resultVisuals;
};

struct SeasonEndRewardDetailsDefinition : app::ADefinition {
    static void Describe(engine::Description<SeasonEndRewardDetailsDefinition>& d);

    float minPlayerPosition = 0;  // the best position in the ranking that gets this chest
    std::string introChestPrefab, mapChestPrefab;
};

struct QuestQueueDefinition : app::ADefinition {
    static void Describe(engine::Description<QuestQueueDefinition>& d);

    std::vector<int> groupIdQueue;
};

// The content of a reward and its condition. The backend decides what a player really gets; the game only shows
// previews and descriptions.
class RewardDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<RewardDefinition>& d);

    // One of its descriptions, or null. A map slot always gets the same one.
    const RewardDescriptionDefinition* GetDescription(const MapReward& mapReward) const;

    int starCount = 1;
    int durationInSeconds = -1;  // the duration of a quest
    EConditionType conditionType = EConditionType::NONE;
    std::vector<RewardPair> rewardList;
    const RewardDescriptionDefinition* description = nullptr;
    std::vector<const RewardDescriptionDefinition*> descriptions;
    const SpellpointRewardDetailsDefinition* spellpointRewardDetails = nullptr;
    const QuestDetailsDefinition* questDetails = nullptr;  // only for quests
    const FriendBonusDetailsDefinition* friendBonusDetails = nullptr;
    const OpponentRewardDetailsDefinition* opponentRewardDetails = nullptr;
    const SeasonEndRewardDetailsDefinition* seasonEndRewardDetails = nullptr;
    int weight = 1;
};

}
