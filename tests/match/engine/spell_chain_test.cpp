/*
 * Follows chains of cards from the player's choice to the spell. Rules read from JSON judge a
 * chain, actions select cards, take them back or lock the chain in, and the actions run later, at
 * a tick that is the same for all players. Until then a preview shows the local player what is to
 * come. ChainMatch puts cards on the grids, passes actions on and collects in built the ids of the
 * cards that became a spell. An action given in one turn runs with the first tick of the second
 * turn after it: from tick 0 that is tick 6.
 */
#include <gmock/gmock.h>

#include <climits>

#include "engine/bytes.h"
#include "match/engine/classes.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_bindings.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"
#include "match/grid/grid_signals.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_entity.h"
#include "match/spells/token_definition.h"
#include "match/test_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// A match on 4 x 4 grids that the test fills: 'S' is a spell card and 'm' a mana card of one mana type, 'n' is a mana
// card of another one, 't' a token.
class ChainMatch : public TestMatch {
public:
    explicit ChainMatch(std::string rules = R"([{"type": "OnGridSpellChainRuleDefinition"}])")
        : TestMatch([](core::ContextBinder& binder) {
              BindGrid(binder, {4, 4});
              binder.BindService(std::make_shared<SpellChainConsumerService>());
              BindMatchInput(binder);
          }) {
        // Has to come before the rules are read, since their JSON names the classes by type.
        RegisterMatchEngineClasses();
        spell.manaType = &mana;
        token.lifeTime = ETokenLifeTimes::None;
        engine::FromJson(ruleSet, R"({"rules": )" + rules + "}");
        Start();
        GetSignal<SetSpellChainInputRulesSignal>().Dispatch(ruleSet.CreateRuleSet());
        // Keeps ids and not entries, because the cards leave their grid once the spell is made.
        GetSignal<CreateSpellSignal>().AddListener([this](const SpellChain& chain) { built.push_back(Ids(chain)); });
    }

    GridEntry* Place(char card, int x, int y, int playerIndex = 0) {
        QuintaraPlayer* player = players[playerIndex];
        GetSignal<SpawnGridEntrySignal>().Dispatch(
            {ESpawnSources::Effect, -1, player, player, Make(card, player), false, x, y});
        // The signal returns nothing, so the new entry is looked up in the cell it was sent to.
        return GetModel<GridModel>()->GetGrid(player)->GetEntry({x, y});
    }
    // Loose entries share the id 0. That will do for rules, which look at cards and cells, but an
    // action could not find such a card.
    GridEntry* MakeLoose(char card, int x, int y) {  // has coordinates, but is not on a grid
        auto* entry = MakeInMatch<GridEntry>(0, nullptr, Make(card, players[0]), ESpawnSources::Effect, 0);
        entry->UpdateCoordinate({EMoveSources::Effect, 0, {}, {x, y}});
        return entry;
    }
    void Remove(GridEntry* entry) {
        GetSignal<DestroyGridEntrySignal>().Dispatch(entry, {EDestructionSources::Effect, nullptr, nullptr});
    }

    // Acts for the first player, the one at this device. Tests that need the other player use
    // ScheduleAction or the signal.
    void Register(PlayerAction action) { GetService<MatchActionService>()->RegisterAction(players[0], action); }
    PlayerInputState& Input(int playerIndex = 0) {
        return GetModel<MatchPlayerInputModel>()->GetPlayerInputState(players[playerIndex]);
    }
    static std::vector<int> Ids(const SpellChain& chain) {
        std::vector<int> ids;
        for (const GridEntry* entry : chain.entries) ids.push_back(entry->Id());
        return ids;
    }

    ManaDefinition& mana = MakeDefinition<ManaDefinition>(1);
    ManaDefinition& otherMana = MakeDefinition<ManaDefinition>(2);
    SpellDefinition& spell = MakeDefinition<SpellDefinition>(3);
    TokenDefinition& token = MakeDefinition<TokenDefinition>(4);
    SpellChainRuleSetDefinition ruleSet;
    std::vector<std::vector<int>> built;  // the cards of each chain that became a spell

private:
    AGridEntryAttachment* Make(char card, QuintaraPlayer* player) {
        if (card == 'S') return MakeInMatch<SpellEntryAttachment>(&spell, 1, false);
        if (card == 't') return MakeInMatch<TokenEntryAttachment>(player, &token, 1, false);
        // Any letter but 'S', 't' and 'm' gives a card of the other mana type.
        return MakeInMatch<ManaEntryAttachment>(card == 'm' ? &mana : &otherMana, 1, false);
    }
};

TEST(SpellChainRules, JudgeChainsAndNewEntries) {
    struct Card {
        char card;
        int x, y;
    };
    // Cells that touch at a corner are not adjacent: (0, 0) and (1, 1) break the rule. An empty
    // LogicalOr accepts nothing, since no rule in it agrees, and an empty LogicalAnd accepts
    // everything, since no rule in it objects.
    const struct {
        std::string rules;
        std::vector<Card> chain;
        // These differ for a chain that is still too short: two cards under a minimum of three may
        // go on growing but cannot be cast.
        bool isValidWhileBuilt, isValidWhenCompleted;
        Card next;
        // Judged apart from the chain itself, so a broken chain may still take a card. Adjacency
        // is measured from the last card: after (0, 0) and (1, 0) the cell (1, 1) will do, but (0,
        // 1) will not, although it lies beside the first card.
        bool canBeAdded;
    } cases[] = {
        {R"([])", {{'m', 0, 0}, {'n', 3, 3}}, true, true, {'t', 1, 2}, true},
        {R"([{"type": "AdjacentEntrySpellChainRuleDefinition"}])",
         {{'m', 0, 0}, {'m', 1, 0}},
         true,
         true,
         {'m', 1, 1},
         true},
        {R"([{"type": "AdjacentEntrySpellChainRuleDefinition"}])",
         {{'m', 0, 0}, {'m', 1, 1}},
         false,
         false,
         {'m', 1, 0},
         true},
        {R"([{"type": "AdjacentEntrySpellChainRuleDefinition"}])",
         {{'m', 0, 0}, {'m', 1, 0}},
         true,
         true,
         {'m', 0, 1},
         false},
        {R"([{"type": "ManaTypeSpellChainRuleDefinition"}])",
         {{'S', 0, 0}, {'m', 1, 0}},
         true,
         true,
         {'n', 2, 0},
         false},
        {R"([{"type": "ManaTypeSpellChainRuleDefinition"}])",
         {{'S', 0, 0}, {'n', 1, 0}},
         false,
         false,
         {'m', 2, 0},
         true},
        {R"([{"type": "MinLengthSpellChainRuleDefinition", "minLength": 3}])",
         {{'m', 0, 0}, {'m', 1, 0}},
         true,
         false,
         {'m', 2, 0},
         true},
        {R"([{"type": "SpellStartSpellChainRuleDefinition"}])", {{'m', 0, 0}}, false, false, {'S', 2, 0}, true},
        {R"([{"type": "SpellStartSpellChainRuleDefinition"}])", {}, false, false, {'m', 2, 0}, false},
        {R"([{"type": "SingleSpellCardSpellChainRule"}])",
         {{'S', 0, 0}, {'S', 1, 0}},
         false,
         false,
         {'S', 2, 0},
         false},
        {R"([{"type": "TokenSpellChainRuleDefinition"}])", {{'t', 0, 0}}, false, false, {'t', 2, 0}, false},
        {R"([{"type": "TokenSpellChainRuleDefinition", "tokensAllowed": true}])",
         {{'t', 0, 0}},
         true,
         true,
         {'t', 2, 0},
         true},
        {R"([{"type": "LogicalOrSpellChainRule"}])", {{'m', 0, 0}}, false, false, {'m', 1, 0}, false},
        {R"([{"type": "LogicalAndSpellChainRule"}])", {{'m', 0, 0}}, true, true, {'m', 1, 0}, true},
        {R"([{"type": "LogicalOrSpellChainRule", "rules": [{"type": "SpellStartSpellChainRuleDefinition"},
             {"type": "MinLengthSpellChainRuleDefinition", "minLength": 1}]}])",
         {{'m', 0, 0}},
         true,
         true,
         {'m', 1, 0},
         true},
    };
    for (const auto& c : cases) {
        ChainMatch match(c.rules);
        SpellChain chain(match.players[0]);
        for (const Card& card : c.chain) chain.entries.push_back(match.MakeLoose(card.card, card.x, card.y));
        const GridEntry* next = match.MakeLoose(c.next.card, c.next.x, c.next.y);
        const auto input = GetService<MatchInputService>();
        EXPECT_EQ(input->IsSpellChainValid(chain, false), c.isValidWhileBuilt) << c.rules;
        EXPECT_EQ(input->IsSpellChainValid(chain, true), c.isValidWhenCompleted) << c.rules;
        EXPECT_EQ(input->CanEntryBeAddedToSpellChain(chain, *next), c.canBeAdded) << c.rules;
    }
}

TEST(SpellChainRules, CanBeSwitchedOffOneByOne) {
    ChainMatch match(R"([{"type": "SpellStartSpellChainRuleDefinition"}, {"type": "LogicalOrSpellChainRule"}])");
    SpellChain chain(match.players[0]);
    chain.entries = {match.Place('S', 0, 0)};
    // A copy to switch a rule off in. The match goes on using its own rule set.
    SpellChainRuleSet rules = *GetModel<MatchPlayerInputModel>()->spellChainRuleSet;
    EXPECT_FALSE(rules.IsSpellChainValid(chain, true));
    // The rule is named by the object in the list. The empty LogicalOr refused the chain before,
    // and once it is off, the spell card at the start is enough.
    rules.SetRuleState(*rules.GetRules()[1], false);
    EXPECT_TRUE(rules.IsSpellChainValid(chain, true));
    // A rule that is off stays in the list, so it can be switched on again.
    EXPECT_EQ(rules.GetRules().size(), 2u);
}

TEST(MatchAction, HasItsBytesAndRefusesOthers) {
    MatchAction select{1, 0, 0, 3, 11, SelectEntryAction(7), true};
    // Seven integers of four bytes, the lowest byte first: 1, 0, 0, 3, 11, then 0x65 = 101 for the
    // kind of action, and 7 for the card.
    const engine::Bytes bytes{1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 3, 0, 0, 0, 11, 0, 0, 0, 0x65, 0, 0, 0, 7, 0, 0, 0};
    EXPECT_EQ(engine::ToBytes(select), bytes);
    const auto read = engine::FromBytes<MatchAction>(bytes);
    EXPECT_EQ(engine::ToBytes(read), bytes);
    // Not part of the bytes, so it is false after reading although it was true in the action
    // written.
    EXPECT_FALSE(read.hasBeenVisualized);
    const auto lockIn = engine::ToBytes(MatchAction{1, 2, 3, 4, 5, LockInSelectionAction()});
    // Locking in names no card, so the seventh integer is missing: 6 * 4 = 24 bytes.
    EXPECT_EQ(lockIn.size(), 24u);
    EXPECT_EQ(engine::FromBytes<MatchAction>(lockIn).action.type, EActionTypes::LockIn);

    for (const int code : {100, 104, -2'000'000'000}) {
        // Has the full length of 28 bytes, so the unknown code is the one reason to refuse it.
        EXPECT_THROW(engine::FromBytes<MatchAction>(engine::ToBytes(1, 2, 3, 4, 5, code, 6)), engine::DataError);
    }
    EXPECT_THROW(engine::FromBytes<MatchAction>(std::span(bytes).first(27)), engine::DataError);
    // The count promises INT_MAX actions, but a single one follows. Reading has to end in a
    // DataError and not in an attempt to make room for them.
    EXPECT_THROW(engine::FromBytes<std::vector<MatchAction>>(engine::ToBytes(INT_MAX, select)), engine::DataError);
}

TEST(ChainBuilding, ShowsTheChainAtOnceAndCastsItTwoTurnsLater) {
    ChainMatch match;
    // Tick 3 lies in turn 1, so the actions below run in turn 3, which begins with tick 11.
    match.PassTicks(3);
    GridEntry* first = match.Place('S', 0, 0);
    GridEntry* second = match.Place('m', 1, 0);
    match.Register(SelectEntryAction(first->Id()));
    match.Register(SelectEntryAction(second->Id()));
    match.Register(SelectEntryAction(second->Id()));  // is in the chain already
    EXPECT_EQ(ChainMatch::Ids(match.Input().GetPreviewSpellChain(0)), (std::vector{first->Id(), second->Id()}));
    // The preview has both cards, but the real chain does not begin before the actions run.
    EXPECT_FALSE(match.Input().IsBuildingSpell());
    match.Register(LockInSelectionAction());
    // Two selections and the lock-in. The repeated selection was dropped and is not sent on.
    EXPECT_EQ(GetModel<MatchActionModel>()->pendingActions.size(), 3u);

    // Stops at tick 10, the last one of turn 2, where the cards still have to lie on the grid.
    match.PassTicks(7);
    EXPECT_TRUE(first->IsOnGrid());
    match.PassTicks(1);
    EXPECT_EQ(match.state->currentTick, 11);
    EXPECT_THAT(match.built, ElementsAre(std::vector{first->Id(), second->Id()}));
    EXPECT_FALSE(first->IsOnGrid());
    // The lock-in closes a chain, so what the player does next belongs to a chain with a new id.
    EXPECT_EQ(GetModel<MatchActionModel>()->GetCurrentActionChainId(match.players[0]), 1);
}

TEST(ChainBuilding, GoesBackToTheFirstEntryOrByOne) {
    // The card named is the one to go back to. With four cards, index 2 drops the last one, and
    // index 0 leaves the first one alone. Index 1 would drop two cards and index 3 none, so both
    // change nothing.
    const struct {
        int index;
        std::size_t left;
    } cases[] = {{3, 4}, {2, 3}, {1, 4}, {0, 1}};
    for (const auto& c : cases) {
        ChainMatch match;
        std::vector<GridEntry*> entries;
        for (int x = 0; x < 4; ++x) entries.push_back(match.Place('m', x, 0));
        for (const GridEntry* entry : entries) match.Register(SelectEntryAction(entry->Id()));
        match.Register(DeselectEntryAction(entries[c.index]->Id()));
        EXPECT_EQ(match.Input().GetPreviewSpellChain(0).entries.size(), c.left);
        // The actions were given at tick 0 and have run by tick 6. The real chain has to end up
        // just like the preview.
        match.PassTicks(6);
        EXPECT_EQ(match.Input().CurrentSpellChain().entries.size(), c.left);
    }
}

TEST(ChainBuilding, EndsWhenItsCardsChange) {
    ChainMatch match;
    GridEntry* entry = match.Place('m', 0, 0);
    GetService<MatchActionService>()->ScheduleAction(match.players[1],
                                                     SelectEntryAction(entry->Id()));  // the card of another player
    GridEntry* own = match.Place('m', 0, 0, 1);
    // Runs the selection of the foreign card. Its failure must not stand in the way of the
    // selection that follows.
    match.PassTicks(6);
    GetService<MatchActionService>()->ScheduleAction(match.players[1], SelectEntryAction(own->Id()));
    // Given at tick 6, in turn 2, the selection runs at tick 16, the first one of turn 4.
    match.PassTicks(10);
    ASSERT_TRUE(match.Input(1).IsBuildingSpell());
    std::vector<QuintaraPlayer*> interrupted;
    GetSignal<SpellChainInterruptedSignal>().AddListener([&](auto* player) { interrupted.push_back(player); });
    match.Remove(own);
    // The chain is checked when the grids are updated. Dispatching the signal here saves waiting
    // for the next turn.
    GetSignal<UpdateGridsSignal>().Dispatch();
    EXPECT_FALSE(match.Input(1).IsBuildingSpell());
    EXPECT_THAT(interrupted, ElementsAre(match.players[1]));
}

TEST(ChainBuilding, FreesTheCardsOfAChainThatBreaks) {
    ChainMatch match;
    GridEntry* const lost = match.Place('m', 0, 0);
    GridEntry* const kept = match.Place('m', 1, 0);
    for (const GridEntry* entry : {kept, lost}) match.Register(SelectEntryAction(entry->Id()));
    match.Remove(lost);
    const auto input = GetService<MatchInputService>();
    // A registered selection claims its card right away, before the action has run.
    EXPECT_TRUE(input->HasEntryBeenConsumed(*kept));
    match.PassTicks(10);
    // Selecting the lost card fails at tick 6 and ends the chain. If the other card stayed
    // claimed, the player could not use it again.
    EXPECT_FALSE(input->HasEntryBeenConsumed(*kept));
}

TEST(ChainBuilding, FindsWhatCanExtendAChain) {
    ChainMatch match(
        R"([{"type": "ManaTypeSpellChainRuleDefinition"}, {"type": "AdjacentEntrySpellChainRuleDefinition"}])");
    SpellChain chain(match.players[0]);
    chain.entries = {match.Place('S', 0, 0)};
    GridEntry* near = match.Place('m', 1, 0);
    // Not adjacent to the spell card at (0, 0), but within reach by way of the card at (1, 0). The
    // search has to go on from each card it finds. Of the other two, one has the wrong mana and
    // one is cut off.
    GridEntry* far = match.Place('m', 1, 1);
    match.Place('n', 0, 1);
    match.Place('m', 3, 3);
    std::vector<GridEntry*> candidates;
    GetService<MatchInputService>()->GetCandidates(chain, *near->Grid(), candidates);
    EXPECT_THAT(candidates, UnorderedElementsAre(near, far));
    chain.entries = {near, far};
    // The order of the cards matters: the ids 2 and 3 give 200003, and 3 and 2 give 300002.
    EXPECT_EQ(chain.GetSimpleHash(), near->Id() * 100'000 + far->Id());
}

TEST(MatchActions, RunInOneOrderAndOnlyOnce) {
    ChainMatch match;
    const auto schedule = [&](int id, int playerIndex, int chainId, int tick, PlayerAction action) {
        // No player has the id 99.
        const int playerId = playerIndex < 2 ? match.players[playerIndex]->MatchPlayerId() : 99;
        GetSignal<ScheduleActionSignal>().Dispatch({id, playerId, chainId, 0, tick, action});
    };
    std::vector<std::string> lockIns;
    // A lock-in without a chain fails and says so, which shows here which actions ran and in what
    // order.
    GetSignal<SpellChainLockInFailedSignal>().AddListener([&](const SpellChain& chain, int chainId) {
        lockIns.push_back(engine::Format("{0}-{1}", chain.owner->MatchPlayerId(), chainId));
    });
    schedule(1, 1, 0, 2, LockInSelectionAction());
    schedule(1, 0, 5, 2, LockInSelectionAction());
    schedule(2, 0, 4, 2, LockInSelectionAction());
    schedule(3, 0, 6, 1, LockInSelectionAction());
    // An action is known by its player and its id, so this one counts as a repeat although its
    // tick differs. The id 1 of both players is no repeat.
    schedule(3, 0, 6, 2, LockInSelectionAction());  // again
    schedule(4, 0, 7, 0, LockInSelectionAction());  // too late
    schedule(5, 2, 0, 2, LockInSelectionAction());  // there is no such player
    match.PassTicks(3);
    // The tick comes first, then the player, then the id of the action. Neither the order of
    // arrival nor the chain id matters: chain 5 runs before chain 4 because its action has the
    // lower id.
    EXPECT_THAT(lockIns, ElementsAre("1-6", "1-5", "1-4", "2-0"));
}

TEST(MatchActions, OfAPeerCannotMakeOurIdsRepeat) {
    ChainMatch match;
    // If our next id were simply one above the highest id seen, INT_MAX would make it overflow. A
    // repeated id would get our action dropped as one that has already run.
    for (const int peerId : {INT_MAX, INT_MAX, -1, 0}) {
        GetSignal<ScheduleActionSignal>().Dispatch({peerId, 2, 0, 0, 0, LockInSelectionAction()});
        match.Register(SelectEntryAction(match.Place('m', 0, 0)->Id()));
        match.Register(LockInSelectionAction());
        // Enough for the actions to run, since two turns later is at most ten ticks away.
        match.PassTicks(10);
    }
    EXPECT_EQ(match.built.size(), 4u);
}

TEST(MatchActions, AFailureDropsItsChainAndNoLaterOne) {
    ChainMatch match;
    GridEntry* entry = match.Place('m', 0, 0, 1);
    const int player = match.players[1]->MatchPlayerId();
    const auto schedule = [&](int id, int chainId, PlayerAction action) {
        // One tick ahead, so that the three actions run together in the next tick.
        GetSignal<ScheduleActionSignal>().Dispatch({id, player, chainId, 0, match.state->currentTick + 1, action});
    };
    schedule(41, 1, SelectEntryAction(-1));  // such a card does not exist
    // Could run by itself, but it belongs to chain 1, which has failed by then. Without the drop,
    // the lock-in would cast a chain that lacks a card its player chose.
    schedule(42, 1, SelectEntryAction(entry->Id()));
    schedule(43, 1, LockInSelectionAction());
    match.PassTicks(1);
    EXPECT_THAT(match.built, IsEmpty());

    // A bot of this device takes over for the player, so its actions have this device's ids.
    const auto service = GetService<MatchActionService>();
    // The ids of this device need not be above 43, so telling failed actions by their id would
    // drop these as well.
    service->ScheduleAction(match.players[1], SelectEntryAction(entry->Id()));
    service->ScheduleAction(match.players[1], LockInSelectionAction());
    // Tick 1 lies in turn 1, so the actions run at tick 11, the last of these ten.
    match.PassTicks(10);
    EXPECT_THAT(match.built, ElementsAre(std::vector{entry->Id()}));
}

}
}
