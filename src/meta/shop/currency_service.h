#pragma once

#include <string_view>
#include <vector>

#include "core/messaging/scene_context.h"
#include "meta/shop/currency_definition.h"
#include "meta/shop/shop_package.h"

namespace quintara::player {
struct MapReward;
}

namespace quintara::meta {

// Finds the definitions of currencies, and tells how much the player has of each.
class CurrencyService : public core::IService {
public:
    explicit CurrencyService(std::vector<const CurrencyDefinition*> currencies) : currencies(std::move(currencies)) {}

    // The first definition that fits, or null.
    const CurrencyDefinition* GetCurrencyDefinition(player::ERewardType type) const;
    const CurrencyDefinition* GetCurrencyDefinition(EShopPaymentType type) const;
    const CurrencyDefinition* GetCurrencyByBackendId(std::string_view id) const;

    // 0 for anything that has no balance. A balance may be negative.
    int GetCurrencyAmount(player::ERewardType type) const;
    int GetCurrencyAmount(EShopPaymentType type) const { return GetCurrencyAmount(GetCurrencyDefinition(type)); }
    int GetCurrencyAmount(const CurrencyDefinition* currency) const;
    int GetPlayerSoftCurrency() const { return GetCurrencyAmount(player::ERewardType::SOFT_CURRENCY); }
    int GetPlayerHardCurrency() const { return GetCurrencyAmount(player::ERewardType::HARD_CURRENCY); }
    int GetPlayerCredits() const { return GetCurrencyAmount(player::ERewardType::CREDITS); }

    int GetRewardSkipPrice(const player::MapReward& quest) const;  // in hard currency, to finish it now

private:
    std::vector<const CurrencyDefinition*> currencies;
};

class EconomyConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<EconomyConfig>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    std::vector<const CurrencyDefinition*> currencies;
};

}
