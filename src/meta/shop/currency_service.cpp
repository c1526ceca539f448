/*
 * Looks up currency definitions in a configured list and reads the matching balances from the
 * local user. The amount overloads end in one switch over the reward type: a payment type is first
 * turned into a definition, and the definition into its reward type. EconomyConfig holds the list
 * and passes it to the service when it is bound.
 */
#include "meta/shop/currency_service.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "core/messaging/game_context.h"
#include "player/game_state.h"
#include "player/user.h"

namespace quintara::meta {

const player::CurrencyDefinition* CurrencyService::GetCurrencyDefinition(player::ERewardType type) const {
    // The search reads a member through each pointer, so the list must not contain null entries.
    const auto found = std::ranges::find(currencies, type, &player::CurrencyDefinition::rewardType);
    return found == currencies.end() ? nullptr : *found;
}

const player::CurrencyDefinition* CurrencyService::GetCurrencyDefinition(player::EShopPaymentType type) const {
    if (type == player::EShopPaymentType::SoftCurrency)
        return GetCurrencyDefinition(player::ERewardType::SOFT_CURRENCY);
    if (type == player::EShopPaymentType::HardCurrency)
        return GetCurrencyDefinition(player::ERewardType::HARD_CURRENCY);
    // Other payment types have no currency. The null ends up as an amount of 0 in
    // GetCurrencyAmount. That also happens if the list lacks the definition, even when the user
    // has a balance.
    return nullptr;
}

const player::CurrencyDefinition* CurrencyService::GetCurrencyByBackendId(std::string_view id) const {
    const auto found = std::ranges::find(currencies, id, &player::CurrencyDefinition::backendId);
    return found == currencies.end() ? nullptr : *found;
}

int CurrencyService::GetCurrencyAmount(player::ERewardType type) const {
    using enum player::ERewardType;
    switch (type) {
        case SOFT_CURRENCY:
            return player::LocalUser().softCurrency.Amount();
        case HARD_CURRENCY:
            return player::LocalUser().hardCurrency.Amount();
        case STAGE_POINTS:
            return player::LocalUser().stagePoints;
        case CREDITS:
            return player::LocalUser().credits.Amount();
        case UNLOCK_TOKENS:
            return player::LocalUser().unlockTokens.Amount();
        default:
            return 0;
    }
}

int CurrencyService::GetCurrencyAmount(const player::CurrencyDefinition* currency) const {
    return currency ? GetCurrencyAmount(currency->rewardType) : 0;
}

int CurrencyService::GetRewardSkipPrice(const player::MapReward& quest) const {
    // The reward definition is dereferenced without a check, so the quest must have one.
    return backend::rules::SkipPrice(*quest.rewardDefinition, quest.timeLeft);
}

void EconomyConfig::Describe(engine::Description<EconomyConfig>& d) {
    d.Base<AConfigDefinition>().Fields<&EconomyConfig::currencies>();
}

void EconomyConfig::Bind(core::ContextBinder& binder) {
    // The service gets its own copy of the list but shares the definitions, which must therefore
    // outlive it. Later changes to the config's list do not reach the service.
    binder.BindService(std::make_shared<CurrencyService>(currencies));
}

}
