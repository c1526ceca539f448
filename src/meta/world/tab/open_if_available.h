#pragma once

#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

// Whether the scene's list of dialogs has it.
template<class D> bool IsDialogAvailable() {
    const ui::DialogController* const dialogs =
        core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    return dialogs && dialogs->IsDialogAvailable(engine::TypeKey::Of<D>());
}

// Opens a dialog if it is available, and else does nothing.
template<class D> void OpenIfAvailable(ui::ContextOf<D> context = nullptr) {
    if (IsDialogAvailable<D>()) ui::OpenDialog<D>(std::move(context));
}

}
