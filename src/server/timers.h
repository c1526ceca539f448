#pragma once

#include "server/call.h"

// What time brings an account. Nothing runs in the background: CatchUp works it out when the account is loaded.
namespace quintara::server {

constexpr int daySeconds = player::QuintaraTypes::ONE_DAY_IN_SECONDS;

// A timer counts as over this early, because the game starts its countdowns before the server does.
constexpr int earlySeconds = 5;

bool IsOver(const Call& call, Moment end);
int TimeLeft(const Call& call, Moment end);  // in seconds; 0 when it is over

void StartTimers(Call& call, Account& account);
void AdvanceTimers(Call& call, Account& account);
void CountWinForTimedRewards(Call& call, Account& account);  // for the daily chest and the friend bonus
backend::BackendRewardResult CollectDailyChest(Call& call);
backend::BackendRewardResult CollectFriendBonus(Call& call);
backend::BackendRewardResult CollectIdleReward(Call& call);  // one of those that wait
backend::BackendRewardResult CollectHeroKeys(Call& call);
backend::BackendRewardResult CollectAdOffer(Call& call, const backend::IntPair& offer);  // its index and its reward
void WriteTimers(const Call& call, const Account& account, backend::BackendUser& user);

}
