/*
 * Moves a hand over the match grid to show which chain to draw, and holds the tutorial steps that
 * ask for it. Steps and hand meet only through ShowGridPathSignal and HideGridPathSignal. Both
 * waiting steps show the path, add listeners, start a wait on the controller that reads a flag,
 * and remove the listeners when the wait is over. The hand also watches SpellChainUpdatedSignal
 * itself, but a HideGridPathSignal turns this off until the next show.
 */
#include "tutorial/grid_path_hints.h"

#include "core/messaging/global_context.h"
#include "engine/time.h"
#include "engine/ui/screen.h"
#include "match/engine/input_signals.h"
#include "match/engine/match_input.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_model.h"
#include "match/players/player_model.h"
#include "match/view/grid/match_grid_projector.h"
#include "toolbox/animation/animation_events.h"
#include "tutorial/match_wait_steps.h"
#include "tutorial/target_context_panel.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::tutorial {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::Finished;
using engine::NextFrame;
using engine::Routine;
using engine::Vector2;
using match::EActionTypes;
using match::SpellChain;

void TutorialGridPathAnimator::Describe(engine::Description<TutorialGridPathAnimator>& d) {
    using D = TutorialGridPathAnimator;
    d.Base<Component>().Fields<&D::visualsContainer, &D::animator, &D::trail, &D::moveCurve>();
}

void TutorialGridPathAnimator::OnCreated() {
    visualsContainer->Object().SetActive(false);
    GetSignal<ShowGridPathSignal>().AddListener(Bind<&TutorialGridPathAnimator::ShowPath>(this));
    GetSignal<HideGridPathSignal>().AddListener(Bind<&TutorialGridPathAnimator::OnHideGridPath>(this));
    GetSignal<match::SpellChainUpdatedSignal>().AddListener(Bind<&TutorialGridPathAnimator::OnSpellChainUpdated>(this));
}

// Copies the path, since the routines read pathData after the signal has returned. The old
// routines stop first, so that two loops never move the same hand; a repeated show therefore
// starts again with the delay.
void TutorialGridPathAnimator::ShowPath(const GridPathAnimationVO& path) {
    pathData = path;
    isWatching = true;
    StopAllRoutines();
    StartRoutine(LoopPath());
}

// With false the hand only disappears and isWatching stays set, so a later lock-in can bring it
// back. With true it stays away until the next ShowPath. The routines must stop too, or the next
// pass would make the visuals active again.
void TutorialGridPathAnimator::HidePath(bool completely) {
    if (completely) isWatching = false;
    StopAllRoutines();
    visualsContainer->Object().SetActive(false);
}

void TutorialGridPathAnimator::OnSpellChainUpdated(const SpellChain& spellChain, EActionTypes actionType, int) {
    if (!isWatching || !spellChain.owner->IsLocalPlayer()) return;
    if (actionType == EActionTypes::Select && spellChain.ChainLength() == 1) HidePath(false);
    if (actionType != EActionTypes::LockIn) return;
    if (spellChain.ChainLength() == 0)  // the chain was not a valid spell
        ShowPath(GridPathAnimationVO(pathData));
    else
        HidePath(true);
}

Routine TutorialGridPathAnimator::LoopPath() {
    // MoveAlongPath calls front(), which needs at least one cell.
    if (pathData.coordinates.empty()) co_return;
    if (pathData.delay > 0) co_await engine::Seconds(pathData.delay);
    while (true) {
        const auto pass = StartRoutine(MoveAlongPath());
        co_await Finished(pass);
        // Lets at least one frame pass in each round, so that this endless loop cannot block,
        // however soon a pass ends.
        co_await NextFrame();
    }
}

static Vector2 PlaceOf(match::GridCoordinates cell) { return {static_cast<float>(cell.x), static_cast<float>(cell.y)}; }

Routine TutorialGridPathAnimator::MoveAlongPath() {
    const auto& cells = pathData.coordinates;
    int length = 0;
    for (std::size_t i = 1; i < cells.size(); ++i) length += cells[i - 1].DistanceTo(cells[i]);
    // Shares the duration out over the distance: three cells, each at distance 1 from the last,
    // give length 2 and 1.5 / 2 = 0.75 seconds a step. With a single cell the length is 0; with
    // equal cells too, and then a stepTime of 0 skips the inner loop below, so nothing is divided
    // by 0.
    const float stepTime = length > 0 ? pathData.duration / static_cast<float>(length) : 0;

    visualsContainer->Object().SetActive(true);
    MoveTo(PlaceOf(cells.front()));
    // Cleared after the jump to the first cell, or the trail could draw a line from where the last
    // pass ended.
    trail->Clear();
    animator->SetBool("IsDown", true);
    co_await toolbox::WaitForAnimationStateEnter(*animator, "Down", 0);
    for (std::size_t i = 1; i < cells.size(); ++i) {
        // After 0.3 of 0.75 seconds the curve is read at 0.4. Frames seldom end exactly on
        // stepTime, so the MoveTo after the loop puts the hand right on the cell.
        for (float elapsed = 0; elapsed < stepTime; elapsed += engine::The<engine::Clock>().DeltaTime()) {
            MoveTo(Lerp(PlaceOf(cells[i - 1]), PlaceOf(cells[i]), moveCurve.Evaluate(elapsed / stepTime)));
            co_await NextFrame();
        }
        MoveTo(PlaceOf(cells[i]));
    }
    animator->SetBool("IsDown", false);
    co_await toolbox::WaitForAnimationStateEnter(*animator, "Up", 0);
    visualsContainer->Object().SetActive(false);
}

// Converts from the grid's world position to the hand's canvas.
void TutorialGridPathAnimator::MoveTo(Vector2 cell) {
    const match::MatchGridProjector* const projector = GetModel<match::GridModel>()->gridProjector.Get();
    if (!projector) return;
    const auto& grid = projector->GetGrid(GetModel<match::PlayerModel>()->GetLocalPlayer());
    // Two cells give the spacing on each axis, whatever its sign, if the grid is even and not
    // rotated. With cell (0, 0) at (2, 1) and cell (1, 1) at (3, 0), the position (1.5, 2) becomes
    // x = 2 + 1 * 1.5 = 3.5 and y = 1 - 1 * 2 = -1.
    const engine::Vector3 origin = grid.GetWorldPosition({0, 0}), next = grid.GetWorldPosition({1, 1});
    const Vector2 place{origin.x + (next.x - origin.x) * cell.x, origin.y + (next.y - origin.y) * cell.y};
    const Vector2 onScreen = engine::ViewOf(grid.Object()).ToScreen(place);
    visualsContainer->SetLocalPosition(engine::ScreenToLocal(GetTransform(), onScreen));
}

Routine HideGridPathTutorialStep::Execute(TutorialController&) {
    GetSignal<HideGridPathSignal>().Dispatch();
    co_await NextFrame();
}

Routine GridArrowTutorialStep::Execute(TutorialController& controller) {
    // Reset here, so that a second run of the same step waits again.
    lockedIn = false;
    GetSignal<ShowGridPathSignal>().Dispatch(pathData);
    const auto onChain = Bind<&GridArrowTutorialStep::OnSpellChainUpdated>(this);
    const auto onAction = Bind<&GridArrowTutorialStep::OnActionRegistered>(this);
    GetSignal<match::SpellChainUpdatedSignal>().AddListener(onChain);
    GetSignal<match::LocalPlayerActionRegisteredSignal>().AddListener(onAction);
    const auto isLockedIn = [this] { return lockedIn; };
    const auto waiting = controller.StartRoutine(AwaitWhilePossible(isLockedIn));
    co_await Finished(waiting);
    GetSignal<match::SpellChainUpdatedSignal>().RemoveListener(onChain);
    GetSignal<match::LocalPlayerActionRegisteredSignal>().RemoveListener(onAction);
}

// Any change to the local player's chain hides the hand completely, as the signal also clears
// isWatching. From then on it is OnActionRegistered that brings it back.
void GridArrowTutorialStep::OnSpellChainUpdated(const SpellChain& spellChain, EActionTypes, int) {
    if (spellChain.owner->IsLocalPlayer()) GetSignal<HideGridPathSignal>().Dispatch();
}

void GridArrowTutorialStep::OnActionRegistered(const match::MatchAction& action) {
    if (action.action.type != EActionTypes::LockIn) return;
    match::QuintaraPlayer* const player = GetModel<match::PlayerModel>()->GetPlayer(action.matchPlayerId);
    match::PlayerInputState& input = GetModel<match::MatchPlayerInputModel>()->GetPlayerInputState(player);
    // Asks for the validity itself instead of waiting for a result signal. An invalid chain leaves
    // lockedIn false, so the step goes on and the path starts again.
    lockedIn = core::GlobalContext::GetService<match::MatchInputService>()->IsSpellChainValid(
        input.GetPreviewSpellChain(action.actionChainId), true);
    if (lockedIn)
        GetSignal<HideGridPathSignal>().Dispatch();
    else
        GetSignal<ShowGridPathSignal>().Dispatch(pathData);
}

Routine ShowGridArrowTutorialStep::Execute(TutorialController& controller) {
    running = true;
    const auto onChain = Bind<&ShowGridArrowTutorialStep::OnSpellChainUpdated>(this);
    const auto onLockIn = Bind<&ShowGridArrowTutorialStep::OnSpellChainLockIn>(this);
    const auto onFailure = Bind<&ShowGridArrowTutorialStep::OnSpellChainLockInFailed>(this);
    GetSignal<match::SpellChainUpdatedSignal>().AddListener(onChain);
    GetSignal<ShowGridPathSignal>().Dispatch(pathData);
    GetSignal<match::SpellChainLockedInSignal>().AddListener(onLockIn);
    GetSignal<match::SpellChainLockInFailedSignal>().AddListener(onFailure);
    const auto hasEnded = [this] { return !running; };
    const auto waiting = controller.StartRoutine(AwaitWhilePossible(hasEnded));
    co_await Finished(waiting);
    // OnSpellChainLockIn only clears the flag, so the hand is put away here.
    GetSignal<HideGridPathSignal>().Dispatch();
    GetSignal<match::SpellChainUpdatedSignal>().RemoveListener(onChain);
    GetSignal<match::SpellChainLockedInSignal>().RemoveListener(onLockIn);
    GetSignal<match::SpellChainLockInFailedSignal>().RemoveListener(onFailure);
}

// Selecting one cell gives length 1 and hides the hand; deselecting it gives length 0 and shows
// the path again from its delay. Other changes leave the hand to its own listener.
void ShowGridArrowTutorialStep::OnSpellChainUpdated(const SpellChain& spellChain, EActionTypes actionType, int) {
    if (!spellChain.owner->IsLocalPlayer()) return;
    const int length = spellChain.ChainLength();
    if (actionType == EActionTypes::Deselect && length == 0) GetSignal<ShowGridPathSignal>().Dispatch(pathData);
    if (actionType == EActionTypes::Select && length == 1) GetSignal<HideGridPathSignal>().Dispatch();
}

void ShowGridArrowTutorialStep::OnSpellChainLockIn(const SpellChain& spellChain) {
    if (spellChain.owner->IsLocalPlayer()) running = false;
}

// Leaves running set, so the wait goes on with the path shown again.
void ShowGridArrowTutorialStep::OnSpellChainLockInFailed(const SpellChain& spellChain, int) {
    if (spellChain.owner->IsLocalPlayer()) GetSignal<ShowGridPathSignal>().Dispatch(pathData);
}

Routine HideGridArrowTutorialStep::Execute(TutorialController&) {
    GetSignal<HideGridPathSignal>().Dispatch();
    co_return;
}

}
