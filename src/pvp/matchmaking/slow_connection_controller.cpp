/*
 * Combines the last request with a timer, which carries out a Hide that came too early.
 */
#include "pvp/matchmaking/slow_connection_controller.h"

#include <utility>

namespace quintara::pvp {

void SlowConnectionController::Show() {
    constexpr float MIN_VISIBILITY_TIME = 0.5f;
    if (std::exchange(isVisible, true)) return;
    notice->SetActive(true);
    minTimer.Start(MIN_VISIBILITY_TIME, [this] {
        // A Show that follows an early Hide keeps the notice visible.
        if (!isVisible) Hide(true);
    });
}

void SlowConnectionController::Hide(bool force) {
    isVisible = false;
    if (minTimer.IsRunning() && !force) return;
    minTimer.Stop();
    notice->SetActive(false);
}

}
