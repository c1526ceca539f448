#pragma once

#include "meta/rewards/results/match_result_counters.h"
#include "meta/rewards/results/sequenced_result_widget.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

class ChestKeysWidget;
class ParticleAttractorAnimator;

// The hero's chest. It opens if he had a key before the match, and drops gold and gems. Without a key it stays locked.
//
// Its animator has the parameters "IsLocked", "IsEmpty" and "SpawnReward". The clip of the opening chest calls
// Event_ConsumeKey, and the one of "SpawnReward" Event_DropReward, for which the sequence waits.
class ChestResultWidget : public SequencedResultWidget {
public:
    struct ChestData {
        static void Describe(engine::Description<ChestData>& d);

        int previousKeys = 0, newKeys = 0;
        int softCurrency = 0, hardCurrency = 0;  // the amounts that the match has paid
    };

    static void Describe(engine::Description<ChestResultWidget>& d);

    void SetData(const ChestData& data);  // must be called before `Show`
    void OnClicked() override;

protected:
    void OnSequenceFinished() override;

private:
    class ShowChestCurrencyRewardStep;

    // How one currency flies from the chest into its counter.
    struct CurrencyDrop {
        static void Describe(engine::Description<CurrencyDrop>& d);

        int particleCount = 10;
        float countUpDuration = 0.5f, endDelay = 0.5f;
        engine::Ease addingEase = engine::Ease::Linear;
        engine::Ref<ParticleAttractorAnimator> particleAnimator;
        engine::Ref<MatchResultCurrencyWidget> currencyWidget;
        engine::Ref<engine::Transform> dropAnchor;
        const ui::AAudioProvider* spawnAudio = nullptr;
        const ui::AAudioProvider* arriveAudio = nullptr;
    };

    void DropReward(engine::Callback<> callback);
    void Event_ConsumeKey();
    void Event_DropReward() { std::exchange(dropCallback, nullptr)(); }

    CurrencyDrop softCurrency, hardCurrency;
    engine::Ref<ChestKeysWidget> keyWidget;

    ChestData chestData;
    engine::Callback<> dropCallback;
};

}
