/*
 * Data records for what a shop package costs and how the shop presents it. Each record names its
 * fields in `Describe`, so a new field has to be added there as well before the engine's generic
 * handling knows it. The defaults describe a free package without a special place.
 */
#pragma once

#include <string>

#include "app/features/feature_service.h"
#include "engine/description.h"
#include "ui/localization/localized_text_definition.h"

namespace quintara::player {

enum class EShopPackageType { Package, IAP, Promo, IdleReward, KeyPack, AdOffer };
enum class EShopPaymentType { Free, SoftCurrency, HardCurrency, IAP, Ad };
// The explicit numbers leave a gap between 5 and 10 and don't depend on the order of the lines.
// Keep them when adding or moving a category, since a changed number would give stored values
// another meaning.
enum class EShopPackageCategory {
    AreaPack = 0,
    Free = 1,
    HardCurrency = 2,
    SoftCurrency = 3,
    Runes = 4,
    Spellbooks = 5,
    Specials = 10,
    BoosterPacks = 11,
    SpellOffers = 12,
    Emotes = 13,
    EventPass = 14
};
// The numbers follow from the order. A placement inserted in the middle shifts all later ones, for
// example `Coin1` from 12 to 13.
enum class EShopPlacement {
    AreaPack,
    GemPack1,
    GemPack2,
    GemPack3,
    GemPack4,
    GemPack5,
    GemPack6,
    SpecialOffer,
    Other,
    FreeKeys,
    FreeSpellbook,
    AdOffer,
    Coin1,
    Coin2,
    Coin3,
    Spellbook1,
    Spellbook2,
    Spellbook3,
    Runes1,
    Runes2,
    Runes3
};

struct ShopPackageCost {
    static void Describe(engine::Description<ShopPackageCost>& d) {
        using D = ShopPackageCost;
        d.Fields<&D::paymentType, &D::amount, &D::iapCost>();
    }

    ui::SharedText GetCostText() const;  // without the currency icon

    EShopPaymentType paymentType = EShopPaymentType::Free;
    // The price in the chosen currency. `GetCostText` ignores it for Free, Ad and IAP.
    int amount = 0;
    std::string iapCost;  // formatted by the store
};

// Where and how the shop shows a package.
struct ShopPackageDescription {
    static void Describe(engine::Description<ShopPackageDescription>& d) {
        using D = ShopPackageDescription;
        d.Fields<&D::name, &D::description, &D::details, &D::extra, &D::category, &D::bonusValue, &D::feature,
                 &D::defaultShopPlacement>();
    }

    ui::LocalizedTextDefinition name;
    ui::LocalizedTextDefinition description;  // a short line under the name
    ui::LocalizedTextDefinition details;      // for the details dialog
    ui::LocalizedTextDefinition extra;        // for the badge
    EShopPackageCategory category = EShopPackageCategory::Specials;
    int bonusValue = 0;
    app::EFeatures feature = app::EFeatures::DEFAULT;
    EShopPlacement defaultShopPlacement = EShopPlacement::Other;
};

}
