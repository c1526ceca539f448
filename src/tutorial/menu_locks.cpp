/*
 * Turns the lock flags of a tutorial into the settings of the menu's dialogs and currency bar,
 * which take the opposite meaning, so each flag is inverted. Dialogs are looked up anew in every
 * call, so a lock may be released after its dialog has closed. Where the setting accepts an
 * anchor, the caller's is passed on; the others are plain switches.
 */
#include "tutorial/menu_locks.h"

#include "core/messaging/global_context.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/main_dialog.h"
#include "meta/progression/spells/spell_tree_dialog.h"
#include "meta/shop/shop_tab_panel.h"
#include "tutorial/tutorial_service.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::tutorial {

void MainDialogInteraction(const engine::Living& anchor, bool isLocked) {
    if (auto* const dialog = FindMainDialog()) dialog->InteractionController().SetInteractable(anchor, !isLocked);
    CurrencyBarInteraction(anchor, isLocked);
}

void MainDialogScrolling(const engine::Living&, bool isLocked) {
    if (auto* const dialog = FindMainDialog()) dialog->SetScrollable(!isLocked);
}

void MainDialogDragging(const engine::Living&, bool isLocked) {
    if (auto* const dialog = FindMainDialog()) dialog->SetDragable(!isLocked);
}

void SpellTreeScrolling(const engine::Living& anchor, bool isLocked) {
    if (auto* const dialog = FindDialog<meta::SpellTreeDialog>()) dialog->SetScrollable(!isLocked, anchor);
}

void CurrencyBarInteraction(const engine::Living& anchor, bool isLocked) {
    core::GlobalContext::GetSignal<meta::SetCurrencyBarInteractableSignal>().Dispatch(anchor, !isLocked);
}

void ShopUpdates(const engine::Living&, bool isLocked) {
    auto* const dialog = FindMainDialog();
    // The cast gives null if the tab holds something other than a ShopTabPanel, and then nothing
    // is changed.
    auto* const shop = dialog ? dynamic_cast<meta::ShopTabPanel*>(dialog->Tabs().shopTab.Get()) : nullptr;
    if (shop) shop->SetContentUpdateEnabled(!isLocked);
}

}
