/*
 * Tests how a hero's deck changes through direct assignment and through lists from the backend,
 * how affordable upgrades are counted, and how the device remembers the chosen deck. The fixture's
 * hero begins with spells 101, 102 and 103 in slots 0 to 2 and has 104 to spare. Expected decks
 * are written as spell ids in slot order.
 */
#include <gmock/gmock.h>

#include "player/player_world.h"

namespace quintara::player {
namespace {

using testing::ElementsAre;

class SpellDeckTest : public testing::Test, public PlayerWorld {
protected:
    std::vector<int> Spells(const HeroSpellDeck& deck) const {
        std::vector<int> ids;
        for (const auto& card : deck.GetCardDeck()) ids.push_back(card->SpellDefinition()->Id());
        return ids;
    }
    match::SpellVO& Spell(int id) const { return *hero->SpellTree().GetSpellByDefinitionId(id); }

    std::shared_ptr<Hero> hero = AddHero();
    HeroSpellDeck& deck = hero->ActiveDeck();
};

TEST_F(SpellDeckTest, TakesSpellsWhereTheyFit) {
    EXPECT_THAT(Spells(deck), ElementsAre(101, 102, 103));
    // Spell 101 already lies in slot 0, so it swaps with 102 instead of standing in the deck
    // twice.
    EXPECT_TRUE(deck.AssignSpellToSlot(1, Spell(101)));
    EXPECT_THAT(Spells(deck), ElementsAre(102, 101, 103)) << "they change places";
    EXPECT_TRUE(deck.AssignSpellToSlot(1, Spell(104)));
    // Assigning a spell to the slot it already holds succeeds and changes nothing.
    EXPECT_TRUE(deck.AssignSpellToSlot(1, Spell(104)));
    EXPECT_THAT(Spells(deck), ElementsAre(102, 104, 103));

    EXPECT_FALSE(deck.AssignSpellToSlot(2, Spell(101))) << "the place is for a rare one";
    EXPECT_FALSE(deck.AssignSpellToSlot(3, Spell(101)));
    // The id would fit, but this spell object belongs to the tree of hero 8.
    EXPECT_FALSE(deck.AssignSpellToSlot(0, *AddHero(8)->SpellTree().GetSpellByDefinitionId(101)));
    EXPECT_FALSE(deck.ReplaceSpell(Spell(101), Spell(102))) << "it is not in the deck";
    // At level 0 a spell may not enter the deck, though 101 has been in this very slot before.
    Spell(101).SetLevel(0);
    EXPECT_FALSE(deck.ReplaceSpell(Spell(102), Spell(101)));
    EXPECT_THAT(Spells(deck), ElementsAre(102, 104, 103));
    EXPECT_THAT(Spells(*hero->DeckStorage().GetSpellDeck(1)), ElementsAre(101, 102, 103));
}

TEST_F(SpellDeckTest, FollowsTheBackendWhereItKnowsTheSpells) {
    // 104 goes to slot 0. The unknown 999 leaves 102 in slot 1, and slot 2, for which the list has
    // no entry, keeps 103.
    deck.Update(std::vector{104, 999});
    EXPECT_THAT(Spells(deck), ElementsAre(104, 102, 103));
    // The fourth id has no slot and is dropped.
    deck.Update(std::vector{101, 104, 103, 102});
    EXPECT_THAT(Spells(deck), ElementsAre(101, 104, 103));
}

TEST_F(SpellDeckTest, CountsUpgradesAgainstTheWholeBalance) {
    common.upgradeCosts = {{.spellPoints = 3, .softCurrency = 90}};
    for (const int id : {101, 102, 104}) Spell(id).spellPoints = 3;
    Spell(102).spellPoints = 2;
    const auto count = [](UpgradeCount found) { return std::pair(found.upgradeable, found.purchaseable); };
    // 101 and 104 have the 3 points, 102 has one too few. Each price of 90 is compared with the
    // full 100, so both count as purchaseable although together they cost 180.
    EXPECT_EQ(count(hero->SpellTree().GetUpgradeCount(100)), std::pair(2, 2));
    EXPECT_EQ(count(hero->SpellTree().GetUpgradeCount(89)), std::pair(2, 0));
    EXPECT_EQ(count(deck.GetDeckUpgradeCount(100)), std::pair(1, 1));
}

TEST_F(SpellDeckTest, TheDeviceRemembersTheDeckOfEachHero) {
    const auto storage = core::GlobalContext::GetService<UserStorageService>();
    HeroDeckIndexCommand command;
    command.Execute(*hero, 2);
    // The second call does not replace the stored 2.
    command.Execute(*hero, 3);
    EXPECT_EQ(storage->GetValue("deckIndex_7", 0), 2);
    const std::vector heroes{MakeHero(7), MakeHero(8)};
    HeroDeckIndexCommand::LoadDeckIndices(heroes);
    EXPECT_EQ(heroes[0]->ActiveDeck().DeckIndex(), 2);
    EXPECT_EQ(heroes[1]->ActiveDeck().DeckIndex(), 0);
}

}
}
