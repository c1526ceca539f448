/*
 * Sorts a batch of gains into the configured order and lets a routine start one counter after
 * another. The routine owns its copy, so the sender's data need not outlive the call.
 */
#include "meta/menu/currency_collect_animator.h"

#include <algorithm>

#include "meta/menu/currency_bar_widget.h"

namespace quintara::meta {

CurrencyAnimationData& CurrencyAnimationData::Add(player::ERewardType rewardType, int newAmount, int deltaAmount) {
    entries.push_back({rewardType, newAmount, deltaAmount});
    return *this;
}

void CurrencyCollectAnimator::Describe(engine::Description<CurrencyCollectAnimator>& d) {
    using D = CurrencyCollectAnimator;
    d.Base<Component>().Fields<&D::delayBetweenCurrencies, &D::countUpDuration, &D::currencyBar, &D::currencyOrder>();
}

void CurrencyCollectAnimator::AnimateCollecting(const CurrencyAnimationData& data) {
    if (data.entries.empty()) return;
    CurrencyAnimationData sorted = data;
    // The sort key is the position in currencyOrder, and an unlisted type gets the end. With the
    // order hard, soft, the gains soft, credits, hard become hard, soft, credits. Gains of one
    // type keep their order.
    std::ranges::stable_sort(sorted.entries, {}, [this](const CurrencyAnimationEntry& entry) {
        return std::ranges::find(currencyOrder, entry.rewardType);
    });
    StartRoutine(Collect(std::move(sorted)));
}

engine::Routine CurrencyCollectAnimator::Collect(CurrencyAnimationData data) {
    for (const CurrencyAnimationEntry& entry : data.entries) {
        CurrencyWidget* const widget = currencyBar->GetCurrencyWidget(entry.rewardType);
        if (!widget) continue;
        if (data.includeParticleAnimation)
            widget->FlowAnimator().Animate(entry, data.pivotPosition, countUpDuration);
        else
            widget->AnimateAmount(entry.newAmount, countUpDuration);
        // With the default values, the next counter starts after 0.25 seconds while this one still
        // counts for 0.5.
        co_await engine::Seconds(delayBetweenCurrencies);
    }
}

}
