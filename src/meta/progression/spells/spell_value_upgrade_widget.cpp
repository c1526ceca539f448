/*
 * Presents how much a value has grown. Setup writes the old value and keeps the difference, Show
 * raises the animator's bool, and once the animator enters "ShowUpgrade" the difference counts up
 * from 0. The callback passed to Show runs when that count completes, while ShowInstant bypasses
 * the count and writes the end result.
 */
#include "meta/progression/spells/spell_value_upgrade_widget.h"

#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

using engine::Bind;
using ui::LocalizedNumber;

void SpellValueUpgradeWidget::Describe(engine::Description<SpellValueUpgradeWidget>& d) {
    using D = SpellValueUpgradeWidget;
    d.Base<AWidget>()
        .Fields<&D::valueAnimationLength, &D::animator, &D::categoryIcon, &D::categoryNameTxt, &D::valueTxt,
                &D::newValueTxt>();
}

void SpellValueUpgradeWidget::InitializeWidget() {
    AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateEntered, "ShowUpgrade",
                     Bind<&SpellValueUpgradeWidget::CountUp>(this));
}

void SpellValueUpgradeWidget::Setup(const engine::Sprite& icon, const std::string& titleKey, int oldValue,
                                    int newValue) {
    // The new value itself is never shown: going from 120 to 135 stores 15, and the second text
    // counts from 0 to 15.
    deltaValue = newValue - oldValue;
    categoryIcon->SetSprite(icon);
    categoryNameTxt->SetKey(titleKey);
    valueTxt->SetText(LocalizedNumber(oldValue));
    newValueTxt->SetText(ui::EmptyText());
}

void SpellValueUpgradeWidget::Show(engine::Callback<> finishedCallback) {
    callback = std::move(finishedCallback);
    animator->SetBool("IsVisible", true);
}

void SpellValueUpgradeWidget::ShowInstant() {
    // Set before the animator moves on, because it can still enter "ShowUpgrade" afterwards, and
    // CountUp would then start again from 0.
    isSkipped = true;
    count.Kill();
    animator->SetBool("IsVisible", true);
    animator->Play("Show", 0, 0.99f);
    ShowGrowth(deltaValue);
}

void SpellValueUpgradeWidget::CountUp() {
    if (isSkipped) return;
    count.StartCounting(
        0, deltaValue, valueAnimationLength, Bind<&SpellValueUpgradeWidget::ShowGrowth>(this),
        {.ease = engine::Ease::Linear, .onCompleted = Bind(this, [this] { std::exchange(callback, nullptr)(); })});
}

void SpellValueUpgradeWidget::ShowGrowth(int growth) {
    newValueTxt->SetKey("label_rewardAmount", LocalizedNumber(growth));
}

}
