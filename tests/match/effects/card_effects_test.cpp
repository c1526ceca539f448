/*
 * Checks effects that destroy, spawn, replace, steal, level up or time cards by running a
 * definition written as text against a small grid. The grid is filled from letters, an effect is
 * cast, ticks pass where it is delayed, and the cards are read back as a sorted string or counted,
 * so their positions play no part in the comparison. Tests with a table refill the grid for each
 * case. In the others a step may build on the cards, hit points or timers that the step before it
 * left, so their order matters.
 */
#include <gmock/gmock.h>

#include "match/effects/effect_match.h"
#include "match/grid/grid_model.h"

namespace quintara::match {
namespace {

class CardEffectsTest : public testing::Test, public EffectMatch {
protected:
    // Sorting follows the character codes: tokens ('#') come first, then spells in capitals, then
    // mana in small letters. Expected strings have to be written in that order.
    static std::string CardsOf(const GameGrid& grid) {
        std::string letters = LettersOf(grid.GetEntries());
        std::ranges::sort(letters);
        return letters;
    }
    std::string OwnCards() { return CardsOf(*grid); }
    std::string OtherCards() { return CardsOf(GridOf(opponent)); }
    // The text starts with the quoted type name and may go on with fields, because it is put right
    // behind 'type' and closed by the brace added here.
    void RunDefinition(const std::string& typeAndFields, SpellCastVO& cast) {
        RunEffect("{'type': " + typeAndFields + "}", cast);
    }
};

TEST_F(CardEffectsTest, EffectsChangeTheCardsOfTheirTarget) {
    // Each case starts from "#AABaaabc", nine cards in sixteen cells. The last string given to
    // Fill is row 0, so row 1 is "#baa", and destroying it leaves "AABac".
    const struct {
        const char* effect;
        // Counts are upper bounds: 99 tokens fill just the seven free cells, which makes eight '#'
        // with the one already there. A mana filter can match spells too: 'b' destroys the spell
        // B, and 'a' on grid entries takes both A along with the three a.
        std::string cards;
    } cases[] = {
        {"'DestroyGridRowSpellEffectDefinition', 'row': 1", "AABac"},
        {"'DestroyTopGridEntryEffectDefinition', 'count': 1", "#AABaaab"},
        {"'DestroyTopGridEntryEffectDefinition', 'count': 5", "AABa"},
        {"'DestroyManaSpellEffectDefinition', 'amount': 9, 'targetManaTypes': ['a', 'b']", "#AABc"},
        {"'DestroyManaSpellEffectDefinition', 'amount': 4, 'targetManaTypes': ['b']", "#AABaaac"},
        {"'DestroySpellSpellEffectDefinition', 'amount': 9", "#aaabc"},
        {"'DestroySpellSpellEffectDefinition', 'amount': 9, 'targetManaTypes': ['b']", "#AAaaabc"},
        {"'DestroyNewestSpellSpellEffectDefinition', 'count': 1", "#AAaaabc"},
        {"'DestroyTokensSpellEffectDefinition', 'amount': 2", "AABaaabc"},
        {"'DestroyGridEntriesSpellEffectDefinition', 'amount': 99, 'targetManaTypes': ['a']", "#Bbc"},
        {"'ReplaceTokenWithManaSpellEffectDefinition', 'count': 3, 'replacementManaDefinitions': ['b'], 'spawnSource': "
         "'Effect'",
         "AABaaabbc"},
        {"'ReplaceTokenWithManaSpellEffectDefinition', 'count': 3", "AABaaabc"},
        {"'ReplaceManaWithTokenSpellEffectDefinition', 'count': 9, 'tokens': ['#'], 'spawnSource': 'Effect'",
         "##AABaaab"},
        {"'ReplaceTokenWithTokenSpellEffectDefinition', 'count': 1, 'targetToken': '#', 'spawnSource': 'Effect'",
         "#AABaaabc"},
        {"'SpawnManaCardSpellEffectDefinition', 'count': 2, 'manaDefinitions': ['c'], 'spawnSource': 'Effect'",
         "#AABaaabccc"},
        {"'SpawnSpellSpellEffectDefinition', 'spell': 'C'", "#AABCaaabc"},
        {"'SpawnTokenSpellEffectDefinition', 'tokenToSpawn': '#', 'count': 99", "########AABaaabc"},
        {"'CloneEntrySpellEffectDefinition', 'count': 2, 'includeSpells': true, 'targetManaType': 'b', 'source': "
         "'Effect'",
         "#AABBaaabc"},
        {"'CloneEntrySpellEffectDefinition', 'count': 2, 'source': 'Effect'", "#AABaaabc"},
        {"'DestroyAndSpawnManaSpellEffectDefinition', 'destroyCount': 9, 'destroyManaTypes': ['a'], 'spawnManaTypes': "
         "['c'], "
         "'spawnSource': 'Effect'",
         "#AABbcc"},
    };
    for (const auto& c : cases) {
        Fill({"..c.", "....", "#baa", "AABa"});
        RunDefinition(c.effect, NewCast({player}));
        EXPECT_EQ(OwnCards(), c.cards) << c.effect;
    }
}

TEST_F(CardEffectsTest, WhatIsDestroyedHasConsequences) {
    // Taking the notes also empties them, so what earlier steps noted cannot slip into the next
    // comparison.
    const auto refill = [this] {
        Fill({"....", "....", "#...", "Aaab"});
        player->SetHitpoints(100);
        TakeNotes();
    };
    refill();
    // The spell A counts as an a like the two mana cards, so three cards are destroyed and cost 3
    // * 5 = 15 hit points.
    RunDefinition(
        "'DestroyAndDealDamageSpellEffectDefinition', 'amount': 3, 'manaFilter': ['a'], 'scaledDamage': 5, "
        "'effectDelayTicks': 2, 'successEffect': {'type': 'TestSpellEffect', 'name': 'then'}",
        NewCast({player}));
    PassTicks(2);
    EXPECT_EQ(player->Hitpoints(), 85);
    EXPECT_EQ(TakeNotes(), "then2 ok2");
    // No a is left after the step above, so the failEffect runs. Its success makes the whole
    // effect succeed, hence "ok0" and not a failure.
    RunDefinition(
        "'DestroyAndDealDamageSpellEffectDefinition', 'amount': 3, 'manaFilter': ['a'], "
        "'failEffect': {'type': 'TestSpellEffect', 'name': 'nothing'}",
        NewCast({player}));
    EXPECT_EQ(TakeNotes(), "nothing0 ok0");

    refill();
    // Two of the three a are destroyed, at 2 * 5 = 10 hit points.
    RunDefinition("'EqualizeSpellEffecDefinition', 'damagePerElement': 5", NewCast({player}));
    EXPECT_EQ(OwnCards().size(), 3u) << "of three a, one b and a token without mana one a is left";
    EXPECT_EQ(player->Hitpoints(), 90);

    refill();
    // One token means 1 * 7 damage. The token stays in the grid, which the next step relies on.
    RunDefinition("'SpecialDamageTokenBasedEffectDefinition', 'damage': 7", NewCast({player}));
    EXPECT_EQ(player->Hitpoints(), 93);

    // Runs on the cards of the last refill: the three mana cards end up in the opponent's grid,
    // while the token and the spell stay.
    RunDefinition("'RespawnGridEntrySpellEffectDefinition', 'count': 9, 'includeMana': true", NewCast({player}));
    EXPECT_EQ(OwnCards(), "#A");
    EXPECT_EQ(OtherCards(), "aab");
}

TEST_F(CardEffectsTest, ThievesTakeCardsForTheCaster) {
    Fill({"....", "....", "#...", "Aabb"});
    // Here the opponent casts at the player with power 10, so the damage run as successEffect
    // costs the thief himself 10 hit points.
    RunDefinition(
        "'StealSpellEffectDefinition', 'amount': 2, 'filterTokens': true, "
        "'successEffect': {'type': 'DamageSpellEffectDefinition'}",
        NewCast({player}, 10, opponent));
    RunDefinition("'StealManaSpellEffectDefinition', 'amount': 9, 'targetManaTypes': ['b']",
                  NewCast({player}, 10, opponent));
    EXPECT_EQ(OwnCards(), "Aa");
    EXPECT_EQ(OtherCards(), "#bb");
    EXPECT_EQ(opponent->Hitpoints(), 90) << "the theft changes the target of what follows";
}

TEST_F(CardEffectsTest, RandomCellsAreClearedAndFilled) {
    const struct {
        const char* effect;
        char letter;
        // A range, because both draws may hit the same cell and two mana cards then end up as one.
        int least, most;
    } cases[] = {
        {"'SpawnManaAtRandomCoordinateSpellEffectDefinition', 'count': 2, 'spawnManaTypes': ['c']", 'c', 1, 2},
        {"'SpawnSpellAtRandomCoordinateSpellEffectDefinition', 'count': 2, 'spell': 'C'", 'C', 1, 1},
        {"'SpawnTokenAtRandomCoordinateSpellEffectDefinition', 'count': 2, 'token': '#'", '#', 1, 1},
        {"'ClearRandomCoordinateSpellEffectDefinition', 'count': 2", 'c', 0, 0},
    };
    for (const auto& c : cases) {
        Fill({"aaaa", "aaaa", "aaaa", "aaaa"});
        // Draws gives a running total, so the numbers used by this case are the difference: two
        // cells with two numbers each make at least 4.
        const int draws = Draws();
        RunDefinition(std::string(c.effect) + ", 'spawnSource': 'Effect'", NewCast({player}));
        const auto found = std::ranges::count(OwnCards(), c.letter);
        EXPECT_TRUE(found >= c.least && found <= c.most) << c.effect;
        EXPECT_GE(Draws() - draws, 4) << "a column and a row for each";
        RunDefinition(c.effect, NewCast({}));  // nobody, no cell
    }
}

TEST_F(CardEffectsTest, SpellsRiseToTheLevelOfTheCast) {
    const struct {
        const char* effect;
        // Both spells start at level 1, and without a levelCap they stay there. With a cap of 3,
        // nine rises are cut to four (3 + 3 = 6), while three rises give 3 + 2 = 5.
        int levels;  // of both spells together
    } cases[] = {
        {"'LevelUpSpellSpellEffectDefinition', 'count': 9", 2},
        {"'LevelUpSpellSpellEffectDefinition', 'count': 9, 'levelCap': 3", 6},
        {"'LevelUpSpellSpellEffectDefinition', 'count': 3, 'levelCap': 3", 5},
        {"'LevelUpSpellsForManaSpellEffectDefinition', 'amount': 2, 'levelCap': 9, 'delay': 2", 4},
    };
    for (const auto& c : cases) {
        Fill({"....", "....", "aaa.", "AB.."});
        RunDefinition(c.effect, NewCast({player}));
        // Needed for the case with a delay of 2, whose levels would otherwise be read too early.
        PassTicks(2);
        int levels = 0;
        for (const auto* card : GetSpecificAttachments<SpellEntryAttachment>(*grid)) levels += card->Level();
        EXPECT_EQ(levels, c.levels) << c.effect;
    }
}

TEST_F(CardEffectsTest, TokenTimersAreResetAndHeld) {
    Fill({"....", "....", "....", "#..."});
    // {0, 0} is the first letter of the last string. The pointer stays usable because no step
    // below removes the token.
    auto* token = grid->GetEntry({0, 0})->Attachment()->As<TokenEntryAttachment>();
    const int total = token->TotalLifeTimeTicks();
    PassTicks(5);
    // The checks below count from this value, so the test stops here if it is wrong.
    ASSERT_EQ(token->RemainingLifeTimeTicks, total - 5);
    // Two casts are needed because a hold belongs to the cast that set it.
    SpellCastVO &cast = NewCast({player}), &other = NewCast({player});
    const std::string hold = "'SetTokenTimerSpellEffectDefinition'", release = hold + ", 'setTimerEnabled': true";
    // Holding twice does not add up: the single release by the same cast further down starts the
    // timer again, whereas the release by the other cast leaves it held for the next five ticks.
    RunDefinition(hold, cast);
    RunDefinition(hold, cast);
    RunDefinition(release, other);
    PassTicks(5);
    EXPECT_EQ(token->RemainingLifeTimeTicks, total - 5);
    // A reset reaches a held timer too, and it may come from a cast that does not hold it.
    RunDefinition("'ResetTokenTimerSpellEffectDefinition'", other);
    EXPECT_EQ(token->RemainingLifeTimeTicks, total);
    RunDefinition(release, cast);
    PassTicks(1);
    EXPECT_EQ(token->RemainingLifeTimeTicks, total - 1);
}

}
}
