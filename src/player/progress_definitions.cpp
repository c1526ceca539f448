/*
 * Binds the members of shop, quest and statistic definitions to the engine's descriptions through
 * member pointers. Where a type has a described base, its Describe names that base first and then
 * adds its own members. A new member has to be added to its Describe as well, or the description
 * does not know it.
 */
#include "player/progress_definitions.h"

#include "engine/text.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "player/area_definitions.h"
#include "player/reward_definitions.h"

namespace quintara::player {

void ShopPackageDefinition::Describe(engine::Description<ShopPackageDefinition>& d) {
    using D = ShopPackageDefinition;
    // The member type is registered under the explicit name packageType, so renaming the member
    // leaves that name intact.
    d.Base<ADefinition>().Field<&D::type>("packageType").Fields<&D::description, &D::cost, &D::reward, &D::context>();
}

void StoreProductIdPair::Describe(engine::Description<StoreProductIdPair>& d) {
    d.Fields<&StoreProductIdPair::store, &StoreProductIdPair::productId>();
}

// The price is kept as text: "7.77" becomes the number 7.77, while text that cannot be parsed
// gives 0 instead of an error.
float InAppPurchaseDefinition::TrackingPrice() const { return engine::ParseNumber<float>(trackingPrice).value_or(0); }

void InAppPurchaseDefinition::Describe(engine::Description<InAppPurchaseDefinition>& d) {
    using D = InAppPurchaseDefinition;
    d.Base<ShopPackageDefinition>()
        .Fields<&D::productId, &D::price, &D::productIdOverrides, &D::productType, &D::iconOffset, &D::trackingPrice,
                &D::trackingCurrency, &D::showPreview>();
}

void QuestDetailsDefinition::Describe(engine::Description<QuestDetailsDefinition>& d) {
    using D = QuestDetailsDefinition;
    d.Base<ADefinition>()
        .Fields<&D::totalSkipPrice, &D::availableHeroSlots, &D::minSlots, &D::maxSlots, &D::groudId,
                &D::questIconAssetPath>();
}

void PlayerStatMilestoneDefinition::Describe(engine::Description<PlayerStatMilestoneDefinition>& d) {
    using D = PlayerStatMilestoneDefinition;
    // There is no base here: milestones are plain values stored inside the playerMileStones of a
    // PlayerStatDefinition.
    d.Fields<&D::requiredCounter, &D::reward, &D::mileStoneDescription, &D::globalId, &D::androidId>();
}

void PlayerStatDefinition::Describe(engine::Description<PlayerStatDefinition>& d) {
    using D = PlayerStatDefinition;
    d.Base<ADefinition>()
        .Fields<&D::statName, &D::statInfo>()
        .Field<&D::type>("statType")
        .Fields<&D::initValue, &D::playerMileStones>();
}

void FriendBonusDetailsDefinition::Describe(engine::Description<FriendBonusDetailsDefinition>& d) {
    d.Base<ADefinition>().Fields<&FriendBonusDetailsDefinition::minScore>();
}

}
