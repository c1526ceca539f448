/*
 * Makes the dialog and widget classes of the cheats known to the engine, after
 * RegisterDebugClasses has run for the debug ones.
 */
#include "cheats/classes.h"

#include "cheats/cheat_dialog.h"
#include "cheats/cheat_selection_widget.h"
#include "cheats/debug/classes.h"
#include "cheats/skin_cheat_widget.h"
#include "cheats/user_modification_dialog.h"

namespace quintara::cheats {

void RegisterClasses() {
    RegisterDebugClasses();
    engine::Classes::Register<CheatDialog, UserModificationDialog, CheatSelectionWidget, CheatSelectionCell,
                              SkinCheatWidget>();
}

}
