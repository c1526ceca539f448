#pragma once

#include <memory>

#include "engine/animation/animator.h"
#include "meta/events/event_visual_widget.h"
#include "meta/events/game_event_signals.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

class GameEvent;

// The marker of a game event on the world map. Its animator has the bools "Running", "Joined", "Finished",
// "Collectable", "Playable", "Ending", "Ended" and "New". Without lives, a badge shows when the next one comes.
class EventMapWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<EventMapWidget>& d);

    void Setup(SharedEvent newEvent);
    const SharedEvent& Data() const { return event; }
    void SetClickCallback(engine::Callback<SharedEvent> callback) { clickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;
    void OnEnabled() override { StartRoutine(FollowEvent()); }

private:
    engine::Routine FollowEvent();  // updates the marker regularly, as it depends on the time
    void ShowState();
    void ShowLimitation(const GameEvent& gameEvent, bool isRunning);

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> eventText, cooldownTxt;
    engine::Ref<EventVisualWidget> iconWidget;
    engine::Ref<ui::BaseButton> clickArea;
    engine::Ref<engine::SceneObject> limitationBadge;

    const std::shared_ptr<ui::LocalizedTimerWithUnits> cooldown =
        std::make_shared<ui::LocalizedTimerWithUnits>(engine::TimeSpan(), 3);
    SharedEvent event;
    engine::Callback<SharedEvent> clickCallback;
};

}
