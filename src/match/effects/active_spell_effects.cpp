/*
 * Runs spells that stay active for a time, repeat a tick effect or shield their targets. A
 * definition holds the data and creates one effect object per cast. OnExecute wraps that object in
 * an ActiveSpell and announces it by a signal; Activate then plans the ticks and adds listeners,
 * and Deactivate removes them and finishes the execution. The definitions differ mainly in how
 * they count their ticks. The shield builds on the ticking effect, lowers damage as a modifier,
 * and learns of blocks through a signal that it also sends.
 */
#include <algorithm>

#include "match/effects/classes.h"
#include "match/effects/damage.h"
#include "match/effects/effect_visuals.h"
#include "match/effects/spell_effect.h"
#include "match/effects/wrapping.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_stage.h"
#include "match/grid/grid_services.h"
#include "match/spells/active_spells.h"
#include "match/spells/spell_durations.h"

// Effects that last for a while as the active spell of their caster, and finish when that spell ends.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

namespace {

int CurrentTick() { return GetModel<MatchStateModel>()->currentTick; }

// The base of active spells. Each derived class exposes to data only the fields that it needs.
class AActiveSpellEffectDefinition : public ASpellEffectDefinition {
public:
    static void Describe(engine::Description<AActiveSpellEffectDefinition>& d) {
        using D = AActiveSpellEffectDefinition;
        d.Base<ASpellEffectDefinition>()
            .Fields<&D::duration, &D::tickEffect, &D::visualizer, &D::activeAudio, &D::tickVisualizer, &D::tickAudio,
                    &D::executeLastTick, &D::waitForTickEffectFinish>();
    }
    ASpellEffect* GetEffect() const override;
    // Asked once, on activation. Later changes to the grid or the caster don't alter the number of
    // ticks.
    virtual int GetTickCount(const QuintaraPlayer* caster, int durationTicks) const = 0;

    EActiveSpellEffectDurations duration = EActiveSpellEffectDurations::None;
    const ASpellEffectDefinition* tickEffect = nullptr;
    PrefabVisualizer visualizer, tickVisualizer;
    SpellAudioDefinition activeAudio, tickAudio;
    bool executeLastTick = true;          // whether to run a tick effect that is due in the last tick of the spell
    bool waitForTickEffectFinish = true;  // if true, the interval begins when the tick effect has finished
};

// Runs the tick effect `GetTickCount` times, evenly spread over the duration.
class TickingSpellEffect : public ASpellEffect, public IActiveSpellEffect {
public:
    explicit TickingSpellEffect(const AActiveSpellEffectDefinition& definition) : definition(definition) {}

    // Needs the active spell and the cast that OnExecute has stored.
    void Activate() override {
        const int duration = activeSpell->EndTick() - activeSpell->ActivationTick();
        ticksLeft = definition.GetTickCount(spellData->caster, duration);
        // Rounds down: 3 effects in 100 ticks are 33 apart and fall due 33, 66 and 99 ticks after
        // activation. The maximum avoids a division by zero when there is nothing to run.
        tickInterval = duration / std::max(ticksLeft, 1);
        if (!definition.tickEffect) return;
        // The first effect comes after one full interval, not at once.
        nextTick = CurrentTick() + tickInterval;
        GetSignal<MatchTickSignal>().AddListener(Bind<&TickingSpellEffect::OnTick>(this));
    }

    void Deactivate(ESpellEffectTriggers trigger, const SpellCastParameter&) override {
        GetSignal<MatchTickSignal>().RemoveListener(Bind<&TickingSpellEffect::OnTick>(this));
        const auto stage = GetService<IMatchStage>();
        // A sound that doesn't repeat may play to its end if the spell has run its full time. Any
        // other end cuts it off.
        const bool mayRingOut = trigger == ESpellEffectTriggers::OnTimeOut && !definition.activeAudio.repeat;
        if (!mayRingOut) stage->Stop(sound);
        stage->Stop(picture);
        FinishExecution();
    }

protected:
    // The cast is kept by pointer and used until the spell has ended, so it must live that long.
    void OnExecute(SpellCastVO& cast) override {
        spellData = &cast;
        const auto stage = GetService<IMatchStage>();
        picture = stage->Show(definition.visualizer, cast);
        sound = stage->Play(definition.activeAudio);
        const int duration = GetService<SpellDurationService>()->GetStatusEffectTicks(definition.duration);
        // Must be set before the signal goes out, because Activate reads the start and end ticks
        // from it.
        activeSpell = MakeInMatch<ActiveSpell>(&cast, this, CurrentTick(), duration);
        GetSignal<SetActiveSpellEffectSignal>().Dispatch(*activeSpell);
    }

    SpellCastVO* spellData = nullptr;
    IMatchStage::Handle picture{}, sound{};

private:
    // The listener is still called in the tick in which the spell times out.
    void OnTick() {
        const int tick = CurrentTick();
        const bool hasTimedOut = activeSpell->DeactivateTrigger() == ESpellEffectTriggers::OnTimeOut;
        // Accepting a timed-out spell matters for the last effect: 4 effects in 100 ticks are 25
        // apart, and the fourth falls due at tick 100, just when the spell ends.
        if ((!activeSpell->IsRunning() && !hasTimedOut) || ticksLeft < 1 || nextTick != tick) return;
        // An effect counts as the last if no further interval fits. With an end at 100 and an
        // interval of 25, the one at 75 still runs and the one at 100 doesn't. Since nextTick
        // stays as it is, no later tick matches it.
        if (tick + tickInterval > activeSpell->EndTick() && !definition.executeLastTick) return;
        --ticksLeft;
        // Set before the effect starts, so the rhythm doesn't depend on how long it takes, and
        // runs may overlap. Otherwise nextTick stays in the past until OnTickFinished, which
        // prevents a second start meanwhile.
        if (!definition.waitForTickEffectFinish) nextTick = tick + tickInterval;
        definition.tickEffect->GetEffect()->Execute(*spellData, Bind<&TickingSpellEffect::OnTickFinished>(this));
    }
    // A failed effect shows and plays nothing, but it has used up one of the ticks and the next
    // one is still planned.
    void OnTickFinished(bool wasSuccessful) {
        if (wasSuccessful) {
            const auto stage = GetService<IMatchStage>();
            stage->Show(definition.tickVisualizer, *spellData);
            stage->Play(definition.tickAudio);
        }
        // The time that the effect takes adds to the interval. With 5 effects in 100 ticks that
        // take 5 ticks each, the starts are at 20, 45, 70 and 95; the fifth would be at 120 and is
        // lost.
        if (definition.waitForTickEffectFinish) nextTick = CurrentTick() + tickInterval;
    }

    const AActiveSpellEffectDefinition& definition;
    ActiveSpell* activeSpell = nullptr;
    int tickInterval = 0;
    // Compared for equality, so a tick that has passed is not made up for.
    int nextTick = 0;
    int ticksLeft = 0;
};

ASpellEffect* AActiveSpellEffectDefinition::GetEffect() const { return MakeInMatch<TickingSpellEffect>(*this); }

// Has a fixed number of tick effects: an effectCount of 4 in 100 ticks gives one every 25 ticks.
class ActiveSpellEffectDefinition : public AActiveSpellEffectDefinition {
public:
    static void Describe(engine::Description<ActiveSpellEffectDefinition>& d) {
        d.Base<AActiveSpellEffectDefinition>().Fields<&ActiveSpellEffectDefinition::effectCount>();
    }
    int GetTickCount(const QuintaraPlayer*, int) const override { return effectCount; }

    int effectCount = 0;
};

// One tick effect for each spell card with these tags that the caster has on his grid when the spell begins.
class SpellBasedActiveSpellEffectDefinition : public AActiveSpellEffectDefinition {
public:
    static void Describe(engine::Description<SpellBasedActiveSpellEffectDefinition>& d) {
        d.Base<AActiveSpellEffectDefinition>().Fields<&SpellBasedActiveSpellEffectDefinition::meta>();
    }
    int GetTickCount(const QuintaraPlayer* caster, int) const override {
        // Without such cards the result is 0: no tick effect runs, but the spell still lasts for
        // its whole duration.
        return GetService<GridEntryService>()->GetSpellCount(caster, meta);
    }

    MetaInformation meta;
};

// Names ASpellEffectDefinition as its base for the data, so visualizers, sounds and
// executeLastTick can't be set there and keep their defaults.
class ActiveTickSpellEffectDefinition : public AActiveSpellEffectDefinition {
public:
    static void Describe(engine::Description<ActiveTickSpellEffectDefinition>& d) {
        using D = ActiveTickSpellEffectDefinition;
        d.Base<ASpellEffectDefinition>()
            .Field<&D::duration>("statusEffectDuration")
            .Field<&D::tickCount>("tickInterval")
            .Fields<&D::tickEffect, &D::waitForTickEffectFinish>();
    }
    int GetTickCount(const QuintaraPlayer*, int) const override { return tickCount; }

    int tickCount = 0;
};

// With BlockedPower, the answer to a block has the amount just blocked as its power. With
// ShieldPower, the power of the cloned cast is left alone.
enum class EBlockPowerModes { ShieldPower, BlockedPower };

class ActiveShieldSpellEffectDefinition : public AActiveSpellEffectDefinition {
public:
    static void Describe(engine::Description<ActiveShieldSpellEffectDefinition>& d) {
        using D = ActiveShieldSpellEffectDefinition;
        // Skips the fields of the direct base class, so tickVisualizer, tickAudio and
        // waitForTickEffectFinish keep their defaults.
        d.Base<ASpellEffectDefinition>()
            .Fields<&D::duration, &D::blockPowerMode, &D::visualizer, &D::destroyedVisualizer,
                    &D::shieldBlockVisualizer, &D::blockedAudio, &D::destroyedAudio, &D::activeAudio, &D::tickEffect>()
            .Field<&D::tickSpacing>("tickCount")
            .Fields<&D::executeLastTick>();
    }
    ASpellEffect* GetEffect() const override;
    int GetTickCount(const QuintaraPlayer*, int durationTicks) const override {
        // Turns the spacing into a number of effects: 100 ticks with a spacing of 30 give 3, which
        // Activate then spreads 33 ticks apart. A spacing of 0 counts as 1.
        return durationTicks / std::max(tickSpacing, 1);
    }

    EBlockPowerModes blockPowerMode = EBlockPowerModes::ShieldPower;  // the power of the effects that run on `OnBlock`
    PrefabVisualizer destroyedVisualizer;
    const ShieldBlockVisualizerDefinition* shieldBlockVisualizer = nullptr;
    SpellAudioDefinition blockedAudio, destroyedAudio;
    int tickSpacing = 0;  // in ticks
};

// Reduces each damage of its targets by the power of the cast. Blocking does not weaken the shield.
class ActiveShieldSpellEffect final : public TickingSpellEffect, public IDamageModifier {
public:
    explicit ActiveShieldSpellEffect(const ActiveShieldSpellEffectDefinition& definition)
        : TickingSpellEffect(definition),
          definition(definition) {}

    void Activate() override {
        TickingSpellEffect::Activate();
        GetSignal<SpellBlockedSignal>().AddListener(Bind<&ActiveShieldSpellEffect::OnDamageBlocked>(this));
        for (const auto& target : spellData->targets) {
            // The shield asks for its power through this callback instead of storing it, so it
            // follows the cast. The callback holds `this`, so the effect must outlive the shield.
            const auto* shield = MakeInMatch<ActiveShield>(
                target.player, [this](const QuintaraPlayer* player) { return GetShieldPower(player); });
            shields.push_back(shield);
            GetModel<ShieldModel>()->AddShield(shield->target, shield);
            // The entry in ShieldModel makes the shield known; this one makes it reduce damage.
            // Deactivate must undo both for the same target.
            GetModel<MatchDamageModel>()->AddModifier(shield->target, this);
        }
    }

    void Deactivate(ESpellEffectTriggers trigger, const SpellCastParameter& triggerData) override {
        TickingSpellEffect::Deactivate(trigger, triggerData);
        GetSignal<SpellBlockedSignal>().RemoveListener(Bind<&ActiveShieldSpellEffect::OnDamageBlocked>(this));
        for (const ActiveShield* shield : shields) {
            GetModel<ShieldModel>()->RemoveShield(shield->target, shield);
            GetModel<MatchDamageModel>()->RemoveModifier(shield->target, this);
        }
        ShowDestruction();
    }

    // Changes the request in place. With a power of 30, a hit of 50 goes on with 20, while a hit
    // of 20 is blocked completely and the next one meets the full 30 again.
    void ModifyDamage(DealDamageVO& request) override {
        if (request.source.type != EDamageSourceTypes::Spell || !request.source.isBlockable) return;
        if (request.damage < 1) return;  // a hit without damage must not count as blocked
        const int damage = request.damage;
        const int blocked = std::min(damage, GetShieldPower(request.target));
        request.damage -= blocked;
        // The request is already reduced here, so the original damage is passed along separately.
        GetSignal<SpellBlockedSignal>().Dispatch(*MakeInMatch<DamageBlockVO>(
            request, damage, blocked, GetService<MatchDamageService>()->NormalizeDamage(damage)));
    }

private:
    const SpellCastTargetVO* FindTarget(const QuintaraPlayer* player) const {
        const auto found = std::ranges::find(spellData->targets, player, &SpellCastTargetVO::player);
        return found == spellData->targets.end() ? nullptr : &*found;
    }
    int GetShieldPower(const QuintaraPlayer* player) const {
        const SpellCastTargetVO* target = FindTarget(player);
        // A player who isn't a target has no shield power, so nothing is taken off his damage.
        return target ? target->power : 0;
    }

    void OnDamageBlocked(const DamageBlockVO& block) {  // also called for blocks of other shields
        if (!FindTarget(block.damageVo.target)) return;
        SpellCastVO& cast = *spellData;
        const int blockedBefore = cast.GetSpellCastParameter<int>(ESpellCastParameters::BLOCKED_DAMAGE);
        cast.SetSpellCastParameter(ESpellCastParameters::HAS_BLOCKED, &block);
        // Adds up over the life of the cast, partial blocks included: blocks of 30 and 20 leave
        // 50. HAS_BLOCKED refers to the latest block.
        cast.SetSpellCastParameter(ESpellCastParameters::BLOCKED_DAMAGE, Plus(blockedBefore, block.blockedDamage));
        const auto stage = GetService<IMatchStage>();
        // A hit that gets through shows the destruction and triggers no answer. The shield itself
        // stays registered until Deactivate.
        if (!block.IsBlockedCompletely()) {
            stage->Stop(sound);
            return ShowDestruction();
        }

        // Works on a copy, so that the new power and target don't change the cast on which the
        // shield's own power and targets depend.
        SpellCastVO& answer = *cast.Clone(false);
        if (definition.blockPowerMode == EBlockPowerModes::BlockedPower) answer.castPower = {block.blockedDamage};
        // The effects on OnBlock are aimed at the one who dealt the damage.
        answer.AddTarget(block.damageVo.damageDealer);
        cast.spellEntity->FireTrigger(ESpellEffectTriggers::OnBlock, answer, &block);
        stage->Play(definition.blockedAudio);
        if (!definition.shieldBlockVisualizer) return;
        if (const auto* visualizer = definition.shieldBlockVisualizer->GetVisualizer(block)) {
            stage->Show(*visualizer, answer);
        }
    }

    // Runs when the shield ends, for whatever reason, and also when a hit is not blocked
    // completely.
    void ShowDestruction() {
        const auto stage = GetService<IMatchStage>();
        stage->Stop(picture);
        stage->Play(definition.destroyedAudio);
        stage->Show(definition.destroyedVisualizer, *spellData);
    }

    // The same object as in the base class, but with the type that has the shield's own fields.
    const ActiveShieldSpellEffectDefinition& definition;
    // Kept so that Deactivate removes exactly the shields that Activate has added.
    std::vector<const ActiveShield*> shields;
};

ASpellEffect* ActiveShieldSpellEffectDefinition::GetEffect() const {
    return MakeInMatch<ActiveShieldSpellEffect>(*this);
}

}

// The abstract base is left out, since it can't be created from data.
void RegisterActiveSpellEffects() {
    engine::Classes::Register<ActiveSpellEffectDefinition, SpellBasedActiveSpellEffectDefinition,
                              ActiveTickSpellEffectDefinition, ActiveShieldSpellEffectDefinition>();
}

}
