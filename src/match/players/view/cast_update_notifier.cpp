/*
 * Calls one callback without arguments whenever one of several match signals arrives, so its owner
 * can refresh without knowing what changed. The constructor subscribes to all of these signals,
 * and `InformListeners` drops an update that arrives while `isRunning` is false.
 */
#include "match/players/view/cast_update_notifier.h"

#include "match/effects/contracts/damage.h"
#include "match/engine/contracts/input_signals.h"
#include "match/engine/contracts/match_signals.h"
#include "match/engine/contracts/spell_chain.h"
#include "match/grid/contracts/grid_signals.h"
#include "match/players/contracts/player_signals.h"
#include "match/players/view/hear.h"
#include "match/spells/contracts/active_spells.h"

namespace quintara::match {

// The fold expression calls `Hear` once per signal type, from left to right.
template<class... Signals>
static void HearAll(SpellCastUpdateNotifier* notifier, void (SpellCastUpdateNotifier::*handler)()) {
    (Hear<Signals>(notifier, handler), ...);
}

SpellCastUpdateNotifier::SpellCastUpdateNotifier(engine::Callback<> onUpdate) : onUpdate(std::move(onUpdate)) {
    Hear<SpellChainUpdatedSignal>(this, [](SpellCastUpdateNotifier* self, const SpellChain& chain, EActionTypes, int) {
        // Without a player, the chains of all players count.
        if (!self->player || chain.owner == self->player) self->InformListeners();
    });
    HearAll<GridEntryDestroyedSignal, UpdateGridsSignal, PlayerReceivedDamageSignal, SpellCastStartedSignal,
            SpellCastFinishedSignal, ActiveSpellEffectCanceledSignal, ActiveSpellEffectTimedOutSignal,
            ActiveSpellEffectSetSignal, TurnUpdatedSignal, SpellBlockedSignal>(
        this, &SpellCastUpdateNotifier::InformListeners);
}

void SpellCastUpdateNotifier::InformListeners() {
    if (isRunning) onUpdate();
}

}
