/*
 * Records the types and states of the open dialogs, and later rebuilds the stack by closing
 * everything and opening the recorded dialogs again.
 */
#include "ui/dialogs/dialog_stack_snapshot.h"

#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::ui {

void DialogStackSnapshot::TakeSnapshot(const std::vector<ADialog*>& dialogs) {
    stack.clear();
    for (ADialog* const dialog : dialogs) {
        auto& entry = stack.emplace_back(dialog->DialogType());
        CallHook(*dialog, [&] { entry.serializedState = dialog->SerializeState(); });
    }
    // Also set for an empty list, so recovering a snapshot without dialogs still closes the open
    // ones.
    hasSnapshot = true;
}

void DialogStackSnapshot::TakeSnapshot(const DialogController& controller) {
    TakeSnapshot(controller.GetOpenDialogs());
}

void DialogStackSnapshot::Recover(DialogController& controller) const {
    if (!hasSnapshot) return;
    controller.CloseAllDialogs();
    // Opening from the lowest up restores the order, because each dialog opens in front of the
    // previous one.
    for (const auto& [dialogType, serializedState] : stack) {
        controller.OpenDialog({dialogType, nullptr});
        ADialog* const dialog = controller.GetDialog(dialogType, false);
        if (dialog && serializedState.has_value()) CallHook(*dialog, [&] { dialog->RecoverState(serializedState); });
    }
}

}
