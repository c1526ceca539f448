#pragma once

#include <string_view>
#include <vector>

#include "core/messaging/scene_context.h"
#include "player/shared/currency_definition.h"
#include "player/shared/shop_package.h"

namespace quintara::player {
struct MapReward;
}

namespace quintara::meta {

// Finds the definitions of currencies, and the player's amount of each.
class CurrencyService : public core::IService {
public:
    explicit CurrencyService(std::vector<const player::CurrencyDefinition*> currencies)
        : currencies(std::move(currencies)) {}

    // Each returns the first matching definition, or null.
    const player::CurrencyDefinition* GetCurrencyDefinition(player::ERewardType type) const;
    const player::CurrencyDefinition* GetCurrencyDefinition(player::EShopPaymentType type) const;
    const player::CurrencyDefinition* GetCurrencyByBackendId(std::string_view id) const;

    // 0 for types without a balance. A balance can be negative.
    int GetCurrencyAmount(player::ERewardType type) const;
    int GetCurrencyAmount(player::EShopPaymentType type) const {
        return GetCurrencyAmount(GetCurrencyDefinition(type));
    }
    int GetCurrencyAmount(const player::CurrencyDefinition* currency) const;
    int GetPlayerSoftCurrency() const { return GetCurrencyAmount(player::ERewardType::SOFT_CURRENCY); }
    int GetPlayerHardCurrency() const { return GetCurrencyAmount(player::ERewardType::HARD_CURRENCY); }
    int GetPlayerCredits() const { return GetCurrencyAmount(player::ERewardType::CREDITS); }

    int GetRewardSkipPrice(const player::MapReward& quest) const;  // price in hard currency for finishing the quest now

private:
    std::vector<const player::CurrencyDefinition*> currencies;
};

class EconomyConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<EconomyConfig>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    std::vector<const player::CurrencyDefinition*> currencies;
};

}
