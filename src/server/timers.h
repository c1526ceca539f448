#pragma once

#include "server/call.h"

// Timed rewards. Nothing runs in the background: `CatchUp` calculates the changes when an account is loaded.
namespace quintara::server {

constexpr int daySeconds = player::QuintaraTypes::ONE_DAY_IN_SECONDS;

// Timers end this many seconds early, because the game's countdowns start a little before the server's.
constexpr int earlySeconds = 5;

bool IsOver(const Call& call, Moment end);
int TimeLeft(const Call& call, Moment end);  // in seconds; 0 if it is over

void StartTimers(Call& call, Account& account);
void AdvanceTimers(Call& call, Account& account);
void CountWinForTimedRewards(Call& call, Account& account);  // updates the daily chest and the friend bonus
backend::BackendRewardResult CollectDailyChest(Call& call);
backend::BackendRewardResult CollectFriendBonus(Call& call);
backend::BackendRewardResult CollectIdleReward(Call& call);  // collects one stack
backend::BackendRewardResult CollectHeroKeys(Call& call);
// The index and the reward id of the offer.
backend::BackendRewardResult CollectAdOffer(Call& call, const backend::IntPair& offer);
void WriteTimers(const Call& call, const Account& account, backend::BackendUser& user);

}
