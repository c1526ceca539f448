/*
 * Turns the touches of one finger into actions that build, change and lock in the local player's
 * chain. `GridInputManager` converts pointer positions to cells and tells taps from swipes;
 * `GridSelectionManager` then decides what a touched cell means and registers the action. Both get
 * their grid from `MatchStartedSignal` and can't work before it. They share `isInputRunning` of
 * the input model, which decides whether a drag may select and whether lifting the finger locks
 * the chain in. Two small components add vibration and the visibility of the controls.
 */
#include "match/view/grid/grid_input.h"

#include <utility>

#include "core/pools/list_pool.h"
#include "engine/ui/screen.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_input.h"
#include "match/engine/match_signals.h"
#include "match/grid/entry_selectors.h"
#include "match/grid/grid_model.h"
#include "match/players/player_model.h"
#include "match/view/grid/entry_visualizer.h"
#include "match/view/grid/match_grid_projector.h"
#include "match/view/hear.h"
#include "meta/progression/details_dialogs.h"
#include "toolbox/views/ui_layouter.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/vibration/haptic_feedback.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void GridSelectionManager::Describe(engine::Description<GridSelectionManager>& d) {
    d.Base<Component>().Fields<&GridSelectionManager::maximalSelectionDistance>();
}

void GridSelectionManager::OnCreated() {
    Hear<MatchStartedSignal>(this, &GridSelectionManager::OnMatchStarted);
    Hear<SetGridSpellDetailsDialogEnabledSignal>(
        this, [](auto* manager, bool isEnabled) { manager->isGridSpellDetailsEnabled = isEnabled; });
}

void GridSelectionManager::OnMatchStarted() {
    // Details are allowed again in each match, so a lesson that disabled them doesn't affect the
    // next one.
    isGridSpellDetailsEnabled = true;
    localPlayer = GetService<PlayerService>()->GetLocalPlayer();
    grid = GetModel<GridModel>()->GetGrid(localPlayer);
    gridVisualizer = &GetModel<GridModel>()->gridProjector->GetGrid(localPlayer);
}

GridEntry* GridSelectionManager::GetTouchableEntry(GridCoordinates cell) const {
    GridEntry* const entry = grid->GetEntry(cell);
    const auto* const view = gridVisualizer->GetEntryVisualizer(entry);
    // The check of `view` comes first because it also covers a null entry, for which the map of
    // views has nothing. At the default limit of 1, a card whose view is 1 away from its place can
    // be touched, but not one at 1.5.
    const bool isThere = view && entry->IsOnGrid() && view->GetDistanceToEntryPosition() <= maximalSelectionDistance;
    return isThere ? entry : nullptr;
}

// Also returns true when the card was refused, since the cell has then been dealt with and the
// caller must not try it again at each movement.
bool GridSelectionManager::UserActionDown(GridCoordinates cell) {
    const auto model = GetModel<MatchPlayerInputModel>();
    if (startedWithInvalidEntry || !model->inputAllowed) return false;
    GridEntry* const entry = GetTouchableEntry(cell);
    if (!entry) return false;
    if (!model->isInputRunning) GetSignal<PlayerGridInputStartedSignal>().Dispatch();

    const auto input = GetService<MatchInputService>();
    const auto actions = GetService<MatchActionService>();
    // A copy, because registering an action changes the chain.
    const SpellChain chain = input->GetCurrentPreviewSpellChain(localPlayer);
    // The order matters: a card of the chain is deselected before the question whether it could be
    // added comes up. A card that fits nowhere is a mistake within a chain if there is one, and a
    // refused start only if the chain is empty.
    if (chain.ContainsEntry(entry))
        actions->RegisterAction(localPlayer, DeselectEntryAction(entry->Id()));
    else if (input->CanEntryBeAddedToSpellChain(chain, *entry))
        actions->RegisterAction(localPlayer, SelectEntryAction(entry->Id()));
    else if (chain.ChainLength() > 0)
        PredictSelection(chain, *entry);
    else
        RefuseStart(*entry);
    return true;
}

void GridSelectionManager::RefuseStart(const GridEntry& entry) {
    // Set before the check for consumed cards, so they end the touch as well, just without the
    // animation and the hint. `UserActionUp` clears it.
    startedWithInvalidEntry = true;
    if (GetService<MatchInputService>()->HasEntryBeenConsumed(entry)) return;
    entry.Attachment()->InteractionEventDispatcher.InvalidInteractionSignal.Dispatch();
    GetSignal<InvalidCastStartSignal>().Dispatch(entry.Coordinates());
}

// Needs a chain with at least one card. Example: the chain ends at A and the finger lands on C, at
// distance 2. Each neighbour B of C is tried as A, B, C, and the first valid chain wins. If none
// is valid or the distance differs, C plays its invalid animation and the chain stays as it is.
void GridSelectionManager::PredictSelection(const SpellChain& chain, GridEntry& entry) {
    if (chain.Last()->Coordinates().DistanceTo(entry.Coordinates()) == 2) {
        core::PooledList<GridEntry*> neighbours;
        EntrySelectors::At(CoordinateSelectors::Adjacent())(*grid, entry.Coordinates(), neighbours);
        for (GridEntry* link : neighbours) {
            if (chain.ContainsEntry(link)) continue;
            // Both cards are tested together on a copy, so that the link isn't selected when the
            // touched card couldn't follow it.
            SpellChain longer = chain;
            longer.entries.insert(longer.entries.end(), {link, &entry});
            if (!GetService<MatchInputService>()->IsSpellChainValid(longer, false)) continue;
            const auto actions = GetService<MatchActionService>();
            // The link goes first, because the touched card can only join the chain behind it.
            actions->RegisterAction(localPlayer, SelectEntryAction(link->Id()));
            return actions->RegisterAction(localPlayer, SelectEntryAction(entry.Id()));
        }
    }
    entry.Attachment()->InteractionEventDispatcher.InvalidInteractionSignal.Dispatch();
}

void GridSelectionManager::UserActionUp() {
    startedWithInvalidEntry = false;
    // Also when input has been locked since the touch began. Otherwise the chain would stay in the player's hand.
    if (GetModel<MatchPlayerInputModel>()->isInputRunning) {
        GetService<MatchActionService>()->RegisterAction(localPlayer, LockInSelectionAction());
    }
    // Sent after every touch, even if nothing was locked in, because the hint of a refused start
    // waits for it to disappear.
    GetSignal<PlayerGridInputFinishedSignal>().Dispatch();
}

// Handles spells and tokens; any other card opens no dialog.
void GridSelectionManager::UserActionMultiTap(GridCoordinates cell) {
    if (!isGridSpellDetailsEnabled) return;
    const GridEntry* const entry = GetTouchableEntry(cell);
    if (!entry) return;
    constexpr float underlayOpacity = 0.25f;
    auto& open = GetSignal<ui::OpenDialogSignal>();
    if (const auto* card = entry->Attachment()->As<SpellEntryAttachment>()) {
        open.Dispatch<meta::SpellDetailsDialog>(std::make_shared<meta::SpellDetailsDialogContext>(
            localPlayer->TheCharacterDefinition(), *card->Spell(), card->Level(), underlayOpacity));
    }
    if (const auto* token = entry->Attachment()->As<TokenEntryAttachment>()) {
        open.Dispatch<meta::TokenDetailsDialog>(
            std::make_shared<meta::TokenDetailsDialogContext>(*token->Definition(), token->Level(), underlayOpacity));
    }
}

void GridInputManager::Describe(engine::Description<GridInputManager>& d) {
    d.Base<Component>().Fields<&GridInputManager::maxDoubleClickDuration, &GridInputManager::selectionManager>();
}

void GridInputManager::OnStarted() {
    Hear<MatchStartedSignal>(this, [](GridInputManager* manager) {
        const QuintaraPlayer* const localPlayer = GetService<PlayerService>()->GetLocalPlayer();
        manager->gridVisualizer = &GetModel<GridModel>()->gridProjector->GetGrid(localPlayer);
    });
    // The null pointer also serves as the sign that no match runs: the pointer handlers test it
    // before they convert a position.
    Hear<MatchFinishedSignal>(this, [](GridInputManager* manager) { manager->gridVisualizer = nullptr; });
}

GridCoordinates GridInputManager::GetCell(const engine::Pointer& pointer) const {
    return gridVisualizer->GetCoordinate(ViewOf(Object()).ToWorld(pointer.position));
}

void GridInputManager::OnPointerDown(const engine::Pointer& pointer) {
    // Further fingers are ignored until the first one is lifted.
    if (!gridVisualizer || finger) return;
    finger = pointer.id;
    currentFocusCoordinate = GetCell(pointer);
    if (!currentFocusCoordinate.IsValid()) return;
    const double now = engine::The<engine::Clock>().GameTime();
    // Measured from the previous touch, not from the first. With the default of 0.25, touches of
    // one cell at 0, 0.2 and 0.4 seconds give a `tapCount` of 0, 1 and 2, and the third opens the
    // details. A touch of another cell starts again at 0.
    const bool isNextTap =
        now - lastPointerDownTime <= maxDoubleClickDuration && currentFocusCoordinate == lastPointerDownCell;
    lastPointerDownTime = now;
    lastPointerDownCell = currentFocusCoordinate;
    tapCount = isNextTap ? tapCount + 1 : 0;
    // Only the first tap acts at once. Later ones are held back, or they would deselect and select
    // the card in turn while the player wants its details.
    if (tapCount == 0) selectionManager->UserActionDown(currentFocusCoordinate);
    if (tapCount < 2) return;
    tapCount = 0;
    selectionManager->UserActionMultiTap(currentFocusCoordinate);
}

void GridInputManager::OnDrag(const engine::Pointer& pointer) {
    if (!gridVisualizer || finger != pointer.id) return;
    const GridCoordinates cell = GetCell(pointer);
    if (!cell.IsValid() || cell == currentFocusCoordinate) return;
    // Makes up for the touch that `OnPointerDown` held back, so that the swipe begins with the
    // card under the finger. The exchange ensures that this happens once.
    const bool isTapThatBecomesSwipe = std::exchange(tapCount, 0) > 0;
    if (isTapThatBecomesSwipe) selectionManager->UserActionDown(currentFocusCoordinate);
    // Has to follow the call above, which may be what starts the input.
    if (!GetModel<MatchPlayerInputModel>()->isInputRunning) return;
    // The focus stays behind if nothing could be touched. So a card that is still falling into the
    // cell gets another chance at the next movement.
    if (selectionManager->UserActionDown(cell)) currentFocusCoordinate = cell;
}

void GridInputManager::OnPointerUp(const engine::Pointer& pointer) {
    if (finger != pointer.id) return;
    // Comes before the check of the grid, so that a touch that outlasts the match doesn't block
    // the first one of the next match.
    finger.reset();
    if (!gridVisualizer) return;
    selectionManager->UserActionUp();
    currentFocusCoordinate = GridCoordinates::Undefined;
}

void MatchHapticFeedbackController::OnCreated() {
    Hear<SpellChainUpdatedSignal>(this, [](auto*, const SpellChain& chain, EActionTypes action, int) {
        // Vibrates when the local chain changes, but not when it is locked in or when another
        // player's chain changes.
        if (action == EActionTypes::LockIn || !chain.owner->IsLocalPlayer()) return;
        ui::HapticFeedbackPlugin::ImpactOccured(ui::ImpactFeedbackStyle::Light);
    });
}

void MatchInputUIController::Describe(engine::Description<MatchInputUIController>& d) {
    d.Base<Component>().Fields<&MatchInputUIController::canvasGroup>();
}

void MatchInputUIController::OnCreated() {
    // Requests aren't counted: a single `true` shows the controls again after two `false`.
    Hear<SetMatchInputUIVisibilitySignal>(this, [](MatchInputUIController* controller, bool isVisible) {
        toolbox::SetVisible(controller->canvasGroup.Get(), isVisible);
    });
}

}
