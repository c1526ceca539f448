#pragma once

#include <string>
#include <vector>

#include "app/context/definition.h"
#include "engine/math.h"
#include "player/shared/player_stat_types.h"
#include "player/shared/shop_package.h"

namespace quintara::meta {
struct AShopPackageContext;
}

namespace quintara::player {

struct HeroSlotListDefinition;
class RewardDefinition;

// A package in the shop.
class ShopPackageDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<ShopPackageDefinition>& d);

    EShopPackageType type = EShopPackageType::Package;
    ShopPackageDescription description;
    ShopPackageCost cost;
    const RewardDefinition* reward = nullptr;
    const meta::AShopPackageContext* context = nullptr;  // defines how the screens show its content
};

enum class EAppStore { GooglePlayStore, AppleStore };
enum class EProductType { Consumable, NonConsumable, Subscription };

struct StoreProductIdPair {
    static void Describe(engine::Description<StoreProductIdPair>& d);

    EAppStore store = EAppStore::GooglePlayStore;
    std::string productId;
};

// A package for real money.
class InAppPurchaseDefinition : public ShopPackageDefinition {
public:
    static void Describe(engine::Description<InAppPurchaseDefinition>& d);

    const std::string& ProductId() const;
    float TrackingPrice() const;

    std::string productId;
    std::string price;  // shown until the store has reported its own price
    std::vector<StoreProductIdPair> productIdOverrides;
    EProductType productType = EProductType::Consumable;
    engine::Rect iconOffset;
    std::string trackingPrice = "7.77", trackingCurrency = "EUR";
    bool showPreview = false;
};

struct QuestDetailsDefinition : app::ADefinition {
    static void Describe(engine::Description<QuestDetailsDefinition>& d);

    int totalSkipPrice = 0;  // the price in hard currency to skip the whole quest
    std::vector<const HeroSlotListDefinition*> availableHeroSlots;
    int minSlots = 0, maxSlots = 0;
    int groudId = 0;  // `QuestQueueDefinition` refers to this group
    std::string questIconAssetPath;
};

struct PlayerStatMilestoneDefinition {
    static void Describe(engine::Description<PlayerStatMilestoneDefinition>& d);

    int requiredCounter = 0;
    const RewardDefinition* reward = nullptr;
    std::string mileStoneDescription;  // a text key
    std::string globalId, androidId;   // the ids of the achievement in the game services
};

// A statistic of each player. If it has milestones, it is an achievement.
class PlayerStatDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<PlayerStatDefinition>& d);

    std::string statName, statInfo;  // text keys
    EPlayerStatTypes type = EPlayerStatTypes::AreaUnlocked;
    int initValue = 0;
    std::vector<PlayerStatMilestoneDefinition> playerMileStones;
};

struct FriendBonusDetailsDefinition : app::ADefinition {
    static void Describe(engine::Description<FriendBonusDetailsDefinition>& d);

    int minScore = 0;
};

}
