/*
 * Checks how the grids show a match and how touches reach it. Most tests put cards into a
 * GridViewMatch, let frames pass until the cards have arrived, and then compare views with entries
 * or move a finger over the cells. What a touch does is read from the preview chain while the
 * finger is down, and from the lock-in signal after it is lifted. Two tests stand apart: one feeds
 * events to a token view, and the last plays the same duel without and with views and compares the
 * hashes.
 */
#include <gmock/gmock.h>

#include "duel/duel.h"
#include "engine/frame.h"
#include "engine/recorded_log.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_input.h"
#include "match/view/grid/entry_actions.h"
#include "match/view/grid/entry_modifier_views.h"
#include "match/view/grid/entry_views.h"
#include "match/view/grid/grid_feedback.h"
#include "match/view/grid/grid_view_match.h"
#include "match/view/grid/token_event_views.h"
#include "meta/progression/spells/spell_details_dialog.h"
#include "meta/progression/token_details_dialog.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Vector3;

// In a grid of 4 x 4; the card of a wave is the last one.
TEST(GridView, CardsOfAWaveLineUpBeyondTheEdge) {
    // The times tell when the card came into being and when it last moved.
    struct Card {
        GridCoordinates cell;
        int created, moved;
    };
    // With direction {0, 1} the first of a line starts at y = -2, two cells before row 0, and the
    // one behind it at -3. With {0, -1} it starts at y = 5, two cells beyond row 3. Sideways, the
    // card for x = 0 starts five cells back at x = -5. Without a direction it starts in its own
    // cell.
    const struct {
        std::vector<Card> cards;
        GridVector direction;
        GridCoordinates start;
    } cases[] = {
        {{{{2, 3}, 50, 50}}, {0, 1}, {2, -2}},
        {{{{2, 3}, 50, 50}, {{2, 2}, 50, 50}}, {0, 1}, {2, -3}},  // behind one of its wave
        {{{{2, 3}, 10, 10}, {{2, 2}, 50, 50}}, {0, 1}, {2, -2}},  // an old card is no part of the line,
        {{{{2, 3}, 10, 48}, {{2, 2}, 50, 50}}, {0, 1}, {2, -3}},  // unless it is just falling
        {{{{1, 0}, 50, 50}}, {0, -1}, {1, 5}},
        {{{{0, 2}, 50, 50}}, {1, 0}, {-5, 2}},  // all slide equally far
        {{{{1, 2}, 50, 50}}, {0, 0}, {1, 2}},
    };
    for (const auto& c : cases) {
        GameGrid grid(nullptr, 4, 4);
        // The grid receives bare pointers, and the entries behind the unique_ptrs keep their
        // addresses when the vector grows.
        std::vector<std::unique_ptr<GridEntry>> entries;
        for (const Card& card : c.cards) {
            const int id = static_cast<int>(entries.size());
            entries.push_back(std::make_unique<GridEntry>(id, &grid, nullptr, ESpawnSources::Wave, card.created));
            // Sets the time of the last move, which decides whether an older card counts as
            // falling: in the cases above 48 does and 10 does not.
            entries.back()->UpdateCoordinate({EMoveSources::GridForce, card.moved, {}, card.cell});
            grid.ReplaceEntry(card.cell, entries.back().get());
        }
        EXPECT_EQ(GetVisualSpawnCoordinate(*entries.back(), c.direction).ToString(), c.start.ToString());
    }
}

TEST(GridView, CardsEnterACellWhenTheLastOneHasLeft) {
    GridViewMatch match;
    std::vector<GridEntry*> column;
    for (int y = 0; y < 4; ++y) column.push_back(match.PutMana("fire", {0, y}));
    match.Seconds(3);
    for (const GridEntry* entry : column) EXPECT_EQ(match.ViewOf(entry)->GetDistanceToEntryPosition(), 0);

    GetSignal<DestroyGridEntrySignal>().Dispatch(column[0], {EDestructionSources::Cast, match.me});
    GetSignal<ApplyGridForcesSignal>().Dispatch();
    // No frame has passed since the forces were applied: the entry already has its new cell, while
    // its view is still where it was.
    EXPECT_GT(match.ViewOf(column[3])->GetDistanceToEntryPosition(), 0);
    for (int frame = 0; frame < 90; ++frame) {
        match.world.Frames(1);
        // Starts at 2, because column[0] is destroyed and each card is compared with the one below
        // it.
        for (int y = 2; y < 4; ++y) {
            const Vector3 above = match.ViewOf(column[y])->GetTransform().Position();
            const Vector3 below = match.ViewOf(column[y - 1])->GetTransform().Position();
            // The cards may overlap a little as they fall, by less than 50.
            EXPECT_GT(above.y - below.y, 150) << "cards of 200 in frame " << frame;
        }
    }
    EXPECT_EQ(match.ViewOf(column[0]), nullptr);
    for (int y = 1; y < 4; ++y) EXPECT_EQ(match.ViewOf(column[y])->GetDistanceToEntryPosition(), 0);
}

TEST(GridView, AStarTellsThatAMasterCardHasFlownIn) {
    GridViewMatch match;
    const GridEntry* const card = match.PutSpell("heroes/bram/spells/temper", {0, 0});
    match.Seconds(1);
    const auto* const category = match.ViewOf(card)->Object().GetBelow<SpellCategoryVisualizer>();
    // Finding the image would not be enough, as it can be there and still be transparent.
    EXPECT_GT(category->Object().Find("Star")->Get<engine::Image>()->GetColor().a, 0);
}

// The lowest row: a spell, mana of its kind, another mana, and again mana of its kind. Above them all fit.
TEST(GridTouch, TheChainFollowsTheFinger) {
    // The finger goes down on the first cell of the path. In the third case it jumps from (0/1) to
    // (2/1), and the skipped (1/1) has to join the chain. A card that does not fit is left out
    // without ending the chain. Mana cannot start one, and then moving on to the spell does not
    // help either; an empty cell starts nothing, but is not reported as refused.
    const struct {
        const char* what;
        std::vector<GridCoordinates> path;
        std::string chain;
        bool isRefused;
    } cases[] = {
        {"from card to card", {{0, 0}, {1, 0}, {1, 1}}, "(0/0)(1/0)(1/1)", false},
        {"back to an earlier one", {{0, 0}, {1, 0}, {1, 1}, {1, 0}}, "(0/0)(1/0)", false},
        {"too fast for one cell", {{0, 0}, {0, 1}, {2, 1}}, "(0/0)(0/1)(1/1)(2/1)", false},
        {"onto a card that does not fit", {{0, 0}, {1, 0}, {2, 0}}, "(0/0)(1/0)", false},
        {"from a card that starts nothing", {{1, 0}, {0, 0}, {0, 1}}, "", true},
        {"beside all cards", {{0, 3}, {0, 0}}, "", false},
    };
    for (const auto& c : cases) {
        GridViewMatch match;
        match.PutSpell("heroes/bram/spells/ember_dart", {0, 0});
        match.PutMana("fire", {1, 0});
        match.PutMana("water", {2, 0});
        match.PutMana("fire", {3, 0});
        for (int x = 0; x < 4; ++x) match.PutMana("fire", {x, 1});
        // Cards that are still moving take no touches, so they must arrive first.
        match.Seconds(3);

        bool isRefused = false;
        GetSignal<InvalidCastStartSignal>().AddListener([&](GridCoordinates) { isRefused = true; });
        match.finger.Down(match.OnScreen(c.path[0]));
        for (const GridCoordinates cell : c.path) match.finger.Move(match.OnScreen(cell));
        std::string chain;
        for (const GridEntry* entry : GetService<MatchInputService>()->GetCurrentPreviewSpellChain(match.me).entries) {
            chain += entry->Coordinates().ToString();
        }
        EXPECT_EQ(chain, c.chain) << c.what;
        EXPECT_EQ(isRefused, c.isRefused) << c.what;

        // Stays 0 if no chain is locked in, which is what the cases with an empty chain expect.
        int cast = 0;
        GetSignal<SpellChainLockedInSignal>().AddListener(
            [&](const SpellChain& locked) { cast = locked.ChainLength(); });
        match.finger.Up();
        match.Seconds(2);
        // Each cell of the text has one slash, so "(0/0)(1/0)(1/1)" stands for three cards.
        EXPECT_EQ(cast, std::ranges::count(c.chain, '/')) << c.what;
    }
}

TEST(GridTouch, TheLineAndTheManaOfAChainOutlastTheChainBefore) {
    GridViewMatch match;
    auto& panel = Instantiate(engine::The<engine::Assets>().LoadTemplate("match/view/hud/character"));
    for (auto* view : panel.GetAllBelow<IPlayerView>(false)) view->SetPlayer(match.me);
    // Two separate pairs, so that the second chain shares no card with the first.
    for (const int x : {0, 2}) {
        match.PutSpell("heroes/bram/spells/ember_dart", {x, 0});
        match.PutMana("fire", {x, 1});
    }
    match.Seconds(3);
    const auto* const line = engine::The<engine::SceneSystem>()
                                 .FindActive<CastTrailProjector>()
                                 ->Object()
                                 .Find("Core")
                                 ->Get<engine::LineGraphic>();
    const auto* const mana = panel.Find("Mana/Area/Soon")->Get<engine::Image>();
    const auto link = [&](int x) {
        match.finger.Down(match.OnScreen({x, 0}));
        match.finger.Move(match.OnScreen({x, 1}));
    };
    link(0);
    match.finger.Up();
    // Begins the second chain before a frame has passed since the first was released. What clears
    // away the first one then happens while the second is held, and must leave its line and mana
    // alone.
    link(2);
    match.Seconds(2);
    EXPECT_TRUE(line->IsEnabled());
    EXPECT_GT(mana->FillAmount(), 0);
    // The counterpart: once the second chain is released too, nothing may stay on show.
    match.finger.Up();
    match.Seconds(2);
    EXPECT_FALSE(line->IsEnabled());
    EXPECT_EQ(mana->FillAmount(), 0);
}

TEST(GridTouch, CardsOnTheirWayCannotBeTouched) {
    GridViewMatch match;
    GridEntry* const below = match.PutMana("fire", {0, 0});
    match.PutSpell("heroes/bram/spells/ember_dart", {0, 1});
    match.Seconds(3);
    // Reads the length between touch and release, since lifting the finger ends the preview.
    const auto touch = [&] {
        match.finger.Down(match.OnScreen({0, 0}));
        const int length = GetService<MatchInputService>()->GetCurrentPreviewSpellChain(match.me).ChainLength();
        match.finger.Up();
        return length;
    };
    GetSignal<DestroyGridEntrySignal>().Dispatch(below, {EDestructionSources::Cast, match.me});
    GetSignal<ApplyGridForcesSignal>().Dispatch();
    // The spell already belongs to this cell, but its view has not moved yet.
    EXPECT_EQ(touch(), 0);
    match.Seconds(2);
    // Mana cannot start a chain, so a length of 1 also shows that it is the spell that has arrived
    // here.
    EXPECT_EQ(touch(), 1);
}

TEST(GridTouch, TheFlashOfANewCardTakesNoTouches) {
    GridViewMatch match;
    match.PutSpell("heroes/bram/spells/ember_dart", {0, 0});
    // Much shorter than the wait in the other tests, so that the touch comes while the card is
    // still new.
    match.Seconds(0.7);
    match.finger.Down(match.OnScreen({0, 0}));
    EXPECT_EQ(GetService<MatchInputService>()->GetCurrentPreviewSpellChain(match.me).ChainLength(), 1);
}

TEST(GridTouch, AChainThatTheFingerHoldsIsCastAlsoWhenInputHasBeenLocked) {
    GridViewMatch match;
    match.PutSpell("heroes/bram/spells/ember_dart", {0, 0});
    match.PutMana("fire", {1, 0});
    match.Seconds(3);
    int cast = 0;
    GetSignal<SpellChainLockedInSignal>().AddListener([&](const SpellChain& locked) { cast = locked.ChainLength(); });
    match.finger.Down(match.OnScreen({0, 0}));
    match.finger.Move(match.OnScreen({1, 0}));
    // The lock falls between the last move and the release; the two cards already linked must be
    // cast all the same.
    GetSignal<SetInputAllowedSignal>().Dispatch(false);
    match.finger.Up();
    match.Seconds(2);
    EXPECT_EQ(cast, 2);

    // In a replay the chain is that of the recorded player, and touches must not end it.
    const GridEntry* const next = match.PutSpell("heroes/bram/spells/ember_dart", {0, 0});
    // The chain starts from a scheduled action instead of a touch, and input is still locked from
    // above. The tap that follows is on the very card of the chain and must leave it at length 1.
    GetService<MatchActionService>()->ScheduleAction(match.me, SelectEntryAction(next->Id()));
    match.Seconds(3);
    match.finger.Down(match.OnScreen({0, 0}));
    match.finger.Up();
    match.Seconds(2);
    EXPECT_EQ(GetService<MatchInputService>()->GetCurrentPreviewSpellChain(match.me).ChainLength(), 1);
}

TEST(GridTouch, QuickTapsTellWhatACardDoes) {
    const auto spells = engine::TypeKey::Of<meta::SpellDetailsDialog>();
    const auto tokens = engine::TypeKey::Of<meta::TokenDetailsDialog>();
    // A spell and a token each have a dialog of their own, mana has none, and the last case
    // switches the dialogs off by signal.
    const struct {
        GridCoordinates cell;
        bool isAllowed;
        std::vector<engine::TypeKey> dialogs;
    } cases[] = {{{0, 0}, true, {spells}}, {{1, 0}, true, {}}, {{2, 0}, true, {tokens}}, {{0, 0}, false, {}}};
    for (const auto& c : cases) {
        GridViewMatch match;
        match.PutSpell("heroes/bram/spells/ember_dart", {0, 0});
        match.PutMana("fire", {1, 0});
        match.PutToken(match.me, "whetstone", {2, 0});
        match.Seconds(3);
        if (!c.isAllowed) GetSignal<SetGridSpellDetailsDialogEnabledSignal>().Dispatch(false);
        std::vector<engine::TypeKey> dialogs;
        GetSignal<ui::OpenDialogSignal>().AddListener(
            [&](const ui::OpenDialogVO& opened) { dialogs.push_back(opened.dialogType); });
        // No frame passes between the taps. The list of opened dialogs is compared as a whole, so
        // a third tap that opened another one would fail.
        for (int tap = 0; tap < 3; ++tap) {
            match.finger.Down(match.OnScreen(c.cell));
            match.finger.Up();
        }
        EXPECT_EQ(dialogs, c.dialogs) << c.cell.ToString();
    }
}

TEST(GridTouch, AQuickSecondTouchCanBeginAChain) {
    // The first touch is once on another card and once on the spell itself, where the second touch
    // could be mistaken for a double tap.
    for (const GridCoordinates firstTouch : {GridCoordinates{1, 0}, GridCoordinates{0, 0}}) {
        GridViewMatch match;
        match.PutSpell("heroes/bram/spells/ember_dart", {0, 0});
        match.PutMana("fire", {1, 0});
        match.Seconds(3);
        int cast = 0;
        GetSignal<SpellChainLockedInSignal>().AddListener(
            [&](const SpellChain& locked) { cast = locked.ChainLength(); });
        match.finger.Down(match.OnScreen(firstTouch));
        match.finger.Up();
        // Comes without a frame in between, as quickly as possible after the first touch, and
        // still has to start the chain of two.
        match.finger.Down(match.OnScreen({0, 0}));
        match.finger.Move(match.OnScreen({1, 0}));
        match.finger.Up();
        match.Seconds(2);
        EXPECT_EQ(cast, 2) << "after a touch on " << firstTouch.ToString();
    }
}

TEST(GridView, BadgesDoNotStayForTheNextCard) {
    GridViewMatch match;
    // Searches the card's current view, so a badge left over from an earlier card in the same view
    // is found as well.
    const auto badges = [&](const GridEntry* entry) {
        return match.ViewOf(entry)->Object().GetBelow<EntryModifierVisualsController>()->Object().Find("Blossom") !=
               nullptr;
    };
    match.PutToken(match.me, "blossom", {0, 0});
    for (int i = 0; i < 20; ++i) {  // more cards than views, while the token lives
        // This cell is next to the token and gets its badge; the plain card at {3, 0} is out of
        // its reach.
        GridEntry* const buffed = match.PutMana("nature", {1, 0});
        match.Seconds(0.3);
        EXPECT_TRUE(badges(buffed));
        GetSignal<DestroyGridEntrySignal>().Dispatch(buffed, {EDestructionSources::Cast, match.me});
        GridEntry* const plain = match.PutMana("nature", {3, 0});
        // Checked before any frame passes, so that a leftover badge has no time to be cleared away
        // unnoticed.
        EXPECT_FALSE(badges(plain));
        GetSignal<DestroyGridEntrySignal>().Dispatch(plain, {EDestructionSources::Cast, match.me});
    }
}

// Sends events to a token, and checks when its view starts and stops.
TEST(TokenEventViews, BeginAndEndWithTheirEvents) {
    struct View : ATokenEventView {
        View(float delay, bool playsOut) : ATokenEventView(ETokenEvents::EffectStarted, ends, delay, playsOut) {}
        void Start() override { log += "+"; }
        void Stop() override { log += "-"; }
        const std::vector<ETokenEvents> ends{ETokenEvents::EffectFinished};
        std::string log;
    };
    constexpr auto start = ETokenEvents::EffectStarted, end = ETokenEvents::EffectFinished;
    // Without playsOut, a start is logged as "-+", because what runs is stopped first, and the
    // detaching adds a last "-". A delay holds back both signs: in the fourth row the first start
    // gives "-+" after 0.5 seconds, while the second is dropped when the token ends 0.2 seconds
    // later. With playsOut only an end event stops the view, so two starts give "++" and the
    // detaching adds nothing.
    const struct {
        float delay;
        bool playsOut;
        std::vector<std::pair<ETokenEvents, double>> events;
        std::string log;  // the last character belongs to the end of the token
    } cases[] = {
        {0, false, {{start, 0}, {end, 0}}, "-+--"},
        {0, false, {{start, 0}, {start, 0}}, "-+-+-"},
        {0, true, {{start, 0}, {start, 0}}, "++"},
        {0.5, false, {{start, 1}, {start, 0.2}}, "-+-"},
        {0.5, true, {{start, 0.2}, {end, 1}}, "-"},
        {0.5, true, {{start, 1}}, "+"},
        {0.5, true, {{start, 0.2}}, ""},
    };
    GridViewMatch match;
    GridEntry* const token = match.PutToken(match.me, "burning", {0, 0});
    for (const auto& c : cases) {
        View view(c.delay, c.playsOut);
        view.AttachTo(*token->Attachment()->As<TokenEntryAttachment>());
        for (const auto& [event, seconds] : c.events) {
            view.HandleTokenEvent(event);
            match.Seconds(seconds);
        }
        view.Detach();
        // A delayed start that is still pending must not come after the detaching, and this leaves
        // it time to show up.
        match.Seconds(1);
        EXPECT_EQ(view.log, c.log);
    }
}

// Views change nothing in the match, and after it each is back in its pool.
TEST(GridView, ShowsAWholeMatchAndLeavesNothingBehind) {
    // Indexed by hasViews: the first list is of the match without views, the second of the one
    // with them.
    std::vector<std::int64_t> hashes[2];
    for (const bool hasViews : {false, true}) {
        // Both rounds get a new game, so nothing of the first can influence the second.
        AuthoredGame game;
        const RecordedLog log;
        if (hasViews) BuildGridScene();
        MatchGridProjector* grids = nullptr;
        // Serves as a moment after the set-up, when the grid model exists. It listens once, as
        // there are two bots but the grids must be built a single time.
        GetSignal<AttachBotToPlayerSignal>().AddListenerOnce([&](QuintaraPlayer*, const BotDefinition&) {
            if (hasViews) grids = &BuildGrids();
        });
        const auto bot = [](const char* name) { return &engine::The<engine::Assets>().Load<BotDefinition>(name); };
        const auto& mode = engine::The<engine::Assets>().Load<GameModeDefinition>("modes/arena");
        Duel duel({&mode, {{{bot("bots/bram_duelist"), 6}, {bot("bots/odalys_duelist"), 6}}}, 4});
        while (!duel.HasEnded()) {
            // A frame as long as a tick keeps both rounds in step, so the hashes can be compared
            // one by one.
            hasViews ? engine::RunFrame(MatchTypes::TICK_TIME) : PassTick();
            hashes[hasViews].push_back(duel.Hash());
        }
        if (!hasViews) continue;
        // Cards that still come in are shown before they go.
        for (int frame = 0; frame < 600; ++frame) engine::RunFrame(1.0 / 60);
        int viewCount = 0;
        for (const auto* view : grids->Object().GetAllBelow<AGridEntryVisualizer>()) {
            EXPECT_TRUE(view->Animator().IsHidden());
            ++viewCount;
        }
        // Views are hidden and kept for reuse, so their number is fixed: 96 in all. One that got
        // lost or was made in excess would show here.
        EXPECT_EQ(viewCount, 2 * 3 * 16);
        EXPECT_THAT(log.Lines(), testing::Each(testing::Not(testing::HasSubstr("Error"))));
    }
    // Also fails if one match took more ticks than the other.
    EXPECT_EQ(hashes[0], hashes[1]);
}

}
}
