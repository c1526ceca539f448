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

// Finds the definitions of currencies, and the player's amount of each.
class CurrencyService : public core::IService {
public:
    explicit CurrencyService(std::vector<const CurrencyDefinition*> currencies) : currencies(std::move(currencies)) {}

    // Each returns the first matching definition, or null.
    const CurrencyDefinition* GetCurrencyDefinition(player::ERewardType type) const;
    const CurrencyDefinition* GetCurrencyDefinition(EShopPaymentType type) const;
    const CurrencyDefinition* GetCurrencyByBackendId(std::string_view id) const;

    // 0 for types without a balance. A balance can be negative.
    int GetCurrencyAmount(player::ERewardType type) const;
    int GetCurrencyAmount(EShopPaymentType type) const { return GetCurrencyAmount(GetCurrencyDefinition(type)); }
    int GetCurrencyAmount(const CurrencyDefinition* currency) const;
    int GetPlayerSoftCurrency() const { return GetCurrencyAmount(player::ERewardType::SOFT_CURRENCY); }
    int GetPlayerHardCurrency() const { return GetCurrencyAmount(player::ERewardType::HARD_CURRENCY); }
    int GetPlayerCredits() const { return GetCurrencyAmount(player::ERewardType::CREDITS); }

    int GetRewardSkipPrice(const player::MapReward& quest) const;  // price in hard currency for finishing the quest now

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
