/*
 * Calculates timed rewards from the moments stored in an account. `AdvanceTimers` first corrects
 * the stored moments and then brings stacks, offers, chests and bonuses up to the time of the
 * call. `CountWinForTimedRewards` adds a won match to the daily chest and to the friend bonuses.
 * The functions that collect a reward check its conditions with `Require`, then change the timers,
 * and call `Grant` last. `WriteTimers` turns the moments into the remaining seconds that the game
 * is told.
 */
#include "server/timers.h"

#include <algorithm>

#include "backend/shared/friend_bonus.h"
#include "backend/shared/rules.h"
#include "player/progress_definitions.h"
#include "server/draw.h"
#include "server/economy.h"
#include "server/friends.h"
#include "server/map.h"
#include "server/settings.h"

namespace quintara::server {

using namespace backend;
using player::EConditionType;

namespace {

// If the clock was ahead for a while, stored times may be too far in the future. Limits each wait to its full duration.
void ShortenWaits(const Call& call, Account& account) {
    // A regular end, at most `now + seconds`, is never changed. If the time is 1000 and a wait of
    // 3600 seconds is stored as ending at 9000, the end becomes 4605. By the tolerance in `IsOver`
    // it is then over at 4600, after one full wait.
    const auto limit = [&](Moment& end, int seconds) { end = std::min(end, call.now + seconds + earlySeconds); };
    Timers& timers = account.timers;
    if (timers.nextIdleStackAt) limit(*timers.nextIdleStackAt, rules::idleStackSeconds);
    if (timers.freeKeysAt) limit(*timers.freeKeysAt, Economy().freeKeysSeconds);
    for (AdOffer& offer : timers.adOffers) limit(offer.readyAt, Economy().adOfferSeconds);
    limit(timers.nextAdChestAt, Economy().adChestSeconds);
    limit(timers.questBonusAt, Economy().questBonusSeconds);
    limit(timers.friendBonusEndsAt, daySeconds);
    // This is when something happened, not when it ends, so it cannot lie in the future: the
    // duration is 0.
    limit(timers.dailyChestCollectedAt, 0);
    limit(account.playing.lastOfflineMatchAt, 0);
    limit(account.clan.nextRequestAt, Economy().pointRequestRestSeconds);
    limit(account.clan.sharingResetAt, Economy().sharingResetSeconds);
    if (account.clan.request) limit(account.clan.request->endsAt, Economy().pointRequestSeconds);
    for (auto& [id, placed] : account.progress.slots) {
        // Without a running countdown or a known reward there is no duration to compare with, and
        // the slot stays as it is.
        const auto* const reward =
            placed && placed->endsAt ? call.database.GetRewardDefinition(placed->rewardId) : nullptr;
        if (reward) limit(*placed->endsAt, reward->durationInSeconds);
    }
}

// Adds one stack for each interval that has passed. The next end counts from the previous one, so
// a begun interval is not lost: with intervals of 100, an end at 1000 and the time 1250, three
// stacks are added and the next is due at 1300. At the maximum the timer is removed, which also
// ends the loop.
void AdvanceIdleReward(const Call& call, Timers& timers) {
    while (timers.nextIdleStackAt && IsOver(call, *timers.nextIdleStackAt)) {
        *timers.nextIdleStackAt += rules::idleStackSeconds;
        if (++timers.idleStacks >= rules::maxIdleStacks) timers.nextIdleStackAt.reset();
    }
}

// Both offers are always different.
void AdvanceAdOffers(Call& call, Account& account) {
    auto& offers = account.timers.adOffers;
    // Looks at the offers anew in each draw, so the second one already sees what the first has
    // got.
    const auto weight = [&](const player::RewardDefinition* reward) {
        const bool isOffered = std::ranges::find(offers, reward->Id(), &AdOffer::rewardId) != offers.end();
        return isOffered ? 0 : reward->weight;
    };
    for (AdOffer& offer : offers) {
        // Keeps offers whose reward still exists. A replacement changes only the reward, not the
        // time when the offer is ready.
        if (call.database.GetRewardDefinition(offer.rewardId)) continue;
        const auto* const reward =
            DrawByWeight(call.random, AreaOf(call, account).GetRewards(EConditionType::AD_OFFER), weight);
        offer.rewardId = reward ? reward->Id() : 0;
    }
}

void AdvanceAdChest(Call& call, Account& account) {
    if (!IsOver(call, account.timers.nextAdChestAt)) return;
    // Counts from now and not from the previous end, so a long absence brings one chest and not
    // one for each wait.
    account.timers.nextAdChestAt = call.now + Economy().adChestSeconds;
    PlaceAdChest(call, account);
}

// A bonus that was earned is kept until it is collected.
void AdvanceFriendBonus(const Call& call, Account& account) {
    Timers& timers = account.timers;
    if (!IsOver(call, timers.friendBonusEndsAt)) return;
    const auto tiers = rules::FriendBonusTiersOf(AreaOf(call, account));
    if (!timers.isFriendBonusCollected && rules::ReachedFriendBonusTier(tiers, timers.friendBonusScore)) return;
    timers.friendBonusEndsAt = call.now + daySeconds;
    timers.friendBonusScore = 0;
    timers.isFriendBonusCollected = false;
}

void RaiseFriendBonus(const Call& call, Timers& timers) {
    // Wins count only while the day runs and the bonus is not collected. An earned bonus that
    // waits after its day no longer grows.
    if (timers.isFriendBonusCollected || IsOver(call, timers.friendBonusEndsAt)) return;
    timers.friendBonusScore = rules::Sum(timers.friendBonusScore, Economy().friendBonusPerWin);
}

int DailyChestTimeLeft(const Call& call, const Timers& timers) {
    return TimeLeft(call, timers.dailyChestCollectedAt + rules::dailyChestRestSeconds);
}

}

// At 1000, an end at 1005 is over and one at 1006 is not. `TimeLeft` uses the same test, so it
// jumps from 6 to 0.
bool IsOver(const Call& call, Moment end) { return end - call.now <= earlySeconds; }
int TimeLeft(const Call& call, Moment end) { return IsOver(call, end) ? 0 : rules::Saturated(end - call.now); }

void StartTimers(Call& call, Account& account) {
    // As if a chest had been collected one full rest ago, so that the first wins count at once.
    account.timers.dailyChestCollectedAt = call.now - rules::dailyChestRestSeconds;
    AdvanceTimers(call, account);
}

void AdvanceTimers(Call& call, Account& account) {
    // Must come first, because the steps below compare these moments with the current time.
    ShortenWaits(call, account);
    AdvanceIdleReward(call, account.timers);
    AdvanceAdOffers(call, account);
    AdvanceAdChest(call, account);
    AdvanceFriendBonus(call, account);
    if (IsOver(call, account.clan.sharingResetAt)) account.clan.sharingIncome = 0;
}

void CountWinForTimedRewards(Call& call, Account& account) {
    Timers& timers = account.timers;
    // Wins during the rest do not count, and neither do those beyond the required number.
    if (DailyChestTimeLeft(call, timers) == 0 && timers.dailyChestWins < rules::dailyChestWins) ++timers.dailyChestWins;
    RaiseFriendBonus(call, timers);
    for (const std::string& tag : FriendTagsOf(call.store, account.tag)) {
        if (Account* const other = call.FindByTag(tag)) RaiseFriendBonus(call, other->timers);
    }
}

BackendRewardResult CollectDailyChest(Call& call) {
    Account& account = call.Caller();
    Timers& timers = account.timers;
    Require(DailyChestTimeLeft(call, timers) == 0 && timers.dailyChestWins >= rules::dailyChestWins,
            EBackendErrorCode::Invalid);
    // Drawn before the timers change, so a missing reward does not use up the wins.
    const auto* const reward = DrawReward(call, account, EConditionType::WIN_COUNT_REWARD);
    Require(reward, EBackendErrorCode::NotExisting);
    timers.dailyChestWins = 0;
    timers.dailyChestCollectedAt = call.now;
    Count(account, player::EPlayerStatTypes::WinCountCollected);
    return Grant(call, account, *reward);
}

// If a bonus is collected after its day, the next one begins at once.
BackendRewardResult CollectFriendBonus(Call& call) {
    Account& account = call.Caller();
    Timers& timers = account.timers;
    const auto tiers = rules::FriendBonusTiersOf(AreaOf(call, account));
    // Must be found before `AdvanceFriendBonus` below, which may set the score to 0.
    const auto* const reached = rules::ReachedFriendBonusTier(tiers, timers.friendBonusScore);
    const auto state = rules::FriendBonusState(tiers, timers.isFriendBonusCollected, timers.friendBonusScore,
                                               TimeLeft(call, timers.friendBonusEndsAt));
    Require(reached && state == rules::EFriendBonusStates::Collectable);
    // Must be set before the next line, which otherwise would keep the earned bonus instead of
    // beginning a new day.
    timers.isFriendBonusCollected = true;
    AdvanceFriendBonus(call, account);
    Count(account, player::EPlayerStatTypes::FriendBonusCollected);
    return Grant(call, account, *reached->reward);
}

BackendRewardResult CollectIdleReward(Call& call) {
    Account& account = call.Caller();
    Timers& timers = account.timers;
    Require(timers.idleStacks > 0);
    --timers.idleStacks;
    // The timer stands still only while the stacks are full. If it runs, it is left alone, so the
    // current interval keeps its progress.
    if (!timers.nextIdleStackAt) timers.nextIdleStackAt = call.now + rules::idleStackSeconds;
    return Grant(call, account, *AreaOf(call, account).idleRewardPackage->reward);
}

BackendRewardResult CollectHeroKeys(Call& call) {
    Account& account = call.Caller();
    Require(!account.timers.freeKeysAt || IsOver(call, *account.timers.freeKeysAt));
    // Refuses if no unlocked hero has room for keys, before the wait begins again.
    Require(std::ranges::any_of(
        account.heroes, [](const BackendHero& hero) { return hero.level > 0 && hero.keys < rules::maxHeroKeys; }));
    account.timers.freeKeysAt = call.now + Economy().freeKeysSeconds;
    return Grant(call, account, *AreaOf(call, account).freeHeroKeysPackage->reward);
}

BackendRewardResult CollectAdOffer(Call& call, const IntPair& body) {
    Account& account = call.Caller();
    auto& offers = account.timers.adOffers;
    Require(body.valueOne >= 0 && body.valueOne < std::ssize(offers));
    AdOffer& offer = offers[body.valueOne];
    const auto* const reward = call.database.GetRewardDefinition(offer.rewardId);
    // The reward id must match as well as the index, since the game may still show an offer that
    // has been replaced in the meantime.
    Require(reward && offer.rewardId == body.valueTwo && IsOver(call, offer.readyAt));
    // Also clears the reward id, so that the next line draws a new one. `reward` was looked up
    // before and remains the one to be paid.
    offer = {.readyAt = call.now + Economy().adOfferSeconds};
    AdvanceAdOffers(call, account);
    return Grant(call, account, *reward);
}

void WriteTimers(const Call& call, const Account& account, BackendUser& user) {
    const Timers& timers = account.timers;
    user.currentIdleRewardStacks = timers.idleStacks;
    user.nextIdleRewardTimeLeft = timers.nextIdleStackAt ? TimeLeft(call, *timers.nextIdleStackAt) : 0;
    user.winCountRewardVictoryCount = timers.dailyChestWins;
    // The game is told the time passed and not the time left. With a rest of 500 seconds and 300
    // left this is 200, and after the rest it stays at 500.
    user.winCountRewardTimePassed = rules::dailyChestRestSeconds - DailyChestTimeLeft(call, timers);
    // -1 means that no wait was ever started, while 0 means that one is over.
    user.nextHeroKeysTimeLeft = timers.freeKeysAt ? TimeLeft(call, *timers.freeKeysAt) : -1;
    user.questBonusTimeLeft = TimeLeft(call, timers.questBonusAt);
    user.nextAdChestTimeLeft = TimeLeft(call, timers.nextAdChestAt);
    // Keeps the order of the offers, because `CollectAdOffer` expects their index.
    for (const AdOffer& offer : timers.adOffers)
        user.adOffers.push_back({offer.rewardId, TimeLeft(call, offer.readyAt)});
}

}
