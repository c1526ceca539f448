#pragma once

#include <memory>
#include <string>

#include "backend/answers/response_handler.h"
#include "backend/request.h"

// Purchases and free offers in the shop. The player only gets the goods when the answer arrives.
namespace quintara::backend {

// `price` is the one that the player has seen, from `rules::ShownPrice`. The backend refuses a purchase at another one.
namespace BuyShopPackageBackendRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(int shopPackageId, const std::string& price,
                                                             bool withIndicator, EFailureHandler onFailure);
}

// `promotionId` is the event id of the promotion's live event, `uid` its uid.
namespace BuyPromotionBackendRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(const std::string& promotionId, const std::string& uid,
                                                             const std::string& price, bool withIndicator,
                                                             EFailureHandler onFailure);
}

namespace CollectHeroKeysBackendRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(bool withIndicator);
}

namespace CollectAdOfferBackendRequest {
engine::Promise<std::shared_ptr<player::Reward>> SendRequest(int adOfferIndex, int rewardDefinitionId,
                                                             bool withIndicator);
}

// Reports a purchase that the store has completed.
namespace BuyIAPBackendRequest {
engine::Promise<IAPResponse> SendRequest(const player::IAPData& iapData, const std::string& isoCurrencyCode,
                                         float spentAmount, const std::string& offerCode, bool withIndicator,
                                         EFailureHandler onFailure);
}

}
