/*
 * Declares the view that shows one game event and turns input into calls on a controller. SetEvent
 * brings in the event, with an optional earlier state to animate from, and ActiveEvent tells which
 * event is shown. Clicks on levels and players and the end of a transition go straight to
 * IController, with the active event where the receiver needs it. While IsInTransition is true,
 * GameEventWidgetController holds back updates of the shown event and delivers the latest after
 * OnTransitionFinished.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "meta/events/game_event_signals.h"
#include "meta/events/game_event_state.h"
#include "meta/events/view/event_transition_controller.h"
#include "meta/menu/menu_states.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

class ConditionListWidget;
class EventLimitationWidget;
class EventRuntimeWidget;
class EventTeamWidget;
class EventVisualWidget;
class GameEvent;
class JourneyLevelProgressWidget;
class LabelButton;
class RewardJourneyWidget;
class ScoreWidget;

// The complete view of one game event. Its controller handles the player's input. Menu actions wait while the view is
// open.
class GameEventWidget : public ui::AWidget {
public:
    // Receives the view's input. The event comes along with most calls, so an implementation need
    // not track what the view shows; OnPlayerClicked gets just the player's tag.
    class IController {
    public:
        virtual ~IController() = default;
        virtual void OnRewardClicked(const SharedEvent& event, const EventReward& reward, engine::Vector2 position) = 0;
        virtual void OnLevelClicked(const SharedEvent& event, int level) = 0;
        virtual void OnPlayClicked(const SharedEvent& event) = 0;
        virtual void OnPlayerClicked(const std::string& tag) = 0;
        virtual void OnTransitionFinished(const SharedEvent& event) = 0;
    };

    static void Describe(engine::Description<GameEventWidget>& d);

    // The pointer is not owned. GameEventWidgetController passes itself when it registers at the
    // widget and null when it unregisters, so input must not arrive outside that span.
    void SetController(IController* value) { controller = value; }
    void SetCloseCallback(engine::Callback<> callback) { closeCallback = std::move(callback); }

    // Animates the changes since `lastSeen`, the state that the player has last seen; null: no animation.
    void SetEvent(SharedEvent event, std::shared_ptr<const GameEventState> lastSeen);
    void SetEventPass(bool hasPass);
    void UpdatePlayButton();
    void Clear();

    void Show(bool instant);
    void Hide(bool instant);

    // Returns a reference to the member, not a copy: it follows later changes of the shown event,
    // so copy the pointer to keep an event longer.
    const SharedEvent& ActiveEvent() const { return activeEvent; }  // or null
    bool IsInTransition() const { return transitionController->IsInTransition(); }

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;

private:
    void Bind(SharedEvent event);
    void OnStatusChanged(EEventStatus);
    // The time value is ignored; the tick just makes the play button be evaluated again.
    void OnTimerUpdated(engine::TimeSpan) { UpdatePlayButton(); }
    void BuildEvent(const GameEvent& gameEvent);
    void UpdateDynamicUI();
    void UpdateTeam(const GameEventState& state);

    void OnRewardClicked(const EventReward& reward);
    // Calls the controller without a null check, as the handlers for players and transitions below
    // do, so a controller must be set first.
    void OnLevelClicked(int level) { controller->OnLevelClicked(activeEvent, level); }
    void OnPlayClicked();
    void OnPurchaseLevelClicked();
    void OnTeamClicked();
    void OnPlayerClicked(const std::string& tag) { controller->OnPlayerClicked(tag); }
    void OnCloseClicked();
    void OnTransitionFinished() { controller->OnTransitionFinished(activeEvent); }

    engine::Ref<EventTransitionController> transitionController;
    engine::Ref<ui::LocalizedTextComponent> titleTxt, subtitleTxt, modeTxt, conditionTitleTxt;
    engine::Ref<EventVisualWidget> headerWidget, badgeWidget, backgroundWidget, iconWidget;
    engine::Ref<EventRuntimeWidget> runtimeWidget;
    engine::Ref<ScoreWidget> scoreWidget;
    engine::Ref<EventLimitationWidget> eventLimitationWidget;
    engine::Ref<ConditionListWidget> conditionListWidget;
    engine::Ref<RewardJourneyWidget> rewardJourneyWidget;
    engine::Ref<JourneyLevelProgressWidget> journeyProgressWidget;
    engine::Ref<EventTeamWidget> teamWidget;
    engine::Ref<LabelButton> playButton;
    engine::Ref<ui::BaseButton> purchaseLevelButton, teamInfoButton;
    engine::Ref<engine::SceneObject> purchaseLevelArea, scoreButtonArea;
    std::vector<engine::Ref<ui::BaseButton>> closeButtons;

    IController* controller = nullptr;  // on a parent object, so it lives long enough
    engine::Callback<> closeCallback;
    SharedEvent activeEvent;
    GameEventWidgetState menuState;
    engine::Ref<MenuStateService> menuStates;
};

}
