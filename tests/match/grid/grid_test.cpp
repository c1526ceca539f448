/*
 * Checks the grid of cards in two layers: first the bare containers, then the services and signals
 * that work on a grid during a match. The fixture inherits a match and listens for denied spawns
 * and destroyed cards, so a test fills the grid, dispatches a signal and compares the picture, the
 * counters and the random numbers used. A picture lists the top row first, while row 0 is the
 * bottom one: in a grid of height 4, cell (1, 1) is character 1 of string 2.
 */
#include <gmock/gmock.h>

#include "engine/bytes.h"
#include "match/grid/grid_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using Rows = GridMatch::Rows;

TEST(GameGrid, KeepsTheOrderInWhichItsEntriesCame) {
    GameGrid grid(nullptr, 3, 2);
    std::deque<GridEntry> entries;
    for (int id = 0; id < 4; ++id) entries.emplace_back(id, &grid, nullptr, ESpawnSources::Wave, 0);
    GridEntry *a = &entries[0], *b = &entries[1], *c = &entries[2], *d = &entries[3];

    EXPECT_EQ(grid.ReplaceEntry({0, 0}, a), nullptr);
    grid.ReplaceEntry({2, 1}, b);
    grid.ReplaceEntry({1, 0}, c);
    // The card that comes in goes to the end of the order and the one it displaces is handed back,
    // so a, b, c becomes b, c, d. The swap below changes b's cell but not its place in that order.
    EXPECT_EQ(grid.ReplaceEntry({0, 0}, d), a);
    grid.SwapEntries({2, 1}, {0, 1});
    EXPECT_THAT(grid.GetEntries(), ElementsAre(b, c, d));
    EXPECT_EQ(grid.GetEntry({0, 1}), b);
    EXPECT_EQ(grid.GetEntry({2, 1}), nullptr);
    // Column 0 holds d and b, which is its whole height of 2; row 0 still has a gap at column 2.
    EXPECT_TRUE(grid.IsColumnFull(0));
    EXPECT_FALSE(grid.IsRowFull(0));

    // Outside the grid, looking up and replacing answer with null, while removing and swapping
    // throw. A null from ReplaceEntry therefore does not tell a caller that the card was placed.
    for (const GridCoordinates outside : {GridCoordinates{3, 0}, {0, 2}, {-1, 0}, GridCoordinates::Undefined}) {
        EXPECT_EQ(grid.GetEntry(outside), nullptr);
        EXPECT_EQ(grid.ReplaceEntry(outside, a), nullptr);
        EXPECT_THROW(grid.RemoveEntry(outside), engine::OutOfRangeError);
        EXPECT_THROW(grid.SwapEntries({0, 0}, outside), engine::OutOfRangeError);
    }
    // The same three cards as before the loop: the calls outside the grid have neither stored a
    // nor moved anything.
    EXPECT_THAT(grid.Clear(), ElementsAre(b, c, d));
    EXPECT_TRUE(grid.IsEmpty());
    EXPECT_EQ(grid.GetEntry({0, 0}), nullptr);
}

TEST(GridCoordinates, AreEightBytes) {
    // Column first, then row, as 32-bit integers with the low byte in front; -1 becomes four bytes
    // 0xff.
    EXPECT_THAT(engine::ToBytes(GridCoordinates{2, -1}), ElementsAre(2, 0, 0, 0, 0xff, 0xff, 0xff, 0xff));
    EXPECT_EQ((GridCoordinates{2, 3}.ToString()), "(2/3)");
    EXPECT_TRUE((GridCoordinates{1, 1}.IsAdjacent({1, 2})));
    EXPECT_FALSE((GridCoordinates{1, 1}.IsAdjacent({2, 2})));
    EXPECT_FALSE((GridCoordinates{1, 1}.IsAdjacent({1, 1})));
}

class GridTest : public testing::Test, public GridMatch {
protected:
    GridTest() {
        GetSignal<GridEntrySpawnDeniedSignal>().AddListener([this](const GridEntrySpawnVO&) { ++denied; });
        GetSignal<GridEntryDestroyedSignal>().AddListener([this](GridEntry*) { ++destroyed; });
    }
    void Spawn(ESpawnSources source, bool mayOverride, int x = -1, int y = -1) {
        GetSignal<SpawnGridEntrySignal>().Dispatch({source, -1, player, player, Card('n'), mayOverride, x, y});
    }
    // Reading resets the count, so the next check sees just what was denied since.
    int Denied() { return std::exchange(denied, 0); }

    int denied = 0, destroyed = 0;
};

// New cards are 'n'.
TEST_F(GridTest, ANewCardLandsWhereItWouldSlide) {
    constexpr auto Wave = ESpawnSources::Wave, Effect = ESpawnSources::Effect;
    const struct {
        const char* what;
        // {0, -1} lets a card fall from the top, so a card in row 1 blocks the gap below it and
        // the new one stops in row 2. With a zero direction nothing slides, and a gap between two
        // cards can be filled as well.
        GridVector direction;
        Rows before;
        ESpawnSources source;
        int x, y;
        Rows after;
        // Random numbers used up. A choice costs one even when a single cell qualifies, as for the
        // last gap in a column; an effect that names its cell costs none.
        int draws;
    } cases[] = {
        {"the asked cell", {0, -1}, {"...", "...", "..."}, Effect, 1, 1, {"...", ".n.", "..."}, 0},
        {"on top of a column", {0, -1}, {"...", "...", "a.."}, Wave, 0, -1, {"...", "n..", "a.."}, 1},
        {"never under a card", {0, -1}, {"...", "a..", "..."}, Wave, 0, -1, {"n..", "a..", "..."}, 1},
        {"from the left", {1, 0}, {"...", "...", "..a"}, Wave, -1, 0, {"...", "...", ".na"}, 1},
        {"into the corner", {1, 1}, {"...", "...", "..."}, Wave, -1, -1, {"..n", "...", "..."}, 1},
        {"no way in", {0, -1}, {"aaa", "...", "..."}, Wave, -1, -1, {"aaa", "...", "..."}, 0},
        {"but effects find one", {0, -1}, {"aaa", "a.a", "aaa"}, Effect, 0, -1, {"aaa", "ana", "aaa"}, 1},
        {"the free cell of a column", {0, 0}, {".a.", "...", ".a."}, Wave, 1, -1, {".a.", ".n.", ".a."}, 1},
        {"the free cell of a row", {0, 0}, {"...", "aa.", "..."}, Wave, -1, 1, {"...", "aan", "..."}, 1},
        {"any when the column is full", {0, 0}, {"aaa", "aaa", "a.a"}, Wave, 0, -1, {"aaa", "aaa", "ana"}, 1},
        {"a row of its own outside", {0, 0}, {"aaa", "aaa", ".aa"}, Wave, 7, 0, {"aaa", "aaa", "naa"}, 1},
    };
    GridModel& grids = *core::GlobalContext::GetModel<GridModel>();
    *grid = GameGrid(player, 3, 3);
    for (const auto& c : cases) {
        // The layout is put down without a direction, so the one left by the previous case has no
        // say in it.
        grids.SetSpawnDirection(1, {});
        Fill(c.before);
        grids.SetSpawnDirection(1, c.direction);
        const int draws = Draws();
        Spawn(c.source, false, c.x, c.y);
        EXPECT_EQ(Shown(), c.after) << c.what;
        EXPECT_EQ(Draws() - draws, c.draws) << c.what;
        // A spawn is denied exactly when the picture stays the same; true then compares as a count
        // of 1.
        EXPECT_EQ(Denied(), c.before == c.after) << c.what;
    }
}

TEST_F(GridTest, AFullGridTakesOnlyWhatMayReplaceACard) {
    const Rows full(4, "aaaa");
    Fill(full);
    const int draws = Draws();
    // Being allowed to replace a card does not help a wave that names no cell.
    Spawn(ESpawnSources::Wave, true);
    EXPECT_EQ(Draws(), draws);
    Spawn(ESpawnSources::Effect, false);
    EXPECT_EQ(Draws(), draws + 2) << "the column, the row";
    Spawn(ESpawnSources::Effect, false, 2, 2);
    // The wave, the effect without a cell, and the effect that may not replace the card at (2, 2).
    EXPECT_EQ(Denied(), 3);
    EXPECT_EQ(Shown(), full);

    Spawn(ESpawnSources::Effect, true, 2, 1);
    EXPECT_EQ(Shown(), (Rows{"aaaa", "aaaa", "aana", "aaaa"}));
    EXPECT_EQ(Denied(), 0);
    EXPECT_EQ(destroyed, 1);
}

TEST_F(GridTest, ACardIsInItsCellBeforeItIsSpawned) {
    std::vector<std::string> happened;
    // At this point the card is in its cell but does not yet count as being on the grid. A
    // listener added here is early enough for the card's first event.
    GetSignal<GridEntrySpawnedSignal>().AddListener([&](QuintaraPlayer*, GridEntry* entry) {
        happened.push_back(engine::Format("placed {0} {1}", entry->IsOnGrid(), grid->GetEntry({1, 2}) == entry));
        // The pointer is copied because the parameter is gone when an event arrives.
        entry->EventSignal.AddListener([&, entry](const GridEntryEvent& event) {
            happened.push_back(engine::Format("event {0} {1}", event.index(), entry->Coordinates().ToString()));
        });
    });
    GetSignal<UpdateGridsSignal>().AddListener([&] { happened.push_back("update"); });
    GridEntry* const entry = Put('a', {1, 2});
    EXPECT_EQ(entry->Id(), 2);
    EXPECT_EQ(Put('a', {0, 0})->Id(), 3);
    // Drops what the second card added and leaves the three lines of the first.
    happened.resize(3);
    EXPECT_TRUE(GetService<GridService>()->DestroyGridEntry(entry, {EDestructionSources::Effect}));
    EXPECT_THAT(happened, ElementsAre("placed False True", "event 0 (1/2)", "update", "event 2 (1/2)"));
    EXPECT_FALSE(entry->IsOnGrid());
}

TEST_F(GridTest, WhatEndsACardMayEndItAgainOrTakeItsPlace) {
    GridEntry* const entry = Put('a', {1, 1});
    bool wasDestroyedAgain = true;
    // Runs in the middle of the destruction. The second attempt must report false, and the new
    // card in the same cell must survive when the outer call goes on.
    entry->EventSignal.AddListener([&](const GridEntryEvent&) {
        wasDestroyedAgain = GetService<GridService>()->DestroyGridEntry(entry, {EDestructionSources::Effect});
        Spawn(ESpawnSources::Effect, true, 1, 1);
    });
    EXPECT_TRUE(GetService<GridService>()->DestroyGridEntry(entry, {EDestructionSources::Cast}));
    EXPECT_FALSE(wasDestroyedAgain);
    EXPECT_EQ(Shown()[2], ".n..");
    EXPECT_EQ(grid->GetEntryCount(), 1);
    EXPECT_EQ(destroyed, 1);
    // The pointer is used after the card has ended, so an entry has to outlive its removal from
    // the grid.
    EXPECT_FALSE(GetService<GridService>()->DestroyGridEntry(entry, {EDestructionSources::Cast}));
}

TEST_F(GridTest, ClearingTellsTheCardsAndNobodyElse) {
    Fill({"....", "....", "..b.", "a..."});
    std::vector<EDestructionSources> sources;
    for (GridEntry* entry : grid->GetEntries()) {
        // std::get throws for another kind of event, so the test would also fail if clearing sent
        // one.
        entry->EventSignal.AddListener(
            [&](const GridEntryEvent& event) { sources.push_back(std::get<GridEntryDestroyEventVO>(event).source); });
    }
    EXPECT_THAT(GetService<GridService>()->ClearGrid(1, {EDestructionSources::Clear}),
                ElementsAre(GridCoordinates{0, 0}, GridCoordinates{2, 1}));
    EXPECT_THAT(sources, ElementsAre(EDestructionSources::Clear, EDestructionSources::Clear));
    EXPECT_TRUE(grid->IsEmpty());
    EXPECT_EQ(destroyed, 0);
}

TEST_F(GridTest, FindsFreeCells) {
    const auto service = GetService<GridService>();
    Fill({"ab..", "....", "..a.", "...."});
    // Column 0 is blocked at the top and yields -1 despite three free cells below. Column 2 holds
    // a card in row 1 and yields 2; the empty column 3 yields 0.
    const struct { int column, row; } landings[] = {{0, -1}, {2, 2}, {3, 0}};
    for (const auto& c : landings) EXPECT_EQ(service->GetEmptyRowInColumn(*grid, c.column), c.row);

    const int draws = Draws();
    EXPECT_EQ(service->GetEmptyNeighborCoordinate(*grid, {0, 3}), GridCoordinates::Undefined) << "none below";
    EXPECT_EQ(Draws(), draws);
    // (0, 3) is taken and the free cell below is not offered, which leaves (2, 3). Choosing it
    // costs a number although there is no alternative.
    EXPECT_EQ(service->GetEmptyNeighborCoordinate(*grid, {1, 3}), (GridCoordinates{2, 3}));
    EXPECT_EQ(Draws(), draws + 1);
}

// Both devices shuffle alike, and without using up a number.
TEST_F(GridTest, ShufflesCells) {
    Fill({"....", "....", "....", "abc."});
    const int draws = Draws();
    int moves = 0;
    for (GridEntry* entry : grid->GetEntries()) entry->EventSignal.AddListener([&](const GridEntryEvent&) { ++moves; });
    GetSignal<RandomizeGridSignal>().Dispatch(player, {{0, 0}, {1, 0}, {2, 0}});
    // Four events for three cards: at least one card is told more than once on the way to its
    // final cell.
    EXPECT_EQ(moves, 4);
    EXPECT_NE(Shown()[3], "abc.");
    const std::string once = Shown()[3];
    Fill({"....", "....", "....", "abc."});
    GetSignal<RandomizeGridSignal>().Dispatch(player, {{0, 0}, {1, 0}, {2, 0}});
    EXPECT_EQ(Shown()[3], once);
    // After the swaps, a card's own coordinates and the grid's cells must still agree.
    for (const GridEntry* entry : grid->GetEntries()) EXPECT_EQ(grid->GetEntry(entry->Coordinates()), entry);
    EXPECT_EQ(Draws(), draws);
}

}
}
