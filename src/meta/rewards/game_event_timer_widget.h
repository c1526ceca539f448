#pragma once

#include <memory>

#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "meta/events/live_event.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows the season's name and remaining time on the map of the last area. A tap explains the seasons.
class GameEventTimerWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<GameEventTimerWidget>& d);
    void UpdateGameEvent(const std::shared_ptr<Event>& season);  // null if the next season is not announced yet

protected:
    void InitializeWidget() override;
    void OnEnabled() override { StartRoutine(FollowEvent()); }

private:
    void UpdateText();
    engine::Routine FollowEvent();

    engine::Ref<ui::LocalizedTextComponent> eventNameText, eventTimerText;
    engine::Ref<engine::Image> emblem;
    engine::Ref<engine::Button> clickArea;

    std::shared_ptr<Event> currentEvent;
};

}
