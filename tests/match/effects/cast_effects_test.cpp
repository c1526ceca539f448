/*
 * Checks effects that alter a cast itself or the state around it: its power, its targets, repeated
 * spells, active spells, player levels and starting health. Effects are run on casts from the
 * shared match, and the result is read from the cast, from its spell entity, or from the models
 * and players. Several tests run a chain of steps on one cast or one player, where each expected
 * value includes what the steps before it did. The health service is also driven directly, with a
 * model of its own.
 */
#include <gmock/gmock.h>

#include "match/effects/effect_match.h"
#include "match/effects/player_health.h"
#include "match/players/match_mana.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;

class CastEffectsTest : public testing::Test, public EffectMatch {};

TEST_F(CastEffectsTest, PowerChangesForTheWholeSpell) {
    const struct {
        const char* effect;
        // Casts start with power 10: 10 * 2 + 3 = 23, and with a spell length of 2 the increase
        // counts twice, 10 + 3 * 2 = 16. Nothing was blocked before, so blocked damage gives 0.
        int power;
    } cases[] = {
        {"'ModifyCastPowerSpellEffectDefinition', 'multiplier': 2, 'flatIncrease': 3", 23},
        {"'ModifyCastPowerSpellEffectDefinition', 'flatIncrease': 3, 'multiplyBySpellLength': true", 16},
        {"'BlockedDamageAsPowerSpellEffectDefinition'", 0},
    };
    for (const auto& c : cases) {
        SpellCastVO& cast = NewCast({opponent});
        // The effect gets a clone while the checks read the original, which shows that the change
        // reaches the whole spell and also the power stored in its targets.
        RunEffect("{'type': " + std::string(c.effect) + "}", *cast.Clone(true));
        EXPECT_EQ(cast.castPower.power, c.power) << c.effect;
        EXPECT_EQ(cast.targets[0].power, c.power) << c.effect;
    }
}

TEST_F(CastEffectsTest, TheLastOtherSpellIsCastAgain) {
    const std::string again = Quoted(
        "{'trigger': 'OnCast', 'targetSelector': {'type': 'CasterTargetSelectorDefinition'}, "
        "'effectDefinition': {'type': 'CloneLastSpellEffectDefinition'}}");
    Spell('X', again);
    Spell('Y', again + "," + Entry("OnCast", "Opponent", "y"));
    Spell('Z', Entry("OnCast", "Opponent", "z"));
    // Note adds the tick behind the text, which is why the text ends in " at ".
    engine::The<TestSpellEffect::Listener>() = [this](const std::string& name, SpellCastVO& cast) {
        Note(name + std::to_string(cast.castPower.power) + " by " + std::to_string(cast.caster->MatchPlayerId()) +
             " at ");
    };
    // The first X finds no spell to repeat. Z is noted for the opponent (2), and the next X
    // repeats it for the player (1). Y follows an X, so its own repeat adds no note before its y,
    // and the last X repeats Y for the second y.
    for (const char letter : {'X', 'Z', 'X', 'Y', 'X'}) {
        SpellCastVO& cast = NewCast({}, 10, letter == 'Z' ? opponent : player, letter);
        GetSignal<ActivateSpellSignal>().Dispatch(cast);
        // The repeats still note 10 and not 99, so a repeat must not take over power that the
        // earlier cast gained later.
        for (SpellCastVO* each : cast.spellEntity->CastVos()) each->castPower.power = 99;  // as some spells grow
    }
    EXPECT_EQ(TakeNotes(), "z10 by 2 at 0 z10 by 1 at 0 y10 by 1 at 0 y10 by 1 at 0");
}

TEST_F(CastEffectsTest, TargetsAndActiveSpellsChange) {
    SpellCastVO& cast = NewCast({opponent});
    // Begins with the quote that closes the type name, so it has to be appended directly to that
    // name.
    const std::string toCaster = "', 'newTarget': {'type': 'InvertingTargetSelectorDefinition'}}";
    RunEffect("{'type': 'ChangeEffectProxySpellEffectDefinition" + toCaster, cast);
    EXPECT_EQ(cast.effectProxy, player);
    RunEffect(
        "{'type': 'TargetSelectorSpellEffectDefinition', 'targetSelector': {'type': "
        "'AllPlayersTargetSelectorDefinition'}}",
        cast);
    EXPECT_EQ(cast.targets.size(), 1u);
    // The selector leaves the cast with its one target and adds a cast with both players to the
    // spell entity, at the end of its list.
    EXPECT_EQ(cast.spellEntity->CastVos().back()->targets.size(), 2u);
    RunEffect("{'type': 'ChangeTaretSpellEffectDefinition" + toCaster, cast);
    EXPECT_EQ(cast.targets.at(0).player, player);

    RunEffect("{'type': 'ActiveSpellEffectDefinition', 'duration': 'Active'}", NewCast({player}));
    // The cancel reaches the player's active spell only because the step above turned this cast's
    // target from the opponent to the player.
    RunEffect("{'type': 'CancelActiveSpellSpellEffectDefinition', 'delayTicks': 3}", cast);
    PassTicks(2);
    EXPECT_TRUE(GetModel<ActiveSpellEffectModel>()->HasActiveSpellEffect(player));
    PassTicks(1);
    EXPECT_FALSE(GetModel<ActiveSpellEffectModel>()->HasActiveSpellEffect(player));
}

TEST_F(CastEffectsTest, LevelsAndChargeBarsChange) {
    MatchLevelingDefinition levels;
    // Three thresholds allow four levels. The service gets the address of this object, so it has
    // to live as long as the steps use the service.
    levels.requiredLevelUpXp = {5, 5, 5};
    BindService(std::make_shared<PlayerLevelService>(&levels));
    BindService(std::make_shared<MatchManaService>());
    const struct {
        const char* effect;
        // Steps build on each other. 3 + 4 is capped at the threshold of 5, giving level 2 with 0;
        // 7 more give level 3 with 2 left over. Losing a level keeps the 2 unless the bar is
        // depleted, and levels stay between 1 and 4.
        int level, xp;
    } steps[] = {
        {"'ChargeSpellEffectDefinition', 'chargeAmount': 3", 1, 3},
        {"'ChargeSpellEffectDefinition', 'chargeAmount': 4, 'capToLevelUp': true", 2, 0},
        {"'ChargeSpellEffectDefinition', 'chargeAmount': 7", 3, 2},
        {"'ChangePlayerLevelSpellEffectDefinition', 'levelDelta': -1", 2, 2},
        {"'ChangePlayerLevelSpellEffectDefinition', 'levelDelta': -9, 'depleteChargeBar': true", 1, 0},
        {"'ChangePlayerLevelSpellEffectDefinition', 'levelDelta': 9", 4, 0},
    };
    for (const auto& step : steps) {
        RunEffect("{'type': " + std::string(step.effect) + "}", NewCast({player}));
        EXPECT_EQ(player->Level(), step.level) << step.effect;
        EXPECT_EQ(player->XP(), step.xp) << step.effect;
    }
}

TEST_F(CastEffectsTest, PlayersBeginWithTheirHealth) {
    const struct {
        const char* definition;
        // Health is a share of the maximum: 1000 * 0.5 = 500, and half of that is 250. Fractions
        // are rounded up, so 700 * 1.2, slightly above 840 as a float, becomes 841. The result is
        // at least 1, and 4000000000 is cut to 2147483520, the largest float that fits an int.
        int base, health, maxHealth;
    } cases[] = {
        {"'LeveledPlayerHealthDefinition', 'startHealthMultiplier': 0.5, 'startMaxHealthMultiplier': 0.5", 1000, 250,
         500},
        {"'LeveledPlayerHealthDefinition', 'startMaxHealthMultiplier': 1.2", 700, 841, 841},  // in single precision
        {"'LeveledPlayerHealthDefinition'", 0, 1, 1},
        {"'LeveledPlayerHealthDefinition', 'startMaxHealthMultiplier': 2", 2000000000, 2147483520, 2147483520},
        {"'FixedPlayerHealthDefinition', 'startHealth': 900", 1000, 700, 700},
    };
    for (const auto& c : cases) {
        const auto& definition = Load<PlayerStartHealthDefinition>("{'type': " + std::string(c.definition) + "}");
        EXPECT_EQ(definition.GetHealthConfig(c.base).health, c.health) << c.definition;
        EXPECT_EQ(definition.GetHealthConfig(c.base).maxHealth, c.maxHealth) << c.definition;
    }

    PlayerHealthService service(std::make_shared<PlayerHealthModel>(), {80, 100});
    std::vector<int> healed;
    // Assigning replaces the list, so it holds just the latest heal. From 80 of 100, a heal of 50
    // has an actual power of 20.
    GetSignal<PlayerReceivedHealSignal>().AddListener([&](const PlayerHealVO& heal) { healed = {heal.actualPower}; });
    service.Heal(1, 50);
    EXPECT_THAT(healed, testing::ElementsAre(20));
    // Lowering the maximum to 70 pulls the current 100 down with it.
    service.ApplyMaxHealthDelta(1, -30);
    EXPECT_EQ(service.GetPlayerHealth(1).hitPoints.hitPoints, 70);
    service.KillPlayer(1, true);
    // A heal does not bring a killed player back.
    service.Heal(1, 50);
    EXPECT_EQ(service.GetPlayerHealth(1).hitPoints.hitPoints, 0);
}

}
}
