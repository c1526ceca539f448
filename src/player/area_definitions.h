#pragma once

#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "engine/draw/picture.h"
#include "player/currency.h"

namespace quintara::match {
class BotDefinition;
class GameModeDefinition;
class ManaDefinition;
}

namespace quintara::player {

class SpellSharingDefinition;
class MatchmakingDefinition;

class CharacterDefinition;
class InAppPurchaseDefinition;
struct QuestQueueDefinition;
class RewardDefinition;
class ShopPackageDefinition;

// A place on the map for rewards.
struct MapSlotDefinition : app::ADefinition {
    static void Describe(engine::Description<MapSlotDefinition>& d);

    // Slots that accept nothing else are reserved for the chest at the end of a season.
    bool IsForSeasonChest() const { return !unlockReward && !acceptMatchQuests && !acceptAdChests; }

    const RewardDefinition* unlockReward = nullptr;
    bool acceptMatchQuests = true;
    bool acceptAdChests = true;
};

// The mana types of the heroes for a quest, one for each slot.
struct HeroSlotListDefinition : engine::Asset {
    static void Describe(engine::Description<HeroSlotListDefinition>& d);

    std::vector<const match::ManaDefinition*> heroSlots;
};

struct StageDefinition : app::ADefinition {
    static void Describe(engine::Description<StageDefinition>& d);

    std::string stageName;  // a text key
    int points = 0;         // the points to complete the stage
    int mapPoints = 0;      // the position on the map where the stage begins
    std::vector<const RewardDefinition*> stageRewards;
    std::vector<const MapSlotDefinition*> mapSlots;
    int seasonEndRankCap = 0;
    int seasonEndVpBonus = 0;
};

struct FeatureUnlockDesc {
    static void Describe(engine::Description<FeatureUnlockDesc>& d);

    engine::Sprite icon;
    std::string description;  // a text key
};

// The areas form a chain. When the player has completed all stages of one, he continues in the next.
class AreaDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<AreaDefinition>& d);

    bool HasHeroUnlocked(int characterId) const;
    bool IsLastStage(int stageId) const;
    std::vector<const RewardDefinition*> GetRewards(EConditionType conditionType) const;
    bool ContainsMapSlot(const MapSlotDefinition& mapSlot) const;

    int areaIndex = 0;
    std::string areaName;  // a text key
    const AreaDefinition* nextArea = nullptr;
    const SpellSharingDefinition* spellSharingDefinition = nullptr;
    std::vector<const RewardDefinition*> rewards;
    std::vector<const ShopPackageDefinition*> shopPackages;
    std::vector<const InAppPurchaseDefinition*> iapPackages, areaPackages;
    const ShopPackageDefinition* idleRewardPackage = nullptr;
    const ShopPackageDefinition* freeHeroKeysPackage = nullptr;
    std::vector<const StageDefinition*> stages;
    std::vector<FeatureUnlockDesc> featureUnlocks;
    std::vector<app::AssetReference> arenas;
    app::AssetReference bannerAsset, notchCoverAsset;
    std::vector<const CharacterDefinition*> playableCharacters, unlockableCharacters;
    const MatchmakingDefinition* matchmaking = nullptr;
    const match::BotDefinition* areaBoss = nullptr;  // null: no boss fight
    const match::GameModeDefinition* areaBossGameMode = nullptr;
    std::vector<const QuestQueueDefinition*> questQueues;
    int spellUnlockLevel = 0;
    bool isEndgame = false;
    int offlineMatchTickets = 0;  // per day
};

}
