/*
 * Funnels many match signals into one callback without arguments, so a view can read its values
 * afresh without knowing what changed. Chain updates count only for the own player; the other
 * signals pass whoever caused them.
 */
#include "match/view/hud/cast_update_notifier.h"

#include "match/effects/damage.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_signals.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_signals.h"
#include "match/spells/active_spells.h"
#include "match/view/hear.h"

namespace quintara::match {

// The fold over the comma operator subscribes the handler to one signal after another. The handler
// takes no arguments, so what a signal carries is dropped.
template<class... Signals>
static void HearAll(SpellCastUpdateNotifier* notifier, void (SpellCastUpdateNotifier::*handler)()) {
    (Hear<Signals>(notifier, handler), ...);
}

SpellCastUpdateNotifier::SpellCastUpdateNotifier(const QuintaraPlayer* player, engine::Callback<> onUpdate)
    : player(player),
      onUpdate(std::move(onUpdate)) {
    Hear<SpellChainUpdatedSignal>(this, [](SpellCastUpdateNotifier* self, const SpellChain& chain, EActionTypes, int) {
        if (chain.owner == self->player) self->InformListeners();
    });
    HearAll<GridEntryDestroyedSignal, UpdateGridsSignal, PlayerReceivedDamageSignal, SpellCastStartedSignal,
            SpellCastFinishedSignal, ActiveSpellEffectCanceledSignal, ActiveSpellEffectTimedOutSignal,
            ActiveSpellEffectSetSignal, TurnUpdatedSignal, SpellBlockedSignal>(
        this, &SpellCastUpdateNotifier::InformListeners);
}

}
