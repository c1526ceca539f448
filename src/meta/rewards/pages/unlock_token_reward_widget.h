#pragma once

#include "engine/promise.h"
#include "meta/rewards/pages/currencies_reward_widget.h"

namespace quintara::player {
class SpellConversionRequest;
}

namespace quintara::meta {

// Comes after the summary of spell points. If the player has burnt cards there, it waits for the backend's answer and
// shows the received unlock tokens. It finishes at once if nothing was burnt or the conversion has failed.
class UnlockTokenRewardWidget : public CurrenciesRewardWidget {
public:
    static void Describe(engine::Description<UnlockTokenRewardWidget>& d);

    // Must be called before the widget is shown.
    void SetConversionRequest(const player::SpellConversionRequest& request);
    void Step() override;

protected:
    void SetRewards(Items) override {}  // the reward's own currencies are shown on another page
    void ShowRewards() override;

private:
    void OnConverted(const std::shared_ptr<player::Reward>& answer);
    void OnConversionFailed(const std::exception& failure);
    void LeaveWaitingPage();

    engine::Ref<engine::SceneObject> waitingVisuals;
    float minPresentationTime = 1;  // seconds in which taps are ignored, as they may be meant for the burning cards

    engine::Promise<std::shared_ptr<player::Reward>> conversion;
    bool isWaiting = false;
    double shownAt = 0;
};

}
