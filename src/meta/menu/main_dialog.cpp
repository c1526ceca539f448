/*
 * Builds the five tabs from their templates, moves the focus between them and keeps the top HUD in
 * step with the focused tab. A context arrives in OnContextChanged, where the resolver leads it to
 * ShowTabs or ShowShop, and these move to the tab with ShowTab. A change of tab comes back from
 * the tab view as OnTabChanged, which updates the HUD and sends a signal. `menuState` is
 * registered while the dialog is in the foreground, and a run of menu actions can start only then.
 * InitializeView must come first, since the other methods use the instances and the controller it
 * creates.
 */
#include "meta/menu/main_dialog.h"

#include "app/services/debug_signals.h"
#include "app/services/timer_service.h"
#include "engine/application.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/shop/ads/ad_service.h"
#include "meta/shop/shop_tab_panel.h"
#include "player/shared/player_status.h"
#include "ui/dialogs/dialog_controller.h"
#include "ui/dialogs/popup.h"
#include "ui/sound/sound_access.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void MainDialog::MainMenuTabs::Describe(engine::Description<MainMenuTabs>& d) {
    using D = MainMenuTabs;
    d.Fields<&D::shopTab, &D::heroSelectionTab, &D::mapTab, &D::worldMap, &D::clanTab>();
}

std::array<engine::Ref<MainDialogTabPanel>, 5> MainDialog::MainMenuTabs::GetTabs() const {
    return {shopTab, heroSelectionTab, mapTab, worldMap, clanTab};
}

void MainDialog::Describe(engine::Description<MainDialog>& d) {
    using D = MainDialog;
    d.Base<ADialog>()
        .Fields<&D::startTab, &D::tabView, &D::tabBar, &D::tabViewInput, &D::tabTemplates, &D::tabViewAudio>();
}

void MainDialog::InitializeView() {
    GetSignal<app::ReportDebugDataSignal>().Dispatch(app::DebugData::MemoryFlow);
    tabController.emplace(*tabView, *tabBar);
    // The braces are evaluated from left to right, so the tabs are added in the order of
    // EMainDialogTabs. ShowTab and IsTabOpened cast the enum to a tab index and rely on this.
    tabInstances = {InstantiateTab(*tabTemplates.shopTab), InstantiateTab(*tabTemplates.heroSelectionTab),
                    InstantiateTab(*tabTemplates.mapTab), InstantiateTab(*tabTemplates.worldMap),
                    InstantiateTab(*tabTemplates.clanTab)};
    tabInstances.shopTab->SetFocused(false);  // the first tab is focused when added, but the dialog is not in front yet
    // This has to wait until both tabs exist, because the hero selection tab has its button only
    // after it was added to the tab bar.
    if (auto* const shop = dynamic_cast<ShopTabPanel*>(tabInstances.shopTab.Get())) {
        shop->heroTabAttractionPivot = &tabInstances.heroSelectionTab->GetTabBarButton().GetTransform();
    }
    // Subscribed only now, because OnTabChanged uses `tabInstances.worldMap`, which is unset until
    // all five tabs are assigned. The focus that the first tab got before is therefore handled by
    // the next call.
    tabView->OnTabChanged.Add(engine::Bind<&MainDialog::OnTabChanged>(this));
    TakeTopHudOfFocusedTab();
    contextResolver.Add<MainDialogContext>([this](const auto& context) { ShowTabs(context); });
    contextResolver.Add<ShowShopMainDialogContext>([this](const auto& context) { ShowShop(context); });
    // The ad service is optional, so its binding is checked before it is fetched.
    if (core::GlobalContext::Services().HasBinding<AdService>()) GetService<AdService>()->ResetErrorRewards();
}

MainDialogTabPanel* MainDialog::InstantiateTab(const MainDialogTabPanel& original) {
    MainDialogTabPanel& tab = ui::WidgetInstantiator::Instantiate(original, &tabView->Object());
    // Setup precedes AddTab, which may focus the tab at once: its focus hooks can then already
    // reach the dialog.
    tab.Setup(*this);
    tabController->AddTab(tab);
    return &tab;
}

// The state must not outlast the dialog, or the menu actions would take the main dialog for open.
void MainDialog::DestroyView() { GetService<MenuStateService>()->RemoveState(menuState); }

void MainDialog::OnContextChanged() {
    if (!contextResolver.Resolve(GetContext<ui::IDialogContext>())) {
        tabController->SetFocusedTab(static_cast<int>(startTab));
    }
}

void MainDialog::OnOpen() {
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::MenuPlayerStatus::Instance());
}

void MainDialog::OnBecomeInvisible() {
    if (!IsDestroyed()) tabView->SetVisible(false);
}

// Focuses the tab before adding `menuState`, which lets menu actions start: a map transition that the tab starts must
// block them first.
void MainDialog::OnBecomeForeground() {
    tabView->SetFocus(true);
    if (!IsForeground()) return;  // the tab has opened a dialog
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, false);
    GetService<MenuStateService>()->AddState(menuState);
    GetSignal<MainDialogFocusedSignal>().Dispatch();
}

// Removes `menuState` before the tab loses the focus: this can end a map transition, which must not start menu actions
// over another dialog.
void MainDialog::OnBecomeBackground() {
    GetService<MenuStateService>()->RemoveState(menuState);
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, true);
    if (!IsDestroyed()) tabView->SetFocus(false);
}

// Copies the tab's values into the dialog without drawing them; OnTabChanged calls HandleTopHud
// for that. If the focused panel is no MainDialogTabPanel, the old values stay.
void MainDialog::TakeTopHudOfFocusedTab() {
    const auto* const tab = dynamic_cast<MainDialogTabPanel*>(tabView->FocusedTabPanel());
    if (!tab) return;
    banderole = tab->Banderole();
    if (!banderole->HasValue()) banderole.reset();  // an empty context would keep the banner of the previous tab
    currencyBar = tab->CurrencyBar();
}

void MainDialog::OnTabChanged(int tabIndex) {
    TakeTopHudOfFocusedTab();
    // While another dialog is in front, the new values are only stored, so the HUD does not change
    // under that dialog.
    if (IsForeground()) HandleTopHud();
    // Leaving the world map closes what is open on it. This also runs on changes between two other
    // tabs, so GoBack must cope with having nothing to close.
    if (!IsTabOpened(EMainDialogTabs::WorldMap)) tabInstances.worldMap->GoBack();
    GetSignal<MainDialogTabFocusedSignal>().Dispatch(static_cast<EMainDialogTabs>(tabIndex));
}

void MainDialog::ShowTab(EMainDialogTabs tab, bool playSound) {
    if (!tabViewInput->IsDraggable()) return;
    tabView->JumpToClosestTabAndScroll(static_cast<int>(tab));
    if (playSound && tabViewAudio) ui::PlayAny(tabViewAudio);
}

void MainDialog::SetDragable(bool isDragable) {
    tabViewInput->SetDraggable(isDragable);
    tabController->SetInteractable(isDragable);
}

void MainDialog::SetScrollable(bool isScrollable) {
    SetDragable(isScrollable);
    // Only these two tabs are told; an override of SetScrollable in another tab would not be
    // called from here.
    tabInstances.mapTab->SetScrollable(isScrollable);
    tabInstances.heroSelectionTab->SetScrollable(isScrollable);
}

bool MainDialog::NotificationAllowed(ui::ENotificationType type) const {
    return type != ui::ENotificationType::Challenge || !IsTabOpened(EMainDialogTabs::Shop);
}

std::any MainDialog::SerializeState() {
    const auto state = std::make_shared<MainDialogContext>(static_cast<EMainDialogTabs>(tabView->FocusedTabIndex()));
    for (const auto& tab : tabInstances.GetTabs()) {
        std::any tabState = tab->SerializeState();
        if (tabState.has_value()) state->serializedTabStates[tab->TabType()] = std::move(tabState);
    }
    // The any holds a std::shared_ptr<MainDialogContext>. RecoverState must cast to exactly this
    // type, or std::any_cast throws.
    return state;
}

void MainDialog::RecoverState(const std::any& serializedState) {
    SetContext(std::any_cast<std::shared_ptr<MainDialogContext>>(serializedState));
}

// Restores the tabs first and moves the focus last. A tab that saved nothing has no entry and is
// left as it is, so a context made with just a tab, such as Clan, only scrolls to index 4.
void MainDialog::ShowTabs(const MainDialogContext& context) {
    for (const auto& tab : tabInstances.GetTabs()) {
        const auto state = context.serializedTabStates.find(tab->TabType());
        if (state != context.serializedTabStates.end()) tab->RecoverState(state->second);
    }
    ShowTab(context.activeTab, false);
}

void MainDialog::ShowShop(const ShowShopMainDialogContext& context) {
    const bool wasFocused = IsTabOpened(EMainDialogTabs::Shop);
    if (!wasFocused) ShowTab(EMainDialogTabs::Shop, false);
    auto* const shop = dynamic_cast<ShopTabPanel*>(tabInstances.shopTab.Get());
    if (!shop) return;
    // Captures copies of the package and the category, because the timer may run this after the
    // context is gone. A package wins over a category, and with neither the shop stays where it
    // is.
    const auto scroll = [shop, package = context.shopPackage, category = context.category] {
        const ui::ScrollParams params{.duration = 0.5f, .ease = engine::Ease::Linear};
        if (package) return shop->FocusPackage(*package, params);
        if (category) shop->ScrollToCategory(*category, params);
    };
    // Coming from another tab, the shop scrolls half a second later, so that the two movements do
    // not overlap.
    GetService<app::TimerService>()->AddTimer(engine::Bind(shop, scroll), wasFocused ? 0 : 0.5f);
}

// Each press undoes one step. With something open on the clan tab, the first press closes it, the
// second goes to the map, and the third asks whether to quit if the map has nothing to close.
void MainDialog::OnBackButtonPressed() {
    if (!InteractionController().IsInteractable()) return;
    auto* const tab = dynamic_cast<MainDialogTabPanel*>(tabView->FocusedTabPanel());
    if (tab && tab->GoBack()) return;
    IsTabOpened(EMainDialogTabs::Map) ? AskWhetherToQuit() : ShowTab(EMainDialogTabs::Map, true);
}

// The popup takes the next back key, so the question is never asked twice.
void MainDialog::AskWhetherToQuit() {
    const auto popup = std::make_shared<ui::PopUpDialogContext>("MainDialog-ConfirmQuit");
    popup->headerText = ui::LocalizedText("label_header_confirmQuit");
    popup->messageText = ui::LocalizedText("label_message_confirmQuit");
    // Confirming sends the game to the background and does not end the process. The cancel button
    // has no callback, as closing the popup is all it has to do.
    popup->buttons = {{.buttonLabelKey = ui::LocalizedText("button_confirm_confirmQuit"),
                       .buttonCallback = [] { engine::The<engine::Application>().MoveToBackground(); },
                       .isSecondary = true},
                      {.buttonLabelKey = ui::LocalizedText("button_cancel_confirmQuit")}};
    Controller().CloseDialogsInFront(engine::TypeKey::Of<ui::PopupDialog>(), true, popup);
}

void ShowMainDialog(std::shared_ptr<ui::DialogContext<MainDialog>> context) {
    core::GlobalContext::GetService<ui::DialogControllerService>()->Controller()->CloseDialogsInFront(
        engine::TypeKey::Of<MainDialog>(), true, std::move(context));
}

}
