/*
 * Checks how much power the modifiers of spells, tokens and players give to a chain of cards. The
 * first test goes through SpellCalculationService: PowerOf lays out a row, chains it and reads the
 * power, before and after something in the match changes. The second test calls the modifiers
 * directly, in the pass for one card and in the pass for the total.
 */
#include <gmock/gmock.h>

#include <climits>

#include "match/effects/effect_match.h"
#include "match/effects/spell_power_modifiers.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetService;

// Spell cards have a power of 10, and so does each card that follows one. On both grids lies a token.
class SpellPowerModifiersTest : public testing::Test, public EffectMatch {
protected:
    SpellPowerModifiersTest() {
        for (const char letter : {'A', 'B'}) GridMatch::Spell(letter)->category = category;
        SpawnCard(opponent, Card('#'), {ESpawnSources::Effect, opponent});
    }
    int PowerOf(const std::string& cards) {
        // The last string is row y = 0, where the chain runs. At most four letters fit: 4 -
        // cards.size() is unsigned and would wrap around for a longer text.
        Fill({"....", "....", "#...", cards + std::string(4 - cards.size(), '.')});
        std::vector<GridCoordinates> cells;
        for (int x = 0; x < std::ssize(cards); ++x) cells.push_back({x, 0});
        return GetService<SpellCalculationService>()->GetSpellPower(Chain(cells)).power;
    }
    void HurtOpponent(int damage) { RunEffect("{'type': 'DamageSpellEffectDefinition'}", NewCast({opponent}, damage)); }

    const SpellCategoryDefinition* category =
        &Load<SpellCategoryDefinition>("{'type': 'SpellCategoryDefinition', 'id': 1}");
};

TEST_F(SpellPowerModifiersTest, SpellsKnowWhenTheyAreStronger) {
    const auto nothing = [] {};
    // The cases share one match, so their order counts. HpRemaining gives 30 at first because
    // EnergyLimit has left the player with 15 hitpoints, which is within its 50, and FirstStrike
    // needs an opponent whom nothing has hurt yet. Unmodified, two cards give 20, which the cap in
    // the first case cuts to 12.
    const struct {
        const char* modifier;  // of the spell A
        const char* cards;
        int power;
        std::function<void()> change;
        int powerThen;
    } cases[] = {
        {"'CapSpellPowerModifierDefinition', 'totalSpellPowerCap': 12", "BA", 12, nothing, 12},
        {"'DoublePowerPerElementSpellPowerModifierDefinition'", "Aaa", 120, nothing, 120},
        {"'DoublePowerPerElementSpellPowerModifierDefinition'", "BAa", 30, nothing, 30},
        {"'DuplicateMatchSpellPowerModifierDefinition', 'modifier': 2", "AAB", 90, nothing, 90},
        {"'EnergyLimitSpellPowerModifierDefinition'", "Aa", 20, [this] { player->SetHitpoints(15); }, 15},
        {"'HpRemainingSpellPowerModifierDefinition', 'maxHitpoints': 50, 'powerMultiplier': 3", "A", 30,
         [this] { player->SetHitpoints(51); }, 10},
        {"'GridSpellsSpellPowerModifier', 'modifier': 2, 'categories': [{'type': 'SpellCategoryDefinition', 'id': 1}]",
         "AaB", 90, nothing, 90},
        {"'HpAdvantageSpellPowerModifierDefinition', 'multiplier': 2", "A", 10, [this] { player->SetHitpoints(100); },
         20},
        {"'FirstStrikeSpellPowerModifierDefinition', 'modifier': 2", "A", 20, [this] { HurtOpponent(5); }, 10},
        {"'OpponentTokenSpellPowerModifierDefinition', 'minCount': 1, 'multiplier': 2", "A", 20, nothing, 20},
        {"'OpponentTokenSpellPowerModifierDefinition', 'minCount': 2, 'multiplier': 2", "A", 10, nothing, 10},
        {"'SpellBreakerSpellPowerModifierDefinition', 'modifier': 2", "A", 10,
         [this] {
             RunEffect("{'type': 'ActiveSpellEffectDefinition', 'duration': 'Active'}",
                       NewCast({opponent}, 10, opponent));
         },
         20},
        {"'SpellChargeAdvantageSpellPowerModifierDefinition'", "A", 10, [this] { player->SetLevel(4); }, 80},
        {"'TokenBasedSpellPowerModifierDefinition', 'modifier': 3, 'isTotalSpellPowerModifier': false", "Aa", 26,
         nothing, 26},
        {"'TokenBasedSpellPowerModifierDefinition', 'multiplier': 2, 'isOpponentBased': true", "Aa", 60, nothing, 60},
    };
    for (const auto& c : cases) {
        GridMatch::Spell('A')->spellPowerModifiers = {
            &Load<ASpellPowerModifierDefinition>("{'type': " + std::string(c.modifier) + "}")};
        EXPECT_EQ(PowerOf(c.cards), c.power) << c.modifier;
        c.change();
        EXPECT_EQ(PowerOf(c.cards), c.powerThen) << c.modifier;
    }
}

TEST_F(SpellPowerModifiersTest, ModifiersOfTokensAndPlayers) {
    // The chain below is no attack, so modifiers limited to attacks do not act on it. The fixed
    // and the multiplying one still add the card's 10, while the enhanced one returns the 40 it
    // was given.
    const MetaInformation attacks{EEffectMetaInformation::Attack};
    MultiplierSpellPowerModifier capped(3, 2, 10);
    capped.SetTokenLevel(2);
    const struct {
        // A temporary bound to this reference by the braces below lives as long as the array, so
        // the loop can still use it.
        const ISpellPowerModifier& modifier;
        // The first pass adds the card's own 10, and the total counts both cards:
        // FixedSpellPowerModifier(5, 3) gives 40 + 10 + 5 = 55 and 40 + 2 * 3 = 46. A multiplier
        // of 3 and 2 makes 40 * 3 / 2 = 60 of the total, and a multiplier of 0 still leaves 1.
        // Division drops the remainder, 40 / 3 = 13, and a divisor of 0 changes nothing.
        int power, total;  // of a power of 40 in each pass
    } cases[] = {
        {DefaultSpellPowerModifier(), 50, 40},
        {BonusManaSpellPowerModifier(2), 60, 40},
        {FixedSpellPowerModifier(5, 3), 55, 46},
        {FixedSpellPowerModifier(5, 3, &attacks), 50, 40},
        {FixedSpellPowerModifier(INT_MAX, INT_MAX), INT_MIN + 49, 38},  // wraps around
        {MultiplierSpellPowerModifier(3, 2), 50, 60},
        {MultiplierSpellPowerModifier(0), 50, 1},
        {MultiplierSpellPowerModifier(3, 2, -1, &attacks), 50, 40},
        {capped, 50, 52},
        {FixedTokenSpellPowerModifier(5), 40, 50},
        {DivideSpellPowerModifier(3), 40, 13},
        {DivideSpellPowerModifier(0), 40, 40},
        {EnhancedSpellPowerModifier({.multiplier = 3, .divisor = 2, .modifier = 5}), 70, 40},
        {EnhancedSpellPowerModifier({.multiplier = 3, .meta = &attacks}), 40, 40},
    };
    // Called to lay out the cards that Chain then picks up by their cells. The power does not
    // matter here.
    PowerOf("Aa");
    const SpellChain& chain = Chain({{0, 0}, {1, 0}});
    for (const auto& c : cases) {
        const auto& type = typeid(c.modifier);
        EXPECT_EQ(c.modifier.ModifySpellPower(chain, 40).power, c.power) << type.name();
        EXPECT_EQ(c.modifier.ModifyTotalSpellPower(chain, 40, 40).power, c.total) << type.name();
    }
}

}
}
