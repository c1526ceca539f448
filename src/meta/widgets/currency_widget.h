#pragma once

#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "meta/widgets/amount_widget.h"
#include "meta/widgets/currency_flow_animator.h"
#include "player/shared/currency_definition.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// The counter of one currency in the currency bar.
class CurrencyWidget : public AmountWidget {
public:
    using ClickDelegate = engine::Callback<const player::CurrencyDefinition*>;

    static void Describe(engine::Description<CurrencyWidget>& d);

    CurrencyFlowAnimator& FlowAnimator() const { return *flowAnimator; }
    const player::CurrencyDefinition* Currency() const { return currency; }
    // The icon stays as it was authored.
    void SetCurrency(const player::CurrencyDefinition* value) { currency = value; }
    void SetClickCallback(ClickDelegate callback) { clickCallback = std::move(callback); }

    // These change only the look. SetEnabled hides Component::SetEnabled, which would stop the counting.
    void SetEnabled(bool value);
    void SetDimmed(bool value);
    void Bump();  // plays the animation for an arriving particle

protected:
    void InitializeWidget() override;
    void OnEnabled() override;
    void UpdateText(float amount) override;

private:
    void OnClicked();

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Image> currencyIcon;
    engine::Ref<ui::LocalizedTextComponent> amountTxt;
    engine::Ref<CurrencyFlowAnimator> flowAnimator;
    engine::Ref<engine::Button> clickArea;
    const player::CurrencyDefinition* currency = nullptr;

    ClickDelegate clickCallback;
    bool looksEnabled = true, isDimmed = false;
};

}
