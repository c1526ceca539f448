/*
 * Tests the cards of a grid and what acts on them: selectors that pick cards by place, kind, mana
 * and order, modifiers shared between cards, the life of a token from spawn to destruction, and
 * the line of views waiting for a cell. The selector tests share one board, filled in their
 * fixture, and read a selection as a string of letters, so the order of the cards is checked along
 * with the choice. The other tests make just what they need and follow it step by step, partly
 * through signals that note what happened and in which order.
 */
#include <gmock/gmock.h>

#include "match/effects/spell_power_modifiers.h"
#include "match/grid/entry_selectors.h"
#include "match/grid/grid_match.h"
#include "match/grid/grid_slots.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;

class SelectorTest : public testing::Test, public GridMatch {
protected:
    SelectorTest() {
        int level = 0;
        // A, B and C get categories of level 1, 2 and 3. Definitions are kept by letter, so the
        // cards that Fill makes afterwards carry these categories too.
        for (const char letter : {'A', 'B', 'C'}) {
            auto& category = MakeDefinition<SpellCategoryDefinition>(++level);
            category.level = level;
            Spell(letter)->category = &category;
        }
        Spell('B')->metaInformation = {EEffectMetaInformation::Attack, EEffectMetaInformation::Heal};
        // The default source {1, 1} is the second cell of the third line, an 'a' with cards on all
        // four sides. The empty cell {0, 0} leaves it only three diagonal neighbours.
        Fill({"#.C.",  //
              "abA.",  //
              "aaab",  //
              ".Ba#"});
    }
    // The order of the selected cards survives in the string, so "BA" and "AB" are different
    // results.
    std::string Select(const GridEntrySelector& selector, GridCoordinates source = {1, 1}) {
        std::vector<GridEntry*> selected;
        selector(*grid, source, selected);
        return LettersOf(selected);
    }
};

TEST_F(SelectorTest, ChoosesCards) {
    using namespace EntrySelectors;
    namespace Cells = CoordinateSelectors;
    // Its order shows through in the cases below: B comes before A because its column is further
    // left, and A before C because it lies lower in the same column.
    const GridEntrySelector all = At(Cells::All());
    // Two results to trace: MaximalAmount(all, 10) keeps "aa#BabaaAC", and CategoryLevel moves the
    // spells behind the rest, highest level first, which gives "aa#abaa" and then "CBA".
    // ConnectedEntries starts at the 'a' in {2, 1} and walks on over touching cards of the same
    // mana, which makes six cards, the spell A and the source itself among them.
    const struct {
        const char* what;
        GridEntrySelector selector;
        std::string selected;
        GridCoordinates source = {1, 1};
    } cases[] = {
        {"neighbours: left, above, right, underneath", At(Cells::Adjacent()), "abaB"},
        {"of a corner", At(Cells::Adjacent()), "ab", {3, 0}},
        {"diagonal ones", At(Cells::DiagonalAdjacent()), "aAa"},
        {"all eight", At(Cells::Surrounding()), "abaBaAa"},
        {"a line", At(Cells::Right(9)), "ab"},
        {"a column", At(Cells::Column()), "Bab"},
        {"everything, column by column", all, "aa#BabaaAC#b"},
        {"spells", Spells(), "BAC"},
        {"mana", Manas(), "aaabaab"},
        {"tokens", Tokens(), "##"},
        {"other tokens", Tokens({&MakeDefinition<TokenDefinition>(9)}), ""},
        {"a row", Row(1), "aaab"},
        {"of a type of mana", Filtered(all, EntryFilters::ManaType(Mana('b'))), "Bbb"},
        {"of any", Filtered(Spells(), EntryFilters::ManaType(nullptr)), "BAC"},
        {"healing attacks",
         Filtered(all, EntryFilters::SpellMeta({EEffectMetaInformation::Heal, EEffectMetaInformation::Attack})), "B"},
        {"of a category", Filtered(all, EntryFilters::SpellCategory({Spell('C')->category})), "C"},
        {"two of them", MaximalAmount(Spells(), 2), "BA"},
        {"strong spells last, mana first", CategoryLevel(MaximalAmount(all, 10)), "aa#abaaCBA"},
        {"newest first", CreateOrder(Spells()), "CAB"},
        {"highest first", TopToBottomOrder(Spells()), "CAB"},
        {"all that touch with one type of mana", ConnectedEntries(At(Cells::Right())), "aaAaaa"},
    };
    for (const auto& c : cases) EXPECT_EQ(Select(c.selector, c.source), c.selected) << c.what;

    // Without settings the definition picks the four neighbours. With two kinds of cells both
    // results are joined and then filtered: the column gives "Bab", the cell to the right "a", and
    // the mana 'a' leaves "aa".
    GridEntrySelectorDefinition authored;
    EXPECT_EQ(Select(authored.CreateSelector()), "abaB");
    authored.cells = {GridEntrySelectorDefinition::ECells::Column, GridEntrySelectorDefinition::ECells::Right};
    authored.manaTypes = {Mana('a')};
    EXPECT_EQ(Select(authored.CreateSelector()), "aa");
    // No card on this board has been disabled, so this condition leaves nothing, although the
    // other settings still match.
    authored.onlyDisabled = true;
    EXPECT_EQ(Select(authored.CreateSelector()), "");

    // {2, 3} holds C. The two bounds are a minimum and a maximum, and an empty one sets no limit:
    // C at level 3 passes only the first call, A and B only the second.
    grid->GetEntry({2, 3})->Attachment()->SetLevel(3);
    EXPECT_EQ(Select(Level(Spells(), 2, {})), "C");
    EXPECT_EQ(Select(Level(Spells(), {}, 2)), "BA");
}

TEST_F(SelectorTest, DrawsOnlyWhereTheMatchCountsIt) {
    using namespace EntrySelectors;
    // Random() must leave the player's randomizer alone: it returns all twelve cards, in the same
    // order both times, and the count stays where it was.
    const int draws = Draws();
    const std::string random = Select(Random());
    EXPECT_EQ(random.size(), 12u);
    EXPECT_EQ(Select(Random()), random);
    EXPECT_EQ(Draws(), draws);
    // Shuffling three cards takes two draws, as the last card has no choice of place left.
    // RandomColumn adds one more, which makes three.
    EXPECT_EQ(Select(Randomized(Spells())).size(), 3u);
    EXPECT_EQ(Draws(), draws + 2);
    Select(RandomColumn());
    EXPECT_EQ(Draws(), draws + 3);
}

class GridCardTest : public testing::Test, public GridMatch {};

TEST_F(GridCardTest, AModifierMayLieOnManyCards) {
    // Both modifiers are made with the 5 that GetModifierCount asks for below, so they are counted
    // together.
    auto* const stronger = MakeInMatch<SpellPowerModifierGridEntryModifier>(5, app::AssetReference(), 2);
    auto* const disabled = MakeInMatch<DisableGridEntryModifier>(5, app::AssetReference());
    AGridEntryAttachment *const a = Card('A'), *const b = Card('B');
    int changes = 0;
    a->ModifierMap.ModifierUpdatedSignal.AddListener([&] { ++changes; });
    for (auto* card : {a, b}) {
        for (int i = 0; i < 2; ++i) card->ModifierMap.AddModifier(stronger);
    }
    a->ModifierMap.AddModifier(disabled);
    // Adding the same modifier a second time changes nothing and sends no signal, so three calls
    // on this card make two changes.
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(a->ModifierMap.GetModifierCount(5), 2);
    EXPECT_TRUE(a->ModifierMap.HasModifier<DisableGridEntryModifier>());
    EXPECT_FALSE(b->ModifierMap.HasModifier<DisableGridEntryModifier>());
    EXPECT_TRUE(b->ModifierMap.HasModifier<AGridEntryModifier>());
    // One power modifier is there from the start, as the size of 1 after the removal shows. The
    // added one stands second, and it is the same one on both cards.
    ASSERT_EQ(a->SpellPowerModifiers.size(), 2u);
    EXPECT_EQ(a->SpellPowerModifiers[1], b->SpellPowerModifiers[1]);
    a->ModifierMap.RemoveModifier(stronger);
    a->ModifierMap.RemoveModifier(stronger);
    // Only the first removal finds something to remove. The other card keeps the modifier, since a
    // removal concerns one card's map.
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(a->SpellPowerModifiers.size(), 1u);
    EXPECT_EQ(b->SpellPowerModifiers.size(), 2u);
}

TEST_F(GridCardTest, ATokenWorksWhileItLiesOnAGrid) {
    std::vector<std::string> happened;
    GetSignal<RegisterTokenSignal>().AddListener([&](TokenEntryAttachment*) { happened.push_back("registered"); });
    GetSignal<UnregisterTokenSignal>().AddListener([&](TokenEntryAttachment*) { happened.push_back("unregistered"); });
    // The token's events are reached in two steps: a new entry is listened to as soon as it is
    // announced, and its effect only at the spawn event. Listening after Put has returned would
    // miss everything expected below.
    GetSignal<GridEntrySpawnedSignal>().AddListener([&](QuintaraPlayer*, GridEntry* entry) {
        // The entry pointer is copied, because the parameter is gone by the time the event comes;
        // the list is shared by reference.
        entry->EventSignal.AddListener([&, entry](const GridEntryEvent& entryEvent) {
            if (!std::holds_alternative<GridEntrySpawnEventVO>(entryEvent)) return;
            auto& events = entry->Attachment()->As<TokenEntryAttachment>()->TokenEffect()->OnEventOccured();
            events.AddListener([&](ETokenEvents event) { happened.emplace_back(engine::EnumName(event)); });
        });
    });
    GridEntry* const entry = Put('#', {0, 0});
    EXPECT_THAT(happened, ElementsAre("Spawned", "EffectStarted", "registered")) << "views hear it all";
    // Hides the fixture's member of the same name: that one is the definition, this one the card
    // made from it.
    auto& token = *entry->Attachment()->As<TokenEntryAttachment>();
    EXPECT_EQ(token.Owner(), player);
    EXPECT_TRUE(token.HasLifeTime());
    token.DisableUpdate(*this->input);
    EXPECT_FALSE(token.HasLifeTime());
    happened.clear();
    GetSignal<DestroyGridEntrySignal>().Dispatch(entry, {EDestructionSources::Cast});
    EXPECT_THAT(happened, ElementsAre("Destroyed", "unregistered"));
    EXPECT_EQ(token.Entry(), nullptr);
}

// Holds one booking at a time. The new one is stored before the old one is cancelled, because
// Cancel can pass the old cell on to the next in line at once.
struct TestSlotUser : ISlotUser {
    void OnSlotClaimed(std::shared_ptr<GridSlotBooking> booking) override {
        const auto left = std::exchange(held, std::move(booking));
        if (left) left->Cancel();
    }
    std::shared_ptr<GridSlotBooking> held;
};

TEST_F(GridCardTest, ViewsTakeTurnsInACell) {
    GridSlotModel cells;
    TestSlotUser a, b, c;
    cells.BookSlot(player, {0, 0}, a);
    // The pointer returned for a waiting booking keeps its place in the line. The second user's is
    // kept and gets its turn; the third user's is dropped further down and is passed over.
    const auto bWaits = cells.BookSlot(player, {0, 0}, b);
    auto cWaits = cells.BookSlot(player, {0, 0}, c);
    EXPECT_TRUE(a.held->IsSlotClaimed());
    EXPECT_FALSE(bWaits->IsSlotClaimed());
    // The cell is booked again by its present user, who cancels the first booking on the way. That
    // must not let in the user who is waiting.
    cells.BookSlot(player, {0, 0}, a);
    EXPECT_TRUE(a.held->IsSlotClaimed()) << "its own cell is no reason to wait";
    EXPECT_EQ(b.held, nullptr);
    cWaits = nullptr;
    // Claiming {1, 0} makes the first user cancel its booking of {0, 0}, which passes that cell on
    // within the same call.
    cells.BookSlot(player, {1, 0}, a);
    EXPECT_EQ(b.held, bWaits);
    EXPECT_TRUE(bWaits->IsSlotClaimed());
    b.held->Cancel();
    EXPECT_EQ(c.held, nullptr) << "it has left the line";
}

}
}
