/*
 * Carries a snapshot of the dialog stack as runtime state.
 */
#pragma once

#include "app/services/runtime_state_model.h"
#include "ui/dialogs/dialog_stack_snapshot.h"

namespace quintara::meta {

struct MenuRuntimeState : app::IRuntimeState {
    ui::DialogStackSnapshot dialogSnapshot;
};

}
