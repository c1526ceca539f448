#pragma once

#include <vector>

#include "engine/routine.h"
#include "engine/scene_object.h"
#include "meta/widgets/currency_animation_entry.h"

namespace quintara::meta {

class CurrencyBarWidget;

// Gains that the currency bar animates. Features send them with AnimateCurrencyCollectionSignal.
struct CurrencyAnimationData {
    static CurrencyAnimationData CreateFlow(engine::Vector2 spawnPosition) { return {spawnPosition, true}; }
    static CurrencyAnimationData CreateStatic() { return {}; }  // only counts, without particles
    CurrencyAnimationData& Add(player::ERewardType rewardType, int newAmount, int deltaAmount);

    engine::Vector2 pivotPosition;  // the world position where the particles start
    bool includeParticleAnimation = false;
    std::vector<CurrencyAnimationEntry> entries;
};

// Plays the gains of several currencies on the bar, one after the other.
class CurrencyCollectAnimator : public engine::Component {
public:
    static void Describe(engine::Description<CurrencyCollectAnimator>& d);
    void AnimateCollecting(const CurrencyAnimationData& data);
    void Stop() { StopAllRoutines(); }  // drops the gains that have not started yet

private:
    engine::Routine Collect(CurrencyAnimationData data);

    float delayBetweenCurrencies = 0.25f, countUpDuration = 0.5f;
    engine::Ref<CurrencyBarWidget> currencyBar;
    std::vector<player::ERewardType> currencyOrder;  // types that are not listed come last
};

}
