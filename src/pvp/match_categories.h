#pragma once

#include <vector>

#include "app/context/definition.h"

namespace quintara::pvp {

// A band of ratings: who is looked for as its opponents, and how strong its bots are.
class MatchCategoryDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<MatchCategoryDefinition>& d);

    int index = 0;
    int ranking = 0;  // the rank of heroes in this band
    int minElo = 0, maxElo = 0;
    float botPowerLevel = 0;
    float botHandicap = 0;
    int minEloRange = 0, maxEloRange = 0;            // how far away opponents are at the start of a search
    int positiveEloRange = 0, negativeEloRange = 0;  // and at its end, above and below
    float eloPowerRange = 0;
    float botRubberbandingMultiplier = 0;
    float dynamicEloBoostFactor = 0;
    int teamBonusIncrease = 0;
    int victoryEloCap = 0;
};

// The bands by rising rating; at least one. The other searches end with null when there is none.
class MatchCategoryDatabase : public engine::Asset {
public:
    static void Describe(engine::Description<MatchCategoryDatabase>& d);

    const MatchCategoryDefinition& GetMatchCategory(int elo) const;  // the lowest one for who is below them all
    const MatchCategoryDefinition* GetMatchCategoryByRank(int rank) const;
    const MatchCategoryDefinition* GetMaxMatchCategoryByRank(int rank) const;  // the highest with this rank
    const MatchCategoryDefinition* GetMatchCategoryByPower(float botPower) const;
    const MatchCategoryDefinition* GetMatchCategoryByIndex(int index) const;

    std::vector<const MatchCategoryDefinition*> matchCategoryDefinitions;
};

// How long the search for an opponent takes in an area, in seconds, and whom it accepts.
class MatchmakingDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<MatchmakingDefinition>& d);

    int maxDurationForcedBot = 10;                         // until a match that is against a bot anyway
    float minDurationMaster = 5, maxDurationMaster = 10;   // for who opens a room
    float minDurationClient = 10, maxDurationClient = 10;  // for who looks for one
    float levelTolerance = 1;                              // of the power of the opponent, up and down
};

}
