/*
 * Runs the life of active spells, from their start to a cancel, a timeout or the end of the match.
 * `BindActiveSpells` creates one model, which maps a player to his spell, and connects the
 * handlers for the signals to it. A spell that ends is first deactivated and then removed from the
 * model; a cancel or a timeout is then also announced and logged. Deactivating fires triggers that
 * may start a new spell for the same player, and the loops, the limit and the checks of
 * `IsRunning` exist for this case.
 */
#include "match/spells/active_spells.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/bind_signal.h"
#include "match/engine/match_signals.h"
#include "match/grid/grid_waves.h"
#include "match/records/match_logger.h"
#include "match/spells/spell_bindings.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// The effects of a spell that ends may start a new active spell. This limits such chains, in case the data has a cycle.
static constexpr int maximalSuccessors = 8;

void ActiveSpell::Activate() {
    isRunning = true;
    spell->Activate();
}

void ActiveSpell::Deactivate(ESpellEffectTriggers trigger, SpellCastParameter triggerData) {
    // The state changes before the effect and the trigger run. Code called by them sees the spell
    // as ended, and a request to cancel it again does nothing.
    isRunning = false;
    deactivateTrigger = trigger;
    spell->Deactivate(trigger, triggerData);
    spellData->spellEntity->FireTrigger(trigger, *spellData, triggerData);
}

ActiveSpell* ActiveSpellEffectModel::GetActiveEffect(const QuintaraPlayer* player) const {
    // There are two ways to have no spell: the player has no slot, or his slot was set to null by
    // `RemoveActiveEffect`.
    ActiveSpell* const* found = activeSpells.Find(player);
    return found ? *found : nullptr;
}

std::vector<ActiveSpell*> ActiveSpellEffectModel::GetActiveSpellEffects() const {
    std::vector<ActiveSpell*> all;
    for (const auto& [playerId, activeSpell] : activeSpells) {
        if (activeSpell) all.push_back(activeSpell);
    }
    return all;
}

void ActiveSpellEffectModel::RemoveActiveEffect(const ActiveSpell& activeSpell) {
    ActiveSpell*& current = activeSpells[activeSpell.SpellData().caster];
    // The slot may already hold a successor that was started while this spell was being
    // deactivated. Clearing it without the comparison would lose that one.
    if (current == &activeSpell) current = nullptr;
}

bool ShieldModel::HasActiveShield(const QuintaraPlayer* player) const {
    const auto* found = shields.Find(player);
    return found && !found->empty();
}

const ActiveShield* ShieldModel::GetStrongestShield(const QuintaraPlayer* player) const {
    if (!HasActiveShield(player)) return nullptr;
    // `max_element` needs a list that is not empty, which the check above ensures. The powers are
    // calculated during this call, and the first of equals wins: of 30, 50 and 50 it is the second
    // shield.
    return *std::ranges::max_element(*shields.Find(player), {}, &ActiveShield::GetShieldPower);
}

static void LogEnd(const ActiveSpell& activeSpell, ESpellEffectTriggers trigger) {
    const SpellCastVO& cast = activeSpell.SpellData();
    GetService<MatchLogger>()->Log(ActiveSpellFinishedEvent(trigger, *cast.Spell()), cast.caster);
}

// A spell in the model need not be running: while it is being deactivated, it has ended but still
// has its slot.
static bool HasRunningSpell(const ActiveSpellEffectModel& model, const QuintaraPlayer* player) {
    const ActiveSpell* activeSpell = model.GetActiveEffect(player);
    return activeSpell && activeSpell->IsRunning();
}

static void SetActiveSpell(ActiveSpellEffectModel& model, ActiveSpell& activeSpell) {
    const SpellCastVO& cast = activeSpell.SpellData();
    // Cancelling fires `OnCancel`, which may start another spell, so the slot is checked again
    // after each cancel. The loop cancels for the counts 0 to 8, nine times in all. If a spell is
    // still running at 9, the new one is given up with an error and never activated.
    for (int cancelled = 0; HasRunningSpell(model, cast.caster); ++cancelled) {
        if (cancelled > maximalSuccessors) {
            return core::Logger<ActiveSpell>().LogError(
                "'{0}' cannot begin: another spell begins whenever one is cancelled!", cast.Spell()->ToString());
        }
        GetSignal<CancelActiveSpellEffectSignal>().Dispatch(
            {cast.caster, CancelActiveSpellReason::NEW_CAST, &activeSpell});
    }
    // Stored before it is activated, so code that runs during `Activate` already finds it as the
    // caster's active spell. Listeners and the log come last and see it running.
    model.SetActiveEffect(cast.caster, &activeSpell);
    activeSpell.Activate();
    GetSignal<ActiveSpellEffectSetSignal>().Dispatch(activeSpell);
    GetService<MatchLogger>()->Log(ActiveSpellStartedEvent(*cast.Spell()), cast.caster);
}

static void CancelActiveSpell(ActiveSpellEffectModel& model, const SpellBreakVO& request) {
    // A request for a player without a running spell is ignored, without a signal or a log entry.
    if (!HasRunningSpell(model, request.target)) return;
    ActiveSpell& activeSpell = *model.GetActiveEffect(request.target);
    activeSpell.Deactivate(ESpellEffectTriggers::OnCancel, request.trigger);
    // Removed before the signal, so listeners find the player's slot either empty or with a
    // successor, but not with this spell.
    model.RemoveActiveEffect(activeSpell);
    GetSignal<ActiveSpellEffectCanceledSignal>().Dispatch(activeSpell);
    LogEnd(activeSpell, ESpellEffectTriggers::OnCancel);

    // The wave is delayed only if a projectile broke the spell. A new cast or a cheat does not
    // delay it, and neither does a projectile if the spell has the `Block` meta information.
    const bool isBroken = request.reason == CancelActiveSpellReason::PROJECTILE;
    if (!isBroken || activeSpell.SpellData().Spell()->HasMeta(EEffectMetaInformation::Block)) return;
    GetModel<GridWaveModel>()
        ->GetPlayerData(request.target)
        .ModifyNextSpawnTurn(EWaveTurnUpdateReasons::ActiveSpellBroken, model.ActiveSpellBreakTurnDelay(), activeSpell);
}

static void UpdateActiveSpells(ActiveSpellEffectModel& model) {
    const int tick = GetModel<MatchStateModel>()->currentTick;
    for (ActiveSpell* activeSpell : model.GetActiveSpellEffects()) {
        // The list is a copy, so a spell in it may have been ended by the effects of one before
        // it. The end tick itself counts as over: a spell activated at tick 100 for 30 ticks ends
        // at tick 130.
        if (!activeSpell->IsRunning() || activeSpell->EndTick() > tick) continue;
        activeSpell->Deactivate(ESpellEffectTriggers::OnTimeOut);
        model.RemoveActiveEffect(*activeSpell);
        GetSignal<ActiveSpellEffectTimedOutSignal>().Dispatch(*activeSpell);
        LogEnd(*activeSpell, ESpellEffectTriggers::OnTimeOut);
    }
}

static void StopAllActiveSpells(ActiveSpellEffectModel& model) {
    // Spells started by the `OnTimeOut` triggers are not in the copy of the current round, so the
    // next round ends them. There are at most nine rounds, and those that find nothing running do
    // nothing. Unlike a normal timeout, this sends no timeout signal and writes no log entry.
    for (int round = 0; round <= maximalSuccessors; ++round) {
        for (ActiveSpell* activeSpell : model.GetActiveSpellEffects()) {
            if (!activeSpell->IsRunning()) continue;
            activeSpell->Deactivate(ESpellEffectTriggers::OnTimeOut);
            model.RemoveActiveEffect(*activeSpell);
        }
    }
}

void BindActiveSpells(core::ContextBinder& binder, int breakTurnDelay) {
    // The handlers capture this shared pointer by value, so the model lives at least as long as
    // the last of them.
    const auto model = std::make_shared<ActiveSpellEffectModel>(breakTurnDelay);
    binder.BindModel(model);
    binder.BindModel(std::make_shared<ShieldModel>());
    core::BindSignal<SetActiveSpellEffectSignal>(binder,
                                                 [model](ActiveSpell& spell) { SetActiveSpell(*model, spell); });
    core::BindSignal<CancelActiveSpellEffectSignal>(
        binder, [model](const SpellBreakVO& request) { CancelActiveSpell(*model, request); });
    core::BindSignal<MatchTickSignal>(binder, [model] { UpdateActiveSpells(*model); });
    // If the match is both finished and quit, the second call finds no running spell and changes
    // nothing.
    core::BindSignal<MatchFinishedSignal>(binder, [model](const MatchResultVO&) { StopAllActiveSpells(*model); });
    core::BindSignal<MatchQuitSignal>(binder, [model] { StopAllActiveSpells(*model); });
}

}
