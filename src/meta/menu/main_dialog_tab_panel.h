#pragma once

#include <any>
#include <optional>

#include "meta/menu/localized_tab_panel.h"
#include "meta/menu/main_dialog_contexts.h"
#include "ui/dialogs/top_hud.h"

namespace quintara::meta {

// The base of the main dialog's five tabs. An override of a hook must also call the hook of this class.
//
// A tab is initialized, and may get the focus, in the frame in which the dialog opens: before any component of its
// template has started. A controller that needs these events must therefore be attached in InitializeWidget.
class MainDialogTabPanel : public LocalizedTabPanel {
public:
    static void Describe(engine::Description<MainDialogTabPanel>& d);

    virtual EMainDialogTabs TabType() const = 0;
    virtual void Setup(MainDialog& dialog);  // called once the tab is initialized
    MainDialog& GetMainDialog() const;
    ui::TabPanelEvents& TabEvents() { return tabEvents; }

    // What the top HUD shows while this tab has the focus. Without a banderole of its own a tab shows its title.
    ui::BanderoleContext Banderole() const;
    void SetBanderole(ui::BanderoleContext context);  // an empty one hides the banner
    const ui::CurrencyBarContext& CurrencyBar() const { return currencyBar; }

    virtual bool IsReady() const { return true; }  // the scene's curtain opens when the map tab is ready
    virtual void SetScrollable(bool) {}
    virtual bool GoBack() { return false; }  // closes what is open on the tab; false when nothing was

    virtual std::any SerializeState() { return {}; }
    virtual void RecoverState(const std::any&) {}

protected:
    void SetupTabBarButton(ui::TabBarButton& button) override;
    void OnBecomeVisible() override { tabEvents.onBecomeVisibleEvent(); }
    void OnBecomeInvisible() override { tabEvents.onBecomeInvisibleEvent(); }
    void OnBecomeFocused() override { tabEvents.onBecomeFocusedEvent(); }
    void OnBecomeUnfocused() override { tabEvents.onBecomeUnfocusedEvent(); }

    ui::CurrencyBarContext currencyBar{.isVisible = true};

private:
    ui::TabPanelEvents tabEvents;
    std::optional<ui::BanderoleContext> banderole;
    engine::Ref<MainDialog> mainDialog;
};

}
