/*
 * Finds the match category for a rating, a rank, a bot's power or a list position. The lookup by
 * rating depends on the list being sorted by ascending minElo, while those for the highest
 * category of a rank and for power compare all entries. The results point to definitions that the
 * database doesn't own.
 */
#include "player/shared/match_categories.h"

#include <algorithm>

#include "engine/error.h"

namespace quintara::player {

void MatchCategoryDefinition::Describe(engine::Description<MatchCategoryDefinition>& d) {
    using D = MatchCategoryDefinition;
    d.Base<ADefinition>()
        .Fields<&D::index, &D::ranking, &D::minElo, &D::maxElo, &D::botPowerLevel, &D::botHandicap, &D::minEloRange,
                &D::maxEloRange, &D::positiveEloRange, &D::negativeEloRange, &D::eloPowerRange,
                &D::botRubberbandingMultiplier, &D::dynamicEloBoostFactor, &D::teamBonusIncrease, &D::victoryEloCap>();
}

void MatchCategoryDatabase::Describe(engine::Description<MatchCategoryDatabase>& d) {
    d.Base<Asset>().Fields<&MatchCategoryDatabase::matchCategoryDefinitions>();
}

void MatchmakingDefinition::Describe(engine::Description<MatchmakingDefinition>& d) {
    using D = MatchmakingDefinition;
    d.Base<Asset>()
        .Fields<&D::maxDurationForcedBot, &D::maxDurationMaster, &D::minDurationMaster, &D::minDurationClient,
                &D::maxDurationClient, &D::levelTolerance>();
}

const MatchCategoryDefinition& MatchCategoryDatabase::GetMatchCategory(int elo) const {
    if (matchCategoryDefinitions.empty()) throw engine::Error("There are no match categories");
    // Goes from the highest category down and takes the first whose minElo is reached. With minima
    // 0, 100 and 200, a rating of 150 fails at 200 and stops at 100. maxElo isn't checked, so a
    // rating in a gap gets the category below it.
    for (auto i = matchCategoryDefinitions.rbegin(); i != matchCategoryDefinitions.rend(); ++i) {
        if ((*i)->minElo <= elo) return **i;
    }
    return *matchCategoryDefinitions.front();
}

const MatchCategoryDefinition* MatchCategoryDatabase::GetMatchCategoryByRank(int rank) const {
    // Several categories can share a rank. This takes the first in the list, which is the lowest
    // when sorted by rating.
    const auto found = std::ranges::find(matchCategoryDefinitions, rank, &MatchCategoryDefinition::ranking);
    return found == matchCategoryDefinitions.end() ? nullptr : *found;
}

const MatchCategoryDefinition* MatchCategoryDatabase::GetMaxMatchCategoryByRank(int rank) const {
    const MatchCategoryDefinition* highest = nullptr;
    for (const auto* category : matchCategoryDefinitions) {
        if (category->ranking == rank && (!highest || category->minElo > highest->minElo)) highest = category;
    }
    return highest;
}

// Picks the strongest category that doesn't exceed the given power, or null if all do. On a tie
// the later one wins: levels 1, 2, 2 and a power of 2.5 give the third.
const MatchCategoryDefinition* MatchCategoryDatabase::GetMatchCategoryByPower(float botPower) const {
    const MatchCategoryDefinition* strongest = nullptr;
    for (const auto* category : matchCategoryDefinitions) {
        if (category->botPowerLevel > botPower) continue;
        if (!strongest || category->botPowerLevel >= strongest->botPowerLevel) strongest = category;
    }
    return strongest;
}

// Uses the position in the list, not the category's own `index` field.
const MatchCategoryDefinition* MatchCategoryDatabase::GetMatchCategoryByIndex(int index) const {
    const bool isThere = index >= 0 && index < static_cast<int>(matchCategoryDefinitions.size());
    return isThere ? matchCategoryDefinitions[index] : nullptr;
}

}
