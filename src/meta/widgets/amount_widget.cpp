/*
 * Counts a displayed number towards its target over several frames. Every change goes through
 * AnimateAnnouncedAmount, which either adds an animation for OnFrame to advance or shows the
 * target at once.
 */
#include "meta/widgets/amount_widget.h"

#include "engine/time.h"
#include "engine/world.h"

namespace quintara::meta {

void AmountWidget::Describe(engine::Description<AmountWidget>& d) { d.Base<AWidget>(); }

void AmountWidget::SetAmount(int amount) { AnimateAmount(amount, 0); }

void AmountWidget::AnimateAmount(int targetAmount, float duration) {
    AnimateAnnouncedAmount(AnnounceAmount(), targetAmount, duration);
}

void AmountWidget::AnimateAnnouncedAmount(int version, int targetAmount, float duration) {
    // If versions 1 and 2 are announced and 2 is shown first, 1 is dropped when it arrives.
    if (version <= shownVersion) return;
    shownVersion = version;
    // Measured from the last target, not from the number on display: with a count to 100 still
    // running, a new target of 150 adds 50.
    const auto change = static_cast<float>(static_cast<double>(targetAmount) - currentTargetAmount);
    currentTargetAmount = targetAmount;
    if (duration > 0 && IsActiveAndEnabled())
        amountInterpolator.AddAnimation(change, duration);
    else
        FinishCounting();
}

void AmountWidget::OnFrame() {
    if (!IsInTransition()) return;
    currentAmount += amountInterpolator.GetDelta(engine::The<engine::Clock>().DeltaTime());
    if (IsInTransition())
        UpdateText(currentAmount);
    else
        FinishCounting();
}

void AmountWidget::OnDisabled() {
    if (IsInTransition() && !IsLeaving()) FinishCounting();
}

// Sets the exact amount, because the added steps have rounding errors.
void AmountWidget::FinishCounting() {
    amountInterpolator.Stop();
    currentAmount = static_cast<float>(currentTargetAmount);
    UpdateText(currentAmount);
}

}
