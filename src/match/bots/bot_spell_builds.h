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

// The random numbers of a bot. The same seed gives the same sequence.
class SeededRange {
public:
    explicit SeededRange(int seed) { random.Seed(static_cast<std::uint32_t>(seed)); }
    int Range(int min, int max) { return std::min(random.Int(min, max), max - 1); }  // `max - 1` for an empty range

private:
    engine::Random random;
};

// A chain that the bot has found on its grid, and could cast.
struct BotSpellBuild {
    SpellChain chain;
    const SpellDefinition* spell;
    std::int64_t hash;   // identifies the chain
    int spellPower = 0;  // power and value are those at the time of the search
    int spellValue = 0;
    bool isValid = true;    // false once it is broken or cast
    int reactionValue = 0;  // for the last reaction that was tried; negative: don't cast
    int priority = 0;       // the highest priority of a reaction that claimed it
};
// The chains are shared, because a running cast may outlive the list.
using BotSpellBuilds = std::vector<std::shared_ptr<BotSpellBuild>>;

// Looks for chains, a little in each tick. Each search covers the chains that begin at one random card, and keeps as
// many as its budget allows. The budget grows while nothing is found, more slowly for a bot with a handicap.
class BotGridAnalysis {
public:
    BotGridAnalysis(QuintaraPlayer* player, int elementSpawnDelayTicks)
        : player(player),
          elementSpawnDelayTicks(elementSpawnDelayTicks),
          path(player) {}

    void AnalyzeGrid(int analysisDelay, SeededRange& range, BotSpellBuilds& spellBuilds);

private:
    // Extends `path` by the selection, and adds all new valid chains that begin with it to `results`, longest first.
    // Returns how many valid chains there are, including the known ones.
    int SearchGrid(GridEntry* selection, const BotSpellBuilds& known);
    bool CanExtendPath(const GridEntry& entry) const;
    std::shared_ptr<BotSpellBuild> MakeSpellBuild(SpellChain chain) const;

    QuintaraPlayer* const player;
    const int elementSpawnDelayTicks;
    int analysisTick = 0;
    int lastAnalysisTick = 0;  // when a valid chain was last found

    // State of the running search. It is kept between searches to avoid allocations.
    const GameGrid* grid = nullptr;
    const SpellChainRuleSet* rules = nullptr;
    int currentTick = 0;
    SpellChain path;
    std::vector<SpellChain> results;
};

struct BotSituation {
    QuintaraPlayer* bot;
    const QuintaraPlayer* opponent;
    const BotHandicapDefinition& handicap;
    const std::vector<const BotReactionDefinition*>& validReactions;  // those that apply now
    const std::vector<const BotReactionDefinition*>& parents;         // the reactions that led to this one
};

// Values the chains for a reaction, and sorts them, the best ones first.
void SortSpellBuilds(BotSpellBuilds& spellBuilds, const BotReactionDefinition& reaction, const BotSituation& situation);

}
