/*
 * Feeds the currency bar from the user's profile and leads taps on it to the shop.
 * RegisterAtWidget connects the signals and then fills the bar. A profile update first goes into
 * PlayerProfileRuntimeState, and the bar shows the amounts read back from that snapshot, so a bar
 * that is built later can start from them. Features steer it through signals: some set or animate
 * amounts, others block clicks or automatic updates.
 */
#include "meta/menu/currency_bar_widget_controller.h"

#include "meta/menu/currency_collect_animator.h"
#include "meta/menu/main_dialog.h"
#include "meta/shop/shop_content_service.h"
#include "meta/world/map_transition.h"
#include "player/game_state.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;
using engine::Bind;
using player::ERewardType;

namespace {

struct LiveCurrencyBar {
    engine::Ref<CurrencyBarWidgetController> controller;
};

template<class T> T& RuntimeState() {
    return core::GlobalContext::GetModel<app::RuntimeStateModel>()->GetRuntimeState<T>();
}

}

void CurrencyBarWidgetController::Describe(engine::Description<CurrencyBarWidgetController>& d) {
    d.Base<AWidgetController>();
}

// Nothing here clears the stored reference, so a controller that is on its way out is filtered by
// IsLeaving. Its successor can then take the place in OnCreated.
CurrencyBarWidgetController* CurrencyBarWidgetController::Instance() {
    const auto& controller = engine::The<LiveCurrencyBar>().controller;
    return controller && !controller->IsLeaving() ? controller.Get() : nullptr;
}

void CurrencyBarWidgetController::OnCreated() {
    // A second controller removes its own object, and the first one stays in charge.
    if (Instance()) return engine::Destroy(&Object());
    engine::The<LiveCurrencyBar>().controller = this;
}

void CurrencyBarWidgetController::RegisterAtWidget(CurrencyBarWidget& bar) {
    using D = CurrencyBarWidgetController;
    bar.OnCurrencyClicked = Bind<&D::OnCurrencyClicked>(this);
    updateNotifier.UpdateEvent.Add(Bind<&D::OnPlayerProfileUpdated>(this));
    GetSignal<ui::UpdateCurrencyBarSignal>().AddListener(Bind<&CurrencyBarWidget::UpdateVisuals>(&bar));
    GetSignal<SetCurrencyBarInteractableSignal>().AddListener(Bind<&D::OnSetInteractable>(this));
    GetSignal<UpdateCurrienciesSignal>().AddListener(Bind<&D::OnPlayerProfileUpdated>(this));
    GetSignal<ToggleCurrencyAutoUpdateSignal>().AddListener(Bind<&D::ToggleAutoUpdate>(this));
    GetSignal<AnimateCurrencyCollectionSignal>().AddListener(
        Bind<&CurrencyCollectAnimator::AnimateCollecting>(&bar.CollectAnimator()));
    GetSignal<UpdateCurrencySignal>().AddListener(Bind<&D::UpdateCurrency>(this));
    // Comes last, so that the listeners are in place before automatic updates are enabled.
    SetupContent();
}

// While a map transition waits, the bar shows the amounts from before it, so that the gain can be counted up.
void CurrencyBarWidgetController::SetupContent() {
    if (RuntimeState<MapTabRuntimeState>().scheduledTransitions.empty()) {
        OnPlayerProfileUpdated(player::LocalUser());
        return updateNotifier.EnableAutomaticUpdate(*this);
    }
    // The snapshot is not refreshed on this path. With 100 in it and 150 in the profile, the bar
    // starts at 100, without an animation. Automatic updates are not enabled here either, as they
    // would bring the 150 too early.
    const player::PlayerProfileSnapshot& before = RuntimeState<PlayerProfileRuntimeState>().snapshot;
    for (const ERewardType type : player::PlayerProfileSnapshot::currencyTypes) {
        Widget().SetAmount(type, before.GetCurrencyAmount(type));
    }
}

void CurrencyBarWidgetController::OnPlayerProfileUpdated(const player::User& user) {
    auto& shown = RuntimeState<PlayerProfileRuntimeState>();
    shown.ApplyCurrenciesFromProfile(user);
    for (const ERewardType type : player::PlayerProfileSnapshot::currencyTypes) {
        UpdateCurrency(type, shown.snapshot.GetCurrencyAmount(type));
    }
}

// An amount that is still counting goes on to the new one.
void CurrencyBarWidgetController::UpdateCurrency(ERewardType type, int amount) {
    CurrencyWidget* const widget = Widget().GetCurrencyWidget(type);
    // A counter at rest gets a duration of 0, one in the middle of counting gets 0.5, so an update
    // does not cut its animation short.
    if (widget) widget->AnimateAmount(amount, widget->IsInTransition() ? 0.5f : 0);
}

void CurrencyBarWidgetController::ToggleAutoUpdate(const engine::Living& anchor, bool state) {
    state ? updateNotifier.EnableAutomaticUpdate(anchor) : updateNotifier.DisableAutomaticUpdate(anchor);
}

void CurrencyBarWidgetController::OnSetInteractable(const engine::Living& anchor, bool interactable) {
    interactionAnchor.SetValue(anchor, interactable);
}

void CurrencyBarWidgetController::OnCurrencyClicked(const player::CurrencyDefinition* currency) {
    // Two conditions must hold: no feature blocks the clicks through its anchor, and the bar
    // itself is visible and not dimmed.
    if (!interactionAnchor || !Widget().IsInteractable()) return;
    const player::EShopPackageCategory category = ShopContentService::GetShopCategoryByRewardType(currency->rewardType);
    ShowMainDialog(std::make_shared<ShowShopMainDialogContext>(nullptr, category));
}

}
