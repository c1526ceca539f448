#pragma once

#include <memory>

#include "meta/events/event.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Tells on the map of the last area how long the season still runs.
class GameEventTimerWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<GameEventTimerWidget>& d);
    void UpdateGameEvent(std::shared_ptr<Event> season);  // null: the next one is not announced yet

protected:
    void InitializeWidget() override;
    void OnEnabled() override { StartRoutine(UpdateEverySecond()); }

private:
    void ShowCurrentSeason();
    void UpdateText();
    engine::Routine UpdateEverySecond();

    engine::Ref<ui::LocalizedTextComponent> eventTimerText;

    std::shared_ptr<Event> currentEvent;
};

}
