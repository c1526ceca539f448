/*
 * Links a tab to its dialog and supplies the banner for the top HUD, which the dialog fetches when
 * the tab gets the focus or its banderole changes.
 */
#include "meta/menu/main_dialog_tab_panel.h"

#include "meta/menu/main_dialog.h"
#include "ui/tabs/tab_bar.h"

namespace quintara::meta {

void MainDialogTabPanel::Describe(engine::Description<MainDialogTabPanel>& d) {
    d.Base<LocalizedTabPanel>().Fields<&MainDialogTabPanel::tabEvents>();
}

void MainDialogTabPanel::Setup(MainDialog& dialog) { mainDialog = &dialog; }

MainDialog& MainDialogTabPanel::GetMainDialog() const { return *mainDialog; }

ui::BanderoleContext MainDialogTabPanel::Banderole() const {
    // An unset banderole gives the title, but one set to an empty context is returned as it is.
    return banderole.value_or(ui::BanderoleContext::Titled(TitleKey()));
}

void MainDialogTabPanel::SetBanderole(ui::BanderoleContext context) {
    banderole = std::move(context);
    // Before Setup there is no dialog to tell.
    if (mainDialog) mainDialog->TakeTopHudOfFocusedTab();
}

void MainDialogTabPanel::SetupTabBarButton(ui::TabBarButton& button) {
    LocalizedTabPanel::SetupTabBarButton(button);
    const auto* const badged = dynamic_cast<ui::BadgeTabBarButton*>(&button);
    if (!badged) return;
    for (ui::NotificationBadge* const badge : badged->BadgeController().GetBadges()) badge->SetAnimated(true);
}

}
