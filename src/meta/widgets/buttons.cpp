/*
 * Implements buttons whose label, icon, price or expanded state is set from code, by writing to
 * authored child components. LabelWithCurrencyButton rebuilds its layout when a new icon or amount
 * may have changed the widths, and remembers whether it is purchaseable to restore its animator.
 * ExpandButton listens to its own clicks and swaps two visuals.
 */
#include "meta/widgets/buttons.h"

#include "player/shared/currency_definition.h"

namespace quintara::meta {

void LabelButton::Describe(engine::Description<LabelButton>& d) { d.Base<BaseButton>().Fields<&LabelButton::label>(); }

void LabelWithCurrencyButton::Describe(engine::Description<LabelWithCurrencyButton>& d) {
    using D = LabelWithCurrencyButton;
    d.Base<LabelButton>().Fields<&D::currencyLabel, &D::currencyIcon, &D::animator, &D::layouter>();
}

void LabelWithCurrencyButton::SetCurrency(const player::CurrencyDefinition* currency) {
    currencyIcon->Object().SetActive(currency != nullptr);
    if (!currency) return;
    currencyIcon->SetSprite(currency->smallIcon);
    layouter->RebuildLayout();
}

void LabelWithCurrencyButton::SetAmount(ui::SharedText amount) {
    ui::SetLocalizedText(*currencyLabel, std::move(amount));
    layouter->RebuildLayout();
}

void LabelWithCurrencyButton::SetCurrencyAndAmount(const player::CurrencyDefinition* currency, int amount) {
    SetCurrency(currency);
    SetAmount(amount);
}

void LabelWithCurrencyButton::SetPurchaseable(bool value) {
    // Remembered here because OnEnabled has to send it to the animator again.
    isPurchaseable = value;
    animator->SetBool("IsPurchaseable", value);
}

void LabelWithCurrencyButton::OnEnabled() {
    layouter->EnableAutoLayouting();
    SetPurchaseable(isPurchaseable);  // an animator forgets its parameters while its object is inactive
}

void LabelWithCurrencyButton::OnClick() {
    LabelButton::OnClick();
    // A trigger set on a button that the click has hidden would play when the button is next shown.
    if (IsActiveAndEnabled()) animator->SetTrigger("OnClick");
}

void IconButton::Describe(engine::Description<IconButton>& d) {
    d.Base<BaseButton>().Fields<&IconButton::iconContainer>();
}

void IconButton::SetIcon(engine::Sprite icon, float size, bool preserveAspect) {
    iconContainer->SetPreservesAspect(preserveAspect);
    iconContainer->SetSprite(std::move(icon));
    engine::Transform& rect = iconContainer->GetTransform();
    // Works on the current size and not on the authored one: from 100 by 100, two calls with 0.5
    // end at 25 by 25.
    rect.SetSize(rect.Size() * size);
}

void LabeledIconButton::Describe(engine::Description<LabeledIconButton>& d) {
    d.Base<BaseButton>().Fields<&LabeledIconButton::label, &LabeledIconButton::iconContainer>();
}

void LabeledIconButton::SetIcon(engine::Sprite icon) {
    // Has to come before the next line, which moves the sprite away and may leave its picture
    // empty.
    iconContainer->Object().SetActive(icon.picture != nullptr);
    iconContainer->SetSprite(std::move(icon));
}

void ExpandButton::Describe(engine::Description<ExpandButton>& d) {
    d.Base<BaseButton>().Fields<&ExpandButton::expandVisuals, &ExpandButton::collapseVisuals>();
}

void ExpandButton::InitializeWidget() {
    BaseButton::InitializeWidget();
    // Registered once at initialization. Toggle passes true for invokeEvent, so clicks raise
    // OnToggle, while code that calls SetState can choose.
    AddListener(engine::Bind<&ExpandButton::Toggle>(this));
}

void ExpandButton::SetState(bool isExpanded, bool invokeEvent) {
    expanded = isExpanded;
    expandVisuals->SetActive(!expanded);
    collapseVisuals->SetActive(expanded);
    // Comes last, so that listeners find IsExpanded and the visuals up to date. An unchanged state
    // is not filtered out: SetState(true, true) on an expanded button raises the event again.
    if (invokeEvent) OnToggle(isExpanded);
}

}
