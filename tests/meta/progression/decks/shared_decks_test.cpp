/*
 * Checks how a spell deck shared by another player is shown, copied, turned into bytes and
 * refused. DeckOfExpert builds a deck of spells that a new player mostly lacks,
 * ShowSpellDeckCommand brings it to the dialog, and OwnSpells reads deck 0 back so that ids can be
 * compared before and after. One test passes the dialog by and asks SpellDeckBuilder directly.
 */
#include "backend/shared/rules.h"
#include "match/spells/owned_spell.h"
#include "meta/profile/dialog_devices.h"
#include "meta/progression/decks/spell_deck_builder.h"
#include "meta/progression/decks/spell_deck_dialog.h"

namespace quintara::meta {
namespace {

using testing::Contains;

struct SharedDecks : DialogDevices {
    player::HeroSpellTree& Tree() { return player::LocalUser().ActiveHero().SpellTree(); }

    // The last spells of the tree: a new player has only two of them.
    std::shared_ptr<SharedSpellDeck> DeckOfExpert() {
        const auto deck = std::make_shared<SharedSpellDeck>();
        deck->playerName = "Willowmere";
        deck->heroDefinitionId = player::LocalUser().ActiveHero().Definition().Id();
        for (const auto* category : backend::rules::DeckCategories(*Tree().SpellTreeDefinition())) {
            const auto lastFirst = Tree().SpellList() | std::views::reverse;
            // The search runs from the end of the tree and skips spells already in the deck, so a
            // category listed twice gets its last spell and then the one before. The result is
            // dereferenced at once, so the tree needs enough spells of each category.
            const auto spell = std::ranges::find_if(lastFirst, [&](const auto& each) {
                return each->SpellDefinition()->category == category && !deck->cards.Contains(each);
            });
            deck->cards.Add(7, (*spell)->SpellDefinition());
        }
        return deck;
    }
    std::vector<int> OwnSpells() {
        std::vector<int> ids;
        for (const auto& card : Tree().DeckStorage().GetSpellDeck(0)->GetCardDeck())
            ids.push_back(card->SpellDefinition()->Id());
        return ids;
    }
};

TEST_F(SharedDecks, ReplaceAnOwnDeckForGoodOnceTheirSpellsAreUnlocked) {
    const auto deck = DeckOfExpert();
    ShowSpellDeckCommand(deck);
    Frames(30);
    EXPECT_THAT(TextsBelow(Front().Object()), Contains("You lack too many of these spells to copy the deck."));
    EXPECT_THAT(TextsBelow(Front().Object()), testing::Not(Contains("Copy deck")));
    Back();

    // The cheat takes the hero id of the deck, so the very deck that was refused above can be
    // copied now.
    Cheat("unlockSpellsForHero", {deck->heroDefinitionId});
    ShowSpellDeckCommand(deck);
    Frames(30);
    EXPECT_THAT(TextsBelow(Front().Object()), testing::IsSupersetOf({"Willowmere", "7", "Copy deck"}));
    Press("Equip");
    Settle();
    EXPECT_FALSE(IsOpen<SpellDeckDialog>());

    std::vector<int> shared;
    for (const auto& card : deck->cards) shared.push_back(card->SpellDefinition()->Id());
    EXPECT_EQ(OwnSpells(), shared);
    Restart();
    Login();
    EXPECT_EQ(OwnSpells(), shared);
}

TEST_F(SharedDecks, LeaveSlotsAloneWhoseSpellIsLocked) {
    const auto before = OwnSpells();
    const match::SpellCardDeck cards = DeckOfExpert()->cards;
    const auto unlock = [&](int count) {
        for (int i = 0; i < count; ++i) Tree().GetSpell(cards.GetCard(i)->SpellDefinition())->SetLevel(1);
    };
    unlock(4);
    EXPECT_FALSE(SpellDeckBuilder::IsDeckCopyable(Tree(), cards));
    unlock(5);
    EXPECT_TRUE(SpellDeckBuilder::IsDeckCopyable(Tree(), cards));
    EXPECT_TRUE(SpellDeckBuilder::BuildDeck(*Tree().DeckStorage().GetSpellDeck(0), cards));
    const auto after = OwnSpells();
    // Slots 0 to 4 take the shared spells, while later slots keep what they held before.
    for (int i = 0; i < cards.Count(); ++i) {
        EXPECT_EQ(after[i], i < 5 ? cards.GetCard(i)->SpellDefinition()->Id() : before[i]) << i;
    }
}

// Strangers write these records, and other versions of the game read them.
TEST_F(SharedDecks, TravelAsBytesAndAreRefusedWhenTheyFitNoHero) {
    SharedSpellDeck deck{
        .playerName = "Bo", .heroDefinitionId = 7, .heroLevel = 3, .skinDefinitionId = -1, .isBossBot = true};
    deck.cards.Add(5, Tree().SpellList().front()->SpellDefinition());
    const auto spellId = static_cast<std::uint8_t>(deck.cards.GetCard(0)->SpellDefinition()->Id());
    const engine::Bytes bytes = engine::ToBytes(deck);
    // The name has its length in front, numbers take four bytes with the lowest first, and -1
    // becomes 255 four times. After the flag come the number of cards and then the id and level of
    // the card. The second byte of the id is left open, since an id may exceed 255.
    EXPECT_THAT(bytes, testing::ElementsAre(2, 'B', 'o', 7, 0, 0, 0, 3, 0, 0, 0, 255, 255, 255, 255, 1, 1, 0, 0, 0,
                                            spellId, testing::_, 0, 0, 5, 0, 0, 0));
    EXPECT_EQ(engine::ToBytes(engine::FromBytes<SharedSpellDeck>(bytes)), bytes);

    const auto tooShort = DeckOfExpert(), ofNobody = DeckOfExpert(), withUnknownSpell = DeckOfExpert();
    tooShort->cards.Remove(tooShort->cards.GetCard(0));
    ofNobody->heroDefinitionId = -14;
    withUnknownSpell->cards.Remove(withUnknownSpell->cards.GetCard(0));
    // Fills the gap left by Remove, so the number of cards is right again and only the missing
    // spell can cause the refusal.
    withUnknownSpell->cards.Add(1, nullptr);
    for (const auto& refused : {tooShort, ofNobody, withUnknownSpell}) {
        Current().popups.clear();
        ShowSpellDeckCommand(refused);
        Frames(5);
        EXPECT_THAT(Current().popups, testing::ElementsAre("ShowSpellDeckCommand-InvalidDeck"));
        EXPECT_FALSE(IsOpen<SpellDeckDialog>());
    }
}

}
}
