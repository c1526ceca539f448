/*
 * Implements effects that deal damage, react to it, or choose a follow-up by comparing hit points.
 * Most compute an amount for each target and leave the dealing to `DamageTargets`, whose result
 * becomes their success. Some read earlier damage, either from the trigger data of the cast or
 * from `MatchDamageModel`. The hit point branches work differently: their definition creates an
 * effect object that starts follow-up effects and finishes only when all of them have.
 */
#include "match/effects/classes.h"
#include "match/effects/destruction.h"
#include "match/effects/effect_components.h"
#include "match/effects/effect_visuals.h"
#include "match/effects/spell_effect.h"
#include "match/effects/wrapping.h"
#include "match/engine/match_stage.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/players/mana_definition.h"
#include "match/players/player_model.h"
#include "match/spells/token_definition.h"

// Effects that deal damage, and effects that depend on damage or hit points.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;

namespace {

// Shows the visuals and plays the audio, then leaves the damage to `Damage`. A subclass overrides
// only that function to change the amount and keeps the rest.
class DamageSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<DamageSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&DamageSpellEffectDefinition::damageVisualizer, &DamageSpellEffectDefinition::hitAudio>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const auto stage = GetService<IMatchStage>();
        // Shown before the damage is dealt, and so even if no target takes any.
        stage->Show(damageVisualizer, cast);
        stage->Play(hitAudio);
        return Damage(cast);
    }
    virtual bool Damage(SpellCastVO& cast) const { return DamageTargets(cast); }

    PrefabVisualizer damageVisualizer;
    SpellAudioDefinition hitAudio;
};

// The share is taken from the hit points that each target has left, so repeated hits get weaker.
// At 30 percent, a target with 45 hit points takes 45 * 30 / 100 = 13, as the division drops the
// remainder, and one with 3 takes 0.
class SpecialRelativeDamageSpellEffectDefinition : public DamageSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpecialRelativeDamageSpellEffectDefinition>& d) {
        d.Base<DamageSpellEffectDefinition>()
            .Fields<&SpecialRelativeDamageSpellEffectDefinition::percentage,
                    &SpecialRelativeDamageSpellEffectDefinition::doTriggerOnHit>();
    }
    bool Damage(SpellCastVO& cast) const override {
        // Multiplies before dividing by 100, because dividing the percentage first would give 0
        // for anything below 100.
        return DamageTargets(
            cast,
            [this](const SpellCastTargetVO& target) { return Times(target.player->Hitpoints(), percentage) / 100; },
            {.doTriggerOnHit = doTriggerOnHit});
    }

    int percentage = 0;  // of the target's current hit points
    bool doTriggerOnHit = false;
};

// Scales the power stored for each target, not that of the cast, so targets with different powers
// take different damage. A power of 12 with a factor of 3 deals 36.
class FactorDamageSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<FactorDamageSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&FactorDamageSpellEffectDefinition::damageVisualizer,
                    &FactorDamageSpellEffectDefinition::damageFactor>();
    }
    bool Execute(SpellCastVO& cast) const override {
        GetService<IMatchStage>()->Show(damageVisualizer, cast);
        return DamageTargets(cast,
                             [this](const SpellCastTargetVO& target) { return Times(target.power, damageFactor); });
    }

    PrefabVisualizer damageVisualizer;
    int damageFactor = 1;
};

// Takes the same leveled amount from each target, either as regular damage or by lowering the hit
// points directly.
class SpecialLeveledFixedDamageEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpecialLeveledFixedDamageEffectDefinition>& d) {
        using D = SpecialLeveledFixedDamageEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::damage, &D::doTriggerOnHit, &D::doHandleAsDamage>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const int amount = Leveled(cast, damage);
        if (doHandleAsDamage) {
            return DamageTargets(cast, [amount](const SpellCastTargetVO&) { return amount; },
                                 {.doTriggerOnHit = doTriggerOnHit});
        }
        // `doTriggerOnHit` has no influence from here on, as `DamageTargets` is not involved.
        bool hasTakenAny = false;
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            // Limited to what the target has left: an amount of 50 takes 20 from a target with 20
            // hit points.
            const int taken = std::min(amount, target.player->Hitpoints());
            // Leaves only the lambda, so the remaining targets are still handled. A target without
            // hit points doesn't count as a success.
            if (taken < 1) return;
            ModifyHitpoints(target.player, -taken);
            hasTakenAny = true;
        });
        return hasTakenAny;
    }

    int damage = 0;
    bool doTriggerOnHit = true;
    bool doHandleAsDamage = true;  // if false, it can't be blocked or modified
};

// The damage equals the hit points that the caster has at the moment when the amount for a target
// is asked for.
class SpecialEnergyBasedDamageEffectDefinition : public FieldlessSpellEffect<SpecialEnergyBasedDamageEffectDefinition> {
public:
    bool Execute(SpellCastVO& cast) const override {
        return DamageTargets(cast, [&](const SpellCastTargetVO&) { return cast.caster->Hitpoints(); });
    }
};

// Deals as much damage as the caster received last.
class SpecialDamageRevengeEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpecialDamageRevengeEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&SpecialDamageRevengeEffectDefinition::damageCap>();
    }
    bool Execute(SpellCastVO& cast) const override {
        return DamageTargets(cast, [&](const SpellCastTargetVO&) {
            // `false` also accepts a stored hit that found no hit points left to take. Hits that
            // modifiers reduced to 0 are not in the model, so the search passes over them to an
            // older one.
            const DamageResult* latest = GetModel<MatchDamageModel>()->GetLatestDamageResult(cast.caster, false);
            if (!latest) return 0;
            // Uses the applied damage, which may exceed what the caster lost. After a hit of 40, a
            // leveled cap of 25 deals 25, and a `damageCap` of 0 deals the full 40.
            return damageCap < 1 ? latest->appliedDamage : std::min(latest->appliedDamage, Leveled(cast, damageCap));
        });
    }

    int damageCap = 0;  // below 1: no cap
};

// Deals damage for each matching token on the target's own grid, so targets may take different
// amounts. With a leveled damage of 5 and 3 tokens it is 15.
class SpecialDamageTokenBasedEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpecialDamageTokenBasedEffectDefinition>& d) {
        using D = SpecialDamageTokenBasedEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>().Fields<&D::damage, &D::token, &D::isDamageBlockable>();
    }
    bool Execute(SpellCastVO& cast) const override {
        return DamageTargets(cast,
                             [&](const SpellCastTargetVO& target) {
                                 // Computing the amount has a side effect, because `UseTokens`
                                 // also notifies the tokens it counts. Evaluating it again for the
                                 // same target would notify them again.
                                 return Times(Leveled(cast, damage), UseTokens(GridOf(target.player)));
                             },
                             {.isBlockable = isDamageBlockable});
    }

    int damage = 0;                          // for each token on the grid of the target
    const TokenDefinition* token = nullptr;  // null: any
    bool isDamageBlockable = true;

private:
    int UseTokens(const GameGrid& grid) const {
        int count = 0;
        for (auto* used : GetSpecificAttachments<TokenEntryAttachment>(grid)) {
            // Compares definitions by value. Tokens of another kind are neither counted nor
            // notified.
            if (token && *used->Definition() != *token) continue;
            // Tells the token that an effect has used it. It is counted whatever the listeners do.
            used->InteractionEventDispatcher.UsedByEffectSignal.Dispatch();
            ++count;
        }
        return count;
    }
};

// Repeats the damage that triggered this effect.
class MirrorDamageSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    enum class DealerTypes { Caster, OriginalDamageDealer };

    static void Describe(engine::Description<MirrorDamageSpellEffectDefinition>& d) {
        using D = MirrorDamageSpellEffectDefinition;
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&D::multiplier, &D::isBlockable, &D::damageDealer, &D::damageCap, &D::visualizer>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // Read once before any damage is dealt, so all targets get the same amount.
        const int mirrored = GetMirroredDamage(cast);
        DamageTargets(cast, [mirrored](const SpellCastTargetVO&) { return mirrored; },
                      {.damageDealer = GetDamageDealer(cast), .isBlockable = isBlockable});
        GetService<IMatchStage>()->Show(visualizer, cast);
        // Succeeds even if nothing was mirrored, since the result of `DamageTargets` is not used.
        return true;
    }

    int multiplier = 1;
    bool isBlockable = false;
    DealerTypes damageDealer = DealerTypes::Caster;
    int damageCap = -1;  // below 1: no cap
    PrefabVisualizer visualizer;

private:
    // The trigger may have been a hit with or without damage, so both types of trigger data are
    // tried. If it is neither, the amount is 0.
    int GetMirroredDamage(const SpellCastVO& cast) const {
        int damage = 0;
        if (const auto* dealt = cast.GetSpellCastParameter<const DamageResult*>(ESpellCastParameters::TRIGGER_DATA)) {
            damage = dealt->appliedDamage;
        } else if (const auto* hit =
                       cast.GetSpellCastParameter<const NonDamageHitResult*>(ESpellCastParameters::TRIGGER_DATA)) {
            damage = hit->receivedPower;
        }
        // The cap applies after the multiplier: 20 mirrored twice is 40, which a leveled cap of 30
        // lowers to 30.
        damage = Times(std::max(damage, 0), multiplier);
        return damageCap > 0 ? std::min(damage, Leveled(cast, damageCap)) : damage;
    }
    QuintaraPlayer* GetDamageDealer(const SpellCastVO& cast) const {
        if (damageDealer == DealerTypes::Caster) return cast.caster;
        // The dealer comes from the latest hit that cost the caster hit points, not from the
        // trigger data. If there is none, the caster is the dealer himself.
        const DamageResult* latest = GetModel<MatchDamageModel>()->GetLatestDamageResult(cast.caster, true);
        return latest ? latest->damageDealer : cast.caster;
    }
};

// Destroys cards of the target's most frequent mana type until there are as many as of the second one.
class EqualizeSpellEffecDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<EqualizeSpellEffecDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&EqualizeSpellEffecDefinition::damagePerElement, &EqualizeSpellEffecDefinition::manaType>();
    }
    bool Execute(SpellCastVO& cast) const override {
        bool hasDestroyedAny = false;
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            // With 7, 4 and 3 cards of three mana types, the surplus is 3 of the first type, which
            // leaves 4, 4 and 3.
            const auto surplus = FindSurplus(GridOf(target.player));
            // The filter restricts the random choice to the leading mana type, and the surplus
            // limits how many cards it may take.
            const auto selector = EntrySelectors::MaximalAmount(
                EntrySelectors::Filtered(EntrySelectors::Random(), EntryFilters::ManaType(surplus.manaType)),
                surplus.count);
            const auto destroyed =
                DestroyEntries(target.player, selector, {EDestructionSources::Effect, cast.effectProxy, manaType});
            // Without destroyed cards this target takes no damage, but the other targets are still
            // handled.
            if (destroyed.empty()) return;
            // Pays for the cards that were really destroyed, which may be fewer than the surplus.
            // 3 cards at a leveled damage of 10 deal 30.
            DealDamage(cast, target.player, Times(static_cast<int>(destroyed.size()), Leveled(cast, damagePerElement)));
            hasDestroyedAny = true;
        });
        return hasDestroyedAny;
    }

    int damagePerElement = 0;
    const ManaDefinition* manaType = nullptr;  // for the look of the destruction

private:
    struct ManaCount {
        const ManaDefinition* manaType = nullptr;
        int count = 0;
    };
    // By how many cards the most frequent mana type leads; 0 in a tie.
    static ManaCount FindSurplus(const GameGrid& grid) {
        std::vector<ManaCount> counts;
        for (const GridEntry* entry : grid.GetEntries()) {
            const ManaDefinition* type = entry->Attachment()->ManaType();
            // Entries without a mana type don't take part in the count.
            if (!type) continue;
            const auto known = std::ranges::find(counts, type, &ManaCount::manaType);
            if (known == counts.end())
                counts.push_back({type, 1});
            else
                ++known->count;
        }
        // A grid without any mana gives a null type and a surplus of 0.
        if (counts.empty()) return {};
        // Highest count first. Types with equal counts keep the order in which the grid listed
        // them, so the result doesn't depend on the sort.
        std::ranges::stable_sort(counts, std::greater(), &ManaCount::count);
        // If there is only one type, the second count is taken as 0, and the surplus is all cards
        // of that type.
        return {counts[0].manaType, counts[0].count - (counts.size() > 1 ? counts[1].count : 0)};
    }
};

// Succeeds if it was triggered by damage with these flags.
class DamageReactionSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<DamageReactionSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&DamageReactionSpellEffectDefinition::requiredFlags,
                    &DamageReactionSpellEffectDefinition::forbiddenFlags>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const auto* damage = cast.GetSpellCastParameter<const DamageResult*>(ESpellCastParameters::TRIGGER_DATA);
        // Casts that were not triggered by damage fail, even if no flags are asked for.
        if (!damage) return false;
        const int flags = static_cast<int>(damage->flags);
        const int required = static_cast<int>(requiredFlags), forbidden = static_cast<int>(forbiddenFlags);
        // All required flags must be set and no forbidden one. With `HealNegation` (1) required
        // and `Blockable` (2) forbidden, flags of 1 pass, while 2 and 3 fail. `None` on either
        // side removes that condition.
        return (flags & required) == required && (flags & forbidden) == 0;
    }

    EDamageFlags requiredFlags = EDamageFlags::None, forbiddenFlags = EDamageFlags::None;
};

// Makes one or more comparisons of each target's hit points, and runs one of two effects for each.
class AHpBranchSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<AHpBranchSpellEffectDefinition>& d) {
        d.Base<ASpellEffectDefinition>()
            .Fields<&AHpBranchSpellEffectDefinition::moreHpEffect, &AHpBranchSpellEffectDefinition::lessHpEffect>();
    }
    ASpellEffect* GetEffect() const override;

    using Compare = std::function<void(int hitpointsOfTarget, int other)>;
    // Implementations call `compare` once for each comparison, with the target's hit points first.
    // They must do so before returning, as the callback refers to local variables of the caller.
    virtual void CompareTarget(const SpellCastVO& cast, const QuintaraPlayer* target, const Compare& compare) const = 0;

    // `moreHpEffect` also runs if both are equal; either may be null.
    const ASpellEffectDefinition *moreHpEffect = nullptr, *lessHpEffect = nullptr;
};

// Starts the chosen follow-ups without waiting in between and finishes after the last one. An
// object serves a single execution, because its counter is never reset; `GetEffect` therefore
// makes a new one each time.
class HpBranchSpellEffect : public ASpellEffect {
public:
    explicit HpBranchSpellEffect(const AHpBranchSpellEffectDefinition& definition) : definition(definition) {}

protected:
    void OnExecute(SpellCastVO& cast) override {
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            definition.CompareTarget(cast, target.player, [&](int hitpoints, int other) {
                const auto* followUp = hitpoints >= other ? definition.moreHpEffect : definition.lessHpEffect;
                // A missing follow-up is not counted, as nothing would ever report its end.
                if (!followUp) return;
                // Must come before `Execute`, because a follow-up may finish within that call.
                // Counted afterwards, it could bring the counter to 0 too early.
                ++executionCount;
                followUp->GetEffect()->Execute(cast, engine::Bind<&HpBranchSpellEffect::OnFollowupFinished>(this));
            });
        });
        // Gives back the initial count. With two follow-ups still running, the counter goes from 3
        // to 2 here, and their ends bring it to 0. If none was started, the effect finishes right
        // now.
        OnFollowupFinished(true);
    }

private:
    // The result of a follow-up is ignored, so a failed one counts as finished too.
    void OnFollowupFinished(bool) {
        if (--executionCount == 0) FinishExecution();
    }

    const AHpBranchSpellEffectDefinition& definition;
    int executionCount = 1;  // counts this function, too, so that the effect does not finish before the last comparison
};

// Defined down here because it needs the complete `HpBranchSpellEffect`.
ASpellEffect* AHpBranchSpellEffectDefinition::GetEffect() const { return MakeInMatch<HpBranchSpellEffect>(*this); }

class SpellpowerVsHpSpellEffectDefinition
    : public engine::WithoutFields<SpellpowerVsHpSpellEffectDefinition, AHpBranchSpellEffectDefinition> {
public:
    void CompareTarget(const SpellCastVO& cast, const QuintaraPlayer* target, const Compare& compare) const override {
        // Compares with the power of the cast, not with the one stored for the target. A target
        // with 30 hit points against a power of 30 gets `moreHpEffect`.
        compare(target->Hitpoints(), cast.castPower.power);
    }
};

class HpBasedSpellEffectDefinition
    : public engine::WithoutFields<HpBasedSpellEffectDefinition, AHpBranchSpellEffectDefinition> {
public:
    void CompareTarget(const SpellCastVO&, const QuintaraPlayer* target, const Compare& compare) const override {
        // One comparison for each opponent of the target, who needn't be an opponent of the
        // caster. With 50 hit points against opponents with 40 and 60, both effects run once;
        // without opponents, none does.
        for (const QuintaraPlayer* opponent : GetService<PlayerService>()->GetOpponents(target)) {
            compare(target->Hitpoints(), opponent->Hitpoints());
        }
    }
};

}

// `AHpBranchSpellEffectDefinition` is left out because it is abstract. Only its two concrete
// subclasses can be created from data.
void RegisterDamageEffects() {
    engine::Classes::Register<DamageSpellEffectDefinition, SpecialRelativeDamageSpellEffectDefinition,
                              FactorDamageSpellEffectDefinition, SpecialLeveledFixedDamageEffectDefinition,
                              SpecialEnergyBasedDamageEffectDefinition, SpecialDamageRevengeEffectDefinition,
                              SpecialDamageTokenBasedEffectDefinition>();
    engine::Classes::Register<MirrorDamageSpellEffectDefinition, EqualizeSpellEffecDefinition,
                              DamageReactionSpellEffectDefinition, SpellpowerVsHpSpellEffectDefinition,
                              HpBasedSpellEffectDefinition>();
}

}
