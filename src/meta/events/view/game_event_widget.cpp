/*
 * Connects an event with the widgets of its view and passes the player's taps on to a controller.
 * SetEvent binds the view to the event's signals, rebuilds the fixed parts if another event is
 * shown, and leaves the journey's progress to the transition controller. Status signals later
 * refresh the parts that depend on time, team or limitation. The handlers share activeEvent, which
 * is null before the first event and after Clear.
 */
#include "meta/events/view/game_event_widget.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/events/event_pass_service.h"
#include "meta/events/event_visual_widget.h"
#include "meta/events/game_event.h"
#include "meta/events/score_resolvers.h"
#include "meta/events/view/condition_list_widget.h"
#include "meta/events/view/event_limitation_widget.h"
#include "meta/events/view/event_runtime_widget.h"
#include "meta/events/view/event_team_widget.h"
#include "meta/events/view/journey_progress_widget.h"
#include "meta/events/view/reward_journey_widget.h"
#include "meta/events/view/score_widget.h"
#include "meta/widgets/buttons.h"
#include "player/game_state.h"
#include "player/user.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

void GameEventWidget::Describe(engine::Description<GameEventWidget>& d) {
    using D = GameEventWidget;
    d.Base<AWidget>()
        .Fields<&D::transitionController, &D::titleTxt, &D::subtitleTxt, &D::modeTxt, &D::conditionTitleTxt>()
        .Fields<&D::headerWidget, &D::badgeWidget, &D::backgroundWidget, &D::iconWidget, &D::runtimeWidget>()
        .Fields<&D::scoreWidget, &D::eventLimitationWidget, &D::conditionListWidget, &D::rewardJourneyWidget>()
        .Fields<&D::journeyProgressWidget, &D::teamWidget, &D::playButton, &D::purchaseLevelButton>()
        .Fields<&D::teamInfoButton, &D::purchaseLevelArea, &D::scoreButtonArea, &D::closeButtons>();
}

void GameEventWidget::InitializeWidget() {
    // Needed before the first Show or Hide, which use it without a test.
    menuStates = GetService<MenuStateService>();
    rewardJourneyWidget->SetRewardClickCallback(engine::Bind<&GameEventWidget::OnRewardClicked>(this));
    rewardJourneyWidget->SetLevelClickCallback(engine::Bind<&GameEventWidget::OnLevelClicked>(this));
    playButton->AddListener(engine::Bind<&GameEventWidget::OnPlayClicked>(this));
    purchaseLevelButton->AddListener(engine::Bind<&GameEventWidget::OnPurchaseLevelClicked>(this));
    teamInfoButton->AddListener(engine::Bind<&GameEventWidget::OnTeamClicked>(this));
    teamWidget->SetPlayerClickCallback(engine::Bind<&GameEventWidget::OnPlayerClicked>(this));
    for (const auto& button : closeButtons) button->AddListener(engine::Bind<&GameEventWidget::OnCloseClicked>(this));
    transitionController->TransitionFinishedCallback.Add(engine::Bind<&GameEventWidget::OnTransitionFinished>(this));
}

void GameEventWidget::Show(bool instant) {
    ui::Show(*this, instant);
    // The menu state is registered while the view is shown, and Hide or DestroyWidget takes it
    // back.
    menuStates->AddState(menuState);
}

void GameEventWidget::Hide(bool instant) {
    ui::Hide(*this, instant);
    menuStates->RemoveState(menuState);
}

void GameEventWidget::DestroyWidget() {
    // The event may outlive this widget, so its signals must not keep callbacks to it.
    Bind(nullptr);
    // The service is null if the widget is destroyed before it was initialized.
    if (menuStates) menuStates->RemoveState(menuState);
}

void GameEventWidget::Clear() {
    // Stopped first, as a running transition would go on changing the widgets that are cleared
    // below.
    transitionController->StopTransition();
    teamWidget->Hide(true);
    teamWidget->Clear();
    runtimeWidget->ClearState();
    // The limitation widget holds a plain pointer into the event. It is detached before the last
    // line gives up this view's share of the event, which may be the last one.
    eventLimitationWidget->SetLimitation(nullptr);
    rewardJourneyWidget->Clear();
    Bind(nullptr);
}

void GameEventWidget::Bind(SharedEvent event) {
    const auto onStatusChanged = engine::Bind<&GameEventWidget::OnStatusChanged>(this);
    const auto onTimerUpdated = engine::Bind<&GameEventWidget::OnTimerUpdated>(this);
    if (activeEvent) {  // forced, as one of these signals may be calling this
        activeEvent->state.OnStatusChanged.ForceRemoveListener(onStatusChanged);
        activeEvent->state.OnTimerUpdated().ForceRemoveListener(onTimerUpdated);
    }
    // Replaced only after the listeners are removed, since that needs the old event.
    activeEvent = std::move(event);
    if (!activeEvent) return;
    activeEvent->state.OnStatusChanged.AddListener(onStatusChanged);
    activeEvent->state.OnTimerUpdated().AddListener(onTimerUpdated);
}

void GameEventWidget::OnStatusChanged(EEventStatus) {
    // The passed status is not needed, because both updates read the current one from the event.
    UpdateDynamicUI();
    UpdatePlayButton();
}

// An update of the shown event may be a new object with the same uid.
void GameEventWidget::SetEvent(SharedEvent event, std::shared_ptr<const GameEventState> lastSeen) {
    GameEvent& gameEvent = *GameEventOf(*event);
    // Has to be worked out before Bind, which replaces the event it is compared with.
    const bool isNew = !activeEvent || *activeEvent != *event;
    // Passes a copy of the pointer, as the event is still used further down.
    Bind(event);
    // The journey has to be built before the transition controller sets the states of its levels
    // and rewards. An update of the same event skips this and keeps the existing widgets.
    if (isNew) BuildEvent(gameEvent);
    UpdateDynamicUI();
    UpdatePlayButton();
    runtimeWidget->SetState(&event->state);
    // With a state the player saw before, the difference is animated; otherwise the current state
    // appears at once. Only a new event scrolls to the level reached, so an update does not move
    // the list away from where the player left it at the start.
    if (lastSeen)
        transitionController->PlayTransition(std::move(lastSeen), gameEvent.SharedState(), isNew);
    else
        transitionController->ShowState(gameEvent.State(), isNew);
}

void GameEventWidget::BuildEvent(const GameEvent& gameEvent) {
    // The pass is read once here; a later change comes in through SetEventPass without a rebuild
    // of the journey.
    rewardJourneyWidget->BuildJourney(gameEvent.journey, GetService<EventPassService>()->HasPass());
    journeyProgressWidget->Build(static_cast<int>(gameEvent.journey->levels.size()));
    // The panel may still be open with the team of the previous event.
    teamWidget->Hide(true);

    const player::EventAppearanceDefinition& appearance = *gameEvent.definition.appearance;
    titleTxt->SetText(appearance.title.Create());
    subtitleTxt->SetText(appearance.subtitle.Create());
    modeTxt->SetText(appearance.mode.Create());
    conditionTitleTxt->SetText(appearance.conditionTitle.Create());
    conditionListWidget->SetConditions(appearance.conditions);
    headerWidget->SetVisual(appearance, appearance.headerFactory);
    backgroundWidget->SetVisual(appearance, appearance.backgroundFactory);
    iconWidget->SetVisual(appearance, appearance.iconFactory);
    badgeWidget->SetVisual(appearance, appearance.badgeFactory);
    scoreWidget->SetSegmentsEnabled(appearance.useSegments);
    // The team's panel has a score widget of its own, which has to be divided in the same way as
    // the main one.
    teamWidget->SetScoreSegmentsEnabled(appearance.useSegments);
}

void GameEventWidget::SetEventPass(bool hasPass) { rewardJourneyWidget->SetEventPass(hasPass); }

void GameEventWidget::UpdateDynamicUI() {
    // Dereferences the active event, so this may run only while one is bound.
    GameEvent& gameEvent = *GameEventOf(*activeEvent);
    const bool hasEnded = activeEvent->state.Status() == EEventStatus::Finished;
    // An ended event has no limitation to show, so the widget is detached from the handler as well
    // as hidden.
    eventLimitationWidget->SetLimitation(hasEnded ? nullptr : &gameEvent.limitationHandler);
    eventLimitationWidget->Object().SetActive(!hasEnded);
    purchaseLevelArea->SetActive(CanPurchaseLevel(*activeEvent));
    const bool hasTeam = gameEvent.definition.teamType != ETeamType::PLAYER;
    // There is a team to look at once the event has left the scheduled status, and it stays
    // available after the end.
    teamInfoButton->SetVisible(hasTeam && activeEvent->state.Status() != EEventStatus::Scheduled);
    if (!hasTeam) return;
    // Comes before the members, because the type and the clan decide which candidates are listed.
    teamWidget->SetTeamType(gameEvent.definition.teamType);  // the player may have joined or left a clan
    UpdateTeam(gameEvent.State());
}

void GameEventWidget::UpdateTeam(const GameEventState& state) {
    const EventLevelState& upcoming = *state.GetUpcomingLevel(true);
    const RewardJourneyLevel& level = *upcoming.definition;
    // Takes the same values as the main score widget but shows them at once, even while a
    // transition still animates the main one.
    teamWidget->SetProgress(level.index, upcoming.reachedScore, level.requiredScore, state.HasFinishedEvent());
    teamWidget->SetMembers(player::LocalUser().playerTag, state.Progress());
}

// Without lives the button stays active, so that a tap can show the reason.
void GameEventWidget::UpdatePlayButton() {
    const GameEvent& gameEvent = *GameEventOf(*activeEvent);
    const ScoreResolverDefinition* const resolver = gameEvent.definition.scoreResolver;
    // An event without a score resolver offers nothing to play, so the whole area is hidden and
    // the button needs no update.
    scoreButtonArea->SetActive(resolver);
    if (!resolver) return;
    playButton->SetLabel(resolver->buttonText.Create());
    // A running event with an unfulfilled limitation keeps the button active if canDisable is
    // false and turns it off if it is true. An event that is not open for play turns it off in
    // either case.
    const bool isRunning = IsOpenForPlay(*activeEvent), isFulfilled = gameEvent.limitationHandler.IsFulfilled(),
               canDisable = gameEvent.definition.limitation->DisablePlayButton(),
               isEnabled = isRunning && (isFulfilled || !canDisable);
    core::Logger<GameEventWidget>().LogDebug(
        "Event Play button state now: {0} , Running={1}, Fulfilled={2}, CanDisableButton={3}", isEnabled, isRunning,
        isFulfilled, canDisable);
    playButton->SetInteractable(isEnabled);
}

void GameEventWidget::OnRewardClicked(const EventReward& reward) {
    // The journey widget finds the position by the reward's id, so the controller gets it along
    // with the reward.
    controller->OnRewardClicked(activeEvent, reward, rewardJourneyWidget->GetRewardPosition(reward.id));
}

// `activeEvent` is null while the view of an ended event fades out, but its buttons still react.
void GameEventWidget::OnPlayClicked() {
    if (activeEvent) controller->OnPlayClicked(activeEvent);
}

void GameEventWidget::OnPurchaseLevelClicked() {
    if (!activeEvent) return;
    const GameEventState& state = GameEventOf(*activeEvent)->State();
    // Handled as a tap on the upcoming level, whose index is read now, as it may have changed
    // since the button was shown.
    controller->OnLevelClicked(activeEvent, state.GetUpcomingLevel(true)->definition->index);
}

// Works with the members set by the last update; opening the panel does not refresh them.
void GameEventWidget::OnTeamClicked() { teamWidget->Show(this); }

// The button stands at the corner of the team's panel, too. It then closes only that, as any touch beside it does.
void GameEventWidget::OnCloseClicked() {
    // While the panel is open the tap does nothing here, so the event view stays and a second tap
    // is needed to close it.
    if (!teamWidget->IsVisible()) closeCallback();
}

}
