/*
 * Computes the numbers and permissions behind spells, heroes, quests, clans and matches from the
 * values passed in, and keeps no state between calls. Totals such as xp and sharing limits stay
 * within int through Saturated and Sum. A spell at level n pays upgradeCosts[n - 1] to reach n +
 * 1: UpgradeCost guards that index, TheoreticalLevel spends points along it, and MayAskForPoints
 * judges the level that results.
 */
#include "backend/shared/rules.h"

#include <cmath>
#include <limits>

#include "engine/text.h"
#include "match/spells/spell_tree.h"
#include "player/game_database.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"
#include "player/shared/match_categories.h"
#include "player/shared/shop_package.h"

namespace quintara::backend::rules {

using match::SpellCategoryDefinition;

// Clamps before narrowing, because a plain cast of 2147483648 would wrap to a negative number.
int Saturated(std::int64_t number) {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<std::int64_t>(number, Limits::min(), Limits::max()));
}

int Sum(int a, int b) { return Saturated(std::int64_t{a} + b); }

// With a maximal level of 10, levels 1 to 9 read indexes 0 to 8. Level 0 and level 10 give null,
// which ends the loop in TheoreticalLevel.
const match::SpellUpgradeCost* UpgradeCost(const SpellCategoryDefinition& category, int level) {
    return level >= 1 && level < category.GetMaxSpellLevel() ? &category.upgradeCosts[level - 1] : nullptr;
}

int TheoreticalLevel(const SpellCategoryDefinition& category, int level, int spellPoints) {
    // With costs of 4 and 10, 14 points at level 1 leave 10 after the first upgrade, but the
    // second would leave 0, so the result is level 2.
    while (const match::SpellUpgradeCost* cost = UpgradeCost(category, level)) {
        spellPoints -= cost->spellPoints;
        if (spellPoints < 1) break;  // each upgrade must leave at least one point
        ++level;
    }
    return level;
}

bool IsUpgradeAllowed(int spellLevel, int heroLevel) { return spellLevel - heroLevel < 2; }

bool IsSpellReached(const match::SpellTreeSpell& slot, const player::AreaDefinition& area) {
    return area.spellUnlockLevel >= slot.spellUnlockLevel;
}

int UnlockCost(const SpellCategoryDefinition& category, int spellUnlockCounter) {
    const auto& costs = category.spellUnlockCosts;
    // The empty check must come first, or the clamp would get an upper bound of -1. Counters past
    // the end use the last cost: with costs 1, 2 and 3, a counter of 7 costs 3.
    return costs.empty() ? 0 : costs[std::clamp(spellUnlockCounter, 0, static_cast<int>(costs.size()) - 1)];
}

// With a backup of 20, a maximal level of 4 and costs 2, 4 and 10, level 1 gives 20 + 4 + 10 = 34
// and level 3 gives 20.
int InventorySize(const SpellCategoryDefinition& category, int level) {
    int size = category.backupInventorySize;
    // Without the cost of the next upgrade, which has index `level` - 1.
    for (int i = std::max(level, 0); i < category.GetMaxSpellLevel() - 1; ++i) {
        size = Sum(size, category.upgradeCosts[i].spellPoints);
    }
    return size;
}

std::vector<const SpellCategoryDefinition*> DeckCategories(const match::SpellTreeDefinition& tree) {
    std::vector<const SpellCategoryDefinition*> categories;
    for (const match::SpellCategoryRule& rule : tree.DeckRules()) {
        for (int i = 0; i < rule.count; ++i) categories.push_back(rule.category);
    }
    // Stable, so categories of equal level keep the order of the deck rules.
    std::ranges::stable_sort(categories, {}, &SpellCategoryDefinition::level);
    return categories;
}

int ConversionTokens(std::span<const ConvertedPoints> entries) {
    if (entries.empty()) return 0;
    float sum = 0;
    for (const auto& [category, points] : entries) sum += category->unlockTokenValue * static_cast<float>(points);
    // Adds half a token per entry before truncating: two entries worth 0.6 and 0.8 give 1.4 + 1.0
    // = 2.4, so 2 tokens.
    sum += 0.5f * static_cast<float>(entries.size());
    return std::max(Saturated(static_cast<std::int64_t>(sum)), 1);
}

Experience AddXp(const player::CharacterLevelDefinition& levels, Experience before, int addedXp) {
    const int xp = Sum(before.xp, addedXp), required = levels.GetRequiredXp(before.level);
    if (before.level >= levels.MaximalCharacterLevel() || xp < required) return {before.level, xp};
    // With 100 xp required, 130 become 30 at the next level. The rest may exceed the next
    // requirement too and then waits for another call.
    return {before.level + 1, xp - required};
}

int Rank(const player::GameDatabase& database, int elo) {
    return database.matchCategoryDatabase->GetMatchCategory(elo).ranking;
}

float SupportBonus(int heroLevel) { return static_cast<float>(heroLevel) * 0.07f; }

float QuestBonus(std::span<const int> supportHeroLevels, bool hasAdBonus) {
    float bonus = 0;
    for (const int level : supportHeroLevels) bonus += SupportBonus(level);
    return hasAdBonus ? bonus + questAdBonus : bonus;
}

int SkipPrice(const player::RewardDefinition& quest, int secondsLeft) {
    if (secondsLeft <= freeSkipSeconds || !quest.questDetails) return 0;
    // Keeps the divisor below above zero.
    if (quest.durationInSeconds <= freeSkipSeconds) return quest.questDetails->totalSkipPrice;
    // The free seconds are taken off both sides, so the price falls to 0 where skipping becomes
    // free. With 2100 of 3900 seconds left, the share is 1800 / 3600 = 0.5, and a total price of
    // 25 rounds up to 13.
    const float share = static_cast<float>(std::min(secondsLeft, quest.durationInSeconds) - freeSkipSeconds) /
                        static_cast<float>(quest.durationInSeconds - freeSkipSeconds);
    return static_cast<int>(std::ceil(share * static_cast<float>(quest.questDetails->totalSkipPrice)));
}

bool IsClanLevelChangeAllowed(int ownLevel, int memberLevel, int newLevel) {
    // An officer (2) can raise a member from 1 to 2, but can no longer change that member
    // afterwards.
    return ownLevel >= clanOfficerLevel && memberLevel < ownLevel && newLevel >= kickedClanLevel &&
           newLevel <= ownLevel;
}

bool MayAskForPoints(const SpellCategoryDefinition& category, int level, int spellPoints, int heroLevel) {
    constexpr int maxLevelDifference = 2;
    const int reached = TheoreticalLevel(category, level, spellPoints);
    // Two above the hero is also the highest level an upgrade permitted by IsUpgradeAllowed can
    // reach.
    return reached < category.GetMaxSpellLevel() && reached - heroLevel <= maxLevelDifference;
}

int SharingLimit(int authoredLimit, bool hasEventPass) { return Sum(authoredLimit, hasEventPass ? authoredLimit : 0); }
bool ReachesSharingCap(int receivedIncome, int income, int cap) { return Sum(receivedIncome, income) >= cap; }

const player::RewardDefinition* OpponentReward(const player::AreaDefinition& area, int heroLevel, int opponentLevel) {
    const std::int64_t difference = std::int64_t{opponentLevel} - heroLevel;
    for (const player::RewardDefinition* reward : area.GetRewards(player::EConditionType::OPPONENT_REWARD)) {
        const auto* const details = reward->opponentRewardDetails;
        // Both bounds are inclusive, and the first match wins if ranges overlap.
        if (details && details->minimalLevelDelta <= difference && difference <= details->maximalLevelDelta) {
            return reward;
        }
    }
    return nullptr;
}

bool IsReadyForBoss(const player::AreaDefinition& area, int stageId, int stagePoints) {
    // The stage check must precede back(), which needs a stage to exist.
    return area.areaBoss && area.IsLastStage(stageId) && stagePoints >= area.stages.back()->points;
}

// The next fight starts with this damage, so it must leave the boss alive.
float BossDamage(float bossHealthShare) { return std::clamp(1 - bossHealthShare, 0.0f, maxBossDamage); }

int EventScore(int scorePerAction, int actionCount) {
    return std::max(Saturated(std::int64_t{scorePerAction} * actionCount), 0);
}

std::string ShownPrice(const player::ShopPackageCost& cost) {
    return engine::Format("{0} {1}", cost.amount, cost.paymentType);
}

}
