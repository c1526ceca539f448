#pragma once

#include "core/messaging/binding.h"
#include "meta/shop/shop_package.h"
#include "player/currency.h"

namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

class ShopContentService : public core::IService {
public:
    static EShopPackageCategory GetShopCategoryByRewardType(player::ERewardType type);  // where it is sold

    virtual bool IsHeroPurchasable(const player::CharacterDefinition& hero) const = 0;
};

}
