#pragma once

#include <array>
#include <optional>

#include "meta/menu/main_dialog_tab_panel.h"
#include "meta/menu/menu_states.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_context_resolver.h"
#include "ui/dialogs/ingame_notification.h"
#include "ui/tabs/tab_bar.h"
#include "ui/tabs/tab_view_input.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

// The home screen: five tabs side by side, of which the focused one decides what the top HUD shows. The back key leads
// to the map, and from there out of the game.
class MainDialog : public ui::ADialog, public ui::INotificationHandler {
public:
    struct MainMenuTabs {
        static void Describe(engine::Description<MainMenuTabs>& d);
        std::array<engine::Ref<MainDialogTabPanel>, 5> GetTabs() const;  // in the order of EMainDialogTabs

        engine::Ref<MainDialogTabPanel> shopTab, heroSelectionTab, mapTab, worldMap, clanTab;
    };

    static void Describe(engine::Description<MainDialog>& d);

    const MainMenuTabs& Tabs() const { return tabInstances; }
    void ShowTab(EMainDialogTabs tab, bool playSound);  // does nothing while swiping is locked
    bool IsTabOpened(EMainDialogTabs tab) const { return tabView->FocusedTabIndex() == static_cast<int>(tab); }

    void SetDragable(bool isDragable);      // switches swiping and the tab bar
    void SetScrollable(bool isScrollable);  // SetDragable, and scrolling inside the tabs

    bool NotificationAllowed(ui::ENotificationType type) const override;
    std::any SerializeState() override;
    void RecoverState(const std::any& serializedState) override;

    void TakeTopHudOfFocusedTab();  // a tab calls it when its banderole has changed

protected:
    void InitializeView() override;
    void DestroyView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnBecomeVisible() override { tabView->SetVisible(true); }
    void OnBecomeInvisible() override;
    void OnBecomeForeground() override;
    void OnBecomeBackground() override;
    void OnBackButtonPressed() override;

private:
    MainDialogTabPanel* InstantiateTab(const MainDialogTabPanel& original);
    void OnTabChanged(int tabIndex);
    void ShowTabs(const MainDialogContext& context);
    void ShowShop(const ShowShopMainDialogContext& context);
    void AskWhetherToQuit();

    EMainDialogTabs startTab = EMainDialogTabs::Map;
    engine::Ref<ui::TabView> tabView;
    engine::Ref<ui::TabBar> tabBar;
    engine::Ref<ui::TabViewInput> tabViewInput;
    MainMenuTabs tabTemplates;
    const ui::AAudioProvider* tabViewAudio = nullptr;

    MainDialogState menuState;
    MainMenuTabs tabInstances;
    std::optional<ui::TabBarController> tabController;
    ui::DialogContextResolver contextResolver;
};

// Closes what lies in front of the main dialog, and opens it if it is closed.
void ShowMainDialog(std::shared_ptr<ui::DialogContext<MainDialog>> context);

}
