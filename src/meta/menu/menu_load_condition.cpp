/*
 * Asks the dialog controller for the current situation on each call, and answers false while the
 * controller or an open main dialog is missing.
 */
#include "meta/menu/menu_load_condition.h"

#include "meta/menu/main_dialog.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

bool MenuLoadCondition::IsFullfilled() const {
    ui::DialogController* const dialogs = core::GlobalContext::GetService<ui::DialogControllerService>()->Controller();
    const MainDialog* const dialog = dialogs ? dialogs->GetDialog<MainDialog>(false) : nullptr;
    if (!dialog || !dialog->IsOpen()) return false;
    const MainDialogTabPanel& map = *dialog->Tabs().mapTab;
    // A hidden map does not hold up the menu.
    return !map.IsVisible() || map.IsReady();
}

}
