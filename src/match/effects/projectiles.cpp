/*
 * Lets spells hit their targets after a delay, with or without damage. For projectiles, a
 * definition creates an effect that starts the pictures, enters the flight in ProjectileModel and
 * schedules its own arrival; on arrival it leaves the model and hits each target with a separate
 * copy of the cast. Effects on all players instead run a sequence of showing, waiting and hitting
 * the whole cast at once. In both, the subclass decides what a hit does. Hits without damage
 * handle shields and the breaking of active spells here.
 */
#include "match/effects/projectile_model.h"

#include "match/effects/classes.h"
#include "match/effects/effect_components.h"
#include "match/effects/effect_flow.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_stage.h"
#include "match/spells/active_spells.h"
#include "match/spells/spell_durations.h"

// Effects that hit their targets some ticks after the cast. The rules count the ticks; the visual effects only follow.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

// Only a shield that is at least as strong as the hit blocks it.
bool BlockHit(SpellCastVO& cast, const SpellCastTargetVO& target) {
    const ActiveShield* shield = GetModel<ShieldModel>()->GetStrongestShield(target.player);
    // It is all or nothing: against a hit of 300, a shield of 300 blocks and one of 250 lets the
    // full hit through, without any event.
    if (!shield || shield->GetShieldPower() < target.power) return false;
    const DealDamageVO damage{cast.caster, target.player, target.power, DamageSource::OfSpell(*cast.card, false)};
    const DamageBlockVO* block = MakeInMatch<DamageBlockVO>(
        damage, target.power, target.power, GetService<MatchDamageService>()->NormalizeDamage(target.power));
    // The trigger comes first, then the mark on the cast, then the signal. All of it concerns the
    // cast that was passed in, not the copy that HitTargets makes.
    cast.spellEntity->FireTrigger(ESpellEffectTriggers::OnBlocked, cast, block);
    cast.SetSpellCastParameter(ESpellCastParameters::WAS_BLOCKED_ONCE, true);
    GetSignal<SpellBlockedSignal>().Dispatch(*block);
    return true;
}

// Hits the targets without damage. Shields can block such a hit, and it can break active spells.
void HitTargets(SpellCastVO& cast) {
    ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
        auto* result = MakeInMatch<NonDamageHitResult>(target.power, target.power, target.player, cast.caster);
        // The triggers below get a copy of the cast with this target, so that what they start
        // doesn't act on the other targets of the original.
        SpellCastVO& hit = *cast.Clone(false);
        hit.AddTarget(target.player);
        // Leaves only the lambda: the other targets are still hit. A blocked hit neither breaks a
        // spell nor fires OnNonDamageHit.
        if (BlockHit(cast, target)) return;
        if (GetService<MatchDamageService>()->BreaksActiveSpell(target.player, target.power)) {
            // Set before the signal and the triggers, because they all receive this result.
            result->activeSpellBroken = true;
            GetSignal<CancelActiveSpellEffectSignal>().Dispatch(
                {target.player, CancelActiveSpellReason::PROJECTILE, result});
            cast.spellEntity->FireTrigger(ESpellEffectTriggers::OnSpellBroken, hit, result);
        }
        // Fired for each hit that isn't blocked, whether or not it broke a spell; in that case it
        // follows OnSpellBroken.
        cast.spellEntity->FireTrigger(ESpellEffectTriggers::OnNonDamageHit, hit, result);
    });
}

// The shared part of projectile spells: speed and pictures. The definition serves many casts and
// stays const, so the state of a flight lives in the effect that GetEffect creates. Subclasses
// only say what happens on a hit.
class AProjectileSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<AProjectileSpellEffectDefinition>& d) {
        using D = AProjectileSpellEffectDefinition;
        d.Base<ASpellEffectDefinition>().Fields<&D::flySpeed, &D::impactVisualizer, &D::projectileVisualizer>();
    }
    ASpellEffect* GetEffect() const override;
    virtual void Hit(SpellCastVO& cast) const = 0;  // called for each hit, with a cast that has only this target

    ESpellExecutionSpeeds flySpeed = ESpellExecutionSpeeds::Normal;
    PrefabVisualizer impactVisualizer;
    ProjectileVisualizer projectileVisualizer;
};

// One launch, from start to impact. It keeps the address of the cast between OnExecute and
// OnArrived, so the cast, the definition and this effect must all outlive the flight.
class ProjectileSpawnerSpellEffect : public ASpellEffect {
public:
    explicit ProjectileSpawnerSpellEffect(const AProjectileSpellEffectDefinition& definition)
        : definition(definition) {}

protected:
    void OnExecute(SpellCastVO& newCast) override {
        cast = &newCast;
        // One duration for all targets, so that they are hit in the same tick however far the
        // pictures travel.
        const int flyTicks = GetService<SpellDurationService>()->GetExecutionTicks(definition.flySpeed);
        for (const auto& target : cast->targets) {
            picture = GetService<IMatchStage>()->Fire(definition.projectileVisualizer, cast->effectProxy, target.player,
                                                      flyTicks);
        }
        // One entry for the whole cast, not one for each target. The address of the cast is the
        // key by which OnArrived removes it.
        GetModel<ProjectileModel>()->Add(*cast, GetModel<MatchStateModel>()->currentTick, flyTicks);
        GetService<MatchTickService>()->DelayCall(flyTicks,
                                                  engine::Bind<&ProjectileSpawnerSpellEffect::OnArrived>(this));
    }

private:
    void OnArrived() {
        // Removed before the hits, so that whatever they set off no longer finds this projectile
        // in flight.
        GetModel<ProjectileModel>()->Remove(*cast);
        const auto stage = GetService<IMatchStage>();
        ForEachTarget(*cast, [&](const SpellCastTargetVO& target) {
            // Each target gets its own copy, which also allows the effectProxy to be the target
            // without changing that of the original cast.
            SpellCastVO& hit = *cast->Clone(false);
            hit.AddTarget(target.player);
            hit.effectProxy = target.player;
            stage->Show(definition.impactVisualizer, hit);
            definition.Hit(hit);
        });
        stage->Stop(picture);
        if (!cast->targets.empty()) FinishExecution();  // without targets the effect never finishes
    }

    const AProjectileSpellEffectDefinition& definition;
    SpellCastVO* cast = nullptr;
    IMatchStage::Handle picture = IMatchStage::Handle::None;  // the last one, if there are several
};

// Defined here because it needs the complete effect class, which in turn uses the definition.
ASpellEffect* AProjectileSpellEffectDefinition::GetEffect() const {
    return MakeInMatch<ProjectileSpawnerSpellEffect>(*this);
}

class ProjectileSpellEffectDefinition
    : public engine::WithoutFields<ProjectileSpellEffectDefinition, AProjectileSpellEffectDefinition> {
public:
    void Hit(SpellCastVO& cast) const override { DamageTargets(cast); }
};

class NonDamageProjectileSpellEffectDefinition
    : public engine::WithoutFields<NonDamageProjectileSpellEffectDefinition, AProjectileSpellEffectDefinition> {
public:
    void Hit(SpellCastVO& cast) const override { HitTargets(cast); }
};

class MultipleProjectileSpellEffectDefinition : public ProjectileSpellEffectDefinition {
public:
    static void Describe(engine::Description<MultipleProjectileSpellEffectDefinition>& d) {
        using D = MultipleProjectileSpellEffectDefinition;
        d.Base<ProjectileSpellEffectDefinition>()
            .Fields<&D::projectileCount, &D::intervalTicks, &D::modifier, &D::additionalProjectilePreloadCount>();
    }
    ASpellEffect* GetEffect() const override {
        // Passes a factory, not one effect, because a ProjectileSpawnerSpellEffect holds the cast
        // and picture of a single flight. The call must name the base class: a plain GetEffect()
        // would be dispatched to this override again and never end.
        return Repeat([this] { return ProjectileSpellEffectDefinition::GetEffect(); },
                      {projectileCount, intervalTicks, modifier});
    }

    int projectileCount = 0;
    int intervalTicks = 0;
    const ADynamicRepeatCountDefinition* modifier = nullptr;
    int additionalProjectilePreloadCount = 0;  // a note of designers; the loader uses the preloads of the spell
};

// One effect that covers all targets at once.
class AllPlayersTargetSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<AllPlayersTargetSpellEffectDefinition>& d) {
        using D = AllPlayersTargetSpellEffectDefinition;
        d.Base<ASpellEffectDefinition>()
            .Fields<&D::applyVisualizer, &D::impactDelay, &D::activeSpellAudioProvider, &D::impactAudioProvider>();
    }
    ASpellEffect* GetEffect() const override {
        struct Shown {
            IMatchStage::Handle picture, sound;
        };
        // Carries the handles from the first step to the last. It is made anew in each GetEffect,
        // since fields of the shared definition would mix up casts that overlap.
        auto* shown = MakeInMatch<Shown>();
        return Sequence({Do([this, shown](SpellCastVO& cast) {
                             const auto stage = GetService<IMatchStage>();
                             *shown = {stage->Show(applyVisualizer, cast), stage->Play(activeSpellAudioProvider)};
                         }),
                         Delay(impactDelay), Do([this, shown](SpellCastVO& cast) {
                             const auto stage = GetService<IMatchStage>();
                             // Only a repeating sound has to be stopped by hand.
                             if (activeSpellAudioProvider.repeat) stage->Stop(shown->sound);
                             stage->Play(impactAudioProvider);
                             stage->Stop(shown->picture);
                             // The result of the hit becomes that of the step.
                             return Hit(cast);
                         })});
    }
    virtual bool Hit(SpellCastVO& cast) const { return DamageTargets(cast); }

    PrefabVisualizer applyVisualizer;
    int impactDelay = 4;  // in ticks
    SpellAudioDefinition activeSpellAudioProvider, impactAudioProvider;
};

class NonDamageAllPlayersTargetSpellEffectDefinition
    : public engine::WithoutFields<NonDamageAllPlayersTargetSpellEffectDefinition,
                                   AllPlayersTargetSpellEffectDefinition> {
public:
    // HitTargets reports no result, so this step counts as successful even if shields blocked
    // every hit.
    bool Hit(SpellCastVO& cast) const override {
        HitTargets(cast);
        return true;
    }
};

}

// AProjectileSpellEffectDefinition is missing from the list because it is abstract and can't be
// created.
void RegisterProjectiles() {
    engine::Classes::Register<ProjectileSpellEffectDefinition, NonDamageProjectileSpellEffectDefinition,
                              MultipleProjectileSpellEffectDefinition, AllPlayersTargetSpellEffectDefinition,
                              NonDamageAllPlayersTargetSpellEffectDefinition>();
}

}
