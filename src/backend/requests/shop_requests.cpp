#include "backend/requests/shop_requests.h"

#include "backend/requests/user_updates.h"

namespace quintara::backend {

engine::Promise<std::shared_ptr<player::Reward>> BuyShopPackageBackendRequest::SendRequest(int shopPackageId,
                                                                                           const std::string& price,
                                                                                           bool withIndicator,
                                                                                           EFailureHandler onFailure) {
    return SendForReward(routes.buyPackage, {shopPackageId, price}, withIndicator, player::EConditionType::SHOP, {},
                         onFailure);
}

engine::Promise<std::shared_ptr<player::Reward>> BuyPromotionBackendRequest::SendRequest(const std::string& promotionId,
                                                                                         const std::string& uid,
                                                                                         const std::string& price,
                                                                                         bool withIndicator,
                                                                                         EFailureHandler onFailure) {
    return SendForReward(routes.buyPromotion, {promotionId, uid, price}, withIndicator, player::EConditionType::SHOP,
                         {}, onFailure);
}

engine::Promise<std::shared_ptr<player::Reward>> CollectHeroKeysBackendRequest::SendRequest(bool withIndicator) {
    return SendForReward(routes.collectHeroKeys, {}, withIndicator, player::EConditionType::SHOP);
}

engine::Promise<std::shared_ptr<player::Reward>> CollectAdOfferBackendRequest::SendRequest(int adOfferIndex,
                                                                                           int rewardDefinitionId,
                                                                                           bool withIndicator) {
    return SendForReward(routes.collectAdReward, {adOfferIndex, rewardDefinitionId}, withIndicator,
                         player::EConditionType::AD_OFFER);
}

engine::Promise<IAPResponse> BuyIAPBackendRequest::SendRequest(const player::IAPData& iapData,
                                                               const std::string& isoCurrencyCode, float spentAmount,
                                                               const std::string& offerCode, bool withIndicator,
                                                               EFailureHandler onFailure) {
    const UserUpdateHandle handle = BackendResponseHandler::RegisterUserUpdate();
    return Send(routes.buyIap, {iapData.store, isoCurrencyCode, spentAmount, iapData.payload, offerCode},
                {withIndicator, onFailure})
        .Then([handle](const BackendIAPResponse& answer) {
            return BackendResponseHandler::HandleBackendIAPResponse(handle, answer);
        });
}

}
