/*
 * Runs effects that control other effects: in sequence, after a delay, repeatedly, or depending on
 * a decision or result. The definitions are constant assets, and their GetEffect makes a new
 * runtime effect that holds the state of one execution. An effect starts its children with Execute
 * and a bound callback, and reports its own end through FinishExecution, which lets the parent go
 * on. This can happen inside the call to Execute or many ticks later, so state must be stored
 * before a child is started. Except for repetitions, which work on copies, children share the
 * cast, and changes made by one are seen by the next.
 */
#include "match/effects/effect_flow.h"

#include "engine/log.h"
#include "match/effects/classes.h"
#include "match/effects/effect_components.h"
#include "match/engine/match_clock_services.h"
#include "match/grid/entry_selectors.h"
#include "match/grid/grid_services.h"
#include "match/players/mana_definition.h"
#include "match/players/match_randomize_model.h"
#include "match/players/player_signals.h"
#include "match/spells/spell_entity.h"
#include "match/spells/target_selectors.h"
#include "match/spells/token_definition.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::Bind;

namespace {

// Good for a single execution, because `next` is never set back. Running the same children again
// takes a new sequence from the definition.
class SpellEffectSequence : public ASpellEffect {
public:
    SpellEffectSequence(std::vector<ASpellEffect*> effects, bool abortOnFailure)
        : effects(std::move(effects)),
          abortOnFailure(abortOnFailure) {}

protected:
    void OnExecute(SpellCastVO& newCast) override {
        cast = &newCast;
        if (!effects.empty()) ExecuteNext();
    }

private:
    // The index moves on before the effect starts, because an instant effect calls
    // OnEffectFinished while Execute is still running. With two instant effects, the first
    // callback sees next = 1 and starts the second, whose callback sees next = 2 and finishes.
    // These calls nest on the stack.
    void ExecuteNext() { effects[next++]->Execute(*cast, Bind<&SpellEffectSequence::OnEffectFinished>(this)); }
    void OnEffectFinished(bool wasSuccessful) {
        // Without `abortOnFailure` an earlier failure is forgotten: the results false, true give
        // true. With it, the same sequence stops after the first effect and reports false.
        if (next == effects.size() || (abortOnFailure && !wasSuccessful)) return FinishExecution(wasSuccessful);
        ExecuteNext();
    }

    const std::vector<ASpellEffect*> effects;
    const bool abortOnFailure;
    // Not owned. The cast has to stay alive until the last effect has finished, which may be many
    // ticks after OnExecute returned.
    SpellCastVO* cast = nullptr;
    std::size_t next = 0;
};

class DelaySpellEffect : public ASpellEffect {
public:
    explicit DelaySpellEffect(int delayInTicks) : delayInTicks(delayInTicks) {}

protected:
    void OnExecute(SpellCastVO&) override {
        GetService<MatchTickService>()->DelayCall(delayInTicks, Bind<&DelaySpellEffect::OnDelayedExecute>(this));
    }

private:
    // Gives the tick service a callback without parameters. The cast is not needed, since a delay
    // only holds up whatever waits for its end.
    void OnDelayedExecute() { FinishExecution(); }

    const int delayInTicks;
};

class RepeatedSpellEffect : public ASpellEffect {
public:
    RepeatedSpellEffect(std::function<ASpellEffect*()> source, const Repetition& how)
        : source(std::move(source)),
          how(how) {}

protected:
    void OnExecute(SpellCastVO& cast) override {
        // The modifier is asked once, when the effect starts, so later changes on the grid don't
        // alter the number of runs. A count of 1 with a modifier of 3 gives 4 runs.
        const int count = how.count + (how.modifier ? how.modifier->GetRepeatCountModifier(cast) : 0);
        // Has to be set before the loop, because the first instance may finish while the loop is
        // still running. Counting down from 0 would miss the end.
        executionsLeft = count;
        const auto ticks = GetService<MatchTickService>();
        for (int i = 0; i < count; ++i) {  // the first one runs at once
            // Instances and copies are made for all repetitions in this loop, not when their tick
            // comes. Each repetition needs its own instance, as effects such as sequences keep
            // their progress in members.
            ASpellEffect* const instance = source();
            SpellCastVO* const copy = cast.Clone(true);
            // All delays count from now and not from the end of the previous run, so long effects
            // can overlap. Three runs with an interval of 5 start after 0, 5 and 10 ticks.
            ticks->DelayCall(i * how.intervalInTicks, Bind(this, [this, instance, copy] {
                                 instance->Execute(*copy, Bind<&RepeatedSpellEffect::OnInstanceFinished>(this));
                             }));
        }
    }

private:
    // Counts finished instances instead of waiting for the one started last, because an earlier
    // one may take longer. Their results are ignored.
    void OnInstanceFinished(bool) {
        if (--executionsLeft == 0) FinishExecution();
    }

    const std::function<ASpellEffect*()> source;
    const Repetition how;
    int executionsLeft = 0;
};

}

ASpellEffect* Sequence(std::vector<ASpellEffect*> effects, bool abortOnFailure) {
    return MakeInMatch<SpellEffectSequence>(std::move(effects), abortOnFailure);
}
ASpellEffect* Delay(int ticks) { return MakeInMatch<DelaySpellEffect>(ticks); }
ASpellEffect* Repeat(std::function<ASpellEffect*()> source, const Repetition& how) {
    return MakeInMatch<RepeatedSpellEffect>(std::move(source), how);
}

namespace {

class SequenceSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<SequenceSpellEffectDefinition>& d) {
        d.Base<ASpellEffectDefinition>()
            .Fields<&SequenceSpellEffectDefinition::effects, &SequenceSpellEffectDefinition::abortOnFailure>();
    }
    // Creates all children up front, even those that an abort will skip. Entries of `effects` must
    // not be null.
    ASpellEffect* GetEffect() const override {
        std::vector<ASpellEffect*> children;
        for (const auto* effect : effects) children.push_back(effect->GetEffect());
        return Sequence(std::move(children), abortOnFailure);
    }

    std::vector<const ASpellEffectDefinition*> effects;
    bool abortOnFailure = false;
};

class DelaySpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<DelaySpellEffectDefinition>& d) {
        d.Base<ASpellEffectDefinition>().Fields<&DelaySpellEffectDefinition::delayTicks>();
    }
    ASpellEffect* GetEffect() const override { return Delay(delayTicks); }

    int delayTicks = 1;
};

class RepeatedSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<RepeatedSpellEffectDefinition>& d) {
        using D = RepeatedSpellEffectDefinition;
        d.Base<ASpellEffectDefinition>().Fields<&D::effect, &D::repeatCount, &D::intervalInTicks>();
    }
    ASpellEffect* GetEffect() const override {
        // No modifier is passed, so `repeatCount` is the full number of runs. The function keeps a
        // pointer to this definition, which therefore has to outlive the repetition, and `effect`
        // must be set.
        return Repeat([this] { return effect->GetEffect(); }, {repeatCount, intervalInTicks});
    }

    const ASpellEffectDefinition* effect = nullptr;
    int repeatCount = 0;
    int intervalInTicks = 0;
};

class SpellLengthRepeatCountDefinition
    : public engine::WithoutFields<SpellLengthRepeatCountDefinition, ADynamicRepeatCountDefinition> {
public:
    // One less than the length, because it is added to the base count. With a base count of 1, a
    // spell of length 3 runs 1 + 2 = 3 times.
    int GetRepeatCountModifier(const SpellCastVO& cast) const override { return cast.spellLength - 1; }
};

// One for each spell card with these tags on the caster's grid.
class SpellBasedRepeatCounterDefinition : public ADynamicRepeatCountDefinition {
public:
    static void Describe(engine::Description<SpellBasedRepeatCounterDefinition>& d) {
        d.Base<ADynamicRepeatCountDefinition>().Fields<&SpellBasedRepeatCounterDefinition::meta>();
    }
    // The result is added to the base count, so without a matching card the base count alone
    // applies.
    int GetRepeatCountModifier(const SpellCastVO& cast) const override {
        return GetService<GridEntryService>()->GetSpellCount(cast.caster, meta);
    }

    MetaInformation meta;
};

class TokenBasedRepeatCounterDefinition : public ADynamicRepeatCountDefinition {
public:
    static void Describe(engine::Description<TokenBasedRepeatCounterDefinition>& d) {
        d.Base<ADynamicRepeatCountDefinition>()
            .Fields<&TokenBasedRepeatCounterDefinition::token, &TokenBasedRepeatCounterDefinition::modifier>();
    }
    // With a base count of 1, a modifier of 2 and three such tokens on the caster's grid, the
    // effect runs 1 + 3 * 2 = 7 times. A negative modifier lowers the count.
    int GetRepeatCountModifier(const SpellCastVO& cast) const override {
        return GetService<GridService>()->GetTokenCount(GridOf(cast.caster), token) * modifier;
    }

    const TokenDefinition* token = nullptr;
    int modifier = 0;  // for each token
};

// Runs one of two effects, and succeeds regardless of their result.
class ABranchSpellEffectDefinition : public ASpellEffectDefinition {
public:
    // The two branches are not described here, because each derived class has to do it under the
    // field names of its own assets, such as "followupEffectDefinition" or "successSpell".
    static void Describe(engine::Description<ABranchSpellEffectDefinition>& d) { d.Base<ASpellEffectDefinition>(); }
    ASpellEffect* GetEffect() const override;
    // Called once per execution, when the effect starts. The cast is mutable because a decision
    // may leave a mark in it. State of a cast must not be kept in the definition, which all casts
    // share.
    virtual bool Decide(SpellCastVO& cast) const = 0;

    const ASpellEffectDefinition* successEffect = nullptr;
    const ASpellEffectDefinition* failEffect = nullptr;  // may be null
};

class BranchSpellEffect : public ASpellEffect {
public:
    explicit BranchSpellEffect(const ABranchSpellEffectDefinition& definition) : definition(definition) {}

protected:
    void OnExecute(SpellCastVO& cast) override {
        // Deciding here rather than in GetEffect lets the decision see what earlier effects did to
        // the cast. Only the chosen branch is instantiated, and a missing one ends the effect at
        // once.
        const auto* branch = definition.Decide(cast) ? definition.successEffect : definition.failEffect;
        if (!branch) return FinishExecution();
        branch->GetEffect()->Execute(cast, Bind<&BranchSpellEffect::OnBranchFinished>(this));
    }

private:
    // Drops the result of the branch, so a failing branch doesn't abort a surrounding sequence.
    // Use a result switch where the result matters.
    void OnBranchFinished(bool) { FinishExecution(); }

    const ABranchSpellEffectDefinition& definition;
};

ASpellEffect* ABranchSpellEffectDefinition::GetEffect() const { return MakeInMatch<BranchSpellEffect>(*this); }

class ChanceBasedSpellEffectDefinition : public ABranchSpellEffectDefinition {
public:
    static void Describe(engine::Description<ChanceBasedSpellEffectDefinition>& d) {
        using D = ChanceBasedSpellEffectDefinition;
        d.Base<ABranchSpellEffectDefinition>()
            .Fields<&D::chance, &D::chancePerElement>()
            .Field<&D::successEffect>("followupEffectDefinition")
            .Field<&D::failEffect>("failEffectDefinition");
    }
    bool Decide(SpellCastVO& cast) const override {
        // Uses the caster's randomizer, and draws exactly one number per decision, even if the
        // outcome is already certain.
        const int roll = GetModel<MatchRandomizeModel>()->GetRandomizer(cast.caster).Range(0, 100);
        // With a chance of 50, 10 per element and a spell length of 3 the limit is 80: a roll of
        // 79 succeeds, 80 fails. A limit of 0 or less can't succeed.
        return roll < chance + chancePerElement * cast.spellLength;
    }

    int chance = 50;  // in percent
    int chancePerElement = 0;
};

// Succeeds only once for each cast spell, even if different triggers run it.
class ExecuteOnceSpellEffectDefinition : public ABranchSpellEffectDefinition {
public:
    static void Describe(engine::Description<ExecuteOnceSpellEffectDefinition>& d) {
        d.Base<ABranchSpellEffectDefinition>()
            .Fields<&ExecuteOnceSpellEffectDefinition::successEffect, &ExecuteOnceSpellEffectDefinition::failEffect>();
    }
    bool Decide(SpellCastVO& cast) const override {
        // The mark belongs to the cast and not to this definition. Two different definitions of
        // this class that run on the same cast therefore share it, and the second one takes its
        // fail branch.
        if (cast.GetSpellCastParameter<bool>(ESpellCastParameters::WAS_EXECUTED)) return false;
        // Set before the branch starts, so that a trigger fired by the branch itself already finds
        // the mark.
        cast.SetSpellCastParameter(ESpellCastParameters::WAS_EXECUTED, true, true);
        return true;
    }
};

class SpellLengthBasedSpellEffectDefinition : public ABranchSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpellLengthBasedSpellEffectDefinition>& d) {
        using D = SpellLengthBasedSpellEffectDefinition;
        d.Base<ABranchSpellEffectDefinition>()
            .Fields<&D::requiredSpellLength>()
            .Field<&D::successEffect>("successSpell")
            .Field<&D::failEffect>("failSpell");
    }
    // The required length itself is enough: with 4, a spell of length 4 succeeds and one of length
    // 3 fails.
    bool Decide(SpellCastVO& cast) const override { return cast.spellLength >= requiredSpellLength; }

    int requiredSpellLength = 0;
};

class ResultSwitchSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<ResultSwitchSpellEffectDefinition>& d) {
        using D = ResultSwitchSpellEffectDefinition;
        d.Base<ASpellEffectDefinition>().Fields<&D::sourceEffect, &D::successFollowUp, &D::failureFollowUp>();
    }
    ASpellEffect* GetEffect() const override;

    const ASpellEffectDefinition* sourceEffect = nullptr;
    const ASpellEffectDefinition *successFollowUp = nullptr, *failureFollowUp = nullptr;  // either may be null
};

// Runs a follow-up effect that depends on the result of the source effect, and returns the result of the follow-up.
class ResultSwitchSpellEffect : public ASpellEffectDecorator {
public:
    explicit ResultSwitchSpellEffect(const ResultSwitchSpellEffectDefinition& definition)
        : ASpellEffectDecorator(definition.sourceEffect->GetEffect()),
          definition(definition) {}

protected:
    void OnExecute(SpellCastVO& newCast) override {
        // Stored first, because an instant source finishes during the call below, and the
        // follow-up then needs the cast.
        cast = &newCast;
        ASpellEffectDecorator::OnExecute(newCast);
    }
    void OnSourceExecutionFinished(bool wasSuccessful) override {
        const auto* followUp = wasSuccessful ? definition.successFollowUp : definition.failureFollowUp;
        // Without a follow-up the result of the source is passed on unchanged, so a switch with
        // only a failure follow-up still reports the success of its source.
        if (!followUp) return FinishExecution(wasSuccessful);
        // The follow-up reports straight to FinishExecution, so its result replaces that of the
        // source. A failed source with a successful follow-up counts as a success.
        followUp->GetEffect()->Execute(*cast, Bind<&ResultSwitchSpellEffect::FinishExecution>(this));
    }

private:
    const ResultSwitchSpellEffectDefinition& definition;
    SpellCastVO* cast = nullptr;
};

ASpellEffect* ResultSwitchSpellEffectDefinition::GetEffect() const {
    return MakeInMatch<ResultSwitchSpellEffect>(*this);
}

class EffectPerChainEntrySpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<EffectPerChainEntrySpellEffectDefinition>& d) {
        using D = EffectPerChainEntrySpellEffectDefinition;
        d.Base<ASpellEffectDefinition>().Fields<&D::effect, &D::executionPerEntry, &D::intervalTicks>();
    }
    ASpellEffect* GetEffect() const override;

    const ASpellEffectDefinition* effect = nullptr;
    int executionPerEntry = 0;
    int intervalTicks = 0;
};

// Finishes at once, so the effects after it run before its repetitions.
class SpellEffectPerChainEntrySpellEffect : public ASpellEffect {
public:
    explicit SpellEffectPerChainEntrySpellEffect(const EffectPerChainEntrySpellEffectDefinition& definition)
        : definition(definition) {}

protected:
    void OnExecute(SpellCastVO& cast) override {
        // Instant effects that follow in a sequence run inside this call. The copies that Repeat
        // makes below therefore already contain their changes to the cast.
        FinishExecution();
        // The function captures the effect definition alone, so the repetitions don't depend on
        // this finished effect.
        const auto* effect = definition.effect;
        // A spell of length 4 with 2 executions per entry gives 8 runs. With an interval of 3
        // ticks the last one starts after 21 ticks. Nothing waits for their end, so no callback is
        // passed.
        Repeat([effect] { return effect->GetEffect(); },
               {cast.spellLength * definition.executionPerEntry, definition.intervalTicks})
            ->Execute(cast);
    }

private:
    const EffectPerChainEntrySpellEffectDefinition& definition;
};

ASpellEffect* EffectPerChainEntrySpellEffectDefinition::GetEffect() const {
    return MakeInMatch<SpellEffectPerChainEntrySpellEffect>(*this);
}

// Runs the effects that the spell has for a trigger, without the event itself.
class EffectTriggerSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<EffectTriggerSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&EffectTriggerSpellEffectDefinition::trigger>();
    }
    bool Execute(SpellCastVO& cast) const override {
        // The triggered effects work on this same cast, not on a copy. Their results are not
        // reported back, so this effect always succeeds.
        cast.spellEntity->FireTrigger(trigger, cast);
        return true;
    }

    ESpellEffectTriggers trigger = ESpellEffectTriggers::OnCast;
};

class DebugLogSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<DebugLogSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&DebugLogSpellEffectDefinition::log>();
    }
    bool Execute(SpellCastVO&) const override {
        engine::Log::Message("[DebugLogSpellEffect] {0}", log);
        return true;
    }

    std::string log;
};

// Validating effects check the event that triggered them. Sequences and switches use their result.
class ValidateOnGridEntrySpawnedSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ValidateOnGridEntrySpawnedSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>()
            .Fields<&ValidateOnGridEntrySpawnedSpellEffectDefinition::mana,
                    &ValidateOnGridEntrySpawnedSpellEffectDefinition::target>();
    }
    // To stop the effects behind it, this has to stand in a sequence with `abortOnFailure`. In
    // other sequences its result is lost unless it comes last.
    bool Execute(SpellCastVO& cast) const override {
        // The type must match what the trigger stored. Without trigger data the validation fails.
        const auto* entry = cast.GetSpellCastParameter<const GridEntry*>(ESpellCastParameters::TRIGGER_DATA);
        if (!entry || !EntryFilters::ManaType(mana)(*entry)) return false;
        // Tests the owner of the grid on which the entry lies, who need not be the one that
        // spawned it.
        return !target || GetService<SpellEffectService>()->IsSpellEffectTarget(*target, cast, entry->Grid()->Owner());
    }

    std::vector<const ManaDefinition*> mana;                 // none: any
    const ASpellTargetSelectorDefinition* target = nullptr;  // null: any grid
};

class ValidateOnLevelUpSpellEffectDefinition : public AInstantSpellEffectDefinition {
public:
    static void Describe(engine::Description<ValidateOnLevelUpSpellEffectDefinition>& d) {
        d.Base<AInstantSpellEffectDefinition>().Fields<&ValidateOnLevelUpSpellEffectDefinition::target>();
    }
    bool Execute(SpellCastVO& cast) const override {
        const auto* levelUp = cast.GetSpellCastParameter<const PlayerLevelUpVO*>(ESpellCastParameters::TRIGGER_DATA);
        // Level losses fail. Unlike in the spawn validation, `target` is required here, as it is
        // dereferenced without a null meaning "any".
        return levelUp && levelUp->IsGain() &&
               GetService<SpellEffectService>()->IsSpellEffectTarget(*target, cast, levelUp->player);
    }

    const ASpellTargetSelectorDefinition* target = nullptr;
};

// As a success follow-up of a result switch it turns a success into a failure. In an aborting
// sequence it ends the run.
class FailedSpellEffectDefinition : public FieldlessSpellEffect<FailedSpellEffectDefinition> {
public:
    bool Execute(SpellCastVO&) const override { return false; }
};

// The counterpart for failures: as a failure follow-up it turns a failed source into a success.
class EmptySpellEffectDefinition : public FieldlessSpellEffect<EmptySpellEffectDefinition> {
public:
    bool Execute(SpellCastVO&) const override { return true; }
};

class MissSpellEffectDefinition : public FieldlessSpellEffect<MissSpellEffectDefinition> {
public:
    bool Execute(SpellCastVO& cast) const override {
        // Sends one signal per target. A cast without targets sends none and still succeeds.
        ForEachTarget(cast, [&](const SpellCastTargetVO& target) {
            core::GlobalContext::GetSignal<SpellMissedSignal>().Dispatch(target, *cast.Spell());
        });
        return true;
    }
};

}

// The definitions are in an unnamed namespace, so this function is their only way out to the class
// registry. A new definition has to be added here. Runtime effects and the abstract branch
// definition are not listed, since assets can't name them as their class.
void RegisterEffectFlow() {
    engine::Classes::Register<SequenceSpellEffectDefinition, DelaySpellEffectDefinition, RepeatedSpellEffectDefinition,
                              SpellLengthRepeatCountDefinition, SpellBasedRepeatCounterDefinition,
                              TokenBasedRepeatCounterDefinition>();
    engine::Classes::Register<ChanceBasedSpellEffectDefinition, ExecuteOnceSpellEffectDefinition,
                              SpellLengthBasedSpellEffectDefinition, ResultSwitchSpellEffectDefinition,
                              EffectPerChainEntrySpellEffectDefinition, EffectTriggerSpellEffectDefinition,
                              DebugLogSpellEffectDefinition>();
    engine::Classes::Register<ValidateOnGridEntrySpawnedSpellEffectDefinition, ValidateOnLevelUpSpellEffectDefinition,
                              FailedSpellEffectDefinition, EmptySpellEffectDefinition, MissSpellEffectDefinition>();
}

}
