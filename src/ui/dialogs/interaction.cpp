/*
 * Implements two ways to keep the player from touching something: locks that callers hold on one
 * canvas group, and an overlay that is switched by ToggleOverlaySignal.
 */
#include "core/messaging/global_context.h"
#include "ui/dialogs/interaction_controller.h"
#include "ui/dialogs/overlay_controller.h"

namespace quintara::ui {

void InteractionController::SetInteractable(const engine::Living& caller, bool isInteractable) {
    const bool hasChanged = interactable.SetValue(caller, isInteractable);
    // If two callers hold a lock and one removes it, the combined value is still false while the
    // argument is true, so the group stays as it is.
    if (hasChanged && interactable == isInteractable) Update();
}

void InteractionController::Update() {
    canvasGroup->SetInteractable(interactable);
    canvasGroup->SetBlocksTouches(interactable);
}

void OverlayController::Describe(engine::Description<OverlayController>& d) {
    d.Base<Component>().Fields<&OverlayController::activityIndicator, &OverlayController::interactionBlocker>();
}

void OverlayController::OnCreated() {
    // Hides both objects before any signal arrives, however the scene was saved.
    ToggleOverlay(false, false);
    core::GlobalContext::GetSignal<ToggleOverlaySignal>().AddListener(
        engine::Bind<&OverlayController::ToggleOverlay>(this));
}

void OverlayController::ToggleOverlay(std::optional<bool> indicator, std::optional<bool> blocker) {
    if (indicator) activityIndicator->SetActive(*indicator);
    if (blocker) interactionBlocker->SetActive(*blocker);
}

}
