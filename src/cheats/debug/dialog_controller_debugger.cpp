/*
 * Drives the game's own dialog controller, to try out stacking, reordering, closing and restoring.
 * The snapshot lives outside the component, so a new instance of the tool can recover what an
 * earlier one took.
 */
#include "cheats/debug/dialog_controller_debugger.h"

#include "cheats/debug/add_friend_dialog.h"
#include "meta/menu/main_dialog.h"
#include "meta/settings/set_player_name_dialog.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/dialog_stack_snapshot.h"

namespace quintara::cheats {

// The declaration is enough to open the dialog by its type below.
class CheatDialog;

namespace {

// A type of its own, so that the shared instance is separate from other snapshots.
struct SharedSnapshot : ui::DialogStackSnapshot {};

SharedSnapshot& Snapshot() { return engine::The<SharedSnapshot>(); }
// Asks the service at each use, so that no outdated controller is kept.
ui::DialogController& Controller() {
    return *engine::Ref(core::GlobalContext::GetService<ui::DialogControllerService>()->Controller());
}

}

void DialogControllerDebugger::Describe(engine::Description<DialogControllerDebugger>& d) {
    using D = DialogControllerDebugger;
    d.Base<Component>()
        .Call<&D::TakeSnapshot>("TakeSnapshot")
        .Call<&D::Recover>("Recover")
        .Call<&D::OpenDialogs>("OpenDialogs")
        .Call<&D::DebugDialogToFront>("DebugDialogToFront")
        .Call<&D::ResetDialogs>("ResetDialogs");
}

void DialogControllerDebugger::TakeSnapshot() { Snapshot().TakeSnapshot(Controller()); }
void DialogControllerDebugger::Recover() { Snapshot().Recover(Controller()); }

void DialogControllerDebugger::OpenDialogs() {
    ui::OpenDialog<AddFriendDialog>();
    ui::OpenDialog<CheatDialog>();
    ui::OpenDialog<meta::SetPlayerNameDialog>();
}

void DialogControllerDebugger::DebugDialogToFront() {
    // OpenDialogs opens this dialog first, so the two later ones give it something to overtake.
    Controller().BringDialogToFront(engine::TypeKey::Of<AddFriendDialog>(), false);
}

void DialogControllerDebugger::ResetDialogs() {
    Controller().CloseDialogsInFront(engine::TypeKey::Of<meta::MainDialog>(), false);
}

}
