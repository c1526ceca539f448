#pragma once

#include "meta/rewards/pages/currencies_reward_widget.h"

namespace quintara::meta {

class SpellConversionRequest;

// Follows the summary of spell points. When the player has burnt cards there, it waits for the backend's answer and
// shows the unlock tokens that were paid. It ends at once when nothing was burnt or the conversion is refused.
class UnlockTokenRewardWidget : public CurrenciesRewardWidget {
public:
    static void Describe(engine::Description<UnlockTokenRewardWidget>& d);

    void SetConversionRequest(const SpellConversionRequest& request);  // before the turn of this widget
    void Step() override;

protected:
    void SetRewards(Items) override {}  // the currencies of the reward have a page of their own
    void ShowRewards() override;

private:
    void OnConverted(const std::shared_ptr<Reward>& answer);
    void OnConversionFailed(const std::exception& failure);

    engine::Ref<engine::SceneObject> waitingVisuals;
    float minPresentationTime = 1;  // in seconds; who still taps at the burning cards must not miss the tokens

    bool isWaiting = false;
    double shownAt = 0;
};

}
