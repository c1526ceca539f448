/*
 * Checks the figures that a reward item derives from the hero or spell it points to. The tests
 * fill the items by hand, and the hero or spell already holds its balance after the reward, so the
 * state before it is found by subtracting the item's amount. The last test covers the order in
 * which spell items are sorted.
 */
#include "player/shared/reward.h"

#include <gmock/gmock.h>

#include "match/players/mana_definition.h"
#include "player/player_world.h"

namespace quintara::player {
namespace {

class RewardItem : public testing::Test, public PlayerWorld {
protected:
    SpellPointsReward Points(int spellId, int points, bool isNew = false) const {
        SpellPointsReward item;
        item.hero = hero.get();
        item.spell = hero->SpellTree().GetSpellBySlotId(spellId);
        item.spellPoints = points;
        item.unlockedSpell = isNew;
        return item;
    }

    const std::shared_ptr<Hero> hero = AddHero();
};

TEST_F(RewardItem, RunesShowTheirShareOfTheUnlock) {
    const_cast<CharacterDefinition&>(hero->Definition()).runesToUnlock = 20;
    HeroRunesReward item;
    item.hero = hero.get();
    item.runes = 10;
    hero->level = 0;
    hero->runes.SetValue(15);
    // The 15 runes include the item's 10: (15 - 10) / 20 = 0.25 before, 10 / 20 = 0.5 gained, 15 /
    // 20 = 0.75 in total.
    EXPECT_EQ(std::tuple(item.PreviousProgress(), item.UnlockProgress(), item.TotalProgress(), item.UnlockedHero()),
              std::tuple(0.25f, 0.5f, 0.75f, false));
    hero->level = 1;
    EXPECT_FALSE(item.UnlockedHero()) << "it was unlocked before, for no runes were used up";
    // Fewer runes than the item has just brought means that some were spent on the unlock.
    hero->runes.SetValue(5);
    EXPECT_TRUE(item.UnlockedHero());

    const_cast<CharacterDefinition&>(hero->Definition()).runesToUnlock = 10;
    hero->runes.SetValue(7);
    item.runes = 4;
    // Runes are subtracted before the division: (7 - 4) / 10 equals 0.3f, while 0.7f - 0.4f does
    // not, and EXPECT_EQ compares exactly.
    EXPECT_EQ(item.PreviousProgress(), 0.3f);
}

TEST_F(RewardItem, OnlyThePointsThatCompleteTheCostUnlockAnUpgrade) {
    common.upgradeCosts = {{100}};
    Points(101, 0).spell->spellPoints = 120;
    // 120 - 30 = 90 was below the cost of 100, so these points completed it; 120 - 20 = 100 was
    // already enough.
    EXPECT_TRUE(Points(101, 30).UnlockedUpgrade());
    EXPECT_FALSE(Points(101, 20).UnlockedUpgrade());
    Points(101, 0).spell->SetLevel(2);
    EXPECT_FALSE(Points(101, 30).UnlockedUpgrade());
}

TEST_F(RewardItem, NewSpellsComeFirstOnlyWhenAskedAndUnknownOnesLast) {
    const auto& mana = MakeDefinition<match::ManaDefinition>(1);
    // With one mana type for all spells, mana cannot decide the order.
    for (const auto* spell : database.spellDatabase.spells)
        const_cast<match::SpellDefinition*>(spell)->manaType = &mana;
    const SpellPointsReward commonSpell = Points(101, 1), newRareSpell = Points(103, 1, true);
    EXPECT_TRUE(SpellPointsReward::Comparer{false}(commonSpell, newRareSpell));
    EXPECT_TRUE(SpellPointsReward::Comparer{true}(newRareSpell, commonSpell));
    EXPECT_TRUE(SpellPointsReward::Comparer{true}(commonSpell, Points(999, 1, true)));
}

}
}
