#pragma once

#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

// Opens a dialog if the scene's list of dialogs has it, and else does nothing.
template<class D> void OpenIfAvailable(ui::ContextOf<D> context = nullptr) {
    const ui::DialogController* const dialogs =
        core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    if (dialogs && dialogs->IsDialogAvailable(engine::TypeKey::Of<D>())) ui::OpenDialog<D>(std::move(context));
}

}
