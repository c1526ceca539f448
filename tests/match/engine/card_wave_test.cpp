/*
 * Asks the providers of card waves for new cards and checks which ones come and where they land.
 * Spawn passes each card on to the grid and returns the definition ids, so 1 and 2 are mana cards
 * and 11 to 13 are spells. The deck provider deals from the hero's mana cycle and the deck, while
 * the tutorial provider follows a script and turns to another provider for waves that the script
 * lacks.
 */
#include <gmock/gmock.h>

#include "match/engine/card_wave_provider.h"
#include "match/grid/grid_bindings.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_model.h"
#include "match/grid/grid_waves.h"
#include "match/players/mana_definition.h"
#include "match/players/match_randomize_model.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_tree.h"
#include "match/test_match.h"
#include "player/game_database.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Waves for a player with three spells, one of which comes with each wave, and two types of mana.
class CardWaveTest : public testing::Test {
protected:
    CardWaveTest() {
        // The number of spells in a wave. Tests set it to 3 or 0 before they spawn anything.
        category.cardWaves = {1};
        tree.manaDropCycle = {mana[0], mana[1]};
        hero.spellTree = &tree;
        for (SpellDefinition* spell : spells) {
            spell->category = &category;
            spell->manaType = mana[0];
            deck.Add(1, spell);
        }
        database.spellDatabase.spellCategories = {&category};
        BindModel(std::make_shared<player::GameDatabaseModel>(database));
        // The hero has to be set before Start, which makes the players from the participants.
        match.first->hero = &hero;
        match.Start();
        player = match.players[0];
        grid = GetModel<GridModel>()->GetGrid(player);
    }

    // The ids of the new cards.
    std::vector<int> Spawn(ICardWaveProvider& provider, int cardAmount, int waveIndex = 0) {
        std::vector<int> ids;
        provider.SpawnWave({player, waveIndex, cardAmount}, [&](const GridEntrySpawnVO& spawn) {
            ids.push_back(spawn.attachment->DefinitionId());
            // Puts the card on the grid at once, so that later waves find its cell taken.
            GetSignal<SpawnGridEntrySignal>().Dispatch(spawn);
        });
        return ids;
    }
    void ClearGrid() { GetSignal<ClearAllGridsSignal>().Dispatch(); }
    // The number of random draws so far. It is part of the game hash, so a needless draw would
    // show up there.
    int Draws() { return GetModel<MatchRandomizeModel>()->GetRandomizer(player).UsageCount(); }

    TestMatch match{[](core::ContextBinder& binder) {
        // Sixteen cells, so a wave of 14 leaves room for two more cards.
        BindGrid(binder, {4, 4});
        BindMatchInput(binder);
    }};
    ManaDefinition* mana[2] = {&MakeDefinition<ManaDefinition>(1), &MakeDefinition<ManaDefinition>(2)};
    SpellCategoryDefinition& category = MakeDefinition<SpellCategoryDefinition>(3);
    SpellDefinition* spells[3] = {&MakeDefinition<SpellDefinition>(11), &MakeDefinition<SpellDefinition>(12),
                                  &MakeDefinition<SpellDefinition>(13)};
    SpellTreeDefinition& tree = MakeDefinition<SpellTreeDefinition>(4);
    player::CharacterDefinition& hero = MakeDefinition<player::CharacterDefinition>(5);
    player::GameDatabase database;
    SpellCardDeck deck;
    QuintaraPlayer* player = nullptr;
    GameGrid* grid = nullptr;
};

TEST_F(CardWaveTest, DealsEverythingOnceBeforeAnythingComesAgain) {
    DeckCardWaveProvider provider(deck, false, 0);
    for (int round = 0; round < 4; ++round) {
        std::vector<int> dealtSpells;
        // One spell comes with each wave, so three waves have to deal all three, in whatever
        // order. Sorting puts the mana cards 1 and 2 before the spell.
        for (int wave = 0; wave < 3; ++wave) {
            std::vector<int> cards = Spawn(provider, 3);
            std::ranges::sort(cards);
            ASSERT_EQ(cards.size(), 3u);
            EXPECT_EQ(cards[0], 1);
            EXPECT_EQ(cards[1], 2);
            dealtSpells.push_back(cards[2]);
            // Four rounds deal 36 cards, far more than the 16 cells can hold.
            ClearGrid();
        }
        EXPECT_THAT(dealtSpells, UnorderedElementsAre(11, 12, 13));
    }
}

TEST_F(CardWaveTest, KeepsSpellsThatFindNoPlace) {
    DeckCardWaveProvider provider(deck, false, 0);
    category.cardWaves = {3};
    Spawn(provider, 14);
    const int draws = Draws();
    std::vector<int> cards = Spawn(provider, 14);
    EXPECT_EQ(cards.size(), 2u);
    EXPECT_GT(Draws(), draws);
    const int drawsBefore = Draws();
    EXPECT_THAT(Spawn(provider, 14), IsEmpty());  // the grid is full
    EXPECT_EQ(Draws(), drawsBefore);

    // The next wave begins with what is left of the three.
    ClearGrid();
    const auto isSpell = [](int id) { return id > 10; };
    const auto spellsBefore = std::ranges::count_if(cards, isSpell);
    // If one of the two cards that still found a place was a spell, two spells are left over, and
    // this wave brings those two and one mana card.
    EXPECT_EQ(std::ranges::count_if(Spawn(provider, 3), isSpell), 3 - spellsBefore);
}

TEST_F(CardWaveTest, SpawnsScriptedWavesAndWildCardsOfTheManaThatTheGridLacks) {
    // The null entry is a wild card. After the scripted wave the grid holds mana 2 alone, so the
    // wild card becomes mana 1, and the next three cards are 1, 1 and 2.
    tree.manaDropCycle = {nullptr, mana[0], mana[1]};
    category.cardWaves = {0};
    DeckCardWaveProvider fallback(deck, false, 0);
    // The 2 is the column. That mana[1] has the id 2 as well is a coincidence.
    const TutorialEntrySpawnVO card{EAttachmentTypes::Mana, 2, mana[1]};
    TutorialCardWaveProvider provider(&fallback, {{4, {card, card, card}}});
    // Wave 4 is scripted, so its three cards come although nine were asked for. Wave 5 is not, and
    // the fallback deals it.
    EXPECT_THAT(Spawn(provider, 9, 4), ElementsAre(2, 2, 2));
    for (const GridEntry* entry : grid->GetEntries()) EXPECT_EQ(entry->Coordinates().x, 2);
    EXPECT_THAT(Spawn(provider, 3, 5), UnorderedElementsAre(1, 1, 2));
}

TEST_F(CardWaveTest, PutsNewCardsBesideThoseThatNeedThem) {
    tree.manaDropCycle = {mana[0]};
    category.cardWaves = {0};
    // Needs no fallback, because wave 0 is the one that gets spawned.
    TutorialCardWaveProvider first(nullptr, {{0, {{EAttachmentTypes::Spell, 3, nullptr, spells[0]}}}});
    Spawn(first, 1);
    DeckCardWaveProvider provider(deck, false, 1);
    Spawn(provider, 1);
    const auto& entries = grid->GetEntries();
    // A difference of 0 is fine too: the mana card may lie in the same column as the spell.
    EXPECT_LE(std::abs(entries[0]->Coordinates().x - entries[1]->Coordinates().x), 1);
}

}
}
