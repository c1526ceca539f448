#include "meta/shop/shop_content_service.h"

namespace quintara::meta {

EShopPackageCategory ShopContentService::GetShopCategoryByRewardType(player::ERewardType type) {
    switch (type) {
        case player::ERewardType::SOFT_CURRENCY:
            return EShopPackageCategory::SoftCurrency;
        case player::ERewardType::HARD_CURRENCY:
            return EShopPackageCategory::HardCurrency;
        case player::ERewardType::SPELL_POINTS:
        case player::ERewardType::UNLOCK_TOKENS:
            return EShopPackageCategory::Spellbooks;
        case player::ERewardType::HERO_KEYS:
            return EShopPackageCategory::Free;
        case player::ERewardType::CREDITS:
            return EShopPackageCategory::Runes;
        default:
            return EShopPackageCategory::Specials;
    }
}

}
