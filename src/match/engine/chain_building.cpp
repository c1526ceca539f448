/*
 * Applies each action to two chains of its player: a preview chain, which drives what the cards
 * show, and the current chain, which becomes the spell. Visualize handles the first and Execute
 * the second, and both treat a lock-in separately because it names no card. A valid lock-in sends
 * the current chain out by signal, and BuildSpellFromChain then creates the spell and destroys the
 * cards. Cancel and InterruptInvalidChains end a chain early and tell its cards that they have
 * left it.
 */
#include "match/engine/chain_building.h"

#include "core/messaging/global_context.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_input.h"
#include "match/grid/grid_entry_attachments.h"
#include "match/grid/grid_services.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_model.h"
#include "match/records/match_logger.h"
#include "match/spells/spell_cast.h"
#include "match/spells/spell_entity.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

PlayerInputState& InputOf(QuintaraPlayer* player) {
    return GetModel<MatchPlayerInputModel>()->GetPlayerInputState(player);
}

GridEntryInteractionEventDispatcher& EventsOf(const GridEntry* entry) {
    return entry->Attachment()->InteractionEventDispatcher;
}

// Copies the entries, because listeners may change the chain.
void Release(std::vector<GridEntry*> entries, bool isInvalid = false) {
    for (const GridEntry* entry : entries) {
        EventsOf(entry).RemovedFromSpellChainSignal.Dispatch();
        if (isInvalid) EventsOf(entry).InvalidInteractionSignal.Dispatch();
    }
}

// Removes the entries after the given one, which must be the first or the last but one. Returns the removed entries,
// last first.
std::vector<GridEntry*> BackUp(SpellChain& chain, const GridEntry& entry) {
    // With four entries, index 2 removes the last one, and index 0 removes the last three. Other
    // positions leave the chain as it is and give an empty result. Callers first make sure that
    // the chain contains the entry.
    const int index = chain.IndexOf(&entry);
    if (index != 0 && index != chain.ChainLength() - 2) return {};
    // The reverse range stops before the first index + 1 entries, which stay. For four entries and
    // index 2 it covers one entry.
    const std::vector<GridEntry*> removed(chain.entries.rbegin(), chain.entries.rend() - (index + 1));
    chain.entries.resize(index + 1);
    return removed;
}

bool VisualizeSelection(SpellChain& preview, GridEntry& entry, int chainId) {
    if (!GetService<MatchInputService>()->CanEntryBeAddedToSpellChain(preview, entry)) {
        EventsOf(&entry).InvalidInteractionSignal.Dispatch();
        return false;
    }
    // The entry is added before the signals, so that listeners get the chain with the new card as
    // its last entry.
    preview.entries.push_back(&entry);
    EventsOf(&entry).AddedToSpellChainSignal.Dispatch(preview);
    GetSignal<SpellChainUpdatedSignal>().Dispatch(preview, EActionTypes::Select, chainId);
    if (preview.ChainLength() == 1) GetSignal<UpdateGridCandidatesSignal>().Dispatch();
    return true;
}

bool VisualizeDeselection(SpellChain& preview, const GridEntry& entry, int chainId) {
    if (!preview.ContainsEntry(&entry)) return false;
    const auto removed = BackUp(preview, entry);
    // Nothing is removed if the card is already the last one, or is too far back without being the
    // first. The preview is then unchanged, so no signal is sent.
    if (removed.empty()) return false;
    Release(removed);
    GetSignal<SpellChainUpdatedSignal>().Dispatch(preview, EActionTypes::Deselect, chainId);
    return true;
}

void VisualizeLockIn(QuintaraPlayer* player, SpellChain& preview, const MatchAction& action) {
    if (GetService<MatchInputService>()->IsSpellChainValid(preview, true)) {
        for (const GridEntry* entry : std::vector(preview.entries)) {
            EventsOf(entry).CastSignal.Dispatch(preview, action.executionTick);
        }
    } else {
        // The preview is emptied before its cards are told, so the update signal below carries an
        // empty chain after a failed lock-in and the full chain after a valid one.
        Release(std::exchange(preview.entries, {}), true);
    }
    // The marks are cleared on the whole grid in both cases, because cards outside the chain can
    // be candidates too.
    for (const GridEntry* entry : GetModel<GridModel>()->GetGrid(player)->GetEntries()) {
        EventsOf(entry).CandidateStateUpdatedSignal.Dispatch(ECandidateStates::None);
    }
    GetSignal<SpellChainUpdatedSignal>().Dispatch(preview, EActionTypes::LockIn, action.actionChainId);
}

void ExecuteLockIn(PlayerInputState& input, int chainId) {
    // The chain is taken before the check, so a refused lock-in ends it just as a valid one does.
    const SpellChain& chain = input.TakeCurrentSpellChain();
    if (GetService<MatchInputService>()->IsSpellChainValid(chain, true)) {
        return GetSignal<SpellChainLockedInSignal>().Dispatch(chain);
    }
    // The failure is reported with the preview chain, because its cards were told that they are in
    // a chain and must now be released. The preview itself is removed later by the caller of
    // Execute.
    const SpellChain& preview = input.GetPreviewSpellChain(chainId);
    GetSignal<SpellChainLockInFailedSignal>().Dispatch(preview, chainId);
    Release(preview.entries, true);
}

// The card of the action, or null if it is no longer on the player's grid.
GridEntry* FindEntry(QuintaraPlayer* player, const MatchAction& action, EActionState state) {
    const GameGrid* grid = GetModel<GridModel>()->GetGrid(player);
    GridEntry* entry = grid ? GetService<GridService>()->GetEntryById(*grid, action.action.entryId) : nullptr;
    if (!entry) {
        // The state in the log tells whether the card was missing during the preview or only when
        // the action was executed.
        GetService<MatchLogger>()->Log(NullEntryInActionEvent(action.action.type, state), player);
    }
    return entry;
}

}

bool Visualize(QuintaraPlayer* player, MatchAction& action) {
    // The flag is set before the attempt, so a refused action is not tried again either. An action
    // of the local player is shown at registration and skipped here at execution, while one of a
    // peer is first shown at execution.
    if (std::exchange(action.hasBeenVisualized, true)) return false;
    SpellChain& preview = InputOf(player).GetPreviewSpellChain(action.actionChainId);
    if (action.action.type == EActionTypes::LockIn) {
        VisualizeLockIn(player, preview, action);
        return true;
    }
    GridEntry* entry = FindEntry(player, action, EActionState::Preview);
    if (!entry) return false;
    return action.action.type == EActionTypes::Select ? VisualizeSelection(preview, *entry, action.actionChainId)
                                                      : VisualizeDeselection(preview, *entry, action.actionChainId);
}

bool Execute(QuintaraPlayer* player, const MatchAction& action) {
    PlayerInputState& input = InputOf(player);
    if (action.action.type == EActionTypes::LockIn) {
        // A lock-in counts as possible even if the chain breaks the rules. That failure is
        // reported by a signal, so the caller does not cancel the chain as well.
        ExecuteLockIn(input, action.actionChainId);
        return true;
    }
    GridEntry* entry = FindEntry(player, action, EActionState::Execute);
    if (!entry) return false;
    SpellChain& chain = input.CurrentSpellChain();
    if (action.action.type == EActionTypes::Deselect) {
        if (!chain.ContainsEntry(entry)) return false;
        BackUp(chain, *entry);
        return true;
    }
    // The rules are checked again, against the current chain, because the grid may have changed
    // since the preview accepted the card.
    if (!GetService<MatchInputService>()->CanEntryBeAddedToSpellChain(chain, *entry)) return false;
    chain.entries.push_back(entry);
    return true;
}

void Cancel(QuintaraPlayer* player, const MatchAction& action) {
    PlayerInputState& input = InputOf(player);
    input.TakeCurrentSpellChain();
    // The current chain is dropped above, but the cards to release come from the preview, since
    // only there were they told that they had been added.
    Release(input.GetPreviewSpellChain(action.actionChainId).entries, true);
    GetSignal<SpellChainInterruptedSignal>().Dispatch(player);
}

void BuildSpellFromChain(const SpellChain& chain) {
    // The chain must not be empty. The mana type of its first card is read before the cards are
    // destroyed, and serves both the destruction and the final signal.
    const ManaDefinition* manaType = chain.First()->Attachment()->ManaType();
    // The spell is created while the cards have not yet been destroyed. Forces and grid updates
    // follow the destruction, so that they work on the grid without these cards.
    GetSignal<CreateSpellSignal>().Dispatch(chain);
    const GridEntryDestroyEventVO destruction{EDestructionSources::Cast, chain.owner, manaType};
    for (GridEntry* entry : chain.entries) GetSignal<DestroyGridEntrySignal>().Dispatch(entry, destruction);
    GetService<SpellChainConsumerService>()->ExecuteConsumers(chain);
    GetSignal<ApplyGridForcesSignal>().Dispatch();
    GetSignal<UpdateGridsSignal>().Dispatch();
    GetSignal<SpellBuiltFromChainSignal>().Dispatch(chain.owner, manaType);
}

void InterruptInvalidChains() {
    for (QuintaraPlayer* player : GetModel<PlayerModel>()->GetPlayers()) {
        PlayerInputState& input = InputOf(player);
        if (!input.IsBuildingSpell()) continue;
        // Unlike a lock-in, this passes false to the check, because the player is still building
        // the chain.
        if (GetService<MatchInputService>()->IsSpellChainValid(input.CurrentSpellChain(), false)) continue;
        // The cards only learn that they have left the chain. They get no signal of an invalid
        // interaction, as the player did nothing wrong.
        Release(input.TakeCurrentSpellChain().entries);
        GetSignal<SpellChainInterruptedSignal>().Dispatch(player);
    }
}

}
