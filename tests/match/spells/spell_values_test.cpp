/*
 * Checks how the power of a spell grows with its level, and what the value providers make of it.
 * Each provider is built from JSON and asked twice: for a chain that is still being drawn, which
 * gives a forecast, and for a finished cast. The fixture fixes both grids, the hit points and the
 * last hit, so the expected texts can be worked out by hand.
 */
#include <gmock/gmock.h>

#include "match/effects/damage.h"
#include "match/spells/spell_chain_info.h"
#include "match/spells/spell_details.h"
#include "match/spells/spell_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetService;

TEST(SpellDefinition, GrowsWithItsLevel) {
    // Each level above the first multiplies by 1.2, and the fraction is cut off: 125 at level 4 is
    // 125 * 1.728 = 216. The amount grows by at least one per level, so 1 becomes 4 at level 4 and
    // -1 becomes -2 at level 2. Zero stays zero, and levels below 1 give the base. The last case
    // would overflow and stops at the largest float that still fits an int.
    const struct {
        int level, base, power;
    } cases[] = {{1, 10, 10}, {2, 10, 12}, {3, 10, 14},   {4, 10, 17}, {4, 125, 216}, {4, 1, 4},
                 {0, 10, 10}, {9, 0, 0},   {3, -10, -14}, {2, -1, -2}, {-5, 7, 7},    {2147483647, 10, 2147483520}};
    for (const auto& c : cases) {
        EXPECT_EQ(SpellDefinition::GetCalculatedPower(c.level, c.base), c.power) << c.base << " at " << c.level;
    }
}

// The grid has 4 cards of type a, 2 of b and one token; the opponent's has 3 of a and one of b. The chain is a spell
// card with a power of 10 and one mana card; the cast is of level 2, from 3 cards with a power of 40.
class SpellValuesTest : public testing::Test, public SpellMatch {
protected:
    SpellValuesTest() {
        Spell('A')->metaInformation = {EEffectMetaInformation::Attack};
        // Reaches the same spell through the base class, so that its sequence is not loaded again.
        GridMatch::Spell('A')->metaInfoProjectileCount = 3;
        // Fill works on the current player and grid, so both are exchanged for the opponent's and
        // put back afterwards.
        player = players[1];
        std::swap(grid, opponentGrid);
        Fill({"....", "....", "....", "aaab"});
        player = players[0];
        std::swap(grid, opponentGrid);
        // The last string is the lowest row: the chain over {0, 0} and {1, 0} takes its A and the
        // a beside it.
        Fill({"....", "....", "Ab#.", "Aaab"});
        player->SetHitpoints(37);
        // Needed for the providers that look at the last hit, here 2. The hit points are then set
        // again, so that 63 of 100 are missing.
        GetService<MatchDamageService>()->DealDamage({opponent, player, 2, DamageSource::OfToken(token)});
        player->SetHitpoints(37);
    }

    // The description begins with the quoted type and may add fields, all in single quotes.
    static const SpellChainValueProviderDefinition& MakeProvider(const char* description) {
        std::string json = "{'type': " + std::string(description) + "}";
        std::ranges::replace(json, '\'', '"');
        const SpellChainValueProviderDefinition* provider = nullptr;
        engine::FromJson(provider, json, "provider");
        return *provider;
    }

    // Fetched while the members are built, as the constructor already needs it for the exchange of
    // grids.
    GameGrid* opponentGrid = core::GlobalContext::GetModel<GridModel>()->GetGrid(players[1]);
    SpellCastVO& cast = *MakeInMatch<SpellCastVO>(MakeInMatch<SimpleSpellCard>(2, GridMatch::Spell('A')), players[0], 0,
                                                  0, SpellPower{40}, 3, false);
};

TEST_F(SpellValuesTest, AreForetoldForChainsAndToldOfCasts) {
    // The chain has a power of 10 * 2 cards = 20, the cast one of 40 at level 2. Half of 63
    // missing hit points is 31, and a cap of 10 grows to 12 with the level. In the health
    // comparison, 20 is below the 37 hit points and 40 above. Counting tokens gives 5 + 10 * 2 =
    // 25 for the chain and 5 + 12 * 2 = 29 for the cast. Four cards of type a make 4 * 20 = 80;
    // both grids have seven, capped at 5, which makes 100.
    const struct {
        const char* provider;
        const char *ofChain, *ofCast;
    } cases[] = {
        {"'FixedValueProviderDefinition', 'power': 7", "7", "7"},
        {"'LeveledValueProviderDefinition', 'power': 10", "10", "12"},
        {"'SpellPowerValueProviderDefinition'", "20", "40"},
        {"'MultipleSpellPowerValueProviderDefinition', 'multiplicator': 2", "40", "80"},
        {"'SpellChainElementCountValueProviderDefinition'", "2", "3"},
        {"'ProjectileCountValueProviderDefinition'", "3", "3"},
        {"'BlockedDamageValueProviderDefinition'", "0", "9"},
        {"'MissingHealthValueProviderDefinition'", "63", "63"},
        {"'PlayerLifeValueProviderDefinition', 'percentage': 0.5", "31", "31"},
        {"'PlayerLifeValueProviderDefinition', 'percentage': 0.5, 'capAtMaxmimum': true, 'maximum': 10, "
         "'scaleMaximumByLevel': true",
         "10", "12"},
        {"'PlayerLifeValueProviderDefinition', 'percentage': 1, 'mode': 'CurrentLife'", "37", "37"},
        {"'LastReceivedHitValueProviderDefinition'", "2", "2"},
        {"'LastReceivedHitValueProviderDefinition', 'scaledMaxValue': 1", "1", "2"},
        {"'SpellPowerHealthComparisonValueProviderDefinition', "
         "'spellPowerGreater': {'type': 'FixedValueProviderDefinition', 'power': 1}, "
         "'healthGreater': {'type': 'SpellPowerValueProviderDefinition'}",
         "20", "1"},
        {"'TokenCountValueProviderDefinition', 'basePower': 5, 'power': 10, 'includeCasterTokens': true, "
         "'increasePowerPerToken': true, 'scaleByLevel': true, 'multiplier': 2",
         "25", "29"},
        {"'TokenCountValueProviderDefinition', 'basePower': 5, 'power': 10, 'includeTargetTokens': true, "
         "'minTokenCount': 1",
         "5", "5"},
        {"'ManaCountValueProviderDefinition', 'maxCount': 9, 'includeCaster': true", "80", "160"},
        {"'ManaCountValueProviderDefinition', 'maxCount': 5, 'includeCaster': true, 'includeTarget': true", "100",
         "200"},
        {"'GridEntryOfManaValueProviderDefinition', 'minEntries': 6", "0", "40"},
        {"'GridEntryOfManaValueProviderDefinition', 'maxEntries': 6, 'powerPerEntry': true", "100", "240"},
        {"'SpellCountValueProviderDefinition', 'basePower': 1, 'meta': ['Attack']", "3", "3"},
        {"'SpellEntryValueProviderDefinition', 'includedCasterSpells': true, 'power': 10, 'powerPerEntry': true, "
         "'maxCount': 9, 'scaleByLevel': true, 'spellMetaInformation': ['Attack']",
         "20", "24"},
        {"'DominantManaValueProviderDefinition', 'damagePerElement': 10", "20", "48"},
    };
    SpellChain& chain = Chain({{0, 0}, {1, 0}});
    // Only the cast carries this parameter, so the chain foretells 0 for blocked damage.
    cast.SetSpellCastParameter(ESpellCastParameters::BLOCKED_DAMAGE, 9);
    // The same opponent twice doubles the dominant mana value to 48, as it adds up over the
    // targets.
    cast.SetTargets({opponent, opponent});
    for (const auto& c : cases) {
        const SpellChainValueProviderDefinition& provider = MakeProvider(c.provider);
        // For entries of a mana the chain counts 5 (100 / 20) and the cast 6 (240 / 40), so a
        // minimum of 6 gives the chain nothing.
        EXPECT_EQ(provider.GetValue(chain).Localize(), c.ofChain) << c.provider;
        EXPECT_EQ(provider.GetValue(cast).Localize(), c.ofCast) << c.provider;
    }
}

TEST_F(SpellValuesTest, TellWhatACastWillDoBeforeItHasTargets) {
    const auto& damage = MakeProvider("'DominantManaValueProviderDefinition', 'damagePerElement': 10");
    // Without targets the value is that for a single one: 10 grows to 12 at level 2, times 2 is
    // 24.
    EXPECT_EQ(damage.GetValue(cast).Localize(), "24");
}

}
}
