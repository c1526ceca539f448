/*
 * Registers the panels, views, bars and buttons of the tab module with the engine, grouped into
 * views and buttons.
 */
#include "ui/classes.h"

#include "ui/tabs/tab_bar.h"
#include "ui/tabs/tab_view.h"
#include "ui/tabs/tab_view_input.h"

namespace quintara::ui {

void RegisterTabClasses() {
    engine::Classes::Register<TabPanel, TabView, TabViewInput, TabBar>();
    engine::Classes::Register<TabBarButton, AnimatedTabBarButton, BadgeTabBarButton, StaticTabBarButton>();
}

}
