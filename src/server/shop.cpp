#include "app/context/find_by_id.h"
#include "backend/shared/rules.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "player/character_definition.h"
#include "player/progress_definitions.h"
#include "server/economy.h"
#include "server/map.h"
#include "server/timers.h"

namespace quintara::server {

using namespace backend;
using player::ERewardType;
using player::EShopPaymentType;

static ERewardType CurrencyOf(const player::ShopPackageCost& cost) {
    if (cost.paymentType == EShopPaymentType::SoftCurrency) return ERewardType::SOFT_CURRENCY;
    if (cost.paymentType == EShopPaymentType::HardCurrency) return ERewardType::HARD_CURRENCY;
    Refuse();  // packages with other payments have their own requests
}

// Only packages of the player's current area are sold, at the price that the game shows. If it still shows those of the
// previous area or of an earlier version, it tells the player that the offer has ended.
static BackendRewardResult BuyPackage(Call& call, const BackendPackagePurchase& body) {
    Account& account = call.Caller();
    const auto* const package = app::FindById(AreaOf(call, account).shopPackages, body.value);
    Require(package && package->reward, EBackendErrorCode::TimedOut);
    Require(body.price.empty() || body.price == rules::ShownPrice(package->cost), EBackendErrorCode::TimedOut);
    const auto* const hero = meta::GetRequiredHero(package->context);
    Require(!hero || IsOwned(account, hero));
    Require(!CollectionOf(call, account).IsSoldOut(*package->reward), EBackendErrorCode::AlreadyFullfilled);
    Spend(account, CurrencyOf(package->cost), package->cost.amount);
    return Grant(call, account, *package->reward);
}

void BindShop(Handlers& handlers) {
    handlers.Bind(routes.buyPackage, BuyPackage);
    handlers.Bind(routes.collectIdleReward, CollectIdleReward);
    handlers.Bind(routes.collectHeroKeys, CollectHeroKeys);
}

}
