#include "meta/world/transitions/map_tab_reward_animation_controller.h"

#include <ranges>

#include "app/services/timer_service.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/player_profile_update_notifier.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/tab/map_tab_panel.h"
#include "meta/world/tab/map_tab_visuals_controller.h"
#include "meta/world/transitions/map_snapshot_transition_controller.h"
#include "player/game_state.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static std::deque<MapTransition>& ScheduledTransitions() {
    return core::GlobalContext::GetModel<app::RuntimeStateModel>()
        ->GetRuntimeState<MapTabRuntimeState>()
        .scheduledTransitions;
}

MapTabRewardAnimationController::MapTabRewardAnimationController(MapTabPanel& widget,
                                                                 MapSnapshotTransitionController& transitionController,
                                                                 MapTabVisualsController& visualsController,
                                                                 PlayerProfileUpdateNotifier& updateNotifier,
                                                                 const engine::Living& updateAnchor)
    : widget(&widget),
      transitionController(&transitionController),
      visualsController(&visualsController),
      updateNotifier(updateNotifier),
      updateAnchor(updateAnchor),
      menuStates(core::GlobalContext::GetService<MenuStateService>()) {
    using D = MapTabRewardAnimationController;
    using engine::Bind;
    updateNotifier.UpdateEvent.Add(Bind<&D::OnPlayerProfileUpdated>(this));
    transitionController.OnTransitionFinished.Add(Bind<&D::OnTransitionFinished>(this));
    GetSignal<MapTransitionScheduledSignal>().AddListener(Bind<&D::OnTransitionScheduled>(this));
    widget.TabEvents().onBecomeFocusedEvent.Add(Bind<&D::OnTabFocused>(this));
    widget.TabEvents().onBecomeUnfocusedEvent.Add(Bind<&D::OnTabLostFocus>(this));
    widget.TabEvents().onBecomeVisibleEvent.Add(Bind<&D::OnTabBecomeVisible>(this));
}

MapTabRewardAnimationController::~MapTabRewardAnimationController() {
    if (menuStates) menuStates->RemoveState(menuState);
}

void MapTabRewardAnimationController::OnTabBecomeVisible() {
    // A step that can't be skipped has gone on playing while the tab was hidden. Showing the current state would
    // anticipate its result.
    if (transitionController->IsInTransition()) return widget->WorldWidget().Cull();
    const MapTransition* const next = ScheduledTransitions().empty() ? nullptr : &ScheduledTransitions().front();
    const player::PlayerProfileSnapshot shown =
        next ? next->previousState : player::PlayerProfileSnapshot(player::LocalUser());
    // The transition of a reward comes with the server's answer, which may be later than the rewards dialog.
    const bool isRewardShown = GetService<ui::DialogControllerService>()->Controller()->IsDialogOpen<RewardsDialog>();
    // The player is already looking at the source, unless the menu has loaded again.
    const bool keepsView = (next ? !next->scrollToSource : isRewardShown) && stageInView != 0;
    visualsController->ShowSnapshot(shown, false);
    if (!keepsView) widget->WorldWidget().Scroller().ScrollToStage(shown.worldState.stageId, {});
    stageInView = shown.worldState.stageId;
}

// What the player has bought or collected while the transitions waited must not seem undone. So the last one ends with
// his current amounts, and each of the others with those from which the next one begins. The gains stay the same.
static void MoveAmountsToUser() {
    using Snapshot = player::PlayerProfileSnapshot;
    Snapshot end(player::LocalUser());
    for (MapTransition& transition : std::views::reverse(ScheduledTransitions())) {
        Snapshot &before = transition.previousState, &after = transition.newState;
        for (const auto amount :
             {&Snapshot::softCurrency, &Snapshot::hardCurrency, &Snapshot::credits, &Snapshot::unlockTokens}) {
            const int gain = after.*amount - before.*amount;
            after.*amount = end.*amount;
            before.*amount = std::max(end.*amount - gain, 0);  // he may have spent the gain already
        }
        end = before;
    }
}

// When the menu loads again, the map has the focus for a moment before the tab or dialog that the player has left gets
// it back. So transitions that have waited begin one frame later, if the map still has the focus.
void MapTabRewardAnimationController::OnTabFocused() {
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, false);
    if (!ScheduledTransitions().empty()) {
        SetInTransition(true);
        const auto begin = [this] {
            if (!widget->IsFocused()) return;
            MoveAmountsToUser();
            ShowScheduledTransitions();
        };
        GetService<app::TimerService>()->AddTimer(engine::Bind(this, begin), 0);
        return;
    }
    if (transitionController->IsInTransition()) return;
    updateNotifier.EnableAutomaticUpdate(updateAnchor);  // a chest may appear while the player looks at the map
    ShowUser(true);
}

// The map will count up what the player was paid. Until then, the other tabs show what he has.
static void ShowAmountsElsewhere() {
    if (!ScheduledTransitions().empty()) GetSignal<UpdateCurrienciesSignal>().Dispatch(player::LocalUser());
}

void MapTabRewardAnimationController::OnTabLostFocus() {
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, true);
    transitionController->IsInTransition() ? transitionController->StopTransition() : SetInTransition(false);
    ShowAmountsElsewhere();
}

void MapTabRewardAnimationController::OnTransitionScheduled(const MapTransition&) {
    widget->IsFocused() ? ShowScheduledTransitions() : ShowAmountsElsewhere();
}

void MapTabRewardAnimationController::ShowScheduledTransitions() {
    for (const MapTransition& transition : std::exchange(ScheduledTransitions(), {})) {
        updateNotifier.DisableAutomaticUpdate(updateAnchor);
        SetInTransition(true);
        transitionController->ShowTransition(transition);
        stageInView = transition.newState.worldState.stageId;
    }
}

void MapTabRewardAnimationController::OnTransitionFinished() {
    updateNotifier.EnableAutomaticUpdate(updateAnchor);
    ShowUser(true);
    // A skipped transition to another area has not changed the banner.
    if (widget->IsFocused()) GetSignal<ui::ShowBanderoleSignal>().Dispatch(widget->Banderole());
    SetInTransition(false);
}

void MapTabRewardAnimationController::SetInTransition(bool value) {
    widget->isInTransition = value;
    value ? menuStates->AddState(menuState) : menuStates->RemoveState(menuState);
}

void MapTabRewardAnimationController::OnPlayerProfileUpdated(const player::User&) { ShowUser(false); }

// The player can also move without a transition: when a newer request is under way, the answer that ends a season
// leaves the user as he is. The map then follows him as soon as he is updated.
void MapTabRewardAnimationController::ShowUser(bool updateCurrency) {
    const player::PlayerProfileSnapshot user(player::LocalUser());
    visualsController->ShowSnapshot(user, updateCurrency);
    const int stageId = user.worldState.stageId;
    if (std::exchange(stageInView, stageId) != stageId)
        widget->WorldWidget().Scroller().ScrollToStage(stageId, {.duration = 1});
}

}
