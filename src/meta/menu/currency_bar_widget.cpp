/*
 * Drives the four currency counters and the animator of their bar. UpdateVisuals turns a context
 * into visibility, dimming, a hide timer and whether clicks count; when the timer runs out, it
 * calls UpdateVisuals again without a context. Amounts and enabled states go to the counter whose
 * currency has the given type.
 */
#include "meta/menu/currency_bar_widget.h"

#include "core/messaging/global_context.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/menu/menu_states.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

using engine::Bind;
using player::ERewardType;

// Only the main dialog and screens that always show the bar leave room for it. Elsewhere it covers the title.
static bool IsMainDialogInFront() {
    return core::GlobalContext::GetService<MenuStateService>()->HasState<MainDialogState>();
}

void CurrencyBarWidget::Widgets::Describe(engine::Description<Widgets>& d) {
    d.Fields<&Widgets::soft, &Widgets::hard, &Widgets::credits, &Widgets::unlockTokens>();
}

std::array<CurrencyWidget*, 4> CurrencyBarWidget::Widgets::All() const {
    // All four references must be set, because callers use the pointers without a check.
    return {&*soft, &*hard, &*credits, &*unlockTokens};
}

void CurrencyBarWidget::Describe(engine::Description<CurrencyBarWidget>& d) {
    using D = CurrencyBarWidget;
    d.Base<AWidget>()
        .Fields<&D::widgets, &D::unlockTokenTooltip, &D::creditsTooltip, &D::animator, &D::collectAnimator>();
}

void CurrencyBarWidget::InitializeWidget() {
    // Reads OnCurrencyClicked at the time of the click, so the controller can assign it after this
    // has run.
    const auto report = Bind(this, [this](const player::CurrencyDefinition* currency) { OnCurrencyClicked(currency); });
    widgets.soft->SetClickCallback(report);
    widgets.hard->SetClickCallback(report);
    widgets.credits->SetClickCallback(Bind(this, [this](auto*) { ShowTooltip(*creditsTooltip); }));
    widgets.unlockTokens->SetClickCallback(Bind(this, [this](auto*) { ShowTooltip(*unlockTokenTooltip); }));
}

void CurrencyBarWidget::ShowTooltip(ui::PopupWidgetVisualizer& tooltip) {
    if (isInteractable) tooltip.Show(this);
}

CurrencyWidget* CurrencyBarWidget::GetCurrencyWidget(ERewardType type) const {
    for (CurrencyWidget* const widget : widgets.All()) {
        if (widget->Currency() && widget->Currency()->rewardType == type) return widget;
    }
    return nullptr;
}

void CurrencyBarWidget::SetAmount(ERewardType type, int amount) {
    if (CurrencyWidget* const widget = GetCurrencyWidget(type)) widget->SetAmount(amount);
}

void CurrencyBarWidget::SetCurrencyEnabled(ERewardType type, bool isEnabled) {
    if (CurrencyWidget* const widget = GetCurrencyWidget(type)) widget->SetEnabled(isEnabled);
}

bool CurrencyBarWidget::IsInTransition(ERewardType type) const {
    const CurrencyWidget* const widget = GetCurrencyWidget(type);
    return widget && widget->IsInTransition();
}

CurrencyCollectAnimator& CurrencyBarWidget::CollectAnimator() const { return *collectAnimator; }

void CurrencyBarWidget::UpdateVisuals(const std::optional<ui::CurrencyBarContext>& context, bool instant) {
    // An unset isVisible does not count as hidden. Such a context leaves the visibility as it is
    // and changes the dimming and, on a visible bar, the timer.
    const bool isHidden = !context || context->isVisible == false;
    const bool isDimmed = !isHidden && context->isDimmed;
    for (CurrencyWidget* const widget : widgets.All()) widget->SetDimmed(isDimmed);
    if (isHidden || context->isVisible) {
        // Otherwise the timer of an earlier context could hide a bar that has just been shown to
        // stay.
        StopRoutine(autoHide);
        // Left alone on hiding, so the bar keeps its layout while it disappears.
        if (!isHidden) animator->SetBool("CoversTitle", context->autoHide > 0 && !IsMainDialogInFront());
        SetVisible(!isHidden, instant);
    }
    // Without a context, SetVisible(false) has just run, so the null context is not read here. A
    // new delay replaces the old one: with 3 seconds each, a second context after 2 seconds hides
    // the bar at 5.
    if (visible && context->autoHide > 0) {
        StopRoutine(autoHide);
        autoHide = StartRoutine(AutoHide(context->autoHide));
    }
    isInteractable = visible && !isDimmed;
    if (isInteractable) return;
    creditsTooltip->Hide(true);
    unlockTokenTooltip->Hide(true);
}

void CurrencyBarWidget::SetVisible(bool isVisible, bool instant) {
    visible = isVisible;
    // Also set for an instant change, so that the bool agrees with the state played below.
    animator->SetBool("Visible", isVisible);
    if (!instant) return;
    animator->Play(isVisible ? "Shown" : "Hidden");
    animator->Advance(0);
}

engine::Routine CurrencyBarWidget::AutoHide(float delay) {
    co_await engine::Seconds(delay);
    UpdateVisuals(std::nullopt, false);
}

}
