/*
 * Switches a waiting indicator and a touch blocker independently of each other, on request of
 * ToggleOverlaySignal.
 */
#include "ui/dialogs/overlay_controller.h"

#include "core/messaging/global_context.h"

namespace quintara::ui {

void OverlayController::Describe(engine::Description<OverlayController>& d) {
    d.Base<Component>().Fields<&OverlayController::activityIndicator, &OverlayController::interactionBlocker>();
}

void OverlayController::OnCreated() {
    ToggleOverlay(false, false);
    core::GlobalContext::GetSignal<ToggleOverlaySignal>().AddListener(
        engine::Bind<&OverlayController::ToggleOverlay>(this));
}

void OverlayController::ToggleOverlay(std::optional<bool> indicator, std::optional<bool> blocker) {
    // A null argument leaves its object unchanged: (true, null) shows the indicator and keeps the
    // blocker as it was.
    if (indicator) activityIndicator->SetActive(*indicator);
    if (blocker) interactionBlocker->SetActive(*blocker);
}

}
