#pragma once

#include "player/reward_definitions.h"
#include "server/call.h"

// Grant is the only way to pay a reward, Spend the only way to take currency, and Count the only way to raise a
// statistic.
namespace quintara::server {

// What the heroes of a quest add to its reward.
struct QuestParty {
    int mainHeroId = -1;  // gets the spell points
    float bonus = 0;      // the share by which the amounts grow
};

// Pays the reward. The result carries the user as it is afterwards.
backend::BackendRewardResult Grant(Call& call, Account& account, const player::RewardDefinition& reward,
                                   const QuestParty& party = {});

// These add to a result that is made of several grants. The caller sets its definitionId and its user.
void Grant(Call& call, Account& account, const player::RewardDefinition& reward, backend::BackendRewardResult& result,
           const QuestParty& party = {});
void Grant(Call& call, Account& account, player::ERewardType type, int amount, backend::BackendRewardResult& result,
           const app::ADefinition* named = nullptr);  // the hero, spell, skin, emote or reward; null lets it be drawn

// Takes one of the four currencies, or refuses the request.
void Spend(Call& call, Account& account, player::ERewardType currency, int amount);

// Takes the currencies of a refunded reward away again. Only gems can go below zero; the game then sells nothing until
// the player has topped them up.
void TakeBack(Account& account, const backend::BackendRewardResult& reward);

// Adds to a statistic. One that holds a record, such as HeroLevelReached, takes the amount if it is higher.
void Count(Call& call, Account& account, meta::EPlayerStatTypes statistic, int amount = 1);

bool IsOwned(Account& account, const app::ADefinition* thing);  // a hero, a skin or an emote

// One of the rewards that the player's area has for the condition, by their weights; or null.
const player::RewardDefinition* DrawReward(Call& call, const Account& account, player::EConditionType condition);

}
