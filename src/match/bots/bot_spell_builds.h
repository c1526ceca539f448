#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/random.h"
#include "match/engine/spell_chain.h"
#include "match/players/quintara_player.h"

namespace quintara::match {

class BotHandicapDefinition;
class BotReactionDefinition;
class GameGrid;
class SpellChainRuleSet;
class SpellDefinition;

// The random numbers of a running bot: another sequence in each match, and the same one for the same seed.
class SeededRange {
public:
    explicit SeededRange(int seed) { random.Seed(static_cast<std::uint32_t>(seed)); }
    int Range(int min, int max) { return std::min(random.Int(min, max), max - 1); }  // also below an empty range

private:
    engine::Random random;
};

// A chain that the bot has found on its grid, and could cast.
struct BotSpellBuild {
    SpellChain chain;
    const SpellDefinition* spell;
    std::int64_t hash;   // of the chain, to know it again
    int spellPower = 0;  // these two from when it was found
    int spellValue = 0;
    bool isValid = true;    // neither broken nor cast
    int reactionValue = 0;  // for the reaction that asked last; below 0: not to be cast
    int priority = 0;       // of the highest reaction that has claimed it
};
using BotSpellBuilds = std::vector<std::shared_ptr<BotSpellBuild>>;  // a cast may outlive the list

// Looks for chains, a little in each tick: all that begin at one card, as far as its budget goes. The budget grows
// while nothing is found, and slower for a bot with a handicap.
class BotGridAnalysis {
public:
    BotGridAnalysis(QuintaraPlayer* player, int elementSpawnDelayTicks)
        : player(player),
          elementSpawnDelayTicks(elementSpawnDelayTicks),
          path(player) {}

    void AnalyzeGrid(int analysisDelay, SeededRange& range, BotSpellBuilds& spellBuilds);

private:
    // Adds all valid chains that begin like the path, longest first, to the results, and returns how many there are
    // with those that are known.
    int SearchGrid(GridEntry* selection, const BotSpellBuilds& known);
    bool CanExtendPath(const GridEntry& entry) const;
    std::shared_ptr<BotSpellBuild> MakeSpellBuild(SpellChain chain) const;

    QuintaraPlayer* const player;
    const int elementSpawnDelayTicks;
    int analysisTick = 0;
    int lastAnalysisTick = 0;  // of the last one that met a valid chain

    // Of the running search. They are kept, so that it allocates little.
    const GameGrid* grid = nullptr;
    const SpellChainRuleSet* rules = nullptr;
    int currentTick = 0;
    SpellChain path;
    std::vector<SpellChain> results;
};

// Who reacts, and in which situation.
struct BotSituation {
    QuintaraPlayer* bot;
    const QuintaraPlayer* opponent;
    const BotHandicapDefinition& handicap;
    const std::vector<const BotReactionDefinition*>& validReactions;  // those that apply now
    const std::vector<const BotReactionDefinition*>& parents;         // those that have led to this one
};

// Values the chains for a reaction, and sorts them, the best ones first.
void SortSpellBuilds(BotSpellBuilds& spellBuilds, const BotReactionDefinition& reaction, const BotSituation& situation);

}
