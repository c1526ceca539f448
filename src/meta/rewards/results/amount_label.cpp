/*
 * Shows a number and lets a tween move it from one value to another, with a clip played at each
 * visible change. Every text change goes through UpdateAmount, which keeps currentAmount equal to
 * the number on display.
 */
#include "meta/rewards/results/amount_label.h"

namespace quintara::meta {

void AmountLabel::Describe(engine::Description<AmountLabel>& d) {
    using D = AmountLabel;
    d.Base<Component>().Fields<&D::countUpClipName, &D::countDownClipName, &D::amountTxt, &D::animator>();
}

void AmountLabel::OnCreated() {
    amountText = std::make_shared<ui::LocalizedNumber>(0);
    amountTxt->SetText(amountText);
}

void AmountLabel::SetAmount(int amount) {
    StopAnimation();
    UpdateAmount(amount);
}

void AmountLabel::UpdateAmount(int amount) {
    currentAmount = amount;
    amountText->SetNumber(amount);
    amountTxt->UpdateText();
}

void AmountLabel::AnimateAmount(int startAmount, int endAmount, float duration, engine::Ease ease) {
    StopAnimation();
    // With equal amounts the label isn't touched, so it keeps whatever number it had.
    if (startAmount == endAmount) return;
    UpdateAmount(startAmount);
    const std::string& clip = startAmount < endAmount ? countUpClipName : countDownClipName;
    const auto update = [this, clip](int amount) {
        // The tween may report the same number repeatedly. Counting from 3 to 5, a report of 3 is
        // ignored, while 4 and 5 each restart the clip.
        if (amount == currentAmount) return;
        UpdateAmount(amount);
        animator->Play(clip);
    };
    count.StartCounting(startAmount, endAmount, duration, engine::Bind(this, update), {.ease = ease});
}

void AmountLabel::StopAnimation() {
    count.Kill();
    animator->Stop();
}

}
