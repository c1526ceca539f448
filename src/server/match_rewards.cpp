/*
 * Pays or charges one player for one match, from the view of his own seat. PayMatch first sorts
 * out matches that don't count, then updates the statistics, and then goes on to the boss fight,
 * the victory or the defeat. The order inside these paths matters, because rewards depend on the
 * area, the Elo and the stage, which the same match changes. Nothing here remembers that a match
 * has been paid, so the caller must call PayMatch only once per match, as Settle does by closing
 * the match first.
 */
#include "server/match_rewards.h"

#include <algorithm>
#include <cmath>

#include "backend/shared/rules.h"
#include "server/economy.h"
#include "server/heroes.h"
#include "server/map.h"
#include "server/settings.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using match::EMatchResults;
using match::EMatchTypes;
using player::EConditionType;
using player::EPlayerStatTypes;

namespace {

// Counts the match twice, once overall and once by kind of opponent. A victory over a bot raises
// MatchPlayed, MatchWon, MatchBotPlayed and MatchBotWon; a draw raises only the two played
// counters.
void CountMatch(Call& call, Account& account, EMatchTypes type, const Seat& opponent, EMatchResults result) {
    using enum EPlayerStatTypes;
    struct Kind {
        EPlayerStatTypes played, won, lost;
    };
    constexpr Kind any{MatchPlayed, MatchWon, MatchLost}, pvp{MatchPvpPlayed, MatchPvpWon, MatchPvpLost},
        bot{MatchBotPlayed, MatchBotWon, MatchBotLost}, boss{MatchBossPlayed, MatchBossWon, MatchBossLost};
    // The boss is tested first, because an offline boss fight also has an opponent without an
    // account and would otherwise count as one against a bot.
    for (const Kind& kind : {any, type == EMatchTypes::BossMatch ? boss : opponent.accountId.empty() ? bot : pvp}) {
        Count(account, kind.played);
        if (result != EMatchResults::Draw) Count(account, result == EMatchResults::Victory ? kind.won : kind.lost);
    }
    if (result == EMatchResults::Victory) CountWinForTimedRewards(call, account);
}

// The Elo formula, for a score of 1 or 0. Bots count as equally strong.
int EloAfter(const BackendHero& hero, const Seat& opponent, int score) {
    const double lead = opponent.accountId.empty() ? 0 : static_cast<double>(hero.elo) - opponent.player.heroElo;
    // Without a lead the expected score is 0.5, so a victory brings half of eloStep and a defeat
    // costs as much. With a lead of 400 it is 10/11, so a victory brings about 9% of the step and
    // a defeat costs about 91%.
    const double expected = 1 / (1 + std::pow(10, -lead / 400));
    return rules::Sum(hero.elo, static_cast<int>(std::lround(Economy().eloStep * (score - expected))));
}

// Returns false if the area has no reward for the condition.
bool GrantDrawn(Call& call, Account& account, EConditionType condition, BackendRewardResult& result) {
    const player::RewardDefinition* const reward = DrawReward(call, account, condition);
    if (!reward) return false;
    result.definitionId = reward->Id();
    Grant(call, account, *reward, result);
    return true;
}

// Also places a quest on the map. If no slot is free, the player gets the fallback reward instead.
void OpenMatchChest(Call& call, Account& account, BackendRewardResult& result) {
    Grant(call, account, player::ERewardType::MAP_REWARD, 1, result);
    // The list shows whether the quest found a slot only if `result` came in empty, as it does
    // from PayVictory.
    const bool hasNewQuest = !result.mapSlotIdToMapRewardDefinitionIdList.empty();
    // The ordinary reward is drawn if a quest was placed, and also if the area has no fallback
    // reward. A granted fallback replaces it.
    if (hasNewQuest || !GrantDrawn(call, account, EConditionType::MATCH_REWARD_FALLBACK, result)) {
        GrantDrawn(call, account, EConditionType::MATCH_REWARD, result);
    }
}

// Stage points are added last, because they can change the area, and the rewards must be those of the area where the
// match was played.
BackendMatchReward PayVictory(Call& call, Account& account, BackendHero& hero, const Seat& opponent) {
    // An id of -1 means that there is no reward for the opponent's level.
    BackendMatchReward answer{.opponentRewardDefinitionId = -1};
    // Looked up now, while the account is still in the area of the match, but granted at the end.
    const auto* const opponentReward =
        rules::OpponentReward(AreaOf(call, account), hero.level, opponent.player.heroLevel);

    // A reference, so the subtraction below changes the account.
    float& teamBonus = account.progress.teamBonus;
    const int rank = rules::Rank(call.database, hero.elo);
    // The fraction is cut off: rank 5 with a bonus of 0.3 gives 6.5, thus 6 points.
    const int earned = rules::Saturated(static_cast<std::int64_t>(static_cast<float>(rank) * (1 + teamBonus)));
    const int points = std::min(earned, PointsToBoss(call, account));
    // The bonus is used up only if it brought at least one point. Rank 5 with a bonus of 0.1 still
    // gives 5, and so does a boss 5 points away, so the bonus is kept. The minimum keeps it from
    // falling below 0.
    if (points > rank) answer.consumedTeamBonus = std::min(Economy().teamBonusStep, teamBonus);
    teamBonus -= answer.consumedTeamBonus;
    // Must follow the calculation of the rank, which uses the Elo from before the match.
    answer.newHighestRankReached = SetElo(call, account, hero, EloAfter(hero, opponent, 1));

    answer.consumedKey = hero.keys > 0;
    if (answer.consumedKey) {
        --hero.keys;
        Count(account, EPlayerStatTypes::TotalKeysSpend);
        OpenMatchChest(call, account, answer.rewards);
    }
    Grant(call, account, player::ERewardType::STAGE_POINTS, points, answer.rewards);
    // Taken before the opponent's reward is granted, which is told in a result of its own.
    answer.rewards.user = ToBackendUser(call, account);
    if (opponentReward) {
        answer.opponentRewardDefinitionId = opponentReward->Id();
        answer.opponentReward = Grant(call, account, *opponentReward);
    }
    return answer;
}

// A defeat costs half of the points of a victory, so equal numbers of both still mean progress. No points are lost when
// the player has reached the boss.
void ChargeDefeat(Call& call, Account& account, BackendHero& hero, const Seat& opponent) {
    // AddStagePoints needs a result to write to, but after a defeat the player is only sent the
    // changed user.
    BackendRewardResult untold;
    // The division rounds down, so rank 5 costs 2 points and rank 1 costs none. The Elo falls even
    // when the points are spared.
    const int points = IsReadyForBoss(call, account) ? 0 : rules::Rank(call.database, hero.elo) / 2;
    AddStagePoints(call, account, -points, untold);
    SetElo(call, account, hero, EloAfter(hero, opponent, 0));
}

// A fight that isn't won counts as an attack and keeps the best damage so far, so a weaker attempt
// changes nothing there. Keys, Elo and stage points are not touched.
BackendMatchReward PayBossFight(Call& call, Account& account, const Report& report) {
    if (report.result != EMatchResults::Victory) {
        const bool isDraw = report.result == EMatchResults::Draw;
        Progress& progress = account.progress;
        progress.bossAttacks = rules::Sum(progress.bossAttacks, 1);
        progress.bossDamage =
            std::max(progress.bossDamage, isDraw ? rules::drawBossDamage : rules::BossDamage(report.winnerHealth));
        return NoMatchReward(call, account);
    }
    BackendMatchReward answer{.opponentRewardDefinitionId = -1};
    Count(account, EPlayerStatTypes::BossfightsWon);
    // Drawn before the player moves on, because a victory over the boss leads to the next area,
    // which has other rewards.
    GrantDrawn(call, account, EConditionType::MATCH_REWARD_AREA_BOSS, answer.rewards);
    EnterNextStage(call, account, answer.rewards);
    answer.rewards.user = ToBackendUser(call, account);
    return answer;
}

}

// Names the types without rewards, so a newly added type is paid unless it is entered here. The
// same answer decides in which list NoteDuel remembers a duel.
bool HasRewards(EMatchTypes type) {
    using enum EMatchTypes;
    return type != FriendMatch && type != ClanTrainingMatch && type != TutorialMatch && type != Replay;
}

BackendMatchReward PayMatch(Call& call, Account& account, EMatchTypes type, const Seat& own, const Seat& opponent) {
    // Null if the account doesn't have the hero of the match unlocked; then nothing is paid.
    BackendHero* const hero = FindUnlockedHero(account, own.player.heroDefinitionId);
    const bool isBossFight = type == EMatchTypes::BossMatch;
    // A late report may come after the player has beaten the boss and gone on to the next area.
    const bool isBossThere = own.player.areaDefinitionId == account.progress.areaId && IsReadyForBoss(call, account);
    // Matches that end here are not counted in the statistics either.
    if (!own.report || !hero || !HasRewards(type) || (isBossFight && !isBossThere)) {
        return NoMatchReward(call, account);
    }
    CountMatch(call, account, type, opponent, own.report->result);
    if (isBossFight) return PayBossFight(call, account, *own.report);
    if (own.report->result == EMatchResults::Victory) return PayVictory(call, account, *hero, opponent);
    if (own.report->result == EMatchResults::Defeat) ChargeDefeat(call, account, *hero, opponent);
    // A draw changes only the statistics. After a defeat, the user is read here with the new
    // points and Elo.
    return NoMatchReward(call, account);
}

BackendMatchReward NoMatchReward(Call& call, const Account& account) {
    return {.rewards = {.user = ToBackendUser(call, account)}, .opponentRewardDefinitionId = -1};
}

}
