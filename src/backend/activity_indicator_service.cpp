/*
 * Runs a state machine that blocks touches at once, opens the overlay after a delay and keeps it
 * open for a minimum time. StartIndicator leads from Inactive to DelayActive, and the timer's call
 * of Show leads on to Active. When the last anchor is gone, Disable either cleans up directly or
 * waits in DelayInactive for OnMinimalTimeReached. One timerHandle serves both delays, because the
 * second starts when the first has ended. The promises from StopIndicator gather in a list, which
 * CleanUp resolves as its last step.
 */
#include "backend/activity_indicator_service.h"

#include <boost/core/demangle.hpp>
#include <typeinfo>

#include "app/assets/view_components.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::backend {

namespace {

constexpr float activityIndicatorDelay = 0.5f, minActivityIndicatorVisibility = 0.5f;

void ToggleOverlay(std::optional<bool> indicator, std::optional<bool> blocker) {
    core::GlobalContext::GetSignal<ui::ToggleOverlaySignal>().Dispatch(indicator, blocker);
}

app::TimerService& IndicatorTimers() { return *core::GlobalContext::GetService<app::TimerService>(); }

void LogAnchors(std::string_view format, const engine::Living& anchor, int count) {
    const auto typeName = [&] { return boost::core::demangle(typeid(anchor).name()); };
    core::Logger<ActivityIndicatorService>().LogDebug(format, typeName, count);
}

}

engine::Promise<> ActivityIndicatorService::StartIndicator(const engine::Living& anchor) {
    if (!isEnabled.AddAnchor(anchor)) return engine::Promise<>::Resolved();
    LogAnchors("Anchor added: {0}. {1} anchors", anchor, isEnabled.AnchorCount());
    // The overlay is still open in this state, so going back to Active is enough. The timer for
    // the minimum time keeps running.
    if (state == EStates::DelayInactive) state = EStates::Active;
    if (state == EStates::Inactive) {
        minimalDurationReached = false;
        state = EStates::DelayActive;
        ToggleOverlay(std::nullopt, true);
        timerHandle =
            IndicatorTimers().AddTimer(engine::Bind<&ActivityIndicatorService::Show>(this), activityIndicatorDelay);
    }
    return engine::Promise<>::Resolved();
}

engine::Promise<> ActivityIndicatorService::StopIndicator(const engine::Living& anchor) {
    // Stored before Disable, because CleanUp may resolve it during this call, and copied, because
    // CleanUp empties the list.
    const engine::Promise<> cleanedUp = promises.emplace_back();
    isEnabled.RemoveAnchor(anchor);
    LogAnchors("Anchor removed: {0}. {1} anchors", anchor, isEnabled.AnchorCount());
    if (!isEnabled) Disable();
    return cleanedUp;
}

void ActivityIndicatorService::Show() {
    if (state != EStates::DelayActive) return;  // a timer that was removed during this frame is still called
    state = EStates::Active;
    timerHandle = IndicatorTimers().AddTimer(engine::Bind<&ActivityIndicatorService::OnMinimalTimeReached>(this),
                                             minActivityIndicatorVisibility);
    core::GlobalContext::GetSignal<ui::OpenDialogSignal>().Dispatch<app::OverlayDialog>();
    ToggleOverlay(true, std::nullopt);
}

void ActivityIndicatorService::OnMinimalTimeReached() {
    minimalDurationReached = true;
    timerHandle = {};
    if (state == EStates::DelayInactive) Disable();
}

void ActivityIndicatorService::Disable() {
    if (state == EStates::Inactive) return;
    // In DelayActive the overlay is not open yet, so there is no minimum time to keep. After a
    // start at 0 s, a stop at 0.3 s ends it unseen, while a stop at 0.7 s, after Show at 0.5 s,
    // waits until 1.0 s.
    if (state == EStates::DelayActive || minimalDurationReached) return CleanUp();
    state = EStates::DelayInactive;
}

void ActivityIndicatorService::CleanUp() {
    IndicatorTimers().RemoveTimer(std::exchange(timerHandle, {}));
    state = EStates::Inactive;
    // Emptied first, because a callback may start and stop the indicator again.
    const auto waiting = std::exchange(promises, {});
    ui::CloseDialog<app::OverlayDialog>();
    ToggleOverlay(false, state != EStates::Inactive);  // a dialog that now comes to the front may have started it again
    for (const auto& promise : waiting) promise.Resolve();
}

}
