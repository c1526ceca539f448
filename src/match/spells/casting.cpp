/*
 * Carries a spell from chain to effect through a row of signals, with one `MatchCastModel` as the
 * state that the handlers share. `CreateSpell` builds the cast and sends it to the queue of its
 * caster. From then on the match tick drives it: `UpdateCastQueues` starts a waiting cast,
 * advances it on later ticks, and on completion sends the signal that runs `ActivateSpell`. The
 * cast needs its `spellEntity` before it enters the queue, because both the start and the
 * activation fire triggers on it.
 */
#include "core/messaging/bind_signal.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"
#include "match/engine/match_store.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"
#include "match/spells/active_spells.h"
#include "match/spells/cast_queue.h"
#include "match/spells/spell_bindings.h"
#include "match/spells/spell_calculation.h"
#include "match/spells/spell_entity.h"

// The life of a spell: a locked-in chain becomes a cast, which waits in its caster's queue, is cast for some ticks, and
// then runs its effects.
namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// The first card decides which spell it is; the others make it stronger.
static void CreateSpell(const SpellChain& chain) {
    // A chain whose first entry holds no spell card ends here, without a cast and without any
    // signal.
    const auto* card = chain.First()->Attachment()->As<SpellEntryAttachment>();
    if (!card) return;
    const SpellDefinition* spell = card->Spell();
    // Turn, duration and power are worked out now, while the whole chain is at hand. The last
    // argument is true if the card demands it or if its level has changed since it appeared, such
    // as from 1 to 2.
    auto* cast =
        MakeInMatch<SpellCastVO>(MakeInMatch<SimpleSpellCard>(card->Level(), spell), chain.owner,
                                 GetService<MatchCastService>()->GetNextAvailableCastTurn(chain.owner),
                                 GetService<SpellDurationService>()->GetCastTicks(spell->castSpeed),
                                 GetService<SpellCalculationService>()->GetSpellPower(chain), chain.ChainLength(),
                                 card->ForceLevelDisplay() || card->Level() != card->SpawnLevel());
    cast->spellEntity = MakeInMatch<SpellEntity>(cast, spell->sequence->effectEntries);

    for (const GridEntry* entry : chain.entries) {  // tokens may change the cast now
        entry->Attachment()->InteractionEventDispatcher.OnConsumedSignal.Dispatch(*cast);
    }
    GetSignal<SpellCreatedSignal>().Dispatch(chain);
    // Sent last, so that the cast is queued with its entity set and after the consumption handlers
    // were called.
    GetSignal<AddSpellToCastQeueSignal>().Dispatch(*cast);
}

// The cast is stored before the signals go out, so listeners that read the queue find it there.
// The queue holds one cast per turn, so the turn chosen in `CreateSpell` must be free for this
// player.
static void AddSpellToCastQueue(MatchCastModel& casts, SpellCastVO& cast) {
    casts.GetSpellQueue(cast.caster).Enqueue(&cast);
    GetSignal<SpellCastEnqueuedSignal>().Dispatch(cast);
    GetSignal<PlayerCastQueueUpdatedSignal>().Dispatch(cast.caster);
}

// The history entry is added after the trigger call, so effects that read `castHistory` during
// that call don't find their own cast yet.
static void ActivateSpell(MatchCastModel& casts, SpellCastVO& cast) {
    GetService<MatchLogger>()->Log(ActivateSpellEvent(*cast.Spell()), cast.caster);
    cast.spellEntity->FireTrigger(ESpellEffectTriggers::OnCast, cast);
    // Stores a plain copy. A `Clone` would be registered with the spell, and later changes of its power would alter the
    // history.
    casts.castHistory.push_back(MakeInMatch<SpellCastVO>(cast));
}

// The queue takes the cast first, so that listeners of both signals can already read it as the
// current one.
static void StartCast(PlayerCastQueue& queue, SpellCastVO& cast) {
    queue.SetStartSpellCast(&cast);
    GetService<MatchLogger>()->Log(StartCastEvent(*cast.Spell()), cast.caster);
    GetSignal<SpellCastStartedSignal>().Dispatch(cast);
    GetSignal<PlayerCastQueueUpdatedSignal>().Dispatch(cast.caster);
}

static void UpdateCurrentCast(PlayerCastQueue& queue) {
    queue.UpdateCastProgress();
    if (!queue.IsCastComplete()) return;
    // Fetched before the reset, because the signals below still need the cast. The pointer can't
    // be null here, since the caller has checked `IsCasting`.
    SpellCastVO& cast = *queue.CastingSpell();
    queue.ResetCurrentCast();
    GetSignal<SpellCastFinishedSignal>().Dispatch(cast);
    GetSignal<ActivateSpellSignal>().Dispatch(cast);
    GetSignal<PlayerCastQueueUpdatedSignal>().Dispatch(cast.caster);
}

// A player either advances a cast or starts one in a tick, not both: a cast started in tick 10
// makes its first progress in tick 11 at the earliest. A running spell effect of the player holds
// back the next start, but not the progress of a current cast.
static void UpdateCastQueues(MatchCastModel& casts) {
    const int turn = GetModel<MatchStateModel>()->currentTurn;
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        PlayerCastQueue& queue = casts.GetSpellQueue(player);
        if (queue.IsCasting()) {
            UpdateCurrentCast(queue);
        } else if (!GetModel<ActiveSpellEffectModel>()->HasActiveSpellEffect(player)) {
            if (SpellCastVO* cast = queue.DequeueCast(turn)) StartCast(queue, *cast);
        }
    }
}

// The handlers capture the shared pointer, which keeps the model alive as long as they are bound.
void BindCasting(core::ContextBinder& binder) {
    const auto casts = std::make_shared<MatchCastModel>();
    binder.BindModel(casts);
    binder.BindService(std::make_shared<MatchCastService>(casts));
    core::BindSignal<CreateSpellSignal>(binder, [](const SpellChain& chain) { CreateSpell(chain); });
    core::BindSignal<ActivateSpellSignal>(binder, [casts](SpellCastVO& cast) { ActivateSpell(*casts, cast); });
    core::BindSignal<AddSpellToCastQeueSignal>(binder,
                                               [casts](SpellCastVO& cast) { AddSpellToCastQueue(*casts, cast); });
    core::BindSignal<MatchTickSignal>(binder, [casts] { UpdateCastQueues(*casts); });
    // The `OnCastStart` effects hang on the signal, so `StartCast` doesn't fire that trigger
    // itself.
    core::BindSignal<SpellCastStartedSignal>(
        binder, [](SpellCastVO& cast) { cast.spellEntity->FireTrigger(ESpellEffectTriggers::OnCastStart, cast); });
}

}
