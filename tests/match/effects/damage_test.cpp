/*
 * Checks how damage, heals, shields, modifiers and active spells work on hit points, and when a
 * player counts as killed. Most steps run an effect on a cast and read the hit points afterwards;
 * others call the damage service or the heal calculation directly to leave the spell out. Players
 * start with 100 hit points, and a cast has power 10 unless another is given, which most expected
 * numbers rest on. Damage results, modifiers and active spells stay in the models between steps,
 * so later steps in a test see what earlier ones left.
 */
#include <gmock/gmock.h>

#include "match/effects/effect_match.h"
#include "match/effects/heal.h"
#include "match/effects/power_providers.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

class DamageTest : public testing::Test, public EffectMatch {
protected:
    // Goes straight to the damage service without a cast and with empty flags. Tests use it for
    // damage that comes from no spell.
    void Hurt(QuintaraPlayer* dealer, QuintaraPlayer* target, int damage) {
        GetService<MatchDamageService>()->DealDamage({dealer, target, damage, {}});
    }
    // An active spell of the opponent, with that power.
    void ActivateForOpponent(const std::string& type, const std::string& fields, int power) {
        RunEffect("{'type': '" + type + "', 'duration': 'Active'" + fields + "}", NewCast({opponent}, power, opponent));
    }
    bool HasActiveSpell(const QuintaraPlayer* who) {
        return GetModel<ActiveSpellEffectModel>()->HasActiveSpellEffect(who);
    }
};

TEST_F(DamageTest, EffectsChangeHitPoints) {
    const struct {
        // Amounts follow from power 10: a factor of 3 costs 30, and a heal with multiplier 2 and
        // static 1 gives 21. Relative damage of 33 percent uses the current 10 hit points and
        // takes 3. Lost energy is healed by half, so 80 missing points give 40 back unless the cap
        // of 5 applies.
        const char* effect;
        int ownBefore, before;  // hit points of the caster and of his target before the effect
        // Setting hit points aims at 50 by default, from above or below, and maxDelta limits the
        // step. With a percentage of -1, the delta of -10 counts from full health, giving 90, and
        // a percentage of 0 still leaves 1. The swap with a limit of 50 raises the caster from 20
        // to 50 and takes the same 30 from the target, 70 to 40; without a limit nothing moves.
        int own, after;
    } cases[] = {
        {"'DamageSpellEffectDefinition'", 100, 100, 100, 90},
        {"'FactorDamageSpellEffectDefinition', 'damageFactor': 3", 100, 100, 100, 70},
        {"'SpecialRelativeDamageSpellEffectDefinition', 'percentage': 33", 100, 10, 100, 7},
        {"'SpecialLeveledFixedDamageEffectDefinition', 'damage': 7", 100, 100, 100, 93},
        {"'SpecialLeveledFixedDamageEffectDefinition', 'damage': 7, 'doHandleAsDamage': false", 100, 100, 100, 93},
        {"'SpecialEnergyBasedDamageEffectDefinition'", 30, 100, 30, 70},
        {"'HealSpellEffectDefinition', 'healPowerMultiplier': 2, 'staticHealPower': 1", 100, 50, 100, 71},
        {"'HealSpellEffectDefinition'", 100, 95, 100, 100},
        {"'HealLostEnergySpellEffectDefinition'", 100, 20, 100, 60},
        {"'HealLostEnergySpellEffectDefinition', 'scaledHealCap': 5", 100, 20, 100, 25},
        {"'RestoreHealthSpellEffectDefinition'", 100, 20, 100, 100},
        {"'RestoreHealthSpellEffectDefinition', 'isHeal': true", 100, 20, 100, 100},
        {"'SetHitpointsSpellEffectDefinition'", 100, 80, 100, 50},
        {"'SetHitpointsSpellEffectDefinition'", 100, 20, 100, 50},
        {"'SetHitpointsSpellEffectDefinition', 'maxDelta': 5", 100, 80, 100, 75},
        {"'SetHitpointsSpellEffectDefinition', 'hitpointPercentage': -1, 'staticDelta': -10", 100, 20, 100, 90},
        {"'SetHitpointsSpellEffectDefinition', 'hitpointPercentage': 0", 100, 80, 100, 1},
        {"'SwapEnergyEffectDefinition', 'maxEnergy': 50", 20, 70, 50, 40},
        {"'SwapEnergyEffectDefinition'", 20, 70, 20, 70},
    };
    for (const auto& c : cases) {
        player->SetHitpoints(c.ownBefore);
        opponent->SetHitpoints(c.before);
        RunEffect("{'type': " + std::string(c.effect) + "}", NewCast({opponent}));
        EXPECT_EQ(player->Hitpoints(), c.own) << c.effect;
        EXPECT_EQ(opponent->Hitpoints(), c.after) << c.effect;
    }
}

TEST_F(DamageTest, PowersDependOnTheCastOrOnHitPoints) {
    player->SetHitpoints(70);
    opponent->SetHitpoints(40);
    const SpellCastTargetVO& target = NewCast({opponent}).targets[0];
    // Missing health is 100 - 40 = 60, and the leveled 23 is 3 more than twice the cast power of
    // 10.
    const int powers[] = {CastPowerProvider().GetPower(target), CasterHealthPowerProvider().GetPower(target),
                          TargetHealthPowerProvider().GetPower(target),
                          MissingTargetHealthPowerProvider().GetPower(target),
                          LeveledPowerProvider(3, 2).GetPower(target)};
    EXPECT_THAT(powers, testing::ElementsAre(10, 70, 40, 60, 23));
}

TEST_F(DamageTest, IsRememberedAndGivenBack) {
    const std::string revenge = "{'type': 'SpecialDamageRevengeEffectDefinition'}";
    // The caster has taken no damage yet, so there is nothing to avenge and the target keeps his
    // 100.
    RunEffect(revenge, NewCast({opponent}));
    EXPECT_EQ(opponent->Hitpoints(), 100);
    Hurt(opponent, player, 30);
    // Now the 30 that the caster just lost are dealt back.
    RunEffect(revenge, NewCast({opponent}));
    EXPECT_EQ(opponent->Hitpoints(), 70);
    // The target last took 30, but maxHeal limits the heal to 20.
    RunEffect("{'type': 'HealLastDamageTakenSpellEffectDefinition', 'maxHeal': 20}", NewCast({opponent}));
    EXPECT_EQ(opponent->Hitpoints(), 90);

    SpellCastVO& answer = NewCast({opponent});
    // Gives the cast the damage result it reacts to, here the 30 dealt by Hurt. Mirroring it with
    // multiplier 2 costs 60, from 90 down to 30.
    answer.SetSpellCastParameter(ESpellCastParameters::TRIGGER_DATA,
                                 GetModel<MatchDamageModel>()->GetLatestDamageResult(player, true));
    RunEffect("{'type': 'MirrorDamageSpellEffectDefinition', 'multiplier': 2}", answer);
    EXPECT_EQ(opponent->Hitpoints(), 30);
    // Drops the notes of the effects above, so that just the two reactions are compared.
    TakeNotes();
    // The remembered damage has no flags: forbidding some lets the reaction succeed, while
    // requiring one makes it fail.
    RunEffect("{'type': 'DamageReactionSpellEffectDefinition', 'forbiddenFlags': ['HealNegation', 'Blockable']}",
              answer);
    RunEffect("{'type': 'DamageReactionSpellEffectDefinition', 'requiredFlags': 'HealNegation'}", answer);
    EXPECT_EQ(TakeNotes(), "ok0 failed0");
}

TEST(KillCheckTest, KillsAtTheEndOfTheTick) {
    const struct {
        std::vector<int> dealers;  // each deals 60; a 0 is a tick
        // With 100 hit points, one hit of 60 is survived and two kill. It is suicide if the player
        // himself dealt damage in the tick of his death, even when the last hit came from the
        // opponent; his own hit from an earlier tick, as in {1, 0, 2}, does not count.
        bool isImmortal, isKilled, isSuicide;
    } cases[] = {
        {{2}, false, false, false},      {{2, 2}, false, true, false}, {{1, 2}, false, true, true},
        {{1, 0, 2}, false, true, false}, {{2, 2}, true, false, false},
    };
    for (const auto& c : cases) {
        // A new match for each case, so that damage, immortality and death do not carry over.
        EffectMatch match;
        QuintaraPlayer* player = match.player;
        const auto damages = GetModel<MatchDamageModel>();
        if (c.isImmortal) damages->AddImmortality(player, *damages);
        for (const int dealer : c.dealers) {
            if (dealer == 0)
                match.PassTicks(1);
            else
                GetService<MatchDamageService>()->DealDamage({match.players[dealer - 1], player, 60, {}});
        }
        // Even at 0 hit points or fewer the player is not yet killed, as the check waits for the
        // end of the tick.
        EXPECT_FALSE(player->IsKilled());
        match.PassTicks(1);
        EXPECT_EQ(player->IsKilled(), c.isKilled);
        EXPECT_EQ(player->HasComittedSuicide(), c.isSuicide);
        if (!c.isImmortal) continue;
        player->Heal(5);
        EXPECT_EQ(player->Hitpoints(), 5) << "what he lost below 0 is forgotten";
    }
}

TEST_F(DamageTest, BreaksOnlyWeakerActiveSpells) {
    // No ticks are wanted here, since just the existence of the active spell matters.
    const std::string active = "ActiveSpellEffectDefinition", noTick = ", 'effectCount': 0";
    for (const char* hit : {"{'type': 'DamageSpellEffectDefinition'}",
                            "{'type': 'NonDamageAllPlayersTargetSpellEffectDefinition', 'impactDelay': 0}"}) {
        // A hit of power 10 leaves an active spell of equal power alone and breaks one of 9. The
        // second activation has to replace the first, which survived its hit and would otherwise
        // still be found.
        for (const int power : {10, 9}) {
            ActivateForOpponent(active, noTick, power);
            RunEffect(hit, NewCast({opponent}, 10));
            EXPECT_EQ(HasActiveSpell(opponent), power == 10) << hit;
        }
    }
    ActivateForOpponent(active, noTick, 1);
    Hurt(player, opponent, 50);
    EXPECT_TRUE(HasActiveSpell(opponent)) << "only spells break it";
}

TEST_F(DamageTest, IsBlockedByShields) {
    // Each trigger reports by name, so the listener below can tell who was told what and with
    // which power.
    Spell('S', Entry("OnBlock", "ExistingTargets", "block") + "," + Entry("OnBlocked", "ExistingTargets", "blocked") +
                   "," + Entry("OnHit", "ExistingTargets", "hit"));
    std::string happened;
    engine::The<TestSpellEffect::Listener>() = [&](const std::string& name, SpellCastVO& cast) {
        happened += name + " " + std::to_string(cast.targets.at(0).player->MatchPlayerId()) + " with " +
                    std::to_string(cast.castPower.power) + ", ";
    };
    const auto cast = [&](QuintaraPlayer* caster, int power) -> SpellCastVO& {
        return NewCast({opponent}, power, caster, 'S');
    };
    // In this mode the OnBlock effects get the blocked power as their own, as in "block 1 with
    // 15".
    const std::string shield =
        "{'type': 'ActiveShieldSpellEffectDefinition', 'duration': 'Active', 'blockPowerMode': 'BlockedPower'}";
    const std::string damage = "{'type': 'DamageSpellEffectDefinition'}";

    SpellCastVO& shielding = cast(opponent, 20);
    RunEffect(shield, shielding);
    // Power 0 triggers nothing. 15 and 20 are both blocked in full, so a hit equal to the shield's
    // 20 does not break it.
    for (const int power : {0, 15, 20}) RunEffect(damage, cast(player, power));
    EXPECT_EQ(opponent->Hitpoints(), 100);
    EXPECT_EQ(happened, "block 1 with 15, blocked 2 with 15, block 1 with 20, blocked 2 with 20, ");
    // The shielding cast adds up what it blocked: 15 + 20 = 35.
    EXPECT_EQ(shielding.GetSpellCastParameter<int>(ESpellCastParameters::BLOCKED_DAMAGE), 35);
    SpellCastVO& thief = NewCast({player});
    // Hands the record of the last block to another cast, from which the effect below finds the
    // spell to spawn.
    thief.SetSpellCastParameter(
        ESpellCastParameters::HAS_BLOCKED,
        shielding.GetSpellCastParameter<const DamageBlockVO*>(ESpellCastParameters::HAS_BLOCKED));
    RunEffect("{'type': 'SpawnDynamicSpellSpellEffectDefinition', 'parameter': 'HAS_BLOCKED', 'source': 'Effect'}",
              thief);
    EXPECT_EQ(LettersOf(grid->GetEntries()), "S") << "the spell that was blocked";

    happened.clear();
    // Blocking goes by the damage of 5, while the blocked spell is still told its cast power of 1.
    RunEffect("{'type': 'SpecialLeveledFixedDamageEffectDefinition', 'damage': 5}", cast(player, 1));
    // 30 exceeds the shield by 10, and just those 10 are lost. Earlier blocks did not wear the
    // shield down. It breaks now, so the next 15 arrive in full.
    RunEffect(damage, cast(player, 30));
    EXPECT_EQ(opponent->Hitpoints(), 90);
    EXPECT_FALSE(HasActiveSpell(opponent));
    EXPECT_EQ(happened, "block 1 with 5, blocked 2 with 1, hit 2 with 30, ");
    RunEffect(damage, cast(player, 15));
    EXPECT_EQ(opponent->Hitpoints(), 75);
}

TEST_F(DamageTest, IsChangedByModifiers) {
    PercentualDamageModifier half(0.5f), less(-1);
    GetModel<MatchDamageModel>()->AddModifier(player, &half);
    // 10, 5 and 7 become 5, 2 and 4, since 2.5 goes down and 3.5 goes up.
    for (const int damage : {10, 5, 7}) Hurt(opponent, player, damage);  // halves are rounded to the even number
    EXPECT_EQ(player->Hitpoints(), 100 - 5 - 2 - 4);
    GetModel<MatchDamageModel>()->AddModifier(player, &less);
    // The negative modifier brings the damage to 0 but does not turn it into a heal, so 100 - 11 =
    // 89 stays.
    Hurt(opponent, player, 10);
    EXPECT_EQ(player->Hitpoints(), 89);
    EXPECT_EQ(FlatDamageModifier(3).Modify(10), 7);
    EXPECT_EQ(FlatDamageModifier(3).Modify(2), 0);
}

TEST_F(DamageTest, HealsPassTheirModifiersByPriority) {
    const FlatIncreaseHealModifier more(10);
    const FlatDecreaseHealModifier less(30, true);
    const BaseMultiplyHealModifier twice(2);
    const NegateHealModifier negate;
    const DisableHealModifier disable;
    // The clamping modifiers wrap another one, which therefore has to be declared before them and
    // outlive them.
    const DamageClampHealModifier atMost50(negate, std::nullopt, 50);
    const HealClampHealModifier twiceAtMost50(twice, std::nullopt, 50);
    const struct {
        int base;
        std::vector<const IHealModifier*> modifiers;
        // Priority decides, not the order of adding: 100 * 2 + 10 = 210 rather than 220. Clamping
        // the doubling to 50 gives 150, and a decrease of 30 on a heal of 20 turns the missing 10
        // into damage.
        int heal;
        std::vector<int> damage;
        // A negated or disabled heal still has its full value in heal, so whoever uses the result
        // has to look at this flag. Each negation adds its own damage entry, hence {50, 100} for
        // the clamped one and the plain one.
        bool isApplied;
    } cases[] = {
        {100, {}, 100, {}, true},
        {100, {&more, &twice}, 210, {}, true},
        {100, {&twiceAtMost50}, 150, {}, true},
        {20, {&less}, 0, {10}, true},
        {100, {&negate, &twice}, 200, {200}, false},
        {100, {&atMost50, &negate}, 100, {50, 100}, false},
        {100, {&disable}, 100, {}, false},
    };
    for (const auto& c : cases) {
        HealCalculationService service;
        for (const auto* modifier : c.modifiers) service.AddModifier(1, modifier);
        const HealValues values = service.CalculateHeal(1, c.base);
        EXPECT_EQ(values.heal, c.heal);
        EXPECT_EQ(values.damage, c.damage);
        EXPECT_EQ(values.applyHeal, c.isApplied);
    }

    opponent->SetHitpoints(50);
    // While negated, the heal of 10 costs 10 hit points. Removing the modifier takes the same
    // pointer that was added.
    GetSignal<AddHealEffectModifierSignal>().Dispatch(opponent, &negate);
    RunEffect("{'type': 'HealSpellEffectDefinition'}", NewCast({opponent}));
    EXPECT_EQ(opponent->Hitpoints(), 40);
    GetSignal<RemoveHealEffectModifierSignal>().Dispatch(opponent, &negate);
    RunEffect("{'type': 'HealSpellEffectDefinition'}", NewCast({opponent}));
    EXPECT_EQ(opponent->Hitpoints(), 50);
}

}
}
