/*
 * Tests the rules that change a grid as turns go by: forces that push cards, the clearing of a
 * grid where no chain is possible, the marks on cards that could extend a chain, and waves of new
 * cards. Turns are made by running their phases by hand: PostTurnStart for blocked grids,
 * PreTurnStart for waves. Results are read from the rows shown, from the letters of cleared cards,
 * or from a provider that notes waves instead of spawning them. The last test runs without a match
 * and checks how missing or zero settings are refused.
 */
#include <gmock/gmock.h>

#include "match/classes.h"
#include "match/engine/card_wave_provider.h"
#include "match/grid/grid_forces.h"
#include "match/grid/grid_match.h"
#include "match/grid/grid_waves.h"
#include "match/spells/check_match_data.h"
#include "match/spells/player_modifiers.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;
using Rows = GridMatch::Rows;

TEST(GridForce, MovesCardsUntilNothingCanMove) {
    // In "down" the force is longer than one cell, but cards go only as far as there is room: in
    // the first column c drops to the bottom and a comes to rest on it. In "diagonally" a goes
    // from {2, 1} to {3, 2} and stops there at the right edge.
    const struct {
        const char* what;
        GridVector force;
        Rows before, after;
        GridCoordinates held = GridCoordinates::Undefined;
    } cases[] = {
        {"down", {0, -3}, {"a.b.", "....", "c...", ".d.."}, {"....", "....", "a...", "cdb."}},
        {"left", {-1, 0}, {"...a", ".b.c", "....", "...."}, {"a...", "bc..", "....", "...."}},
        {"nowhere", {0, 0}, {"a...", "....", "....", "...."}, {"a...", "....", "....", "...."}},
        {"diagonally", {1, 1}, {"...x", "....", "..a.", "...."}, {"...x", "...a", "....", "...."}},
        {"a held card carries those above",
         {0, -1},
         {"a...", "b...", "....", "c..."},
         {"a...", "b...", "....", "c..."},
         {0, 2}},
    };
    for (const auto& c : cases) {
        // A new match for each case, so that no force or chain is carried over.
        GridMatch match;
        match.Fill(c.before);
        const auto order = match.grid->GetEntries();
        auto& chain = match.input->GetPlayerInputState(match.player).CurrentSpellChain();
        // A card in the current chain counts as held and stays where it is. Here that is b in {0,
        // 2}, so a above it has nowhere to fall, and c is at the bottom already.
        if (c.held.IsValid()) chain.entries = {match.grid->GetEntry(c.held)};
        GetService<GridForceService>()->SetForce(1, c.force);
        GetSignal<ApplyGridForcesSignal>().Dispatch();
        EXPECT_EQ(match.Shown(), c.after) << c.what;
        // Cards change their cells, but their order in the list must not change with them.
        EXPECT_EQ(match.grid->GetEntries(), order);
    }
}

TEST(GridForce, TurnsInStepsOfOneCell) {
    // Positive angles turn against the clock: down by 90 degrees becomes right. The result has at
    // most one step on each axis, so {0, -2} turned by 0 gives {0, -1}. -450 degrees is a full
    // turn and -90, which takes right to down. At 30 degrees down becomes about {0.5, -0.87}, and
    // the half does not yet count as a step.
    const struct {
        GridVector force;
        float angle;
        GridVector turned;
    } cases[] = {{{0, -1}, 90, {1, 0}}, {{0, -1}, 45, {1, -1}},  {{0, -1}, 180, {0, 1}}, {{0, -2}, 0, {0, -1}},
                 {{0, 2}, 90, {-1, 0}}, {{1, 0}, -450, {0, -1}}, {{0, -1}, 30, {0, -1}}, {{0, 0}, 90, {0, 0}}};
    GridMatch match;
    const auto service = GetService<GridForceService>();
    int changes = 0;
    GetSignal<GridForceChangedSignal>().AddListener([&] { ++changes; });
    for (const auto& c : cases) {
        service->SetForce(1, c.force);
        service->RotateForce(1, c.angle);
        EXPECT_EQ(GetModel<GridForceModel>()->GetGridForce(1), c.turned) << c.angle;
        // The spawn direction follows the turned force without a further call.
        EXPECT_EQ(GetModel<GridModel>()->GetSpawnDirection(1), c.turned);
    }
    // The last case left a force of zero, so setting zero again is no change and must send no
    // signal.
    changes = 0;
    service->SetForce(1, {0, 0});
    EXPECT_EQ(changes, 0);

    service->SetForce(2, {1, -2});
    // Setting the second force was one change and inverting it is the other; the first is zero and
    // stays the same when inverted. Unlike turning, neither call cuts a force down to single
    // steps.
    service->InvertForceOfAllPlayers();
    EXPECT_EQ(GetModel<GridForceModel>()->GetGridForce(2), (GridVector{-1, 2}));
    EXPECT_EQ(changes, 2);
}

// Accepts chains of one type of mana with a spell.
struct SameManaRule : ISpellChainRule {
    std::string Label() const override { return "same mana"; }
    // Looks only at the two ends of the chain, which must hold at least one card, as both are used
    // unchecked.
    bool IsSpellChainValid(const SpellChain& chain, bool) const override {
        return GridService::IsSpellMatchSimple(*chain.First()->Attachment(), *chain.Last()->Attachment());
    }
    bool CanEntryBeAdded(const SpellChain& chain, const GridEntry& entry) const override {
        // Compares with the last card alone; where the new entry lies plays no part here.
        return chain.Last()->Attachment()->ManaType() == entry.Attachment()->ManaType();
    }
};

class GridRulesTest : public testing::Test, public GridMatch {
protected:
    GridRulesTest() {
        const auto rules = std::make_shared<SpellChainRuleSet>();
        rules->AddRule(rule);
        input->spellChainRuleSet = rules;
        GetSignal<BlockedGridClearedSignal>().AddListener(
            [this](const BlockedGridClearVO& clear) { cleared = LettersOf(clear.gridEntries); });
    }
    // Returns the cards of the last clearing within these turns, as a later one overwrites the
    // letters, or an empty string if none came.
    std::string AfterTurns(int count) {
        cleared.clear();
        for (int i = 0; i < count; ++i) GetModel<TurnPhaseModel>()->Execute(ETurnPhases::PostTurnStart);
        return cleared;
    }
    SameManaRule rule;
    std::string cleared;
};

TEST_F(GridRulesTest, ABlockedGridIsClearedInItsThirdTurn) {
    // On this chessboard equal cards touch only at their corners, which makes no chain, and X
    // shares its mana with neither neighbour.
    Fill({"abab", "baba", "abab", "babX"});
    EXPECT_EQ(AfterTurns(2), "");
    EXPECT_EQ(AfterTurns(1).size(), 16u);
    EXPECT_TRUE(grid->IsEmpty());

    // A clearing does not start the count anew: a grid that is blocked again in the very next turn
    // goes in that turn, not in the third.
    Fill({"abab", "baba", "abab", "babX"});
    EXPECT_EQ(AfterTurns(1).size(), 16u) << "blocked again at once";
    AfterTurns(1);
    // Two ways not to be blocked: in the first grid x and X touch and share their mana, in the
    // second a cell is empty.
    const Rows open[] = {{"abab", "baba", "abab", "baxX"}, {"abab", "baba", "abab", "bab."}};
    for (const Rows& rows : open) {
        Fill(rows);
        EXPECT_EQ(AfterTurns(5), "");
    }
}

TEST_F(GridRulesTest, ABlockedGridLosesItsTokensOnlyWhenThereIsNoOtherWay) {
    for (const bool canBeCleared : {false, true}) {
        token.canBeClearedByBoard = canBeCleared;
        token.lifeTime = ETokenLifeTimes::None;
        // The a lies in {0, 0}, which comes first by column from below, so it heads the letters,
        // followed by the fifteen tokens if they may be cleared.
        Fill({"####", "####", "####", "a###"});
        EXPECT_EQ(AfterTurns(3), canBeCleared ? "a" + std::string(15, '#') : "a");
        // A turn on the opened grid separates the rounds, since a grid blocked right after a
        // clearing would go without the full count.
        AfterTurns(1);
    }
    // canBeClearedByBoard is still true from the last round, yet the tokens stay: clearing the
    // four mana cards is enough here.
    Fill({"####", "####", "####", "abac"});
    EXPECT_EQ(AfterTurns(3), "abac");
    token.lifeTime = ETokenLifeTimes::Normal;
    Fill({"####", "####", "####", "abac"});
    EXPECT_EQ(AfterTurns(5), "") << "tokens that go by themselves";
}

TEST_F(GridRulesTest, CardsKnowWhetherTheyExtendTheChain) {
    Fill({"....", "....", "....", "Aab."});
    std::map<char, ECandidateStates> states;
    // The map keeps the latest state by letter. A card that sent no signal would be missing and
    // fail the comparison, so A has to report its None as well.
    for (GridEntry* entry : grid->GetEntries()) {
        entry->Attachment()->InteractionEventDispatcher.CandidateStateUpdatedSignal.AddListener(
            [&, letter = LetterOf(entry)](ECandidateStates state) { states[letter] = state; });
    }
    GetService<MatchInputService>()->GetCurrentPreviewSpellChain(player).entries = {grid->GetEntry({0, 0})};
    using enum ECandidateStates;
    // The chain holds A: a lies beside it with the same mana, b has another. Without a touch the
    // marks go back to None, although the chain is still there.
    for (const bool isTouched : {true, false}) {
        input->isInputRunning = isTouched;
        GetSignal<UpdateGridsSignal>().Dispatch();
        const std::map<char, ECandidateStates> expected{
            {'A', None}, {'a', isTouched ? IsCandidate : None}, {'b', isTouched ? IsNoCandidate : None}};
        EXPECT_EQ(states, expected);
    }
}

// Notes the index and the number of cards but never calls the callback, so it brings no cards to
// the grid.
struct TestWaveProvider : ICardWaveProvider {
    void SpawnWave(const GridWaveVO& wave, const SpawnCallback&) override {
        waves.push_back({wave.waveIndex, wave.cardAmount});
    }
    std::vector<std::pair<int, int>> waves;
};
struct TestWaveProviderDefinition : WaveProviderDefinition {
    ICardWaveProvider* CreateProvider(QuintaraPlayer*) const override { return MakeInMatch<TestWaveProvider>(); }
};

class WaveTest : public testing::Test {
protected:
    // The waves of the first player that come with so many turns.
    std::vector<std::pair<int, int>> AfterTurns(int count) {
        // The cast holds because the fixture binds its own provider definition, which makes this
        // type.
        auto& waves = static_cast<TestWaveProvider*>(data.waveProvider)->waves;
        waves.clear();
        for (int i = 0; i < count; ++i) {
            // Waves are due by the number of the turn, so it is raised before the phase that looks
            // at it.
            ++match.state->currentTurn;
            GetModel<TurnPhaseModel>()->Execute(ETurnPhases::PreTurnStart);
        }
        return waves;
    }

    // These two must be declared before the match, whose constructor already passes them to
    // BindWaves. The player's data comes after it, as it is taken from the started match.
    TestWaveProviderDefinition provider;
    WaveSpawnDefinition config;
    GridMatch match{{4, 4}, [this](core::ContextBinder& binder) {
                        binder.BindModel(std::make_shared<WaveCardCountModifierModel>());
                        BindWaves(binder, provider, config);
                    }};
    GridWavePlayerData& data = GetModel<GridWaveModel>()->GetPlayerData(match.player);
};

TEST_F(WaveTest, ComesAtOnceAndThenInItsInterval) {
    // The interval is 8 turns: a wave in turn 1, none in 2 to 8, then in 9 and 17. Two waves of
    // one spawn share their index, and the next is due in 17 + 8 = 25.
    EXPECT_THAT(AfterTurns(1), ElementsAre(std::pair(0, 3)));
    EXPECT_THAT(AfterTurns(7), IsEmpty());
    data.wavesPerSpawn = 2;
    EXPECT_THAT(AfterTurns(9), ElementsAre(std::pair(1, 3), std::pair(1, 3), std::pair(2, 3), std::pair(2, 3)));
    EXPECT_EQ(data.nextSpawnTurn, 25);

    // The delay of one turn keeps the wave out of turn 25, the last of the eight that follow, and
    // is used up by then.
    data.ModifyNextSpawnTurn(EWaveTurnUpdateReasons::Effect, 1, *GetModel<GridWaveModel>());
    EXPECT_EQ(data.spawnDelay, 1);
    EXPECT_THAT(AfterTurns(8), IsEmpty());
    EXPECT_EQ(data.spawnDelay, 0);
    // With automatic spawning off the overdue wave stays away. Asking for one by hand sets the
    // next due turn, counted from the current one.
    GetSignal<SetWaveAutoSpawningSignal>().Dispatch(false);
    EXPECT_THAT(AfterTurns(5), IsEmpty());
    GetSignal<SpawnNextWaveSignal>().Dispatch();
    EXPECT_EQ(data.nextSpawnTurn, match.state->currentTurn + 8);
}

TEST_F(WaveTest, IsTriedAgainEachTurnWhileItHasNoCards) {
    int tried = 0, done = 0;
    // Adding the comparison counts the signals of the first player only.
    GetSignal<BeforeSpawningWaveSignal>().AddListener([&](QuintaraPlayer* player) { tried += player == match.player; });
    GetSignal<CardWaveSpawnedSignal>().AddListener([&](QuintaraPlayer* player) { done += player == match.player; });
    // The modifier is added and removed by its address, so it has to live through both calls.
    const StopSpawnWaveCardCountModifier stop;
    const auto modifiers = GetModel<WaveCardCountModifierModel>();
    modifiers->AddModifier(match.player, &stop);
    // A try without cards sends both signals but does not reach the provider. It uses up neither
    // the index nor the interval: once the modifier is gone, wave 0 comes in the next turn.
    EXPECT_THAT(AfterTurns(3), IsEmpty());
    EXPECT_EQ(tried, 3);
    EXPECT_EQ(done, 3);
    modifiers->RemoveModifier(match.player, &stop);
    EXPECT_THAT(AfterTurns(1), ElementsAre(std::pair(0, 3)));
}

TEST(GridData, IsRefusedWhenNoMatchCouldBePlayedWithIt) {
    TestWorld world;
    TestAssets files;
    RegisterClasses();
    // Neither module has any settings, and the check lists all three gaps at once instead of
    // ending at the first.
    files.Write("grid.json", R"({"type": "GameGridModule"})");
    files.Write("waves.json", R"({"type": "WaveSpawnerModule"})");
    EXPECT_THAT(CheckMatchData(),
                ElementsAre(EndsWith("needs gridConfig"), EndsWith("needs provider"), EndsWith("needs config")));

    // Each pass writes the file anew with a single field set to 0, such as {"waveCardCount": 0}.
    // Loading it must fail, with a message that names the file and the config in it.
    for (const std::string field : {"waveCardCount", "waveTurnInterval", "wavesPerSpawn"}) {
        files.Write("waves.json", R"({"type": "WaveSpawnerModule", "config": {")" + field + R"(": 0}})");
        EXPECT_THAT([] { engine::The<engine::Assets>().LoadAny("waves"); },
                    testing::ThrowsMessage<engine::DataError>(testing::StartsWith("waves.json: config: ")));
    }
}

}
}
