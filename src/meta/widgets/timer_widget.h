#pragma once

#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Counts seconds up. It shows the second that is running, so it starts at 1.
class TimerWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<TimerWidget>& d);

    void StartTimer();  // starts from the beginning
    void StopTimer() { StopRoutine(counting); }
    bool IsRunning() const { return counting.IsRunning(); }
    int CurrentDuration() const { return currentDuration; }

protected:
    virtual void UpdateUI(int seconds) { timerTxt->SetText(ui::LocalizedNumber(seconds)); }
    void OnDisabled() override { StopTimer(); }

    engine::Ref<ui::LocalizedTextComponent> timerTxt;

private:
    engine::Routine Count();

    int currentDuration = 0;
    engine::RoutineHandle counting;
};

}
