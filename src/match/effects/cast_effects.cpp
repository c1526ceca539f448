/*
 * Supplies spell effects that rewrite a running cast, act on the active spells or experience of
 * its targets, or start further casts. Most run in one step through `Execute`, whose result tells
 * whether the effect succeeded; cancelling an active spell instead builds a sequence with a delay.
 * The cast is the shared state: a change to its power, targets or effect proxy is what later
 * effects of the same cast work with. Nothing here can be named by data until
 * `RegisterCastEffects` has run.
 */
#include "core/pools/list_pool.h"
#include "match/effects/classes.h"
#include "match/effects/effect_components.h"
#include "match/effects/effect_flow.h"
#include "match/effects/spell_power_modifiers.h"
#include "match/effects/wrapping.h"
#include "match/engine/match_stage.h"
#include "match/engine/match_state_model.h"
#include "match/players/match_mana.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "match/spells/target_selectors.h"

// Effects that change casts and active spells, or create new casts.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

// Changes the power of all casts of this spell. `modify` maps the old power to the new one.
template<class Function> void ModifyCasts(SpellCastVO& cast, Function modify) {
    // Covers all casts of the spell entity, not just the one passed in. `modify` gets each cast's
    // own power, so the casts may end with different powers.
    for (SpellCastVO* each : cast.spellEntity->CastVos()) {
        each->castPower.power = modify(each->castPower.power);
        // Each target holds its own copy of the power, which effects such as
        // `FactorDamageSpellEffectDefinition` read. Without this line they would go on using the
        // old value.
        for (auto& target : each->targets) target.power = each->castPower.power;
    }
    // Sent once, after the loop, so that listeners find all casts already changed.
    GetSignal<SpellCastModifiedSignal>().Dispatch(cast);
}

// Multiplies the power, then adds the increase. With a leveled increase of 5,
// `multiplyBySpellLength` set, a chain of 4 and a multiplier of 2, a power of 30 becomes 30 * 2 +
// 5 * 4 = 80.
class ModifyCastPowerSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ModifyCastPowerSpellEffectDefinition>& d) {
        using D = ModifyCastPowerSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::flatIncrease, &D::multiplier, &D::multiplyBySpellLength>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // Worked out once from the executing cast, so all casts of the spell get the same
        // increase.
        const int increase = Times(Leveled(cast, flatIncrease), multiplyBySpellLength ? cast.spellLength : 1);
        ModifyCasts(cast, [&](int power) { return Plus(Times(power, multiplier), increase); });
        return true;
    }

    int flatIncrease = 0;
    // 1 keeps the old power, and 0 leaves only the increase.
    int multiplier = 1;
    bool multiplyBySpellLength = false;  // whether the increase is multiplied by the length of the chain
};

// Replaces the power by the damage that a shield has blocked. The old power is ignored, so all
// casts of the spell end with the same power.
class BlockedDamageAsPowerSpellEffectDefinition
    : public FieldlessSpellEffect<BlockedDamageAsPowerSpellEffectDefinition> {
public:
    bool Execute(SpellCastVO& cast) const override {
        // The amount is taken from the parameters of the cast, not from the damage model, so
        // whatever starts this cast has to supply it.
        const int blocked = cast.GetSpellCastParameter<int>(ESpellCastParameters::BLOCKED_DAMAGE);
        ModifyCasts(cast, [blocked](int) { return blocked; });
        return true;
    }
};

class ChangeTaretSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ChangeTaretSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&ChangeTaretSpellEffectDefinition::newTarget>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // Without a selector the cast keeps its targets and the effect still succeeds.
        if (newTarget) ChangeTargets(cast, *newTarget);
        return true;
    }

    const ASpellTargetSelectorDefinition* newTarget = nullptr;
};

// Creates a separate cast for the selected players, and leaves the original cast unchanged.
class TargetSelectorSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<TargetSelectorSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&TargetSelectorSpellEffectDefinition::targetSelector>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // Only the clone is redirected. Data must set `targetSelector`, as there is no null case
        // here, unlike for `newTarget` above.
        ChangeTargets(*cast.Clone(false), *targetSelector);
        return true;
    }

    const ASpellTargetSelectorDefinition* targetSelector = nullptr;
};

class ChangeEffectProxySpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ChangeEffectProxySpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&ChangeEffectProxySpellEffectDefinition::newTarget>();
    }
    bool Execute(SpellCastVO& cast) const override {
        if (!newTarget) return true;
        core::PooledList<QuintaraPlayer*> players;
        newTarget->SelectTargets(cast, players);
        // Only the first selected player counts. If none is selected, the old proxy stays, and the
        // effect succeeds all the same.
        if (!players.empty()) cast.effectProxy = players.front();
        return true;
    }

    const ASpellTargetSelectorDefinition* newTarget = nullptr;
};

class CancelActiveSpellSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<CancelActiveSpellSpellEffectDefinition>& d) {
        d.Base<ASpellEffectDefinition>()
            .Fields<&CancelActiveSpellSpellEffectDefinition::delayTicks,
                    &CancelActiveSpellSpellEffectDefinition::reason>();
    }
    ASpellEffect* GetEffect() const override {
        // The second step captures nothing and gets the cast as its argument, so it needs no state
        // kept over the delay.
        return Sequence({Delay(delayTicks), Do([](SpellCastVO& cast) {
                             ForEachTarget(cast, [](const SpellCastTargetVO& target) {
                                 // One signal for each target. The effect only asks for the
                                 // cancellation and doesn't learn whether the target had an active
                                 // spell.
                                 GetSignal<CancelActiveSpellEffectSignal>().Dispatch(
                                     {target.player, CancelActiveSpellReason::SPELL_EFFECT});
                             });
                         })});
    }

    int delayTicks = -1;
    // A note of designers; the code always uses SPELL_EFFECT.
    CancelActiveSpellReason reason = CancelActiveSpellReason::UNDEFINED;
};

class ChargeSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ChargeSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&ChargeSpellEffectDefinition::chargeAmount, &ChargeSpellEffectDefinition::capToLevelUp>();
    }
    bool Execute(SpellCastVO& cast) const override {
        ForEachTarget(cast, [this](const SpellCastTargetVO& target) {
            // Read for each target just before charging. With a `chargeAmount` of 5 and 3 missing,
            // a capped charge gives 3 and an uncapped one 5.
            const int missing = target.player->GetRemainingRequiredXpForLevelUp();
            GetService<MatchManaService>()->ModifyMana(target.player,
                                                       capToLevelUp ? std::min(chargeAmount, missing) : chargeAmount);
        });
        return true;
    }

    int chargeAmount = 1;
    bool capToLevelUp = false;  // if true, surplus experience is dropped at a level-up
};

// A spell that an effect has cast again. It cannot clone other spells, because two such spells would clone each other
// forever.
class RepeatedSpellEntity : public SpellEntity {
public:
    using SpellEntity::SpellEntity;
};

// Casts the latest spell of the match, other than this one, again for this caster.
class CloneLastSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<CloneLastSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&CloneLastSpellEffectDefinition::cloneAudio>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // Played before the checks below, so it is heard even if nothing is cloned.
        GetService<IMatchStage>()->Play(cloneAudio);
        const SpellCastVO* last = FindLastOther(cast);
        // If two spells clone each other, the first clone is created as a `RepeatedSpellEntity`,
        // and its own attempt to clone ends here.
        if (!last || dynamic_cast<const RepeatedSpellEntity*>(cast.spellEntity)) return false;
        // Power, length and level flag come from the old cast, but the caster and the turn are the
        // current ones.
        auto* copy = MakeInMatch<SpellCastVO>(last->card, cast.caster, GetModel<MatchStateModel>()->currentTurn, 0,
                                              last->castPower, last->spellLength, last->hasModifiedLevel);
        // The type of this entity is what the check above recognises. It must be attached before
        // the signal activates the copy.
        copy->spellEntity = MakeInMatch<RepeatedSpellEntity>(copy, last->Spell()->sequence->effectEntries);
        GetSignal<ActivateSpellSignal>().Dispatch(*copy);
        return true;
    }

    SpellAudioDefinition cloneAudio;

private:
    static const SpellCastVO* FindLastOther(const SpellCastVO& cast) {
        const auto& history = GetModel<MatchCastModel>()->castHistory;
        // Searches from the newest cast backwards and compares spells, not casts, so this cast and
        // earlier casts of the same spell are skipped. In a history of A, B, C, C, a cast of C
        // finds B.
        const auto found = std::find_if(history.rbegin(), history.rend(),
                                        [&](const SpellCastVO* past) { return *past->Spell() != *cast.Spell(); });
        return found == history.rend() ? nullptr : *found;
    }
};

// Succeeds if a modifier of this kind, on the first card of the chain, has changed the power.
class CheckSpellPowerModifierSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<CheckSpellPowerModifierSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&CheckSpellPowerModifierSpellEffectDefinition::modifier,
                    &CheckSpellPowerModifierSpellEffectDefinition::mode>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // Index 0 is the first card. The definition itself decides whether it has made a given
        // modifier, since the cast stores only the modifiers.
        return cast.castPower.HasBeenModifiedByEntry(
            mode, 0, [this](const ISpellPowerModifier& each) { return modifier->HasMade(each); });
    }

    const ASpellPowerModifierDefinition* modifier = nullptr;
    ESpellPowerModifierModes mode = ESpellPowerModifierModes::SpellPower;
};

}

// The classes above are local to this source file, so a new effect must be added to one of these
// lists before data can name it. `RepeatedSpellEntity` is absent because only code creates it.
void RegisterCastEffects() {
    engine::Classes::Register<ModifyCastPowerSpellEffectDefinition, BlockedDamageAsPowerSpellEffectDefinition,
                              ChangeTaretSpellEffectDefinition, TargetSelectorSpellEffectDefinition,
                              ChangeEffectProxySpellEffectDefinition, CancelActiveSpellSpellEffectDefinition>();
    engine::Classes::Register<ChargeSpellEffectDefinition, CloneLastSpellEffectDefinition,
                              CheckSpellPowerModifierSpellEffectDefinition>();
}

}
