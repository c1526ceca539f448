#pragma once

#include <string>

#include "meta/events/view/game_event_widget.h"
#include "ui/widgets/awidget_controller.h"

namespace quintara::player {
struct Reward;
}

namespace quintara::meta {

// Controls the view of a game event on the world map and in EventDialog. It stores which state of each event the player
// has seen, so that the view can animate the changes since then.
class GameEventWidgetController : public ui::AWidgetController<GameEventWidget>, public GameEventWidget::IController {
public:
    static void Describe(engine::Description<GameEventWidgetController>& d);

    void SetCloseCallback(engine::Callback<> callback) { Widget().SetCloseCallback(std::move(callback)); }
    void SetEventPass(bool hasPass) { Widget().SetEventPass(hasPass); }

    void SetEvent(const SharedEvent& event, bool disableTransition);
    void UpdateGameEvent(const SharedEvent& event);  // ignores events that are not shown
    void Clear();

    void Show(bool instant) { Widget().Show(instant); }
    void Hide(bool instant);

    void OnRewardClicked(const SharedEvent& event, const EventReward& reward, engine::Vector2 position) override;
    void OnLevelClicked(const SharedEvent& event, int level) override;
    void OnPlayClicked(const SharedEvent& event) override;
    void OnPlayerClicked(const std::string& tag) override;
    void OnTransitionFinished(const SharedEvent&) override { ShowWaitingEvent(false); }

protected:
    void RegisterAtWidget(GameEventWidget& widget) override { widget.SetController(this); }
    void UnregisterFromWidget(GameEventWidget& widget) override { widget.SetController(nullptr); }

private:
    void ShowEvent(const SharedEvent& event, bool disableTransition);
    void ShowWaitingEvent(bool disableTransition);
    engine::Routine FollowTeam(SharedEvent event);

    void CollectReward(const SharedEvent& event, const EventReward& reward, engine::Vector2 position);
    void ShowCurrencyFlow(const player::Reward& reward, engine::Vector2 position);
    void HoldCurrencyBar(bool isHeld);

    SharedEvent waitingEvent;  // an update that waits for the end of a transition
    engine::RoutineHandle followingTeam;
};

}
