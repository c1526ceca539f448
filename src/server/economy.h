#pragma once

#include "backend/shared/collection.h"
#include "player/reward_definitions.h"
#include "server/call.h"

// Use `Grant` to pay any reward, `Spend` to take any currency, and `Count` to change any statistic.
namespace quintara::server {

// The effect of a quest's heroes on its reward.
struct QuestParty {
    int mainHeroId = -1;  // receives the spell points
    float bonus = 0;      // the share by which amounts are increased
};

// Pays the reward. The result contains the updated user.
backend::BackendRewardResult Grant(Call& call, Account& account, const player::RewardDefinition& reward,
                                   const QuestParty& party = {});

// These add to a result of several rewards. The caller sets its definitionId and its user.
void Grant(Call& call, Account& account, const player::RewardDefinition& reward, backend::BackendRewardResult& result,
           const QuestParty& party = {});
void Grant(Call& call, Account& account, player::ERewardType type, int amount, backend::BackendRewardResult& result,
           const app::ADefinition* named = nullptr);  // the hero, spell, skin, emote or reward; null: a random one

// Takes an amount of currency. Refuses the request if the balance is too low.
void Spend(Account& account, player::ERewardType currency, int amount);

// Takes the currencies of a refunded reward back. Only the balance of gems can become negative; the player can then buy
// nothing for gems until it is positive again.
void TakeBack(Account& account, const backend::BackendRewardResult& reward);

// Adds to a statistic. Statistics that hold a record, such as HeroLevelReached, are set to the amount if it is higher.
void Count(Account& account, player::EPlayerStatTypes statistic, int amount = 1);

bool IsOwned(Account& account, const app::ADefinition* thing);  // for heroes, skins and emotes
backend::rules::Collection CollectionOf(const Call& call, Account& account);

// Draws one of the rewards that the player's area has for the condition, by weight. Null if there is none.
const player::RewardDefinition* DrawReward(Call& call, const Account& account, player::EConditionType condition);

}
