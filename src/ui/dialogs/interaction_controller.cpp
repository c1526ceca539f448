/*
 * Combines the locks of all callers into one value, and passes it on when it agrees with what the
 * caller asked for.
 */
#include "ui/dialogs/interaction_controller.h"

namespace quintara::ui {

void InteractionController::SetInteractable(const engine::Living& caller, bool isInteractable) {
    const bool hasChanged = interactable.SetValue(caller, isInteractable);
    if (hasChanged && interactable == isInteractable) Update();
}

void InteractionController::Update() {
    canvasGroup->SetInteractable(interactable);
    canvasGroup->SetBlocksTouches(interactable);
}

}
