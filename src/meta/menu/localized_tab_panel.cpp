/*
 * Gives a tab's button its look by wrapping the title key as localized text and passing it on with
 * the icon.
 */
#include "meta/menu/localized_tab_panel.h"

#include "ui/tabs/tab_bar.h"

namespace quintara::meta {

void LocalizedTabPanel::Describe(engine::Description<LocalizedTabPanel>& d) {
    d.Base<TabPanel>().Fields<&LocalizedTabPanel::titleKey, &LocalizedTabPanel::icon>();
}

void LocalizedTabPanel::SetupTabBarButton(ui::TabBarButton& button) { button.Setup(ui::LocalizedText(titleKey), icon); }

}
