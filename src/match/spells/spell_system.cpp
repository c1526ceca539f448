/*
 * Assembles the spell system in a context: services first, then the modifier models with their
 * signals, and finally casting, active spells, tokens and effects. BindSpellSystem is the single
 * entry point, and BindModifiers gives each kind of modifier the same wiring.
 */
#include "match/spells/spell_system.h"

#include "core/messaging/bind_signal.h"
#include "core/messaging/game_context.h"
#include "match/effects/effect_bindings.h"
#include "match/engine/match_stage.h"
#include "match/spells/player_modifiers.h"
#include "match/spells/spell_bindings.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_entity.h"

namespace quintara::match {

// Binds a model of modifiers, and the signals that add and remove them.
template<class Model, class AddSignal, class RemoveSignal> static void BindModifiers(core::ContextBinder& binder) {
    // The binder and both listeners share this one instance, so whoever gets the model from the
    // context sees the modifiers that the signals add and remove.
    const auto model = std::make_shared<Model>();
    binder.BindModel(model);
    core::BindSignal<AddSignal>(
        binder, [model](const QuintaraPlayer* player, auto* modifier) { model->AddModifier(player, modifier); });
    core::BindSignal<RemoveSignal>(
        binder, [model](const QuintaraPlayer* player, auto* modifier) { model->RemoveModifier(player, modifier); });
}

void BindSpellSystem(core::ContextBinder& binder, const SpellDurationDefinitions& durations,
                     int activeSpellBreakTurnDelay) {
    // A stage that is already bound in the global context is kept; the plain one only fills the
    // gap. Another stage must therefore be bound before this call.
    if (!core::GlobalContext::Services().HasBinding<IMatchStage>()) binder.BindService(std::make_shared<IMatchStage>());
    binder.BindService(std::make_shared<SpellEffectService>());
    binder.BindService(std::make_shared<ManaService>());
    // The service stores a reference to the durations, so they must outlive it.
    binder.BindService(std::make_shared<SpellDurationService>(durations));
    BindModifiers<CastSpeedModifierModel, AddCastSpeedModifierSignal, RemoveCastSpeedModifierSignal>(binder);
    BindModifiers<SpellPowerModifierModel, AddSpellPowerModifierSignal, RemoveSpellPowerModifierSignal>(binder);
    BindModifiers<ChargeBarModifierModel, AddChargeBarModifierSignal, RemoveChargeBarModifierSignal>(binder);
    BindModifiers<WaveCardCountModifierModel, AddWaveCardCountModifierSignal, RemoveWaveCardCountModifierSignal>(
        binder);

    // The order of these three is their order in each tick.
    BindCasting(binder);
    BindActiveSpells(binder, activeSpellBreakTurnDelay);
    BindTokens(binder);
    BindEffects(binder);
}

}
