/*
 * Listens for the main dialog's tab signal and sets the animator's flag, which is false only for
 * the world map.
 */
#include "meta/menu/main_dialog_top_bar.h"

#include "core/messaging/global_context.h"

namespace quintara::meta {

void MainDialogTopBar::Describe(engine::Description<MainDialogTopBar>& d) {
    d.Base<Component>().Fields<&MainDialogTopBar::animator>();
}

void MainDialogTopBar::OnCreated() {
    core::GlobalContext::GetSignal<MainDialogTabFocusedSignal>().AddListener(
        engine::Bind<&MainDialogTopBar::OnTabFocused>(this));
}

void MainDialogTopBar::OnTabFocused(EMainDialogTabs tab) {
    // Kept in a field so that OnEnabled can set the animator again.
    isVisible = tab != EMainDialogTabs::WorldMap;
    animator->SetBool("Visible", isVisible);
}

}
