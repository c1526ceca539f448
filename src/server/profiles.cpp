/*
 * Answers requests for a player's public profile and pays the rewards for his statistics. The
 * profile is put together anew on each request from the account, its score, its matches and, if
 * there is one, its clan.
 */
#include <algorithm>

#include "player/progress_definitions.h"
#include "server/clans.h"
#include "server/economy.h"
#include "server/match_lists.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;

namespace {

BackendPublicProfileResponse GetPublicProfile(Call& call, const BackendString& tag) {
    const Account* const account = call.FindByTag(tag.value);
    Require(account, EBackendErrorCode::NotExisting);
    BackendPublicProfileResponse answer{ToBackendProfile(*account), ToBackendScore(call, *account)};
    answer.publicProfile.matchList = MatchesOf(call, *account);
    if (const auto clan = ClanOf(call, *account)) answer.clan = {clan->name, account->clan.level, clan->icon};
    return answer;
}

// Pays the first unpaid milestone of the statistic.
BackendRewardResult CollectAchievementReward(Call& call, const BackendString& typeName) {
    // An unknown name gives an empty optional, so it ends in the same NotExisting as a statistic
    // without a definition.
    const auto type = engine::EnumFromName<player::EPlayerStatTypes>(typeName.value);
    const auto* const definition = type ? call.database.achievementDatabase.GetDefinition(*type) : nullptr;
    Require(definition, EBackendErrorCode::NotExisting);

    Statistic& statistic = call.Caller().statistics[*type];
    const auto& milestones = definition->playerMileStones;
    // The number of collected rewards is also the index of the next milestone. Once it equals the
    // number of milestones, nothing is left to pay.
    Require(statistic.collectedRewards >= 0 && statistic.collectedRewards < std::ssize(milestones));
    const player::PlayerStatMilestoneDefinition& milestone = milestones[statistic.collectedRewards];
    // initValue is a floor: with counter 0 and initValue 1, a milestone that requires 1 is
    // reached.
    Require(std::max(statistic.counter, definition->initValue) >= milestone.requiredCounter,
            EBackendErrorCode::Invalid);
    // One request pays one milestone: a counter of 50 with milestones at 10 and 20 takes two
    // requests.
    ++statistic.collectedRewards;
    return Grant(call, call.Caller(), *milestone.reward);
}

}

void BindProfiles(Handlers& handlers) {
    handlers.Bind(routes.getPublicProfile, GetPublicProfile);
    handlers.Bind(routes.collectAchievementReward, CollectAchievementReward);
    handlers.Bind(routes.collectWinCountReward, CollectDailyChest);
    handlers.Bind(routes.collectAdReward, CollectAdOffer);
    handlers.Bind(routes.updateAds, [](Call& call) { return ToBackendUser(call, call.Caller()); });
}

}
