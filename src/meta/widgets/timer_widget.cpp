#include "meta/widgets/timer_widget.h"

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::meta {

void TimerWidget::Describe(engine::Description<TimerWidget>& d) {
    d.Base<AWidget>().Fields<&TimerWidget::timerTxt>().Call<&TimerWidget::StartTimer>("StartTimer");
}

void TimerWidget::StartTimer() {
    StopTimer();
    currentDuration = 0;
    UpdateUI(0);
    if (IsActiveAndEnabled()) counting = StartRoutine(Count());
}

// Computes each wait from the start time, so that the delays of single frames don't add up.
engine::Routine TimerWidget::Count() {
    const double start = engine::The<engine::Clock>().GameTime();
    while (true) {
        UpdateUI(++currentDuration);
        const auto left = static_cast<float>(start + currentDuration - engine::The<engine::Clock>().GameTime());
        co_await engine::Seconds(left);
    }
}

}
