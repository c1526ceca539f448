#pragma once

#include <vector>

#include "app/context/definition.h"

namespace quintara::player {

// A range of ratings, with the ratings of its opponents and the strength of its bots.
class MatchCategoryDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<MatchCategoryDefinition>& d);

    int index = 0;
    int ranking = 0;  // the rank of heroes in this range
    int minElo = 0, maxElo = 0;
    float botPowerLevel = 0;
    float botHandicap = 0;
    int minEloRange = 0, maxEloRange = 0;            // the distance of opponents' ratings at the start of a search
    int positiveEloRange = 0, negativeEloRange = 0;  // the same at the end of the search, upwards and downwards
    float eloPowerRange = 0;
    float botRubberbandingMultiplier = 0;
    float dynamicEloBoostFactor = 0;
    int teamBonusIncrease = 0;
    int victoryEloCap = 0;
};

// The categories by ascending rating; at least one. Getters that return a pointer return null if there is none.
class MatchCategoryDatabase : public engine::Asset {
public:
    static void Describe(engine::Description<MatchCategoryDatabase>& d);

    // A rating below all categories gets the lowest one.
    const MatchCategoryDefinition& GetMatchCategory(int elo) const;
    const MatchCategoryDefinition* GetMatchCategoryByRank(int rank) const;
    const MatchCategoryDefinition* GetMaxMatchCategoryByRank(int rank) const;  // the highest category with this rank
    const MatchCategoryDefinition* GetMatchCategoryByPower(float botPower) const;
    const MatchCategoryDefinition* GetMatchCategoryByIndex(int index) const;

    std::vector<const MatchCategoryDefinition*> matchCategoryDefinitions;
};

// The duration of searches for an opponent in an area, in seconds, and the accepted power levels.
class MatchmakingDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<MatchmakingDefinition>& d);

    int maxDurationForcedBot = 10;                         // for matches that are always against a bot
    float minDurationMaster = 5, maxDurationMaster = 10;   // for players who open a room
    float minDurationClient = 10, maxDurationClient = 10;  // for players who look for a room
    float levelTolerance = 1;                              // the allowed difference to the opponent's power level
};

}
