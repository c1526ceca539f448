/*
 * Checks the two steps by which a bot picks a chain: the analysis collects the possible chains
 * from a grid, and the sorting rates them for one reaction. The grids are drawn as rows of
 * letters, where a capital starts a chain and small letters continue it. Builds pile up over
 * several passes of the analysis, and cards have to be on the grid for a tick before it sees them.
 * The sorting then orders the same builds anew for each reaction.
 */
#include <gmock/gmock.h>

#include "match/bots/bot_definitions.h"
#include "match/bots/bot_logic_service.h"
#include "match/bots/bot_reaction.h"
#include "match/bots/bot_spell_builds.h"
#include "match/classes.h"
#include "match/spells/spell_match.h"

namespace quintara::match {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// A bot looks at the grid of the local player. Cards have a power of 10.
class BotReactionTest : public testing::Test {
protected:
    BotReactionTest() {
        // The JSON below names its classes by type, so they have to be registered before it is
        // loaded.
        RegisterClasses();
        BindService(std::make_shared<BotLogicService>());
        files.Write("rules.json", R"({"type": "SpellChainRuleSetDefinition", "rules": [
            {"type": "SpellStartSpellChainRuleDefinition"}, {"type": "AdjacentEntrySpellChainRuleDefinition"},
            {"type": "ManaTypeSpellChainRuleDefinition"}, {"type": "OnGridSpellChainRuleDefinition"},
            {"type": "MinLengthSpellChainRuleDefinition", "minLength": 2}]})");
        // These rules limit what the analysis may find: chains start at a capital, go on to
        // adjacent cards of the same mana and have at least two cards.
        match.input->spellChainRuleSet =
            engine::The<engine::Assets>().Load<SpellChainRuleSetDefinition>("rules").CreateRuleSet();
        low.level = 1;
        high.level = 2;
        for (const char letter : {'A', 'B'}) {
            SpellDefinition& spell = *match.Spell(letter);
            // The higher category makes 'A' worth more, so a short chain of 'B' is the least
            // valuable one.
            spell.category = letter == 'A' ? &high : &low;
            spell.metaInfoProjectileCount = 1;
        }
        anything.spells = {&anySpell};
        anything.doConsiderReactionTime = false;
    }

    // Adds to the builds already found. The random range is not reset between passes, so each pass
    // goes on from the last.
    void Analyze(int passes, int delay = 0) {
        for (int i = 0; i < passes; ++i) analysis.AnalyzeGrid(delay, range, builds);
    }
    static std::string LettersOf(const BotSpellBuild& build) { return GridMatch::LettersOf(build.chain.entries); }
    std::vector<std::string> Found() const {
        std::vector<std::string> chains;
        for (const auto& build : builds) chains.push_back(LettersOf(*build));
        return chains;
    }
    // The chains that the reaction would cast, best first.
    std::vector<std::string> ChainsFor(const BotReactionDefinition& reaction) {
        // Sorts the builds in place and gives each a reactionValue, which is negative when the
        // reaction may not cast it.
        SortSpellBuilds(builds, reaction, {match.player, match.opponent, handicap, validReactions, parents});
        std::vector<std::string> chains;
        for (const auto& build : builds) {
            if (build->reactionValue >= 0) chains.push_back(LettersOf(*build));
        }
        return chains;
    }

    SpellMatch match;
    TestAssets& files = match.files;
    SpellCategoryDefinition& low = MakeDefinition<SpellCategoryDefinition>(51);
    SpellCategoryDefinition& high = MakeDefinition<SpellCategoryDefinition>(52);
    BotHandicapDefinition handicap;
    // Must be declared after match, whose player it takes.
    BotGridAnalysis analysis{match.player, 0};
    SeededRange range{1};
    BotSpellBuilds builds;
    BotSpellDefinition anySpell;
    BotReactionDefinition& anything = MakeDefinition<BotReactionDefinition>(61);
    std::vector<const BotReactionDefinition*> validReactions, parents;
};

TEST_F(BotReactionTest, FindsEveryChainOnceAsItsBudgetAllows) {
    // Diagonal steps do not count: 'A' reaches one card upwards and two to the right, which makes
    // "Aa" twice and "Aaa" once, and 'B' has a single neighbour.
    match.Fill({"....", "....", "a..b", "AaaB"});
    Analyze(1);
    EXPECT_THAT(Found(), IsEmpty());  // cards that have just come are not seen yet
    match.PassTicks(1);
    Analyze(10);
    EXPECT_THAT(Found(), UnorderedElementsAre("Aa", "Aa", "Aaa", "Bb"));

    builds.clear();
    std::size_t most = 0;
    for (int i = 0; i < 20; ++i) {
        const std::size_t before = builds.size();
        // A delay of 100 leaves a pass the budget for one chain at most. Twenty passes are still
        // enough for all four, and repeated finds must not be added again.
        Analyze(1, 100);
        most = std::max(most, builds.size() - before);
    }
    EXPECT_EQ(most, 1u);
    EXPECT_EQ(builds.size(), 4u);
}

TEST_F(BotReactionTest, ChoosesByItsStrategyAndWhatItMayCast) {
    match.Fill({"....", "..bb", "aabB", "Aaa."});
    match.Spell('A')->metaInformation = {EEffectMetaInformation::Attack};
    match.Spell('B')->metaInformation = {EEffectMetaInformation::SelfHarming};
    match.PassTicks(1);
    Analyze(40);
    // From 'A' lead 8 paths of two to five cards, from 'B' 6 paths of two to four.
    ASSERT_EQ(builds.size(), 14u);

    BotSpellDefinition attack, longAttack;
    attack.implicitEffects = longAttack.implicitEffects = {EEffectMetaInformation::Attack};
    longAttack.minLength = 5;
    auto& claiming = MakeDefinition<BotReactionDefinition>(62);
    claiming.exclusiveSpellControl = &attack;

    using enum EBotReactionCastStrategy;
    // The cases build on each other, so their order matters. The claim set in validReactions stays
    // in force, and the next case lifts it by making the claiming reaction a parent. The hit
    // points come last because they stay low: four cards of 'B' cost 40 of 35, which removes two
    // of the 14 chains, while three cost 30 and are allowed.
    const struct {
        std::function<void(BotReactionDefinition&)> author;
        std::vector<std::string> first;  // of the chains
        std::size_t count;
    } cases[] = {
        {[](auto&) {}, {"Aaaaa"}, 14},
        {[&](auto& r) { r.spells = {&longAttack}; }, {"Aaaaa"}, 1},
        {[&](auto& r) { r.illegalMatchBotSpellDefinition = &attack; }, {"Bbbb"}, 6},
        {[&](auto&) { validReactions = {&claiming}; }, {"Bbbb"}, 6},
        {[&](auto&) { parents = {&claiming}; }, {"Aaaaa"}, 14},
        {[](auto& r) { r.castStrategy = MINVALUE; }, {"Bb"}, 14},
        {[](auto& r) { r.castStrategy = PASSIVE; }, {}, 0},
        {[](auto& r) { r.requireDeadly = true; }, {}, 0},
        {[&](auto&) { match.player->SetHitpoints(35); }, {"Aaaaa"}, 12},  // 'B' with four cards would kill the bot
    };
    for (const auto& c : cases) {
        auto& reaction = MakeDefinition<BotReactionDefinition>(63);
        reaction.spells = {&anySpell};
        reaction.doConsiderReactionTime = false;
        c.author(reaction);
        auto chains = ChainsFor(reaction);
        EXPECT_EQ(chains.size(), c.count);
        // Keeps as many chains as the case names, so only the best is compared; the total has been
        // checked above.
        chains.resize(std::min(chains.size(), c.first.size()));
        EXPECT_EQ(chains, c.first);
    }
}

}
}
