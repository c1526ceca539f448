#include "meta/widgets/currency_widget.h"

namespace quintara::meta {

void CurrencyWidget::Describe(engine::Description<CurrencyWidget>& d) {
    using D = CurrencyWidget;
    d.Base<AmountWidget>()
        .Fields<&D::animator, &D::currencyIcon, &D::amountTxt, &D::flowAnimator, &D::clickArea, &D::currency>();
}

void CurrencyWidget::InitializeWidget() { clickArea->OnClick.Add(engine::Bind<&CurrencyWidget::OnClicked>(this)); }

// An animator forgets its parameters while its object is inactive.
void CurrencyWidget::OnEnabled() {
    SetEnabled(looksEnabled);
    SetDimmed(isDimmed);
}

void CurrencyWidget::SetEnabled(bool value) {
    looksEnabled = value;
    animator->SetBool("IsEnabled", value);
}

void CurrencyWidget::SetDimmed(bool value) {
    isDimmed = value;
    animator->SetBool("IsDimmed", value);
}

void CurrencyWidget::Bump() { animator->SetTrigger("Bump"); }

void CurrencyWidget::OnClicked() {
    const ClickDelegate callback = clickCallback;  // a copy, as the call may replace `clickCallback`
    callback(currency);
}

void CurrencyWidget::UpdateText(float amount) {
    // A float is exact only up to 16 million, so the final amount comes from the integer.
    amountTxt->SetText(ui::LocalizedNumber(IsInTransition() ? static_cast<int>(std::llrint(amount)) : TargetAmount()));
}

}
