/*
 * Connects damage, healing and spell triggers to the signals and ticks of a match. BindEffects
 * creates the models and services and subscribes the handlers; the other functions run later, when
 * a signal or the end of a tick calls for them. One MatchDamageModel is shared by the damage
 * service, the handler that requests a kill check and the tick action that carries it out.
 * TickPhaseModel must be bound beforehand, because BindEffects fetches it at once.
 */
#include "match/effects/effect_bindings.h"

#include <ranges>

#include "core/messaging/bind_signal.h"
#include "match/effects/damage.h"
#include "match/effects/heal.h"
#include "match/effects/projectile_model.h"
#include "match/engine/match_state_model.h"
#include "match/engine/match_store.h"
#include "match/engine/phase_models.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_model.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;

// Whether the player was among those who damaged him in the last tick in which he took damage.
static bool HasCommittedSuicide(const MatchDamageModel& damages, const QuintaraPlayer* player) {
    const DamageResult* latest = damages.GetLatestDamageResult(player, true);
    if (!latest) return false;
    for (const DamageResult* damage : damages.DamageResults() | std::views::reverse) {
        // Results are read from newest to oldest, which needs them stored in tick order. With a
        // latest hit at tick 50 and results from ticks 48, 50 and 51, the one from 51 is passed
        // over, 50 is examined and 48 ends the search.
        if (damage->tick < latest->tick) return false;
        if (damage->target == player && damage->damageDealer == player && damage->receivedDamage > 0) return true;
    }
    return false;
}

// Checks all players, so that those who lose their last hit points in the same tick are killed together.
static void CheckKills(MatchDamageModel& damages) {
    if (!damages.requiresKillCheck || GetModel<MatchStateModel>()->matchPhase == EMatchPhases::GAME_OVER) return;
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        if (player->IsKilled() || player->Hitpoints() > 0 || damages.IsPlayerImmortal(player)) continue;
        // He is marked as killed before the signal, so receivers see the final state, and IsKilled
        // keeps later checks from announcing him again.
        player->SetKilled(HasCommittedSuicide(damages, player));
        GetSignal<PlayerKilledSignal>().Dispatch(player);
    }
    damages.requiresKillCheck = false;
}

static void ClampHitpoints() {
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) player->ClampHitpoints();
}

// Fires the trigger of the target's active spell, unless the hit was strong enough to break that spell.
static void TriggerDamageTaken(const DamageResult& damage) {
    const ActiveSpell* activeSpell = GetModel<ActiveSpellEffectModel>()->GetActiveEffect(damage.target);
    if (!activeSpell) return;
    SpellCastVO& cast = activeSpell->SpellData();
    // Equal values still fire: a cast power of 5 withstands 5 applied damage, while 6 returns
    // here.
    if (cast.castPower.power < damage.appliedDamage) return;
    cast.spellEntity->FireTrigger(ESpellEffectTriggers::OnDamageTaken, cast, &damage);
}

// Fires the trigger of all active spells. Each checks for itself whether it is affected.
static void TriggerActiveSpells(ESpellEffectTriggers trigger, const SpellCastParameter& triggerData) {
    for (const ActiveSpell* activeSpell : GetModel<ActiveSpellEffectModel>()->GetActiveSpellEffects()) {
        // Asked right before each trigger, so a spell that an earlier trigger in this loop has
        // ended is passed over.
        if (!activeSpell->IsRunning()) continue;
        SpellCastVO& cast = activeSpell->SpellData();
        cast.spellEntity->FireTrigger(trigger, cast, triggerData);
    }
}

void BindEffects(core::ContextBinder& binder) {
    binder.BindModel(std::make_shared<ProjectileModel>());

    const auto heals = std::make_shared<HealCalculationService>();
    binder.BindService(heals);
    core::BindSignal<AddHealEffectModifierSignal>(binder, [heals](const QuintaraPlayer* player, const auto* modifier) {
        heals->AddModifier(player->MatchPlayerId(), modifier);
    });
    core::BindSignal<RemoveHealEffectModifierSignal>(binder,
                                                     [heals](const QuintaraPlayer* player, const auto* modifier) {
                                                         heals->RemoveModifier(player->MatchPlayerId(), modifier);
                                                     });

    core::BindSignal<PlayerReceivedDamageSignal>(binder, engine::Bind<&TriggerDamageTaken>());
    core::BindSignal<PlayerLeveledUpSignal>(binder, [](const PlayerLevelUpVO& levelUp) {
        // The trigger data is passed on as a pointer, so the event is copied into match memory and
        // does not depend on the signal's argument staying alive.
        TriggerActiveSpells(ESpellEffectTriggers::OnLevelUp, MakeInMatch<const PlayerLevelUpVO>(levelUp));
    });
    core::BindSignal<GridEntrySpawnedSignal>(binder, [](const QuintaraPlayer*, const GridEntry* entry) {
        TriggerActiveSpells(ESpellEffectTriggers::OnGridEntrySpawned, entry);
    });

    const auto damages = std::make_shared<MatchDamageModel>();
    binder.BindModel(damages);
    binder.BindService(std::make_shared<MatchDamageService>(damages));
    // Just sets a flag, so many requests within one tick lead to a single check of all players at
    // its end.
    core::BindSignal<RegisterKillCheckSignal>(binder,
                                              [damages](const QuintaraPlayer*) { damages->requiresKillCheck = true; });
    const auto ticks = GetModel<TickPhaseModel>();
    ticks->RegisterAction(ETickPhase::End, [damages] { CheckKills(*damages); });
    ticks->RegisterAction(ETickPhase::End, engine::Bind<&ClampHitpoints>());
}

}
