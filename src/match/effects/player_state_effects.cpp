/*
 * Instant effects that heal players, set or swap their hit points, or change their maximum or
 * level. Each Execute reads the fields of its definition, works out an amount for each target of
 * the cast and passes it to a helper or straight to the player. Definitions are const while they
 * run, so whatever belongs to one cast stays in the cast or in local variables. Where an effect
 * changes the maximum or swaps hit points, it also asks for a kill check itself, after the change.
 */
#include "match/effects/classes.h"
#include "match/effects/effect_components.h"
#include "match/effects/effect_visuals.h"
#include "match/effects/power_providers.h"
#include "match/effects/spell_effect.h"
#include "match/effects/wrapping.h"
#include "match/engine/match_stage.h"
#include "match/players/match_mana.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"

// Effects that change the hit points or levels of players without a hit.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

class HealSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<HealSpellEffectDefinition>& d) {
        using D = HealSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&D::healVisualizer, &D::healAudio, &D::healPowerMultiplier, &D::staticHealPower>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const auto stage = GetService<IMatchStage>();
        stage->Show(healVisualizer, cast);
        stage->Play(healAudio);
        // The picture and the sound start once for each cast, but the power is worked out for each
        // target: its own power times the multiplier, plus the leveled static part.
        HealTargets(cast, LeveledPowerProvider(staticHealPower, healPowerMultiplier));
        return true;
    }

    PrefabVisualizer healVisualizer;
    SpellAudioDefinition healAudio;
    int healPowerMultiplier = 1;
    int staticHealPower = 0;
};

class HealLastDamageTakenSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<HealLastDamageTakenSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&HealLastDamageTakenSpellEffectDefinition::maxHeal>();
    }
    bool Execute(SpellCastVO& cast) const override {
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            // Null if no damage is on record for the player; the amount is then 0.
            const DamageResult* latest = GetModel<MatchDamageModel>()->GetLatestDamageResult(target.player, false);
            const int amount = latest ? latest->appliedDamage : 0;
            // Only a negative maxHeal lifts the cap, so 0 is a real one. After 120 damage, a
            // leveled cap of 80 heals 80, and -1 heals the full 120.
            Heal(cast, target.player, maxHeal < 0 ? amount : std::min(amount, Leveled(cast, maxHeal)));
        });
        return true;
    }

    int maxHeal = -1;  // negative: no cap
};

class HealLostEnergySpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<HealLostEnergySpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&HealLostEnergySpellEffectDefinition::healPercentage,
                    &HealLostEnergySpellEffectDefinition::scaledHealCap>();
    }
    bool Execute(SpellCastVO& cast) const override {
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            const int lost = target.player->MaxHitpoints() - target.player->Hitpoints();
            // Multiplies before it divides, since healPercentage / 100 alone would be 0 in
            // integers. At 400 of 1000 hit points, 50 percent of the lost 600 gives 300; at 100 of
            // 1000 it gives 450, which a leveled cap of 350 cuts to 350.
            const int amount = std::min(Times(lost, healPercentage) / 100, Leveled(cast, scaledHealCap));
            // A player who lost nothing, or so little that the share rounds down to 0, gets no
            // heal at all rather than one of 0.
            if (amount > 0) Heal(cast, target.player, amount);
        });
        return true;
    }

    int healPercentage = 50;
    int scaledHealCap = 350;
};

class RestoreHealthSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<RestoreHealthSpellEffectDefinition>& d) {
        using D = RestoreHealthSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::healVisualizer, &D::healAudio, &D::isHeal>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const auto stage = GetService<IMatchStage>();
        stage->Show(healVisualizer, cast);
        stage->Play(healAudio);
        // Both branches aim at the full maximum. The first goes through Heal, and the second
        // changes the hit points directly.
        if (isHeal) {
            HealTargets(cast, MissingTargetHealthPowerProvider());
            return true;
        }
        ForEachTarget(cast, [](const SpellCastTargetVO& target) {
            ModifyHitpoints(target.player, target.player->MaxHitpoints() - target.player->Hitpoints());
        });
        return true;
    }

    PrefabVisualizer healVisualizer;
    SpellAudioDefinition healAudio;
    bool isHeal = false;  // if false, heal modifiers don't apply
};

// Brings the hit points of each target to a share of his maximum.
class SetHitpointsSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SetHitpointsSpellEffectDefinition>& d) {
        using D = SetHitpointsSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&D::doHandleAsDamage, &D::hitpointPercentage, &D::staticDelta, &D::maxDelta>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // The largest int stands for no cap because its negative still fits into an int, which the
        // clamp below needs. A leveled cap must not be negative, or the bounds of that clamp would
        // be reversed.
        const int cap = maxDelta > 0 ? Leveled(cast, maxDelta) : std::numeric_limits<int>::max();
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            const int maximum = target.player->MaxHitpoints();
            // With a maximum of 700 and 50 percent, the share is 350. A player with 500 hit points
            // then gets a delta of -150, and one with 200 gets +150. A negative percentage with a
            // staticDelta of -100 aims at 100 below the maximum.
            const int share = hitpointPercentage < 0 ? maximum : Times(maximum, hitpointPercentage) / 100;
            // At least 1, because a share of the last hit point rounds down to 0.
            const int wanted = std::max(Plus(share, staticDelta), 1);
            // The cap holds in both directions: with a cap of 100, the -150 becomes -100, and the
            // target stops short of the wanted value.
            const int delta = std::clamp(wanted - target.player->Hitpoints(), -cap, cap);
            // Damage and heals take positive amounts, hence the sign change for damage. A delta of
            // 0 causes neither.
            if (!doHandleAsDamage)
                ModifyHitpoints(target.player, delta);
            else if (delta < 0)
                DealDamage(cast, target.player, -delta);
            else if (delta > 0)
                Heal(cast, target.player, delta);
        });
        return true;
    }

    bool doHandleAsDamage = true;  // if false, modifiers don't apply
    int hitpointPercentage = 50;   // negative: the whole maximum
    int staticDelta = 0;
    int maxDelta = -1;  // below 1: no cap
};

class ChangeMaxHpSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ChangeMaxHpSpellEffectDefinition>& d) {
        using D = ChangeMaxHpSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&D::leveledStaticModifier, &D::spellPowerDivisor, &D::limitToOverhealing>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const int power = cast.castPower.power;
        // A divisor below 1 switches this part off, which also keeps out a division by zero. A
        // power of 300 with a divisor of 4 adds 75.
        const int share = spellPowerDivisor >= 1 ? power / spellPowerDivisor : 0;
        const int change = Plus(Leveled(cast, leveledStaticModifier), share);
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            QuintaraPlayer& player = *target.player;
            // The power left over once the missing hit points are filled. At 650 of 800, a power
            // of 200 leaves 50, so a change of 100 is cut to 50. A power of 100 leaves nothing,
            // and the maximum stays as it is. A negative change is below this limit anyway and
            // passes unaltered.
            const int overhealing = std::max(Plus(power, player.Hitpoints() - player.MaxHitpoints()), 0);
            const int delta = limitToOverhealing ? std::min(change, overhealing) : change;
            if (delta == 0) return;
            player.ChangeMaxHp(delta);
            GetSignal<RegisterKillCheckSignal>().Dispatch(&player);  // the player may have no hit points left
        });
        return true;
    }

    int leveledStaticModifier = 0;
    int spellPowerDivisor = 0;
    // If true, the maximum grows at most by the surplus of the cast's power over the missing hit points.
    bool limitToOverhealing = false;
};

class ChangePlayerLevelSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ChangePlayerLevelSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&ChangePlayerLevelSpellEffectDefinition::levelDelta,
                    &ChangePlayerLevelSpellEffectDefinition::depleteChargeBar>();
    }
    bool Execute(SpellCastVO& cast) const override {
        if (!core::GlobalContext::Services().HasBinding<PlayerLevelService>()) return true;  // a mode without levels
        const int maximalLevel = GetService<PlayerLevelService>()->GetMaximalPlayerLevel();
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            // A player at level 9 of 10 with a levelDelta of 3 ends at 10. A negative delta stops
            // at level 1.
            target.player->SetLevel(std::clamp(target.player->Level() + levelDelta, 1, maximalLevel));
            if (!depleteChargeBar) return;
            // Takes away as much as the player has after the level change. This happens even if
            // the clamp left the level as it was.
            GetService<MatchManaService>()->ApplyManaChange(target.player, -target.player->XP());
        });
        return true;
    }

    int levelDelta = 0;
    bool depleteChargeBar = false;
};

// The target and his opponent swap hit points. Each gives at most `maxEnergy`.
class SwapEnergyEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SwapEnergyEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&SwapEnergyEffectDefinition::maxEnergy>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const int cap = Leveled(cast, maxEnergy);
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            QuintaraPlayer* opponent = GetService<PlayerService>()->GetOpponent(target.player);
            if (!opponent) return;
            // With a cap of 200, an opponent at 500 gives 200 and a target at 50 gives 50, so the
            // gain is 150. If both are below the cap, they swap completely. A negative gain means
            // that the target loses. It is worked out once, before either player changes, so that
            // one side loses exactly what is asked for the other.
            const int gain = std::min(opponent->Hitpoints(), cap) - std::min(target.player->Hitpoints(), cap);
            opponent->AdjustHitpoints(-gain);
            target.player->AdjustHitpoints(gain);
            // The checks wait until both players are adjusted, because either may have received 0
            // hit points from the other.
            GetSignal<RegisterKillCheckSignal>().Dispatch(opponent);
            GetSignal<RegisterKillCheckSignal>().Dispatch(target.player);
        });
        return true;
    }

    int maxEnergy = 0;
};

}

// The classes above are local to this file, so this function is the only way for the engine to
// learn of them. A new effect must be added to a list here.
void RegisterPlayerStateEffects() {
    engine::Classes::Register<HealSpellEffectDefinition, HealLastDamageTakenSpellEffectDefinition,
                              HealLostEnergySpellEffectDefinition, RestoreHealthSpellEffectDefinition>();
    engine::Classes::Register<SetHitpointsSpellEffectDefinition, ChangeMaxHpSpellEffectDefinition,
                              ChangePlayerLevelSpellEffectDefinition, SwapEnergyEffectDefinition>();
}

}
