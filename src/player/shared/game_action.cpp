/*
 * Creates player actions with a fixed set of parameters per kind and merges equal ones. Ids become
 * decimal text and enums their names, so a changed key or name also changes what event conditions
 * are compared with.
 */
#include "player/shared/game_action.h"

#include "backend/shared/rules.h"
#include "engine/enum_names.h"
#include "match/engine/match_result.h"
#include "player/currency.h"

namespace quintara::player {

GameAction GameAction::Match(int gameModeId, match::EMatchResults result, int heroId) {
    return {EGameActionType::MATCH,
            1,
            {{"gameMode", std::to_string(gameModeId)},
             {"result", engine::EnumName(result)},
             {"heroId", std::to_string(heroId)}}};
}

GameAction GameAction::CurrencyEarned(ECurrency currency, int amount) {
    // The amount is the count and not a parameter, so earnings of different size can still merge.
    return {EGameActionType::CURRENCY_EARNED, amount, {{"currency", engine::EnumName(currency)}}};
}

GameAction GameAction::MapReward(EConditionType type) {
    return {EGameActionType::COLLECT_MAP_REWARD, 1, {{"mapRewardType", engine::EnumName(type)}}};
}

GameAction GameAction::Client(EEventClientScoringType type, int gameModeId, int spellId) {
    return {EGameActionType::CLIENT,
            1,
            {{"actionType", engine::EnumName(type)},
             {"gameMode", std::to_string(gameModeId)},
             {"spellId", std::to_string(spellId)}}};
}

// Earning 50 and then 30 of SOFT in the same report gives one action with count 80. HARD, or
// another report, stays separate, and this action is then unchanged.
bool GameAction::TryMerge(const GameAction& other) {
    if (type != other.type || parameters != other.parameters || reportId != other.reportId) return false;
    actionCount = backend::rules::Sum(actionCount, other.actionCount);
    return true;
}

}
