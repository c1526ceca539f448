/*
 * Carries a snapshot of the dialog stack as runtime state.
 */
#pragma once

#include "app/contracts/runtime_state_model.h"
#include "ui/contracts/dialog_stack_snapshot.h"

namespace quintara::meta {

struct MenuRuntimeState : app::IRuntimeState {
    ui::DialogStackSnapshot dialogSnapshot;
};

}
